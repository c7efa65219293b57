import type { Point } from '../../../../../engine/index';
import { projectPelkoBombPolygon, samplePelkoBombClock } from '../../../../src/vosk/boss/bomb-clock';
import { isLockable } from '../../../../src/vosk/lockable';
import { toRadians } from '../../../../src/vosk/numbers';
import { actorPosition, isAround, type VoskFishActor } from '../fish/FishActor';
import type { BrannHand } from './brann-lock';
import { brannTapInside } from './brann-targets';
import { pelkoShape } from './pelko-shapes';
import type { LockRules } from './lock-rules';

const LONGEST_GUESS_MS = 200;
const ZOOM_MS = 200;

/** Game 38003 locks the fish that is tapped itself, and its mark closes in on it. */
export class PelkoLock implements LockRules {
  readonly turnsCannon = true;
  readonly endsAutoFire = true;
  readonly restsInFeatures = false;
  readonly restartsMark = true;

  constructor(private readonly hand: Pick<BrannHand, 'allows'>) {}

  aimAt(fish: VoskFishActor, now: number): Point | undefined {
    const { bossPose, fishType } = fish.source.vosk;
    const isAway = bossPose?.phase === 'prelude' || bossPose?.phase === 'exited';
    if (isAway || !isAround(fish) || !this.hand.allows(fish)) return undefined;
    const at = actorPosition(fish, now);
    // The dragon swims up from far outside, and is drawn on his way there before that. The authority refuses whom it can't
    // see, and he would count as refused for good.
    return isLockable(38003, fishType, bossPose ? fish.position : at) ? at : undefined;
  }

  pick(fish: Iterable<VoskFishActor>, tap: Point, now: number): VoskFishActor | undefined {
    let nearest: VoskFishActor | undefined;
    let least = Infinity;
    for (const each of fish) {
      const at = this.aimAt(each, now);
      if (!at) continue;
      const [dx, dy] = [tap.x - at.x, tap.y - at.y];
      const distance = Math.hypot(dx, dy);
      if (distance >= least || !isTapped(each, dx, dy, now)) continue;
      least = distance;
      nearest = each;
    }
    return nearest;
  }

  markLook(_: VoskFishActor, age: number) {
    const far = (1 - Math.min(1, age / ZOOM_MS)) ** 2;
    return { scale: 1 + 9 * far, alpha: 1 - (127 / 255) * far };
  }
}

/** Whether a point that lies so far from the middle of a fish is on it. */
function isTapped({ source, frozen, at }: VoskFishActor, dx: number, dy: number, now: number): boolean {
  const { fishType, rotation, bombPose } = source.vosk;
  const { outline, angle = toRadians(rotation) } = pelkoShape(fishType);
  if (bombPose) {
    const since = frozen ? 0 : Math.min(LONGEST_GUESS_MS, Math.max(0, now - at));
    const corners = outline.map(([x, y]) => ({ x, y }));
    const turned = projectPelkoBombPolygon(corners, samplePelkoBombClock(bombPose.elapsedMs + since));
    return brannTapInside(
      dx,
      dy,
      turned.map(({ x, y }) => [x, y] as const),
    );
  }
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  return brannTapInside(dx * cos + dy * sin, dy * cos - dx * sin, outline);
}
