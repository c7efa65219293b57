import { fail } from '../primitives';

/** Milliseconds between two shots, by game and bullet type. */
export const PYM_SHOT_INTERVALS: ReadonlyMap<number, ReadonlyMap<number, number>> = new Map(
  Object.entries({
    7001: { 0: 166, 1: 200, 2: 200, 3: 200, 4: 166, 12: 250, 13: 285 },
    7003: { 0: 166, 4: 166, 5: 200, 11: 250, 12: 285, 13: 250 },
    7004: { 0: 166, 8: 200, 9: 200, 11: 250, 12: 285 },
  }).map(([pack, intervals]) => [
    Number(pack),
    new Map(Object.entries(intervals).map(([type, interval]) => [Number(type), interval])),
  ]),
);

const MANUAL = 100;

/** A type without an interval must not be fired at all, by hand either. */
export function pymNativeShotInterval(pack: number, bulletType = 0, manual = false): number {
  const interval = PYM_SHOT_INTERVALS.get(pack)?.get(bulletType) ?? fail('PYM_BULLET_TYPE_UNAVAILABLE');
  return manual ? MANUAL : interval;
}
