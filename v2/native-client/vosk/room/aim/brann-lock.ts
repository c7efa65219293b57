import type { Point } from '../../../../../engine/index';
import { seatSide } from '../../../../src/vosk/weapons';
import type { BrannPaths } from '../../art/room/brann-paths';
import { clamp, STAGE } from '../../art/stage';
import { isAround, type VoskFishActor } from '../fish/FishActor';
import { brannTapInside, brannTargeting } from './brann-targets';
import type { LockRules } from './lock-rules';

/** Who aims, and with what. */
export interface BrannHand {
  readonly seat: number;
  readonly cannon: Point;
  /** Units a second; 0 where nobody knows. */
  bulletSpeed(): number;
  /** The authority has not refused the fish. */
  allows(fish: VoskFishActor): boolean;
  /** Where fish are going to be; missing where the game's script couldn't be read. */
  readonly paths: BrannPaths | undefined;
}

/** From the lock to the shot. */
const HAND_MS = 40;
const LONGEST_GUESS_MS = 200;
/** These are tapped where they are drawn, however they are turned. */
const UNTURNED: readonly number[] = [24, 31];
const UNICORN = 24;

/** Game 38001 aims ahead of a fish, and only at what lies before the cannon. */
export class BrannLock implements LockRules {
  readonly turnsCannon = true;
  readonly endsAutoFire = true;
  readonly restsInFeatures = true;
  readonly restartsMark = true;

  constructor(private readonly hand: BrannHand) {}

  aimAt(fish: VoskFishActor, now: number): Point | undefined {
    const target = this.targetPoint(fish);
    return target && this.lead(fish, target, now);
  }

  /** Where a fish can be hit. One that is newly chosen must lie in the pond itself; a locked one may swim a little past it. */
  targetPoint(fish: VoskFishActor, acquire = false): Point | undefined {
    const { node, source, position, chainPosition } = fish;
    const { fishType, level } = source.vosk;
    const bounds = brannTargeting(fishType, level);
    if (!bounds || !isAround(fish) || chainPosition || !this.hand.allows(fish)) return undefined;
    const [left, bottom] = bounds.lower;
    const [right, top] = acquire ? [0, 0] : bounds.upper;
    const [x, y] = [node.x, STAGE.height - node.y];
    const isInside = x > (acquire ? 0 : left) && x < STAGE.width + right && y > bottom && y < STAGE.height + top;
    return isInside && this.isAhead(position) ? position : undefined;
  }

  /** Where the fish is when a shot reaches it. */
  lead({ source, position, frozen, at }: VoskFishActor, target: Point, now: number): Point {
    const { cannon, paths } = this.hand;
    const speed = this.hand.bulletSpeed();
    if (frozen || !paths || !(speed > 0)) return target;
    const flight = (1000 * Math.hypot(position.x - cannon.x, position.y - cannon.y)) / speed + HAND_MS;
    const { pathId, elapsedMs, reverse } = source.vosk;
    const ahead = paths(pathId, elapsedMs + clamp(now - at, 0, LONGEST_GUESS_MS) + flight, reverse);
    return ahead && this.isAhead(ahead) ? ahead : target;
  }

  /** Of all fish under the tap the highest type; of equals the later one. */
  pick(fish: Iterable<VoskFishActor>, tap: Point): VoskFishActor | undefined {
    let best: VoskFishActor | undefined;
    for (const each of fish) {
      if (best && each.source.vosk.fishType < best.source.vosk.fishType) continue;
      if (this.targetPoint(each) && isTapped(each, tap)) best = each;
    }
    return best;
  }

  markLook = ({ source }: VoskFishActor) => ({ scale: source.vosk.fishType === UNICORN ? 1.2 : 1, alpha: 1 });

  private isAhead({ y }: Point): boolean {
    const { seat, cannon } = this.hand;
    return seatSide(seat) * (y - cannon.y) > 0;
  }
}

function isTapped({ node, source }: VoskFishActor, tap: Point): boolean {
  const { fishType, level } = source.vosk;
  const shape = brannTargeting(fishType, level);
  const [dx, dy] = [tap.x - node.x, STAGE.height - tap.y - node.y];
  const angle = UNTURNED.includes(fishType) ? 0 : (-node.rotation * Math.PI) / 180;
  const x = (dx * Math.cos(angle) - dy * Math.sin(angle)) / node.scaleX;
  const y = (dx * Math.sin(angle) + dy * Math.cos(angle)) / node.scaleY;
  return shape !== undefined && brannTapInside(x, -y, shape.collider);
}
