/*
 * Holds the constant tables from which AttachedEmitters makes the fires, orbs and stars of each
 * fish. A mount names a prefab, and each row of that prefab becomes one emitter there. A
 * particle's place goes through the turn and scale of its row first, then through those of its
 * mount, so both must be read together.
 */
import type { ParticleColor } from './color';

type Three = readonly [x: number, y: number, z: number];
type Four = readonly [x: number, y: number, z: number, w: number];

/** How one thing lies in another: moved, after it was turned and scaled. */
export interface Mount {
  readonly at: Three;
  readonly turn: Four;
  readonly scale: number;
}

export interface GradientKey {
  /**
   * A share of the particle's life, from 0 to 1. Keys must stand in rising order, since the first
   * one at or after the moment is looked up; outside them the nearest value holds.
   */
  readonly time: number;
  readonly color: readonly [r: number, g: number, b: number];
}

/**
 * Mixed colours are kept by row object, which all mounts of a prefab share, so a row's gradient
 * must not change once it has been shown.
 */
export interface EmitterRow {
  /** Within the mount. */
  readonly turn: Four;
  /**
   * Multiplies places and sizes alike, and so the way that speed covers: a tongue of fire_01 goes
   * 3 * 30 * 0.1 = 9 units in its life.
   */
  readonly scale: number;
  readonly picture: 'glow' | 'star';
  /**
   * Particles that are due beyond this are dropped, not made up for later.
   */
  readonly capacity: number;
  /** A second. */
  readonly rate: number;
  /** Seconds, from and to; sizes and speeds are in the emitter's own measure. */
  readonly life: readonly [number, number];
  readonly size: readonly [number, number];
  readonly speed: readonly [number, number];
  /** One of them; white where none is given. */
  readonly colors?: readonly ParticleColor[];
  readonly gradient?: {
    readonly colors: readonly GradientKey[];
    readonly alphas: readonly (readonly [time: number, alpha: number])[];
  };
  /** It shrinks like a flame. */
  readonly isFlame?: boolean;
  /** Where particles begin: around the emitter, spreading by degrees. */
  readonly disc?: { readonly radius: number; readonly spread: number };
  /** Seconds that have passed when it is first seen. */
  readonly prewarm?: number;
}

const STRAIGHT: Four = [0, 0, 0, 1];
/**
 * Cancelled by DOWN: a flame's tongues are turned by UP and their mount by DOWN, so they stream
 * towards -z, behind the fish.
 */
const UP: Four = [Math.SQRT1_2, 0, 0, Math.SQRT1_2];
const DOWN: Four = [-Math.SQRT1_2, 0, 0, Math.SQRT1_2];
/**
 * A quarter turn about x, then 30 degrees about y.
 */
const ASKEW: Four = [0.6830127018922193, 0.18301270189221933, -0.1830127018922193, 0.6830127018922194];

const rgb = (...values: Three): Three => [values[0] / 255, values[1] / 255, values[2] / 255];
const rgba = (r: number, g: number, b: number, a = 255): ParticleColor => [r / 255, g / 255, b / 255, a / 255];

interface FlameColors {
  readonly outer: readonly [Three, Three];
  readonly inner: readonly [Three, Three];
  /**
   * Still 0 to 255, unlike the others, since flame hands it to rgba, which divides it; put through
   * rgb as well, it would be almost black.
   */
  readonly glow: Three;
  readonly times?: readonly [number, number];
}

const ORANGE: FlameColors = {
  outer: [rgb(255, 184, 0), rgb(255, 82, 0)],
  inner: [rgb(255, 216, 58), rgb(255, 122, 0)],
  glow: [255, 239, 138],
  times: [67 / 440, 181 / 440],
};
const BLUE: FlameColors = {
  outer: [rgb(0, 235, 255), rgb(0, 143, 255)],
  inner: [rgb(58, 200, 255), rgb(0, 61, 255)],
  glow: [138, 218, 255],
};
const GREEN: FlameColors = {
  outer: [rgb(0, 255, 20), rgb(71, 255, 0)],
  inner: [rgb(58, 255, 137), rgb(0, 255, 0)],
  glow: [150, 255, 138],
};
const PURPLE: FlameColors = {
  outer: [rgb(249, 111, 255), rgb(143, 0, 255)],
  inner: [rgb(255, 58, 216), rgb(194, 0, 255)],
  glow: [255, 138, 255],
};

