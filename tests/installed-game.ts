import path from 'node:path';
import { installPackage } from './disguised/install';
import { readPackage, type PackageFiles } from './disguised/package-files';

/** A game's package as it has been drawn. */
export const drawnGame = (sourceId: number): PackageFiles =>
  readPackage(path.resolve(import.meta.dirname, `../dist/assets/games/${sourceId}`));

/** Puts it in the place of the app's. Its pictures are all there at once. */
export const installGame = (sourceId: number) => installPackage(drawnGame(sourceId));
