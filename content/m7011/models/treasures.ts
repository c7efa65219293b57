/*
 * Builds the resource rows of six solid models, from a conch to a hammer, out of short
 * descriptions. A description goes through `treasure`, which paints one skin, gives it a surface
 * and passes bones, limbs and clips on to `model`. Limbs are turned profiles, blocks or flat
 * sheets tied to bones by name, and the clips move bones by the same names, so a renamed bone has
 * to change in both. While the module loads, `treasure` also files a drawing function for each
 * model in a shared map, from which `treasureLikeness` later makes pictures.
 */
import { MIRROR7011_BONES, MIRROR7011_CLIPS } from '../../../v2/src/mirror7011/art';
import { solidParticles, vec3, type AssetObject, type MeshPiece } from '../../../v2/src/packages/write';
import type { Find } from '../../hosted/bundle/find';
import { skin, type Row } from '../../hosted/bundle/rows';
import { surface } from '../../hosted/models/surfaces';
import { caption, type Canvas, type Pen } from '../../kit';
import { coat, ribs, scales, STRIPS, type CoatColours } from '../build/coat';
import { likeness } from '../build/likeness';
import { PEARL, RUNNING_LIGHT } from '../build/lustre';
import { model, type Bone, type BoneMoves, type Limb, type Model, type ModelClip } from '../build/model';
import { change, elsewhere, known, plain, standsFor, type Vector } from '../build/nodes';
import { block, sheet, turned, type Patch } from '../build/solids';
import { DEEP } from '../look';
import { looks, sparkle } from '../particles/looks';
import { SHELL_HIT } from '../particles/sets';
import { DYING_SECONDS, PLAIN, symbolPath, targets } from './fish';

/** Fish that bring a bonus game: solid bodies, seen from all sides. */

type Profile = readonly (readonly [along: number, radius: number])[];
/**
 * Sweeps [along, radius] pairs round the upright axis. `at` and `flat` are spread in only when
 * given, so the crab can pass undefined for `at` and still flatten its body.
 */
const up = (bone: string, profile: Profile, patch: Patch, at?: Vector, flat?: readonly [number, number]): Limb => ({
  bone,
  piece: turned({ profile, axis: 'up', patch, ...(at && { at }), ...(flat && { flat }) }),
});
const along = (bone: string, profile: Profile, patch: Patch, at?: Vector, flat?: readonly [number, number]): Limb => ({
  bone,
  piece: turned({ profile, axis: 'ahead', patch, ...(at && { at }), ...(flat && { flat }) }),
});
/**
 * Five rings stand in for a sphere, and Pythagoras gives the radius of each. For the pearl's 22,
 * the ring at height 15.4 gets 22 * sqrt(0.51), about 15.7. At the poles the root is zero, so the
 * floor of 0.1 takes over, the closing radius that the written-out profiles use too.
 */
const ball = (bone: string, radius: number, at: Vector, patch: Patch = STRIPS.glass): Limb =>
  up(
    bone,
    [-1, -0.7, 0, 0.7, 1].map((high) => [high * radius, Math.max(0.1, radius * Math.sqrt(1 - high * high))] as const),
    patch,
    at,
  );
const sides = [-1, 1] as const;

interface Treasure extends Omit<Model, 'skin' | 'limbs' | 'beside'> {
  readonly colours: CoatColours;
  /** Of its surface, if light moves on it. */
  readonly effect?: string;
  readonly marks?: (pen: Pen) => void;
  readonly sign?: (pen: Pen) => void;
  /**
   * Points are given in the space of the whole model, not relative to the bone: both halves of the
   * pearl shell use the same centre, though the lid's bone sits at `HINGE`.
   */
  readonly limbs: () => readonly Limb[];
  readonly size: readonly [length: number, high: number, wide: number];
  /** Degrees by which its picture shows it from the side. */
  readonly aside?: number;
  /** How far its lid is open there. */
  readonly open?: number;
}

/** The lid of a shell turns about its hinge. */
const opened = ({ piece, bone }: Limb, degrees: number): MeshPiece => {
  if (bone !== 'Lid') return piece;
  const [sin, cos] = [Math.sin((degrees * Math.PI) / 180), Math.cos((degrees * Math.PI) / 180)];
  const points = Array.from(piece.points);
  for (let i = 0; i < points.length; i += 3) {
    // Taken relative to the hinge, and both read before the next two lines overwrite them. At 48
    // degrees a point level with the hinge and 50 ahead of it rises by about 37 and ends up 33.5
    // ahead. Positive degrees open the lid here, whereas the clips open it with negative turns
    // about x.
    const [y, z] = [points[i + 1]! - HINGE[1], points[i + 2]! - HINGE[2]];
    points[i + 1] = HINGE[1] + y * cos + z * sin;
    points[i + 2] = HINGE[2] + z * cos - y * sin;
  }
  return { ...piece, points };
};