/** A flame: its tongues, its core and the glow around it. */
function flame(
  scale: number,
  { outer, inner, glow, times = [69 / 440, 171 / 440] }: FlameColors,
): readonly EmitterRow[] {
  const shared = { scale, picture: 'glow' } as const;
  // The core's rate would keep about 200 * 0.075 = 15 particles alive, so its capacity of 10 is
  // what limits it; the tongues need only about 60 * 0.1 = 6 of their 300.
  return [
    {
      ...shared,
      turn: UP,
      capacity: 300,
      rate: 60,
      life: [0.1, 0.1],
      size: [0.2, 0.8],
      speed: [3, 3],
      isFlame: true,
      gradient: {
        colors: [
          { time: 1 / 440, color: [1, 1, 1] },
          { time: times[0], color: outer[0] },
          { time: times[1], color: outer[1] },
        ],
        alphas: [
          [0, 0],
          [64 / 440, 1],
          [184 / 440, 1],
          [438 / 440, 0],
        ],
      },
    },
    {
      ...shared,
      turn: UP,
      capacity: 10,
      rate: 200,
      life: [0.05, 0.1],
      size: [0.5, 0.5],
      speed: [5, 5],
      gradient: {
        colors: [
          { time: 68 / 440, color: inner[0] },
          { time: 136 / 440, color: inner[1] },
        ],
        alphas: [[0, 1]],
      },
    },
    {
      ...shared,
      turn: STRAIGHT,
      capacity: 5,
      rate: 10,
      life: [0.5, 0.5],
      size: [0.8, 1.5],
      speed: [0, 0],
      colors: [rgba(...glow, 58)],
      disc: { radius: 0.01, spread: 0 },
    },
  ];
}

/**
 * The prewarm takes five steps of one second, with three new particles in each. Those aged 0, 1
 * and 2 are still alive, and perhaps some aged 3, so an orb begins with nine to twelve.
 */
const ORB: readonly EmitterRow[] = [
  {
    turn: STRAIGHT,
    scale: 1,
    picture: 'glow',
    capacity: 50,
    rate: 3,
    prewarm: 5,
    life: [2, 3.5],
    size: [1.2, 2.3],
    speed: [2, 4],
    disc: { radius: 8.3, spread: 0 },
    colors: [rgba(48, 189, 255), rgba(209, 63, 255)],
  },
];

/**
 * The negative spread leads particles inward, by 8 * sin(5°), about 0.7 a second before scaling;
 * nearly all of their speed goes towards -z.
 */
const STAR: readonly EmitterRow[] = [
  {
    turn: STRAIGHT,
    scale: 10,
    picture: 'star',
    capacity: 100,
    rate: 6,
    prewarm: 3,
    life: [1.2, 2],
    size: [1.8, 2],
    speed: [8, 8],
    disc: { radius: 7, spread: -5 },
    gradient: {
      colors: [
        { time: 0, color: rgb(255, 224, 0) },
        { time: 197 / 440, color: rgb(255, 245, 0) },
      ],
      alphas: [
        [0, 0],
        [68 / 440, 1],
        [329 / 440, 1],
        [1, 0],
      ],
    },
  },
];

/** What fish carry. */
export const corvoParticlePrefabs = {
  fire_01: flame(30, ORANGE),
  fire_01_big: flame(90, ORANGE),
  fire_02: flame(30, BLUE),
  fire_02_big: flame(90, BLUE),
  fire_02_huge: flame(150, BLUE),
  fire_03: flame(30, GREEN),
  fire_04: flame(60, PURPLE),
  orb: ORB,
  star: STAR,
} as const;

/**
 * Taken from the table's keys, so that a mount can't name a prefab without rows.
 */
export type ParticlePrefab = keyof typeof corvoParticlePrefabs;

export interface MountRow extends Mount {
  readonly name: ParticlePrefab;
}

const fire = (name: ParticlePrefab, ...at: Three): MountRow => ({ name, at, turn: DOWN, scale: 1 });
/** One on each side of the fish. */
const pair = (name: ParticlePrefab, x: number, y: number, z: number) => [fire(name, x, y, z), fire(name, -x, y, z)];
/**
 * Only for orbs does the mount's scale count for sizes too: 1.2 to 2.3 become 7.2 to 13.8.
 */
const orb = (...at: Three): MountRow => ({ name: 'orb', at, turn: ASKEW, scale: 6 });

/** By symbol; in the measures of its model, whose z leads forward. */
export const corvoParticleMounts: Readonly<Record<number, readonly MountRow[]>> = {
  10: pair('fire_01', -9, 0, -55),
  12: [...pair('fire_02', 30.517, 9.429, -21.05), fire('fire_02', -0.969, 27.698, -15.134)],
  13: pair('fire_02', 24.051, 0.437, -23.173),
  14: [fire('fire_02', 0, 6.824, -28.11)],
  15: [fire('fire_02_big', 0, 0, -92.847)],
  16: pair('fire_03', 7.447, -5.635, -43.688),
  100: [...pair('fire_01', -56.5, -7, -48.6), fire('fire_01_big', 0, -23, -55), orb(1.456, -30, -18.35)],
  101: [...pair('fire_02', 7.262, 8.919, -57.902), orb(0.857, -30, -13.98)],
  102: [
    ...pair('fire_02', 41.415, 10.927, -30.282),
    ...pair('fire_02', 56.421, 7.709, -30.35),
    ...pair('fire_02_big', 16.291, 10.161, -68.32),
  ],
  104: [{ name: 'star', at: [0, 0, 87.809], turn: STRAIGHT, scale: 1 }],
  200: [fire('fire_02_huge', 0, 5.695, -62.562)],
  201: [...pair('fire_04', 29.262, -17.027, -41.203), fire('fire_04', -0.156, -1.178, -54.324)],
  202: [fire('fire_01_big', 0, -7.828, -32.681)],
};
