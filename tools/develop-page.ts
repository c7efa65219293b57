import { mkdirSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import type { SubgameRecord } from '../v2/client/SubgameAssets/records';
import type { PageFiles } from './adapters';

/** Runs game 7011's own client against a game server of its own. */
export const DEVELOP_PAGE = 'migration/7011/develop.html';
export const DEVELOP_ADDRESS = '/develop/7011.html';

/** Puts the page beside the game's package, which players fetch without it. Its files are the package's all the same. */
export function publishDevelopPage(files: PageFiles | undefined, games: readonly SubgameRecord[], site: string): void {
  const game = games.find(({ gameId }) => gameId === '7011');
  if (!files || !game) return;
  const write = (name: string, content: string | Uint8Array) => {
    const file = path.join(site, 'develop', name);
    mkdirSync(path.dirname(file), { recursive: true });
    writeFileSync(file, content);
  };
  for (const [name, content] of files) {
    if (name !== DEVELOP_PAGE) write(name, content);
    // Behind the page's own scripts, so that it counts for what they fetch alone.
    else
      write(
        '7011.html',
        String(content)
          .replaceAll('../../', './')
          .replace('</head>', `  <base href="${game.baseUrl}migration/7011/" />\n  </head>`),
      );
  }
}
