import { isLeft, keepArt } from '../../../../files/stay';
import { readSubgameText, subgameFiles } from '../../files/package-files';
import { subgameAssetCacheKey, subgameUrl } from '../../files/SceneAssets';
import { fail } from '../../../src/primitives';
import type { PackageFiles } from './PackageFiles';

/** The files of installed game packages. Every operation may fail. */
export interface GamePackages {
  /** All paths in a game's package, in its own order. */
  files(game: number): Promise<readonly string[]>;
  text(game: number, path: string): Promise<string>;
  /** The address from which the engine loads a file. */
  url(game: number, path: string): string;
  /** Names the installed version: caches of loaded art carry it in their keys. */
  cacheKey(game: number): string;
}

let packages: GamePackages = {
  files: subgameFiles,
  text: readSubgameText,
  url: subgameUrl,
  cacheKey: subgameAssetCacheKey,
};

export const gamePackages = (): GamePackages => packages;

/** Puts plain files in the place of the app's packages, for trials and tests. */
export function useGamePackages(others: GamePackages): void {
  packages = others;
  latest = undefined;
}

interface Reader {
  readonly files?: PackageFiles;
  /** Frees the pictures that it has read. */
  dispose(): void;
}

let latest: { readonly game: number; readonly key: string; readonly reader: Promise<Reader> } | undefined;

function closeLatest(): void {
  latest?.reader.then(
    (reader) => reader.dispose(),
    () => {},
  );
  latest = undefined;
}

/**
 * The one reader of a game's package, for its tier screen, its rooms and its panels. Another game's takes its place, so that
 * only one game's pictures lie in memory.
 */
export async function openPackage<Type extends Reader>(game: number, open: () => Promise<Type>): Promise<Type> {
  // He must not take the place of the game that the player has chosen since.
  if (isLeft(game)) return fail('PACKAGE_CLOSED');
  const key = packages.cacheKey(game);
  if (latest?.key === key) return latest.reader as Promise<Type>;
  closeLatest();
  const reader = open();
  const opened = { game, key, reader };
  latest = opened;
  keepArt(closeLatest);
  // The next one who opens it tries again.
  reader.catch(() => {
    if (latest === opened) latest = undefined;
  });
  return reader;
}

/** Nothing unless a reader of the game is open. */
const openFiles = async (game: number): Promise<PackageFiles | undefined> =>
  latest?.game === game ? (await latest.reader.catch(() => undefined))?.files : undefined;

/** Brings what the game's rooms begin with. `told`: how much of it is there, from 0 to 1. */
export async function bringFirstPictures(game: number, told?: (share: number) => void): Promise<void> {
  await (await openFiles(game))?.bringFirst(told);
}

/** Brings the pictures that a screen of the game has begun without. */
export async function bringLatePictures(game: number, isPlaying: boolean): Promise<void> {
  await (await openFiles(game))?.bringLate(isPlaying);
}
