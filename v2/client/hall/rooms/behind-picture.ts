import { subgameLoading, waitForSubgame, type LoadingHandle } from '../../SubgameAssets';
import type { Hall } from '../hall';

/** Takes a step on the way into a game behind its loading picture, from where the player can turn back. */
export async function behindPicture<Result>(
  hall: Hall,
  sourceId: number | undefined,
  step: (load: LoadingHandle) => Promise<Result>,
): Promise<Result> {
  const load = subgameLoading(sourceId);
  hall.assetLoad = load;
  try {
    return await hall.whileBusy(() => waitForSubgame(step(load), load.signal));
  } finally {
    load.finish();
    if (hall.assetLoad === load) hall.assetLoad = undefined;
  }
}
