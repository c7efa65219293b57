/**
 * Holds the curves that fish swim along, as plain data. Each reference path is written as four
 * stops, which pathRow turns into a row with one curve and the shared running time. The sampler
 * later walks curveList and spreads runningTime evenly over the whole length, leads included, so
 * longer paths are swum faster at equal speed.
 */
export interface Vector3 {
  x: number;
  y: number;
  z: number;
}

/** A cubic Bézier curve. */
export interface CorvoCurve {
  readonly start: Vector3;
  readonly control1: Vector3;
  readonly control2: Vector3;
  readonly end: Vector3;
}

/**
 * If a piece began elsewhere than its predecessor's end, sampling would bridge the gap with a
 * straight line.
 */
export interface CorvoPathRow {
  readonly id: number;
  /** Seconds from end to end at speed 1. */
  readonly runningTime: number;
  /** Lanes are A, slopes B, and ways that turn C. */
  readonly group: readonly string[];
  /** Each piece starts where the last one ended. */
  readonly curveList: readonly CorvoCurve[];
}

export type Stop = readonly [x: number, y: number, z: number];

/**
 * A fish of speed 3 is through in 10 seconds, one of speed 0.5 in 60.
 */
export const RUNNING_TIME = 30;

const vector = ([x, y, z]: Stop): Vector3 => ({ x, y, z });

/**
 * The curve passes through the first and last stop, while the middle two only pull it their way.
 * Path 1000 therefore runs from x = -357 to x = 1340, beginning and ending beyond the 960 wide
 * plane.
 */
export const pathRow = (
  id: number,
  group: string,
  [start, control1, control2, end]: readonly [Stop, Stop, Stop, Stop],
): CorvoPathRow => ({
  id,
  runningTime: RUNNING_TIME,
  group: [group],
  curveList: [{ start: vector(start), control1: vector(control1), control2: vector(control2), end: vector(end) }],
});

// prettier-ignore
export const REFERENCE_PATHS: readonly CorvoPathRow[] = [
  pathRow(1000, 'A', [[-357, 286, 0],     [-281, 286, 14.4], [1253, 287, 0], [1340, 283, 0]]),
  pathRow(1001, 'A', [[-375, 487, 0],     [-305, 466, 0],    [1239, 64, 0],  [1322, 39, 0]]),
  pathRow(1002, 'A', [[-376, 376, 0],     [-316, 374, 0],    [1280, 369, 0], [1381, 375, 0]]),
  pathRow(1003, 'A', [[-197, 295, 0],     [-83, 53, 0],      [992, 53, 0],   [1122, 271, 0]]),
  pathRow(1004, 'B', [[-338, 723, 0],     [-293, 693, 0],    [1270, -185, 0], [1305, -209, 0]]),
  pathRow(1005, 'B', [[-369, 556, 0],     [-282, 528, 0],    [1210, -115, 0], [1314, -162, 0]]),
  pathRow(1006, 'B', [[-156, 757, 0],     [-95, 723, 0],     [1235, -44, 0], [1342, -99, 0]]),
  pathRow(1007, 'C', [[-177, -250, 0],    [326, 641, 0],     [952, 18, 0],   [1019, 805, 0]]),
  pathRow(1008, 'C', [[-342, 461, 0],     [198, 625, 0],     [1056, 52, 0],  [1110, -250, 0]]),
  pathRow(1009, 'C', [[-162, 143, 0],     [229, 44, 0],      [698, -133, 0], [961, 622, 0]]),
  pathRow(1010, 'C', [[-422, 248, -0.02], [383, -7, 0],      [548, 104, 0],  [713, 816, 0.04]]),
  pathRow(1011, 'C', [[1249, 420, -0.02], [411, 591, 0],     [224, 319, 0],  [328, -332, 0.04]]),
];
