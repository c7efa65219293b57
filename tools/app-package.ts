import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { PRODUCTS } from '../v2/config/products';

interface Release {
  readonly sourceId: number;
  readonly version: string;
  readonly manifestUrl: string;
}

/** What the site serves that no app has a use for. */
const NOT_PACKED = ['__games', 'app', 'assets'];

/**
 * Writes the lists that an app carries which holds its files. It has the packages of all games or of none: until all are
 * published there are no lists, and it installs each when its game is opened.
 */
export function packApp(releases: readonly object[], site: string): void {
  const games = releases as readonly Release[];
  const lists = games.length === PRODUCTS.length ? packedLists(games, site) : {};
  writeFileSync(path.join(site, 'app/packed-texts.json'), JSON.stringify(lists));
}

function packedLists(games: readonly Release[], site: string): Record<string, string> {
  const loose = readdirSync(site, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) => path.relative(site, path.join(entry.parentPath, entry.name)).replaceAll(path.sep, '/'))
    .filter((file) => file.includes('/') && !NOT_PACKED.includes(file.split('/')[0]!));
  const shell = {
    schema: 'tidewyn-native-shell-v1',
    assets: Object.fromEntries(loose.map((file) => [file, `tidewyn-shell/${file}`])),
  };
  const index = {
    schema: 'tidewyn-native-embedded-v1',
    games: games.map(({ sourceId, version, manifestUrl }) => {
      const { files } = JSON.parse(readFileSync(path.join(site, manifestUrl), 'utf8')) as { files: { path: string }[] };
      return { sourceId, version, files: files.map((file) => file.path) };
    }),
  };
  return { 'tidewyn-shell/manifest.json': JSON.stringify(shell), 'tidewyn-games/index.json': JSON.stringify(index) };
}
