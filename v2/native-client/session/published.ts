import { isReleaseIndex, readGames } from '../../client/SubgameAssets/records';
import type { HttpPort } from '../../client/keel/platform';
import { BUILD } from '../build';

/** Whether a game is published for browsers alone. Where the server doesn't tell, the package itself will. */
export async function isForBrowsers(transport: HttpPort, sourceId: number): Promise<boolean> {
  if (BUILD.embeddedSubgames) return false;
  try {
    const reply = await transport(`${BUILD.server}/subgames.json`, { cache: 'no-store' });
    const index = await reply.json();
    return isReleaseIndex(index) && readGames(index.games)?.get(sourceId)?.inBrowserAlone === true;
  } catch {
    return false;
  }
}
