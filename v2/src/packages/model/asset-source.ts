import type { AssetRecord } from '../import-document';

/** An asset by its name. */
export interface OriginalAssetRef {
  readonly bundle: string;
  readonly path: string;
}

export interface AssetDocument extends AssetRecord {
  readonly id: string;
}

/**
 * A game's package as the readers of models see it. Ids may be short or full and name a part behind an "@". A lookup fails
 * where the package lacks the asset; a bundle is the one to search first.
 */
export interface OriginalAssetSource {
  read(id: string, bundle?: string): Promise<AssetDocument>;
  namedAsset(ref: OriginalAssetRef, type: string): string;
  hasAsset(id: string, type: string): boolean;
  /** The path of the asset's file with that extension. */
  nativeFile(id: string, extension: RegExp, bundle?: string): string;
  /** The path of a clip's container. */
  animationFile?(id: string, bundle?: string): string | undefined;
  assetName?(id: string): string | undefined;
}

/** The bytes of a package file. */
export type BinaryLoader = (path: string) => Promise<Uint8Array>;

export const IMAGE_FILE = /\.(?:png|jpe?g|webp)$/i;