/**
 * Keyed by model path. The values are functions, so nothing is drawn until a picture is asked for,
 * and each request calls `likeness` again. A lookup without an entry throws, so `treasureLikeness`
 * needs a symbol whose path was filed here.
 */
const likenesses = new Map<string, () => Canvas>();

/** How a target looks that is no fish, seen from its side. */
export const treasureLikeness = (symbol: number): Canvas => likenesses.get(symbolPath(symbol))!();

const treasure = (row: Treasure): Row[] => {
  const { colours, effect = PLAIN, marks, sign, size, aside = 35, open = 0, ...look } = row;
  const [length, high, wide] = size;
  const texture = `${look.path}/skin`;
  const painted = coat(colours, marks, sign);
  // `open` bends the limbs for the picture alone. The model row below gets `look.limbs` untouched,
  // since there the clips turn the lid.
  const pieces = () => look.limbs().map((limb) => opened(limb, open));
  likenesses.set(look.path, () => likeness(pieces(), painted(), aside, 24));
  return [
    skin(texture, painted),
    surface(texture, effect, 'solid'),
    model({ ...look, skin: texture, beside: () => targets(length, high, wide) }),
  ];
};

const one: Vector = [1, 1, 1];
/** Bobs and rocks as it drifts. */
const drifting = (seconds: number, lean = 7): BoneMoves => ({
  at: { 0: [0, 0, 0], [seconds / 2]: [0, 9, 0], [seconds]: [0, 0, 0] },
  turn: {
    0: [0, 0, lean],
    [seconds / 4]: [lean, 0, 0],
    [seconds / 2]: [0, 0, -lean],
    [(seconds * 3) / 4]: [-lean, 0, 0],
    [seconds]: [0, 0, lean],
  },
});
/**
 * Keys are seconds. The shake is back at rest by 0.5, so a clip that uses it must last at least
 * that long, as those here do with 0.5, 0.8 and 0.9.
 */
const shaken: BoneMoves = {
  turn: { 0: [0, 0, 0], 0.06: [-16, 6, 12], 0.18: [12, -6, -10], 0.32: [-6, 3, 6], 0.5: [0, 0, 0] },
  scale: { 0: one, 0.06: [1.14, 0.88, 1.14], 0.2: [0.95, 1.08, 0.95], 0.5: one },
};
/**
 * `DYING_SECONDS` has to be above 0.5, or the last scale key would fall on or before the one at
 * 0.5.
 */
const bursting: BoneMoves = {
  scale: { 0: one, 0.12: [1.3, 1.3, 1.3], 0.5: [0.8, 0.8, 0.8], [DYING_SECONDS]: [0.05, 0.05, 0.05] },
  turn: { 0: [0, 0, 0], [DYING_SECONDS / 2]: [0, 170, 0], [DYING_SECONDS]: [0, 340, 0] },
};
/**
 * Moves `Body` only, so it suits models that have such a bone; the firecracker names its bones
 * otherwise and brings its own version.
 */
const die: ModelClip = { seconds: DYING_SECONDS, bones: { Body: bursting } };
/**
 * Extra bones should run over the same `seconds`, as the pearl's lid does with 2.4, so that the
 * whole loop closes. An entry for `Body` would replace the drift, because `bones` is spread last.
 */
const idle = (bones: ModelClip['bones'] = {}, seconds = 2.4): ModelClip => ({
  seconds,
  loop: true,
  bones: { Body: drifting(seconds), ...bones },
});

// ── The golden conch, which pays by itself ───────────────────────────────────────────────────────────────────────────

const TURNS = 5;
/** Round turns that grow shorter and narrower from the mouth to the tip. */
const WHORLS: Profile = Array.from({ length: 33 }, (_, i) => {
  // `back` goes from 0 at the mouth to 1 at the tip, so the first number falls from 58 to -76. The
  // radius is a shrinking envelope times a ripple between 0.74 and 1: at the mouth the ripple is
  // 0.92 and the radius about 46.3, while at the tip only the 0.1 is left.
  const back = i / 32;
  const turn = 0.74 + 0.26 * Math.abs(Math.sin((0.15 + 0.85 * back ** 0.8) * TURNS * Math.PI));
  return [58 - back * 134, 50 * (1 - back) ** 0.85 * turn + 0.1] as const;
});

