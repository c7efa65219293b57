import { bringAhead } from '../../../files/bring-files';
import { hostStorage } from '../../../client/src/platform/RuntimeHost';
import { familyOf } from '../../src/primitives/sources';
import { prepareSubgame, type PublishedGames } from '../SubgameAssets';
import { HALL_PRODUCTS } from './hall-catalogue';
import { lobbyPieces } from './rooms/lobby-pieces';

const LAST_GAME = 'tidewyn-last-game';
/** The hall's own pictures come first, and many players choose at once. */
const WAIT_MS = 1500;
const AT_ONCE = 2;

/** The game that the player had before, else the first in the hall. */
export function likelyGame(published: PublishedGames): number | undefined {
  const last = lastGame();
  const games = HALL_PRODUCTS.map(({ sourceId }) => sourceId).filter((sourceId) => published.get(sourceId) === 'here');
  return games.find((sourceId) => sourceId === last) ?? games[0];
}

function lastGame(): number | undefined {
  try {
    return Number(hostStorage().getItem(LAST_GAME));
  } catch {
    return undefined;
  }
}

export function rememberGame(sourceId: number): void {
  try {
    hostStorage().setItem(LAST_GAME, `${sourceId}`);
  } catch {
    // The store is full or forbidden: the first game is as good a guess.
  }
}

const savesData = (): boolean =>
  (navigator as { connection?: { readonly saveData?: boolean } }).connection?.saveData === true;

/**
 * Fetches what a game begins with into the browser's cache, while the player looks at the hall. The signal ends it at once;
 * so does any fault, of which the entry tells if it's still there.
 */
export async function prepareAhead(
  sourceId: number,
  roomFiles: (sourceId: number) => Promise<readonly string[]>,
  signal: AbortSignal,
): Promise<void> {
  if (savesData()) return;
  await new Promise((resolve) => setTimeout(resolve, WAIT_MS));
  if (signal.aborted) return;
  await prepareSubgame(sourceId, signal);
  const lobby = familyOf(sourceId) === 'pym' ? (await lobbyPieces.tierLobby()).pymLobbyFiles(sourceId) : [];
  const files = [...(await lobby), ...(await roomFiles(sourceId))];
  await bringAhead(files, AT_ONCE, () => !signal.aborted, { signal, priority: 'low' });
}
