import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join, relative, sep } from 'node:path';

/** A package's files by their paths, as they lie in dist/assets/games/<game>/. */
export type PackageFiles = Map<string, Uint8Array>;

/**
 * Gives every name that a package may choose another one, the same everywhere, and leaves out what it needn't have. The app
 * has to find its way all the same. Browsers get the first family, 21008 and 7011 from the package's own page, which knows
 * its names: so those change as well that our pages ask for.
 */
export type Disguise = (files: PackageFiles) => PackageFiles;

export function readPackage(folder: string): PackageFiles {
  const found = readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) => join(entry.parentPath, entry.name))
    .toSorted();
  return new Map(found.map((file) => [relative(folder, file).split(sep).join('/'), readFileSync(file)]));
}

export function writePackage(folder: string, files: PackageFiles): void {
  for (const [path, bytes] of files) {
    const file = join(folder, path);
    mkdirSync(dirname(file), { recursive: true });
    writeFileSync(file, bytes);
  }
}