/** Emitters of the burst by their names, as the clip switches them. */
const HIT_LIGHTS = Array.from({ length: 8 }, (_, i) => `Burst_${i + 1}`);

const conch = treasure({
  path: symbolPath(101),
  effect: RUNNING_LIGHT,
  colours: { main: '#ffc22e', trim: '#ff8a3a', glass: '#fff0b0', dark: '#ff6a8a' },
  marks: (pen) => ribs(pen, '#b86a1060', 20),
  size: [130, 90, 90],
  aside: 68,
  bones: { Body: {} },
  // `WHORLS` runs from mouth to tip, but the other lengthwise profiles here run towards rising
  // numbers, so it is turned round. `toReversed` copies and leaves the shared profile alone.
  limbs: () => [
    along('Body', WHORLS.toReversed(), STRIPS.main),
    along(
      'Body',
      [
        [52, 34],
        [60, 30],
        [70, 12],
        [74, 0.1],
      ],
      STRIPS.dark,
    ),
    ...sides.map((side) => ball('Body', 7, [side * 16, 26, 50])),
    ...Array.from({ length: 6 }, (_, i) => {
      // Six feet in a ring, 60 degrees apart and each 4 further back: the first is at [0, 34, 6],
      // the fourth at [0, -10, -6]. The spikes themselves all point up.
      const angle = (i / 6) * 2 * Math.PI;
      return up(
        'Body',
        [
          [0, 8],
          [12, 5],
          [26, 0.1],
        ],
        STRIPS.trim,
        [Math.sin(angle) * 30, 12 + Math.cos(angle) * 22, 6 - i * 4],
      );
    }),
  ],
  clips: {
    Idle: idle(),
    Hit: {
      seconds: 0.9,
      bones: { Body: shaken },
      particles: HIT_LIGHTS.map((name) => [`Hit_FX/${name}`, 0, 0.3] as const),
    },
    Die: die,
  },
  // The node's name must stay `Hit_FX`, since the Hit clip switches its emitters by paths such as
  // `Hit_FX/Burst_1`.
  carries: () => ({ '': [standsFor(plain('Hit_FX'), elsewhere({ bundle: 'batch2', path: SHELL_HIT }))] }),
});

// ── The pearl shell, which brings a scratch card ─────────────────────────────────────────────────────────────────────

const valve = (bone: string, side: 1 | -1): Limb[] => [
  up(
    bone,
    [
      [0, 62],
      [side * 10, 60],
      [side * 24, 46],
      [side * 34, 24],
      [side * 37, 0.1],
    ],
    STRIPS.main,
    [0, 0, 4],
    [1, 0.86],
  ),
  up(
    bone,
    [
      [0, 0.1],
      [side * 1, 58],
    ],
    STRIPS.dark,
    [0, 0, 4],
    [1, 0.86],
  ),
  up(
    bone,
    [
      [side * -2, 60],
      [0, 65],
      [side * 5, 64],
    ],
    STRIPS.trim,
    [0, 0, 4],
    [1, 0.86],
  ),
];
/**
 * Shared by the lid's bone and by `opened`, so the picture swings the lid about the same line as
 * the clips.
 */
const HINGE: Vector = [0, 0, -50];
const gape = (least: number, most: number, seconds: number): BoneMoves => ({
  turn: { 0: [-least, 0, 0], [seconds / 2]: [-most, 0, 0], [seconds]: [-least, 0, 0] },
});

const pearlShell = treasure({
  path: symbolPath(102),
  effect: PEARL,
  lit: true,
  colours: { main: '#8a5af0', trim: DEEP.gold, glass: '#e0f8ff', dark: '#ff9ac8' },
  marks: (pen) => ribs(pen, '#d8b8ff80', 14),
  size: [130, 90, 130],
  aside: 20,
  open: 48,
  bones: { Body: {}, Lid: { parent: 'Body', at: HINGE } },
  // The second argument mirrors the heights of a valve: with -1 the dome reaches down to -37, with
  // 1 up to 37. The pearl hangs on `Body`, so it does not swing with the lid.
  limbs: () => [
    ...valve('Body', -1),
    ...valve('Lid', 1),
    ball('Body', 22, [0, 10, 12]),
    up(
      'Body',
      [
        [6, 26],
        [10, 27],
        [12, 18],
      ],
      STRIPS.dark,
      [0, 0, 12],
    ),
  ],
  clips: {
    Idle: idle({ Lid: gape(14, 34, 2.4) }),
    Hit: { seconds: 0.5, bones: { Body: shaken, Lid: gape(4, 8, 0.5) } },
    Die: { seconds: DYING_SECONDS, bones: { Body: bursting, Lid: { turn: { 0: [-20, 0, 0], 0.3: [-80, 0, 0] } } } },
  },
  carries: (find) => ({
    Body: [
      plain('Shine', {
        at: [0, 16, 12],
        components: [solidParticles({ ...sparkle(find, '#c8f8ff'), rate: 4, life: 1, size: [40, 70], most: 6 })],
      }),
    ],
  }),
});

