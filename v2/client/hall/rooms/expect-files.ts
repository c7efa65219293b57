import { bringAhead } from '../../../../files/bring-files';
import { fetchJson } from '../../../../files/fetch-file';
import { stay } from '../../../../files/stay';
import { registry } from '../../SubgameAssets';

const AT_ONCE = 3;

/** Has files come before a game's pages ask for them. What doesn't come now costs nobody more than time. */
export function expectFiles(files: Promise<readonly string[]>): void {
  const signal = stay();
  void files
    .then((list) => bringAhead(list, AT_ONCE, () => !signal.aborted, { signal, priority: 'low' }))
    .catch(() => {});
}

/** What a first-family game's lobby shows. Our own packages list it, beside the page. */
export async function lobbyFiles(folder: string): Promise<readonly string[]> {
  const list = `${folder}lobby-files.json`;
  if (!registry.holds(list)) return [];
  return ((await fetchJson(list)) as string[]).map((file) => folder + file);
}
