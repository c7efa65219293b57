/*
 * Makes two lists of a finished site for the app: which loose files make up its shell, and which
 * files each game has. Both are drawn from the site's folder and the game records, so the games
 * must be published there before. They are written as one JSON object whose values are JSON texts
 * themselves, by the path under which each is known.
 */
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import type { SubgameRecord } from '../v2/client/SubgameAssets/records';
import { PRODUCTS } from '../v2/config/products';
import { LEFT_OUT } from '../v2/native-client/files/embedded-games';

/** What the site serves that no app has a use for. */
const NOT_PACKED = ['__games', 'app', 'assets'];

/** Of a game that isn't published, or not for the app. */
const NOTHING = { version: '0'.repeat(64), files: [LEFT_OUT] };

/** Writes the lists that an app carries which holds its files. */
export function packApp(games: readonly SubgameRecord[], site: string): void {
  const lists = packedLists(games, site);
  writeFileSync(path.join(site, 'app/packed-texts.json'), JSON.stringify(lists));
}

function packedLists(games: readonly SubgameRecord[], site: string): Record<string, string> {
  // Files at the top are left out, and so are the folders not packed: `a/b.png` becomes
  // `tidewyn-shell/a/b.png`, while `subgames.json` and `assets/x.js` are dropped.
  const loose = readdirSync(site, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) => path.relative(site, path.join(entry.parentPath, entry.name)).replaceAll(path.sep, '/'))
    .filter((file) => file.includes('/') && !NOT_PACKED.includes(file.split('/')[0]!));
  const shell = {
    schema: 'tidewyn-native-shell-v1',
    assets: Object.fromEntries(loose.map((file) => [file, `tidewyn-shell/${file}`])),
  };
  // Goes through the products and not the published games, so a product without a package still
  // gets its entry.
  const index = {
    schema: 'tidewyn-native-embedded-v1',
    games: PRODUCTS.map(({ sourceId }) => {
      const game = games.find((each) => each.sourceId === sourceId);
      if (!game || game.inBrowserAlone) return { sourceId, ...NOTHING };
      const manifest = readFileSync(path.join(site, game.manifestUrl), 'utf8');
      const { files } = JSON.parse(manifest) as { files: { path: string }[] };
      return { sourceId, version: game.version, files: files.map((file) => file.path) };
    }),
  };
  return { 'tidewyn-shell/manifest.json': JSON.stringify(shell), 'tidewyn-games/index.json': JSON.stringify(index) };
}
