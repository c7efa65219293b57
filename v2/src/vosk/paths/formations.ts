import type { Point } from '../../records/geometry';
import { lineNodes, type VoskPathNode } from './nodes';

/** One fish of a formation. */
export interface VoskFormationRow {
  /** Every game that has formations knows these kinds. */
  readonly fishType: number;
  readonly nodes: readonly VoskPathNode[];
}

const SPEED = 170;
const LEFT = -140;
const RIGHT = 2060;

const across = (fishType: number, from: Point, to: number, speed = SPEED): VoskFormationRow => ({
  fishType,
  nodes: lineNodes(from, { x: to, y: from.y }, speed),
});

const times = <Item>(count: number, make: (index: number) => Item) => Array.from({ length: count }, (_, i) => make(i));

/** Three columns, the middle one led by a large fish. */
const parade = () => [
  across(15, { x: LEFT - 80, y: 540 }, RIGHT + 200),
  ...times(9, (nth) => across(3, { x: LEFT - 380 - nth * 130, y: 540 }, RIGHT)),
  ...[260, 820].flatMap((y) => times(11, (nth) => across(1, { x: LEFT - nth * 130, y }, RIGHT))),
];

/** A ring around a large fish, from right to left. */
const ring = () => [
  across(14, { x: RIGHT + 460, y: 540 }, LEFT - 460),
  // Places on a circle without sine and cosine: their last digits differ from engine to engine.
  ...[1, -1].flatMap((side) =>
    times(9, (nth) => {
      const x = (nth - 4) * 90;
      const y = Math.sqrt(380 * 380 - x * x) * side;
      return across(5, { x: RIGHT + 460 + x, y: 540 + y }, LEFT - 460 + x);
    }),
  ),
];

/** Two wedges that pass each other. */
const wedges = () =>
  times(12, (nth) => {
    const back = Math.abs(nth - 5.5) * 90;
    return [
      across(7, { x: LEFT - back, y: 90 + nth * 40 }, RIGHT),
      across(8, { x: RIGHT + back, y: 990 - nth * 40 }, LEFT),
    ];
  }).flat();

/** Small fish rise from below in rows, large ones sink between them. */
const rain = () => [
  ...times(3, (row) =>
    times(8, (nth): VoskFormationRow => {
      const x = 200 + nth * 217;
      return { fishType: 2, nodes: lineNodes({ x, y: -120 - row * 170 }, { x, y: 1220 }, 130) };
    }),
  ).flat(),
  ...times(3, (nth): VoskFormationRow => {
    const x = 420 + nth * 540;
    return { fishType: 12, nodes: lineNodes({ x, y: 1300 }, { x, y: -220 }, 110) };
  }),
];

/** The waves of fish that come all together, by their number. */
export const VOSK_FORMATIONS: readonly (readonly VoskFormationRow[])[] = [parade(), ring(), wedges(), rain()];
