/** Four control points, x before y, on the 1920x1080 pond with y upwards. */
export type Curve = readonly [
  x1: number,
  y1: number,
  x2: number,
  y2: number,
  x3: number,
  y3: number,
  x4: number,
  y4: number,
];

/** Drawn from left to right. Small fish take any of them, in shoals that follow each other. */
// prettier-ignore
export const QUICK_CURVES: readonly Curve[] = [
  [-140, 180,   520,  980,  1400,  980,  2060, 180],
  [-140, 900,   520,  420,  1400,  420,  2060, 900],
  [-140, 760,   660, 1380,  1260, -340,  2060, 300],
  [-140, 140,   420,  160,  1380,  620,  2060, 960],
  [-140, 540,   760, -560,  1160, 1640,  2060, 540],
  [-140, 820,   460,  600,  1480, 1020,  2060, 740],
  [-140, 620,   480,  560,  1440,  520,  2060, 460],
  [-140, 300,   560,  260,  1500,  240,  1960, -160],
  [ 200, 1220,  260,  520,  1240,  200,  2060, 420],
  [ 900, 1220, 1560,  840,   300,  320,  1020, -140],
];

/** Calm lanes for large fish. */
// prettier-ignore
export const CALM_CURVES: readonly Curve[] = [
  [-420, 560,   400,  720,  1500,  360,  2340, 500],
  [-420, 420,   380,  240,  1520,  240,  2340, 420],
  [-420, 700,   400,  400,  1480,  680,  2340, 420],
  [-420, 820,   380,  900,  1520,  640,  2340, 780],
  [-420, 240,   420,  200,  1460,  840,  2340, 860],
  [-420, 740,   460, 1260,  1440, -160,  2340, 340],
];

/** The three ways that the boss of 38002 swims one after the other: the points it passes, and the time it takes. */
export interface BossCourse {
  readonly nodes: number;
  readonly ms: number;
  readonly points: readonly (readonly [x: number, y: number])[];
}

// prettier-ignore
export const BOSS_COURSES: readonly BossCourse[] = [
  { nodes: 26, ms: 39_750, points: [[-429.49, 744.65], [320, 620], [860, 300], [1380, 460], [1500, 800], [2311.77, 860.09]] },
  { nodes: 31, ms: 43_120, points: [[-416.59, 648.45], [380, 820], [980, 760], [1240, 380], [820, 240], [1300, 200], [2362.53, 822.8]] },
  { nodes: 34, ms: 42_450, points: [[-415.74, 599.76], [420, 300], [1000, 340], [1420, 640], [960, 860], [1500, 900], [2402.39, 658.16]] },
];
