import type { Point } from '../../../../src/records/geometry';
import { SOURCE_SCALE } from '../../../../src/records/source-pack';

const MIDDLE = 360;

export type MedalSlot = 0 | 1 | 2;
export const MEDAL_SLOTS: readonly MedalSlot[] = [0, 1, 2];

/** From the first place of a seat to the others, in the packs' units. */
const ASIDE = [0, -100, 100] as const;

/**
 * Where a seat's medals stand, as the player sees them: three places between the cannon and the middle of the table.
 * `x` is the first place's distance from the nearer edge, in the packs' units.
 */
export function medalPlace(seat: Point, slot: MedalSlot, x = 310): Point {
  const top = seat.y < MIDDLE;
  const column = seat.x < 640 ? x : 960 - x;
  const row = top ? [200, 150, 150] : [340, 390, 390];
  const aside = top ? -ASIDE[slot] : ASIDE[slot];
  return { x: (column + aside) * SOURCE_SCALE, y: row[slot]! * SOURCE_SCALE };
}

/** The first place that no other medal of the seat has taken. Where all are taken, the one after the last medal's. */
export function nextMedalSlot(taken: readonly MedalSlot[]): MedalSlot {
  const free = MEDAL_SLOTS.find((slot) => !taken.includes(slot));
  return free ?? (((taken.at(-1)! + 1) % MEDAL_SLOTS.length) as MedalSlot);
}

/** From a seat to a medal whose amount the longest cannon doesn't hide. */
const CANNON = 195;

/** Where a medal stands over its winner's cannon, towards the middle of the table. */
export const placeOverCannon = ({ x, y }: Point): Point => ({ x, y: y < MIDDLE ? y + CANNON : y - CANNON });