// ── The firecracker ──────────────────────────────────────────────────────────────────────────────────────────────────

const [ALL, BONE1, DUMMY1, BARREL1] = MIRROR7011_BONES.firecrackerFuse.split('/') as [string, string, string, string];
const luck = (pen: Pen) => {
  pen.fillStyle = '#ffd25a';
  pen.fillRect(-23, -23, 46, 46);
  caption(pen, '爆', 0, 0, { size: 38, weight: 900, fill: ['#c8141a'] });
};

/** Three jumps; with `more` there is a fourth, after which the lucky bag comes. */
const HOP = 0.8;
/**
 * `first` numbers the jumps across clips. `hops(1, 3)` lasts 2.4 seconds and sends JumpEvent with
 * 1, 2 and 3 at 0.08, 0.88 and 1.68; `hops(4, 1)` sends 4 at 0.08 and, as `first` is above 1,
 * criticalEvent at 0.6. A hop crouches, peaks at 120 after 0.34 and lands at 0.6, together with
 * CoinEvent. The end of one hop and the start of the next share a key, and both hold the rest
 * pose, so nothing is lost. The spin adds 90 degrees per quarter hop and keeps counting up.
 */
const hops = (first: number, count: number): ModelClip => ({
  seconds: count * HOP,
  particles: [[MIRROR7011_BONES.firecrackerFuse.replace(/[^/]+$/, 'Ptc_Glitter'), 0, count * HOP]],
  bones: {
    [BONE1]: {
      at: Object.fromEntries(
        Array.from({ length: count }, (_, i): [number, Vector][] => [
          [i * HOP, [0, 0, 0]],
          [i * HOP + 0.08, [0, -6, 0]],
          [i * HOP + 0.34, [0, 120, 0]],
          [i * HOP + 0.6, [0, 0, 0]],
          [(i + 1) * HOP, [0, 0, 0]],
        ]).flat(),
      ),
      scale: Object.fromEntries(
        Array.from({ length: count }, (_, i): [number, Vector][] => [
          [i * HOP, one],
          [i * HOP + 0.08, [1.2, 0.75, 1.2]],
          [i * HOP + 0.2, [0.88, 1.2, 0.88]],
          [i * HOP + 0.58, one],
          [i * HOP + 0.64, [1.26, 0.7, 1.26]],
          [(i + 1) * HOP, one],
        ]).flat(),
      ),
    },
    [DUMMY1]: {
      turn: Object.fromEntries(
        Array.from({ length: count * 4 + 1 }, (_, i) => [(i * HOP) / 4, [0, i * 90, 0] as Vector]),
      ),
    },
  },
  events: [
    ...Array.from({ length: count }, (_, i) => [
      [i * HOP + 0.08, 'JumpEvent', first + i] as const,
      [i * HOP + 0.1, 'soundEvent', 2401] as const,
      [i * HOP + 0.6, 'CoinEvent'] as const,
      [i * HOP + 0.62, 'soundEvent', 2404] as const,
    ]).flat(),
    ...(first > 1 ? [[HOP * 0.75, 'criticalEvent'] as const] : []),
  ],
});

const SPARK = '3d/fbx/Symbol/Symbol_103/Ptc_Spark';
const GLITTER = '3d/fbx/Symbol/Symbol_103/Ptc_Glitter';
/**
 * At 26 a second and at most 0.45 seconds of life, about twelve stars are alive at once, so the
 * cap of 20 is not reached.
 */
const fuseSpark = (find: Find) =>
  solidParticles({
    ...looks(find, 'star', '#ffd86a'),
    rate: 26,
    life: [0.2, 0.45],
    speed: [60, 160],
    size: [10, 26],
    most: 20,
    from: { shape: 'cone', radius: 4, angle: 50, turn: [90, 0, 0] },
    grows: { 0: 1, 1: 0 },
  });
