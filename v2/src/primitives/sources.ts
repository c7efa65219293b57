import { PRODUCTS, type Product } from '../../config/products';

export type Family = Product['family'];

/** The source games of a family. */
export type SourceOf<Word extends Family> = Extract<Product, { readonly family: Word }>['sourceId'];

/** The source game behind each product. */
export const SOURCES: Readonly<Record<string, number>> = Object.freeze(
  Object.fromEntries(PRODUCTS.map(({ id, sourceId }) => [id, sourceId])),
);

const FAMILIES: ReadonlyMap<number, Family> = new Map(PRODUCTS.map(({ sourceId, family }) => [sourceId, family]));

/** The family that presents a source game; none for an unknown source. */
export const familyOf = (sourceId: number): Family | undefined => FAMILIES.get(sourceId);
