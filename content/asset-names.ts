/*
 * Maps the files of a game's package to the names that the game itself uses. Two kinds of file
 * list ids with names, a settings script and a bundle's config; the id in each file name is looked
 * up in them. A file whose id has no name gets no entry, and where two lists name one file, the
 * later one wins.
 */
import { readFileSync } from 'node:fs';
import path from 'node:path';
import { BundleIndex, expandId, readBundleConfig } from '../v2/src/packages';

const FILE = /\/([0-9a-f-]{36})(?:\.[0-9a-f]{5})?\.\w+$/;

/** What a game calls the art in its package, by its files. */
export function assetNames(folder: string, files: readonly string[]): ReadonlyMap<string, string> {
  const read = (file: string) => readFileSync(path.join(folder, file), 'utf8');
  // An empty home fits all files, so settings name files of any folder, while a config names only
  // those below its own.
  const named = (home: string, nameOf: (id: string) => string | undefined) =>
    files.flatMap((file) => {
      const id = file.startsWith(home) && FILE.exec(file)?.[1];
      const name = id && nameOf(id);
      return name ? [[file, name] as const] : [];
    });
  const rows = files.flatMap((file) => {
    const home = file.slice(0, file.lastIndexOf('/') + 1);
    if (file.endsWith('/src/settings.js')) {
      const { uuids, rawAssets } = readSettings(read(file));
      const entries = Object.entries(rawAssets.assets);
      // The keys of assets are places in uuids written as text: "3" stands for uuids[3].
      const names = new Map(entries.map(([place, [name]]) => [expandId(uuids[Number(place)]!), name]));
      return named('', (id) => names.get(id));
    }
    if (!/\/config(?:\.\w+)?\.json$/.test(file)) return [];
    const index = new BundleIndex(readBundleConfig(JSON.parse(read(file)), `ASSET_NAMES: ${file}`));
    return named(home, (id) => index.pathAt(index.indexOf(id) ?? -1));
  });
  return new Map(rows);
}

interface Settings {
  readonly uuids: readonly string[];
  /** By the place of the id. */
  readonly rawAssets: { readonly assets: Readonly<Record<string, readonly [name: string, type: number]>> };
}

/** The fourth family's settings are a script with one assignment. */
const readSettings = (script: string) =>
  JSON.parse(script.slice(script.indexOf('{'), script.lastIndexOf('}') + 1)) as Settings;
