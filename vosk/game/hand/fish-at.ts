import type { Point } from '../../../v2/src/records/geometry';
import { radiusOf } from '../../../v2/src/vosk/lockable';
import { model } from '../room/GameModel';
import type { Fish } from '../sea/Fish';

/** Small fish are hard to touch. */
const LEAST = 60;

const isInSea = ({ x, y }: Point) => x > 0 && x < 1920 && y > 0 && y < 1080;

/** The fish under a finger; of several the one whose middle is nearest. */
export function fishAt(all: readonly Fish[], { x, y }: Point): Fish | undefined {
  const away = (fish: Fish) => Math.hypot(fish.node.position.x - x, fish.node.position.y - y);
  const touched = all.filter(
    (fish) => fish.isLockable && away(fish) <= Math.max(LEAST, radiusOf(model.sourceId, fish.type)),
  );
  return touched.sort((one, other) => away(one) - away(other))[0];
}

/** The most valuable fish that is to be seen: the higher its type, the more it pays. */
export const bestFish = (all: readonly Fish[]): Fish | undefined =>
  all.filter((fish) => fish.isLockable && isInSea(fish.node.position)).sort((one, other) => other.type - one.type)[0];
