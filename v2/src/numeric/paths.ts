import type { SourcePackPath } from '../records/source-pack';

/** Four control points, x before y, in the games' 960x540 plane. A wide screen shows x from -180 to 1140. */
type Curve = readonly [x1: number, y1: number, x2: number, y2: number, x3: number, y3: number, x4: number, y4: number];

/**
 * Curves by their number, drawn from left to right. The tens tell what they suit: 0 and 10 any fish, 20 slow lanes for
 * big ones, 30 dives from the top, 40 turns, 50 the spread of a ring that is born inside the scene.
 */
// prettier-ignore
const CURVES: readonly (readonly [number, ...Curve])[] = [
  [1,  -290, 500,   230,   0,   730,   0,  1250, 500],
  [2,  -290,  60,   230, 230,   730, 230,  1250,  60],
  [3,  -290, 150,   340, -180,  620, 720,  1250, 390],
  [4,  -290, 470,   200, 480,   720, 250,  1250,  60],
  [5,  -290, 270,   380, 800,   580, -260, 1250, 270],
  [6,  -290, 120,   220, 230,   740,  20,  1250, 160],
  [7,  -290, 230,   230, 250,   730, 290,  1250, 310],
  [8,  -290, 110,   300,  40,   820, 120,   940, 660],
  [9,  -100, -120,  120, 260,   640, 430,  1250, 330],
  [10, -290, 480,   260, 540,   560, 60,   1250, 110],

  [21, -370, 250,   190, 180,   750, 360,  1330, 290],
  [22, -370, 300,   190, 420,   750, 420,  1330, 300],
  [23, -370, 190,   190, 340,   750, 200,  1330, 330],
  [24, -370, 130,   190,  90,   750, 220,  1330, 150],
  [25, -370, 420,   190, 440,   750, 120,  1330, 130],
  [26, -370, 170,   230, -90,   730, 620,  1330, 370],

  [31,  200, -120,  100, 160,   560, 380,   440, 660],
  [32,  430, -120,  820, 130,   140, 410,   530, 660],
  [33,  300, -120,  260, 260,   640, 400,  1250, 420],

  [41,  160, -120,  860,  60,   860, 480,   160, 660],
  [42, -290, 400,   300, 500,   620, 260,   480, -120],

  [51,  300, 180,   640, 180,   980, 180,  1320, 180],
];

/** Steered from point to point: they cost a step for every 0.2 units, so there are few. */
const STEERED: readonly (readonly [number, ...Curve])[] = [[91, -290, 420, 600, 420, 420, 140, 1250, 150]];

const WIDTH = 960;
const HEIGHT = 540;

/** Each curve serves four times: 101 as drawn, 201 from right to left, 301 upside down, 401 both. */
const fourWays = (type: 0 | 1, rows: readonly (readonly [number, ...Curve])[]): SourcePackPath[] =>
  rows.flatMap(([number, x1, y1, x2, y2, x3, y3, x4, y4]) =>
    [0, 1, 2, 3].map((way) => {
      const at = (x: number, y: number) => ({ x: way % 2 ? WIDTH - x : x, y: way > 1 ? HEIGHT - y : y });
      return { id: 100 * (way + 1) + number, type, controlPoints: [at(x1, y1), at(x2, y2), at(x3, y3), at(x4, y4)] };
    }),
  );

export const SOURCE_PATHS: readonly SourcePackPath[] = [...fourWays(1, CURVES), ...fourWays(0, STEERED)];