const glitter = (find: Find) =>
  solidParticles({
    ...sparkle(find, DEEP.gold),
    rate: 10,
    life: [0.6, 1],
    size: [8, 20],
    most: 16,
    from: { shape: 'sphere', radius: 60 },
  });

const single = (path: string, system: (find: Find) => AssetObject): Row => ({
  path,
  type: 'cc.Prefab',
  write: (writer, find) => {
    const name = path.slice(path.lastIndexOf('/') + 1);
    // The node is registered as `root`, the name at which the changes in the firecracker's
    // `carries` aim.
    return writer.prefab(path, known('root', plain(name, { children: [plain(name, { components: [system(find)] })] })));
  },
});

const FUSE: Vector = [0, 56, 0];

/**
 * The bones form a single chain from `ALL` down to `BARREL1`, named by the parts of the fuse path.
 * Jumps and drifting move `BONE1` while the spin sits on `DUMMY1` below it, so a spinning barrel
 * still rises straight up.
 */
const firecracker: readonly Row[] = [
  single(SPARK, fuseSpark),
  single(GLITTER, glitter),
  ...treasure({
    path: symbolPath(103),
    colours: { main: '#e8283a', trim: DEEP.gold, glass: '#ffe08a', dark: '#7a0a1c' },
    marks: (pen) => ribs(pen, '#ff7a5a50', 10),
    sign: luck,
    size: [90, 110, 90],
    bones: {
      [ALL]: {},
      [BONE1]: { parent: ALL },
      [DUMMY1]: { parent: BONE1 },
      [BARREL1]: { parent: DUMMY1, at: FUSE },
    },
    limbs: () => [
      up(
        DUMMY1,
        [
          [-46, 0.1],
          [-46, 36],
          [-40, 42],
          [0, 46],
          [40, 42],
          [46, 36],
          [47, 0.1],
        ],
        STRIPS.main,
      ),
      ...[-34, 30].map((y) =>
        up(
          DUMMY1,
          [
            [y, 43],
            [y + 2, 48],
            [y + 8, 48],
            [y + 10, 43],
          ],
          STRIPS.trim,
        ),
      ),
      up(
        DUMMY1,
        [
          [46, 8],
          [50, 9],
          [52, 3],
          [60, 3],
          [62, 0.1],
        ],
        STRIPS.trim,
      ),
      ...[0, 90, 180, 270].map((angle): Limb => {
        // Each sign stands at 47, just outside the barrel's widest 46. For 90 degrees the centre
        // is [47, 0, 0] and the sideways vector [0, 0, -20], at right angles to it.
        const [x, z] = [Math.sin((angle * Math.PI) / 180), Math.cos((angle * Math.PI) / 180)];
        return { bone: DUMMY1, piece: sheet([x * 47, 0, z * 47], [z * 20, 0, -x * 20], [0, 20, 0], STRIPS.sign) };
      }),
    ],
    clips: {
      Idle: {
        seconds: 2.4,
        loop: true,
        bones: {
          [BONE1]: drifting(2.4, 10),
          [DUMMY1]: { turn: { 0: [0, 0, 0], 0.8: [0, 120, 0], 1.6: [0, 240, 0], 2.4: [0, 360, 0] } },
        },
      },
      Hit: { seconds: 0.5, bones: { [BONE1]: shaken } },
      Die: { seconds: DYING_SECONDS, bones: { [BONE1]: bursting } },
      Jump: hops(1, 3),
      Jump4: hops(4, 1),
      Out: {
        seconds: 0.7,
        bones: { [BONE1]: { scale: { 0: one, 0.2: [1.4, 1.4, 1.4], 0.7: [0.02, 0.02, 0.02] } } },
        events: [[0.2, 'soundEvent', 2404]],
      },
    },
    carries: () => {
      const lit = (name: string, path: string) =>
        standsFor(plain(name), elsewhere({ bundle: 'batch2', path }), {
          changes: [change('root', ['_lpos'], vec3(0, 0, 0)), change('root', ['_name'], name)],
        });
      // The glitter must keep this name and this bone, because `hops` forms its particle path by
      // swapping the last part of the fuse path for `Ptc_Glitter`.
      return { [BARREL1]: [lit('Ptc_Spark', SPARK)], [DUMMY1]: [lit('Ptc_Glitter', GLITTER)] };
    },
  }),
];

// ── The crab that calls the hammer ───────────────────────────────────────────────────────────────────────────────────

