import { bringAhead } from '../../../../files/bring-files';
import { fetchJson } from '../../../../files/fetch-file';
import { registry } from '../../SubgameAssets';

const AT_ONCE = 3;
let expecting = new AbortController();

/** Has files come before a game's pages ask for them. What doesn't come now costs nobody more than time. */
export function expectFiles(files: Promise<readonly string[]>): void {
  const { signal } = expecting;
  void files
    .then((list) => bringAhead(list, AT_ONCE, () => !signal.aborted, { signal, priority: 'low' }))
    .catch(() => {});
}

/** The player has gone on to another game, or to none. */
export function expectNothing(): void {
  expecting.abort();
  expecting = new AbortController();
}

/** What a first-family game's lobby shows. Our own packages list it, beside the page. */
export async function lobbyFiles(folder: string): Promise<readonly string[]> {
  const list = `${folder}lobby-files.json`;
  if (!registry.holds(list)) return [];
  return ((await fetchJson(list)) as string[]).map((file) => folder + file);
}
