import { readdirSync } from 'node:fs';
import path from 'node:path';
import { pathOK } from '../v2/client/SubgameAssets/records';

/** Where a release keeps its list of files. */
export const MANIFESTS = 'subgame-manifests/';

/** A package's files, without what systems and earlier releases have left there, and what no client can ask for. */
export const packageFiles = (folder: string): string[] =>
  readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) => path.relative(folder, path.join(entry.parentPath, entry.name)).replaceAll(path.sep, '/'))
    .filter((file) => !file.startsWith(MANIFESTS) && !/(?:^|\/)\./.test(file) && pathOK(file))
    .toSorted();

/** The list of a bundle's assets. */
export const isBundleConfig = (file: string): boolean => /(?:^|\/)config(?:\.\w+)?\.json$/.test(file);
