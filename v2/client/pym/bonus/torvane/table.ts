import type { Point } from '../../../../src/records/geometry';

/** What lies where in the stone pick of 7004, on the packs' 960×540 stage. */

export const TORVANE_STONES: readonly Point[] = [
  { x: 58, y: 177.5 },
  { x: 204, y: 114.5 },
  { x: 186, y: 255.5 },
  { x: 326, y: 160.5 },
  { x: 414, y: 250.5 },
  { x: 525, y: 175.5 },
  { x: 631, y: 251.5 },
  { x: 724, y: 140.5 },
  { x: 793, y: 265.5 },
  { x: 899, y: 165.5 },
];

export interface DragonSeat extends Point {
  readonly colour: string;
  /** Dragons of one form move alike. */
  readonly form: string;
  readonly ball: string;
  /** From the bone of a hand to the ball in it. */
  readonly left: readonly [x: number, y: number];
  readonly right: readonly [x: number, y: number];
  /** The size of a ball that arrives. */
  readonly ballSize: number;
}

/** Ball n goes to the n-th dragon. */
export const TORVANE_SEATS: readonly DragonSeat[] = [
  {
    x: 94,
    y: 397,
    colour: 'White',
    form: 'WhiteGreenDragon',
    ball: 'WhiteBall',
    left: [9, -8],
    right: [-19, -7],
    ballSize: 0.65,
  },
  {
    x: 275,
    y: 410,
    colour: 'Blue',
    form: 'BlueRedDragon',
    ball: 'BlueBall',
    left: [11, -11],
    right: [0, -7],
    ballSize: 0.75,
  },
  {
    x: 868,
    y: 396,
    colour: 'Green',
    form: 'BlueRedDragon',
    ball: 'GreenBall',
    left: [9, -8],
    right: [-2, -2],
    ballSize: 0.65,
  },
  {
    x: 682,
    y: 410,
    colour: 'Red',
    form: 'WhiteGreenDragon',
    ball: 'RedBall',
    left: [11, -11],
    right: [-15, -9],
    ballSize: 0.75,
  },
  {
    x: 478,
    y: 409,
    colour: 'Black',
    form: 'BlackDragon',
    ball: 'PurpleBall',
    left: [0, -1],
    right: [0, -1],
    ballSize: 0.8,
  },
];

export const EVERY_DRAGON = 0;
export const FIRST_MULTIPLIER = 6;

/** The picture of each ball, by its value. */
export const BALLS: readonly string[] = [
  'Torvane_Ball',
  ...TORVANE_SEATS.map(({ ball }) => ball),
  '2X',
  '3X',
  '4X',
  '5X',
];

/** The dragons that a ball goes to, counted from 0; none for a multiplier. */
export function dragonsOf(ball: number): number[] {
  if (ball >= FIRST_MULTIPLIER) return [];
  return ball === EVERY_DRAGON ? TORVANE_SEATS.map((_, dragon) => dragon) : [ball - 1];
}
