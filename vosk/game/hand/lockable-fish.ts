import type { Quarry, Sea } from '../../../v2/src/hand/hand';
import type { Point } from '../../../v2/src/records/geometry';
import { radiusOf } from '../../../v2/src/vosk/lockable';
import { model } from '../room/GameModel';
import type { Fish } from '../sea/Fish';
import { FishManager } from '../sea/FishManager';

/** Small fish are hard to touch. */
const LEAST = 60;

const isInSea = ({ x, y }: Point) => x > 0 && x < 1920 && y > 0 && y < 1080;

export const quarryOf = ({ fishID, type }: Fish): Quarry => ({ id: fishID, kind: type });

export const fishOf = ({ id }: Quarry): Fish | undefined => FishManager.getInstance().find(Number(id));

/** The sea as the player's hand asks for it. Automatic fire takes the most valuable fish: the higher its type, the more it pays. */
export const lockableFish: Sea = {
  place(quarry) {
    const fish = fishOf(quarry);
    return fish?.isLockable ? fish.getPosition() : undefined;
  },
  next: () =>
    FishManager.getInstance()
      .all.filter((fish) => fish.isLockable && isInSea(fish.node.position))
      .sort((one, other) => other.type - one.type)
      .map(quarryOf),
};

/** The fish under a finger; of several the one whose middle is nearest. */
export function fishAt(all: readonly Fish[], point: Point): Fish | undefined {
  const away = ({ node: { position } }: Fish) => Math.hypot(position.x - point.x, position.y - point.y);
  const isNear = (fish: Fish) => away(fish) <= Math.max(LEAST, radiusOf(model.sourceId, fish.type));
  const touched = all.filter((fish) => fish.isLockable && (isNear(fish) || fish.isUnder(point)));
  return touched.sort((one, other) => away(one) - away(other))[0];
}
