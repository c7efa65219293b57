/** How a reader finds an asset of the package: by its path, by its id, or as the one skeleton of a prefab. */
export type CorvoAssetName = { readonly path: string } | { readonly id: string } | { readonly prefab: string };

export const path = (name: string): { readonly path: string } => ({ path: name });
export const id = (name: string): { readonly id: string } => ({ id: name });
