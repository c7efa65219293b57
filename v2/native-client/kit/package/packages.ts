import { readSubgameText, subgameFiles } from '../../files/package-files';
import { subgameAssetCacheKey, subgameUrl } from '../../files/SceneAssets';

/** The files of installed game packages. Every operation may fail. */
export interface VoskPackages {
  /** All paths in a game's package, in its own order. */
  files(game: number): Promise<readonly string[]>;
  text(game: number, path: string): Promise<string>;
  /** The address from which the engine loads a file. */
  url(game: number, path: string): string;
  /** Names the installed version: caches of loaded art carry it in their keys. */
  cacheKey(game: number): string;
}

let packages: VoskPackages = {
  files: subgameFiles,
  text: readSubgameText,
  url: subgameUrl,
  cacheKey: subgameAssetCacheKey,
};

export const voskPackages = (): VoskPackages => packages;

/** Puts plain files in the place of the app's packages, for trials and tests. */
export const useVoskPackages = (others: VoskPackages): void => void (packages = others);
