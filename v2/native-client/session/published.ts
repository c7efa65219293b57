import { isReleaseIndex, readGames } from '../../client/SubgameAssets/records';
import type { HttpPort } from '../../client/keel/platform';
import { BUILD } from '../build';

const LIMIT_MS = 3000;

/** Whether a game is published for browsers alone. Where the server doesn't tell soon, the package itself will. */
export async function isForBrowsers(transport: HttpPort, sourceId: number): Promise<boolean> {
  if (BUILD.embeddedSubgames) return false;
  const limit = new AbortController();
  const timer = setTimeout(() => limit.abort(), LIMIT_MS);
  try {
    const reply = await transport(`${BUILD.server}/subgames.json`, { cache: 'no-store', signal: limit.signal });
    const index = await reply.json();
    return isReleaseIndex(index) && readGames(index.games)?.get(sourceId)?.inBrowserAlone === true;
  } catch {
    return false;
  } finally {
    clearTimeout(timer);
  }
}
