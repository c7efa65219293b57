import { requireValue } from '../../../src/primitives';
import type { PymPackMeta } from './pack-meta';

/** The files of installed game packages, as the page or the app shell reaches them. All operations may fail. */
export interface PackageAccess {
  /** Loadable address of a file of a game's package. A path that ends in "/" names a directory. */
  url(game: number, path: string): string;
  /** Names the installed version: caches of loaded art carry it in their keys. */
  cacheKey(game: number): string;
  /** A pack's manifest with its files as addresses. */
  meta(game: number): Promise<PymPackMeta>;
}

let access: PackageAccess | undefined;

/** Called once by the client that starts. */
export function usePackageAccess(packages: PackageAccess): void {
  access = packages;
}

export function packageAccess(): PackageAccess {
  requireValue(access, 'PACKAGE_ACCESS_MISSING');
  return access;
}
