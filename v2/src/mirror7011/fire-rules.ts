import type { Quarry } from '../hand/hand';
import type { ServerMs } from '../records/authority';
import type { Mirror7011Fish, Mirror7011Point } from './records';
import { FREE_SHOT, NORMAL_SHOT, PAID_CANNONS } from './weapons';

const DEGREES = 180 / Math.PI;

type Ground = Pick<Mirror7011Point, 'x' | 'z'>;

/** Degrees by which a cannon turns towards its aim. */
export const mirror7011RotationToAim = (origin: Ground, target: Ground): number =>
  mirror7011GunHeading({ x: target.x - origin.x, z: target.z - origin.z });

/** The same for the way of a shot. A cannon's barrel points away from the player. */
export const mirror7011GunHeading = ({ x, z }: Ground): number => Math.atan2(-x, -z) * DEGREES;

export const canLockWith = (type: number): boolean =>
  type === NORMAL_SHOT || type === FREE_SHOT || PAID_CANNONS.has(type);
export const canAutoWith = (type: number): boolean => type === NORMAL_SHOT || PAID_CANNONS.has(type);

/** What an aim follows. */
export interface Mirror7011Target {
  readonly targetFishId: string;
  readonly targetGeneration: number;
}

export type Mirror7011Aim = Mirror7011Point & Partial<Mirror7011Target>;

export const isSwimming = ({ bornAt, expiresAt }: Mirror7011Fish, at: ServerMs): boolean =>
  bornAt <= at && at < expiresAt;

/** A fish as the player's hand knows it. */
export const mirror7011Quarry = ({ id, generation, symbolId }: Mirror7011Fish): Quarry => ({
  id,
  generation,
  kind: symbolId,
});

/** The fish of these symbols, those of the first before all others. */
export function* mirror7011Quarries(
  symbols: readonly number[],
  fish: ReadonlyMap<string, Mirror7011Fish>,
): Iterable<Quarry> {
  for (const symbol of symbols) {
    for (const each of fish.values()) if (each.symbolId === symbol) yield mirror7011Quarry(each);
  }
}

/** Whether a paid cannon reaches the fish now. */
export function mirror7011ArcFishAllowed(type: number, fish: Mirror7011Fish | undefined, at: ServerMs): boolean {
  const cannon = PAID_CANNONS.get(type);
  return !!cannon && !!fish && fish.symbolId >= cannon.firstSymbol && isSwimming(fish, at);
}

/** The fish that a paid cannon would hit, if it may. */
export function mirror7011ArcAimTarget(
  type: number,
  aim: Partial<Mirror7011Target>,
  fish: ReadonlyMap<string, Mirror7011Fish>,
  at: ServerMs,
): Mirror7011Fish | undefined {
  const target = fish.get(aim.targetFishId ?? '');
  const isSame = target?.generation === aim.targetGeneration;
  return isSame && mirror7011ArcFishAllowed(type, target, at) ? target : undefined;
}

const MOST_RETRIES = 3;

/** Firing too fast is a matter of clocks, and mends itself a few times. */
export function mirror7011CooldownDecision(code: string, attempts: number): { retry: boolean; attempts: number } {
  const retry = code === 'FIRE_TOO_FAST' && attempts < MOST_RETRIES;
  return { retry, attempts: attempts + (retry ? 1 : 0) };
}

const FAR = 100_000;
const isNear = (point: Mirror7011Point) =>
  [point.x, point.y, point.z].every((coordinate) => Math.abs(coordinate) < FAR);

/** Where a ray meets the level plane of that height. */
export function mirror7011RayPlane(
  { o, d }: { readonly o: Readonly<Mirror7011Point>; readonly d: Readonly<Mirror7011Point> },
  height = 0,
): Mirror7011Point | undefined {
  if (!isNear(o) || !isNear(d) || Math.abs(d.y) < 1e-8) return undefined;
  const way = (height - o.y) / d.y;
  if (!(way > 0 && way < Infinity)) return undefined;
  const point = { x: o.x + way * d.x, y: height, z: o.z + way * d.z };
  return isNear(point) ? point : undefined;
}
