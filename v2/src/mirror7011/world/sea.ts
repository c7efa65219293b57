import type { Mirror7011Point } from '../records';

/** The rectangle of the sea in which shots fly: x runs to the right, z towards the players, y up. */
export const MIRROR7011_BOUNDARY = Object.freeze({ left: -342, right: 1322, top: -426, down: 510 });

/** The cannons' places, by seat. */
export const MIRROR7011_SEATS: readonly Readonly<Mirror7011Point>[] = [
  { x: 70, y: 0, z: 480 },
  { x: 480, y: 0, z: 465 },
  { x: 910, y: 0, z: 480 },
];

/** From a cannon's place to the end of its barrel: so far on the ground, and so high. */
export const MIRROR7011_BARREL = 88.07304139292735;
export const MIRROR7011_AIM_HEIGHT = 72.37473092298812;
