import type { Point } from '../../../../../engine/index';
import { isLockable } from '../../../../src/vosk/lockable';
import type { VoskSourceId } from '../../../../src/vosk/products';
import { actorPosition, isAround, type VoskFishActor } from '../fish/FishActor';

/** How a game locks shots on fish. */
export interface LockRules {
  /** Where to aim to hit the fish now. Nothing for one that can't be hit: its lock ends. */
  aimAt(fish: VoskFishActor, now: number): Point | undefined;
  /** The fish that the player means with a tap into the pond. */
  pick(fish: Iterable<VoskFishActor>, tap: Point, now: number): VoskFishActor | undefined;
  /** The cannon follows a locked fish even while it doesn't fire. */
  readonly turnsCannon: boolean;
  /** It doesn't go together with fire that looks for its fish itself. */
  readonly endsAutoFire: boolean;
  /** Nothing is locked while the player is in a bonus game. */
  readonly restsInFeatures: boolean;
  /** The mark begins anew with every fish. */
  readonly restartsMark: boolean;
  /** How the mark is seen so many ms after the lock. */
  markLook(fish: VoskFishActor, age: number): { readonly scale: number; readonly alpha: number };
}

const REACH = 110;

/** Games 14003 and 38002 take the fish that is next to the tap. */
export const nearest = (game: VoskSourceId): LockRules => ({
  aimAt(fish, now) {
    const at = actorPosition(fish, now);
    return isAround(fish) && isLockable(game, fish.source.vosk.fishType, at) ? at : undefined;
  },
  pick(fish, tap, now) {
    let next: VoskFishActor | undefined;
    let least = REACH;
    for (const each of fish) {
      const at = this.aimAt(each, now);
      const distance = at ? Math.hypot(at.x - tap.x, at.y - tap.y) : Infinity;
      if (distance >= least) continue;
      least = distance;
      next = each;
    }
    return next;
  },
  turnsCannon: false,
  endsAutoFire: false,
  restsInFeatures: false,
  restartsMark: false,
  markLook: () => ({ scale: 1, alpha: 1 }),
});