const CLAW = (side: number): Vector => [side * 46, 4, 26];
const LEGS = [-22, -4, 14];
const legName = (side: number, i: number) => `Leg${side < 0 ? 'L' : 'R'}${i}`;
/**
 * Legs sit 42 out and at height -4, the same numbers from which the limbs build their points, so a
 * leg turns about its own root.
 */
const crabBones: Record<string, Bone> = {
  Body: {},
  ClawL: { parent: 'Body', at: CLAW(-1) },
  ClawR: { parent: 'Body', at: CLAW(1) },
  ...Object.fromEntries(
    sides.flatMap((side) =>
      LEGS.map((z, i) => [legName(side, i), { parent: 'Body', at: [side * 42, -4, z] as Vector }]),
    ),
  ),
};
const walking = (seconds: number): Record<string, BoneMoves> =>
  Object.fromEntries(
    sides.flatMap((side) =>
      LEGS.map((_, i) => {
        // `share` is the part of the cycle that has passed. Neighbouring legs are a third of a
        // cycle apart, and the right side's turn about y is half a cycle off: at 0.25 the first
        // left leg stands at 16 degrees, the first right one at -16. Shares 0 and 1 give the same
        // pose, which closes the loop.
        const lift = (share: number): Vector => [
          0,
          16 * Math.sin((share + i / 3 + (side > 0 ? 0.5 : 0)) * 2 * Math.PI),
          side * 10 * Math.cos((share + i / 3) * 2 * Math.PI),
        ];
        return [
          legName(side, i),
          { turn: Object.fromEntries([0, 0.25, 0.5, 0.75, 1].map((share) => [share * seconds, lift(share)])) },
        ];
      }),
    ),
  );
const raised = (seconds: number, angle: number): Record<string, BoneMoves> => ({
  ClawL: { turn: { 0: [0, 0, 0], [seconds * 0.3]: [-angle, 20, 0], [seconds]: [0, 0, 0] } },
  ClawR: { turn: { 0: [0, 0, 0], [seconds * 0.3]: [-angle, -20, 0], [seconds]: [0, 0, 0] } },
});
/**
 * `seconds` must exceed 0.6, or the keys at 0.3 and `seconds - 0.3` change places. createHammer is
 * sent at six tenths, 0.9 seconds into a clip of 1.5, before the shrinking of the last 0.3 seconds
 * begins.
 */
const called = (seconds: number): ModelClip => ({
  seconds,
  bones: {
    ...raised(seconds, 70),
    Body: {
      at: { 0: [0, 0, 0], 0.3: [0, 30, 0], [seconds - 0.3]: [0, 10, 0], [seconds]: [0, -10, 0] },
      scale: { 0: one, 0.15: [1.15, 0.9, 1.15], [seconds - 0.3]: one, [seconds]: [0.05, 0.05, 0.05] },
    },
  },
  events: [
    [0.1, 'soundEvent', 2302],
    [seconds * 0.6, 'createHammer'],
  ],
});

