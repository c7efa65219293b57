/** Keys of a bone's track: the frame, then its values. */
export type Keys = readonly (readonly [frame: number, ...values: number[]])[];

export interface AimBone {
  name: string;
  /** Index of the parent, which always comes first; -1 for the root. */
  parent: number;
  x: number;
  y: number;
  /** Degrees. */
  angle: number;
  translation: Keys;
  rotation: Keys;
}

/** Where the aim point of a full-screen dragon is while its animation plays: a skeleton of its own. */
const AIM: Keys = [
  [0, 477.27, 249.89],
  [5, 457.46, 213.31],
  [10, 436.38, 178.74],
  [15, 409.99, 141.31],
  [20, 383.52, 109.94],
  [25, 351.96, 80.29],
  [30, 316.79, 57.11],
  [35, 278.34, 43.67],
  [40, 235.22, 39.14],
  [45, 191.52, 41.08],
  [50, 148.5, 46.9],
  [55, 105.8, 55.01],
  [60, 63.16, 64.35],
  [65, 21.09, 73.8],
  [70, -21.87, 82.51],
  [75, -65.27, 88.54],
  [80, -108.63, 87.81],
  [85, -146.49, 69.54],
  [90, -160.99, 29.09],
  [95, -167.46, -13.2],
  [100, -177.61, -54.79],
  [105, -192.66, -94.76],
  [110, -213.39, -131.93],
  [115, -239.91, -165.21],
  [120, -271.82, -194.12],
  [125, -306.97, -217.78],
  [130, -344.51, -237.02],
  [135, -385.51, -253.18],
  [140, -424.78, -265.22],
];

/** The body behind the aim point: six bones in a chain, which carry "Slot1" to "Slot6". */
const BODY: Pick<AimBone, 'x' | 'y' | 'angle' | 'translation' | 'rotation'>[] = [
  {
    x: -481.23,
    y: -268.64,
    angle: 22.05,
    translation: [
      [0, 1157.16, 1313.2],
      [140, 65.46, 5.93],
    ],
    rotation: [
      [0, -119.14],
      [70, -160.84],
      [75, 179.46],
    ],
  },
  { x: 146.77, y: 0.22, angle: 19.58, translation: [[0, 3.23, -0.22]], rotation: [[0, -21.91]] },
  { x: 148.55, y: 0.74, angle: 27.9, translation: [[0, 1.45, -0.74]], rotation: [[0, -30.71]] },
  { x: 149.28, y: -0.28, angle: -32.45, translation: [[0, 0.72, 0.28]], rotation: [[0, 29.01]] },
  { x: 149.78, y: -0.62, angle: -52.88, translation: [[0, 0.22, 0.62]], rotation: [[0, 48.21]] },
  { x: 148.34, y: 0.16, angle: 1.84, translation: [[0, 1.66, -0.16]], rotation: [[0, -8.96]] },
];

const still = { x: 0, y: 0, angle: 0, translation: [], rotation: [] };
const rows: AimBone[] = [
  { ...still, name: 'root', parent: -1 },
  { ...still, name: 'Aim', parent: 0, angle: -90, translation: AIM },
  ...BODY.map((bone, i) => ({ ...bone, name: `bone${i + 1}`, parent: i === 0 ? 0 : i + 1 })),
];

export const TORVANE_AIM_DATA = {
  frameRate: 30,
  /** Frames. */
  duration: 140,
  rows: rows as readonly AimBone[],
  slots: [{ name: 'Aim', bone: 1 }, ...BODY.map((_, i) => ({ name: `Slot${i + 1}`, bone: i + 2 }))],
} as const;
