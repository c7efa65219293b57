import type { Point } from '../../../../../engine/index';
import { actorPosition, isAround, type VoskFishActor } from '../fish/FishActor';

/** How a game locks shots on fish. */
export interface LockRules {
  /** Where to aim to hit the fish now. Nothing for one that can't be hit: its lock ends. */
  aimAt(fish: VoskFishActor, now: number): Point | undefined;
  /** The fish that the player means with a tap into the pond. */
  pick(fish: Iterable<VoskFishActor>, tap: Point, now: number): VoskFishActor | undefined;
  /** A tap beside all fish leaves the lock as it is. */
  readonly keepsOnMiss: boolean;
  /** The cannon follows a locked fish even while it doesn't fire. */
  readonly turnsCannon: boolean;
  /** The cannon fires at a locked fish by itself. */
  readonly firesAlone: boolean;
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
export const NEAREST: LockRules = {
  aimAt: (fish, now) => (isAround(fish) ? actorPosition(fish, now) : undefined),
  pick(fish, tap, now) {
    let nearest: VoskFishActor | undefined;
    let least = REACH;
    for (const each of fish) {
      if (!isAround(each)) continue;
      const { x, y } = actorPosition(each, now);
      const distance = Math.hypot(x - tap.x, y - tap.y);
      if (distance >= least) continue;
      least = distance;
      nearest = each;
    }
    return nearest;
  },
  keepsOnMiss: false,
  turnsCannon: false,
  firesAlone: false,
  endsAutoFire: false,
  restsInFeatures: false,
  restartsMark: false,
  markLook: () => ({ scale: 1, alpha: 1 }),
};