const crab = treasure({
  path: symbolPath(104),
  colours: { main: '#2a6ae0', trim: DEEP.gold, glass: '#8af4ff', dark: '#142a7a' },
  marks: (pen) => scales(pen, '#8ac8ff90'),
  size: [120, 80, 150],
  aside: 0,
  bones: crabBones,
  // The claws are built around the same `CLAW` point at which their bones sit, so they swing from
  // there. The eyes reach down to 24 and overlap their stalks, which end at 28.
  limbs: () => [
    up(
      'Body',
      [
        [-16, 0.1],
        [-14, 34],
        [-4, 50],
        [8, 48],
        [20, 34],
        [28, 14],
        [30, 0.1],
      ],
      STRIPS.main,
      undefined,
      [1.05, 0.85],
    ),
    up(
      'Body',
      [
        [-6, 50],
        [-2, 54],
        [3, 52],
      ],
      STRIPS.trim,
      undefined,
      [1.05, 0.85],
    ),
    ...sides.flatMap((side) => [
      up(
        'Body',
        [
          [10, 4],
          [28, 3],
        ],
        STRIPS.main,
        [side * 14, 0, 34],
      ),
      ball('Body', 8, [side * 14, 32, 34]),
      along(
        side < 0 ? 'ClawL' : 'ClawR',
        [
          [-6, 7],
          [10, 9],
          [16, 18],
          [34, 20],
          [52, 10],
          [62, 0.1],
        ],
        STRIPS.main,
        CLAW(side),
        [0.8, 0.7],
      ),
      along(
        side < 0 ? 'ClawL' : 'ClawR',
        [
          [20, 6],
          [34, 9],
          [54, 0.1],
        ],
        STRIPS.trim,
        [CLAW(side)[0] - side * 13, CLAW(side)[1], CLAW(side)[2]],
        [0.7, 0.7],
      ),
      ...LEGS.map((z, i) => {
        const piece = turned({
          profile: [
            [0, 6],
            [20, 7],
            [42, 2],
            [50, 0.1],
          ],
          axis: 'up',
          patch: STRIPS.main,
          sides: 8,
        });
        // Lies outwards, and a little down.
        const points = Array.from(piece.points);
        for (let k = 0; k < points.length; k += 3) {
          const [x, y, d] = [points[k]!, points[k + 1]!, points[k + 2]!];
          // The root lands 42 out at height -4; the tip, with y at 50, lands 92 out at height -22.
          // The cross-section goes in as `side * -x`, which makes this a turn on both sides and
          // not a mirroring, so the faces keep their winding.
          points[k] = side * (42 + y);
          points[k + 1] = -4 - y * 0.36 + side * -x;
          points[k + 2] = z + d;
        }
        return { bone: legName(side, i), piece: { ...piece, points } };
      }),
    ]),
  ],
  clips: {
    Idle: { seconds: 1, loop: true, bones: { Body: drifting(1, 3), ...walking(1) } },
    [MIRROR7011_CLIPS.crabHit.plain]: { seconds: 0.5, bones: { Body: shaken, ...raised(0.5, 40) } },
    [MIRROR7011_CLIPS.crabHit.critical]: { seconds: 0.8, bones: { Body: shaken, ...raised(0.8, 80) } },
    Die: die,
    dead: called(1.5),
    deadCritical: called(1.8),
  },
});

// ── A chest of shells for the machine gun ────────────────────────────────────────────────────────────────────────────

const crate = treasure({
  path: symbolPath(200),
  colours: { main: '#2f9a7a', trim: DEEP.gold, glass: '#b8ffe0', dark: '#0f3a3a' },
  marks: (pen) => ribs(pen, '#0a4a3a70', 8),
  sign: (pen) => {
    pen.fillStyle = '#0f3a3a';
    pen.fillRect(-23, -23, 46, 46);
    caption(pen, '弹', 0, 0, { size: 36, weight: 900, fill: ['#ffe27a'] });
  },
  size: [110, 90, 110],
  bones: { Body: {} },
  limbs: () => {
    const boxes = (half: Vector, at: Vector, patch: Patch) =>
      block(half, at, patch).map((piece): Limb => ({ bone: 'Body', piece }));
    return [
      ...boxes([46, 26, 34], [0, -8, 0], STRIPS.main),
      ...[-40, 40].flatMap((x) => boxes([5, 28, 36], [x, -8, 0], STRIPS.trim)),
      ...boxes([48, 3, 36], [0, 16, 0], STRIPS.trim),
      ...[-1, 1].map((side): Limb => ({
        bone: 'Body',
        piece: sheet([0, -8, side * 35], [side * 18, 0, 0], [0, 18, 0], STRIPS.sign),
      })),
      ...Array.from({ length: 10 }, (_, i) => {
        // Two rows of five: x steps by 17 from -34 to 34, and z is -13 for the first five, 13 for
        // the rest. Casings start at 16, inside the board that spans 13 to 19, so their feet are
        // hidden.
        const at: Vector = [-34 + (i % 5) * 17, 16, i < 5 ? -13 : 13];
        return [
          up(
            'Body',
            [
              [0, 7],
              [16, 7],
            ],
            STRIPS.trim,
            at,
          ),
          up(
            'Body',
            [
              [16, 7],
              [26, 4],
              [31, 0.1],
            ],
            STRIPS.glass,
            at,
          ),
        ];
      }).flat(),
    ];
  },
  clips: { Idle: idle(), Hit: { seconds: 0.5, bones: { Body: shaken } }, Die: die },
});

// ── The hammer ───────────────────────────────────────────────────────────────────────────────────────────────────────

export const HAMMER = 'battle/3d/prefab/Symbol/Hammer';
const [ROOT, ROT, SCALE] = MIRROR7011_BONES.hammer.split('/') as [string, string, string];

/**
 * Must match the `Storm` node that `carries` hangs on `SCALE`, as the clips switch the particles
 * by this path.
 */
const STORM = `${MIRROR7011_BONES.hammer}/Storm`;

/**
 * `seconds` must be above 0.5, by which time the hammer has sprung from 0.02 through 1.3 to normal
 * size. The spin is one full turn whatever the length.
 */
const got = (seconds: number): ModelClip => ({
  seconds,
  particles: [[STORM, 0, seconds]],
  bones: {
    [SCALE]: { scale: { 0: [0.02, 0.02, 0.02], 0.35: [1.3, 1.3, 1.3], 0.5: one, [seconds]: one } },
    [ROT]: {
      turn: { 0: [0, 0, 0], [seconds / 3]: [0, 120, 0], [(seconds * 2) / 3]: [0, 240, 0], [seconds]: [0, 360, 0] },
    },
  },
  events: [[0.1, 'startMove']],
});
/** Strikes at the very moments at which the fish are hit. */
const fired = (blows: readonly number[]): ModelClip => ({
  seconds: blows.at(-1)! + 0.4,
  particles: [[STORM, 0, blows.at(-1)! + 0.4]],
  bones: {
    [ROT]: {
      turn: Object.fromEntries([
        [0, [-30, 0, 0] as Vector],
        ...blows.flatMap((at): [number, Vector][] => [
          [at - 0.05, [-50, 0, 0]],
          [at, [70, 0, 0]],
          [at + 0.045, [10, 0, 0]],
        ]),
      ]),
    },
  },
});
/**
 * Must rise and lie at least 0.1 apart, because a blow takes keys from 0.05 before to 0.045 after
 * it: the one at 2.4 ends at 2.445 and the next begins at 2.45. The first must come later than
 * 0.05 to stay behind the opening key. `fired` adds 0.4 after the last, so the first six give 2.4
 * seconds and all ten give 3.
 */
const BLOWS = [0.1, 0.6, 1, 1.4, 1.7, 2, 2.2, 2.4, 2.5, 2.6];

const hammer = treasure({
  path: HAMMER,
  colours: { main: '#8a9ad8', trim: DEEP.gold, glass: '#8af4ff', dark: '#3a2a6a' },
  marks: (pen) => ribs(pen, '#e0e8ff40', 8),
  size: [120, 120, 120],
  rig: MIRROR7011_BONES.hammerRoot,
  bones: { [ROOT]: {}, [ROT]: { parent: ROOT }, [SCALE]: { parent: ROT } },
  // The head is centred 70 up and reaches down to 70 - 36 * 0.9, about 37.6, so the handle, which
  // ends at 44, is sunk into it.
  limbs: () => [
    along(
      SCALE,
      [
        [-58, 0.1],
        [-58, 30],
        [-50, 36],
        [50, 36],
        [58, 30],
        [58, 0.1],
      ],
      STRIPS.main,
      [0, 70, 0],
      [0.9, 0.9],
    ),
    ...[-46, 34].map((z) =>
      along(
        SCALE,
        [
          [z, 36],
          [z + 2, 41],
          [z + 10, 41],
          [z + 12, 36],
        ],
        STRIPS.trim,
        [0, 70, 0],
        [0.9, 0.9],
      ),
    ),
    ...sides.map((side) => ball(SCALE, 15, [side * 26, 70, 0])),
    up(
      SCALE,
      [
        [-60, 8],
        [-56, 11],
        [-50, 7],
        [44, 7],
      ],
      STRIPS.dark,
    ),
    up(
      SCALE,
      [
        [-66, 0.1],
        [-62, 10],
        [-54, 10],
        [-52, 7],
      ],
      STRIPS.trim,
    ),
  ],
  clips: {
    Hammer_Get: got(1),
    Hammer_GetCritical: got(1.3),
    Hammer_Fire: fired(BLOWS.slice(0, 6)),
    Hammer_FireCritical: fired(BLOWS),
    Hammer_Out: {
      seconds: 0.5,
      bones: { [SCALE]: { scale: { 0: one, 0.15: [1.2, 1.2, 1.2], 0.5: [0.02, 0.02, 0.02] } } },
    },
  },
  carries: (find) => ({
    [SCALE]: [
      plain('Storm', {
        at: [0, 70, 0],
        components: [
          solidParticles({
            ...sparkle(find, DEEP.light),
            rate: 16,
            life: [0.3, 0.7],
            size: [14, 44],
            most: 20,
            from: { shape: 'sphere', radius: 60 },
          }),
        ],
      }),
    ],
  }),
});

export const TREASURES: readonly Row[] = [...conch, ...pearlShell, ...firecracker, ...crab, ...crate, ...hammer];
