/*
 * Produces the skin, surface and animated model of one sea creature, and exports its portrait,
 * clips and light names for use elsewhere. One skeleton ties the parts together: limbs hang on its
 * bones or are weighted to them by number, the clips key the same names, and the particle lights
 * hang under one of its nodes. Body and wheel share a single picture split down the middle, so
 * strips meant for a whole coat are squeezed into the left half first. The clips come from one
 * wave fed with a few mood numbers, and they loop without a jump only when beats and spins are
 * whole.
 */
import { MIRROR7011_ASSETS, MIRROR7011_BONES, OMBREL } from '../../../v2/src/mirror7011/art';
import { solidParticles, type AssetObject, type MeshPiece, type SolidParticles } from '../../../v2/src/packages/write';
import { wheelFrame, wheelRing } from '../../hosted/art/wheel';
import type { Find } from '../../hosted/bundle/find';
import { skin, type Row } from '../../hosted/bundle/rows';
import { surface } from '../../hosted/models/surfaces';
import { apart, picture, type Canvas } from '../../kit';
import { coat, ribs, STRIPS } from '../build/coat';
import { likeness } from '../build/likeness';
import { RIM_LIGHT } from '../build/lustre';
import { model, type Bone, type BoneMoves, type Limb, type ModelClip } from '../build/model';
import { elsewhere, plain, standsFor, type Vector } from '../build/nodes';
import { disc, turned, type Patch } from '../build/solids';
import { DEEP } from '../look';
import { looks, particleMaterial, sparkle } from '../particles/looks';
import { symbolPath, targets } from './fish';

/** The lord of the abyss: a bell like an umbrella with a wheel of fortune on its top, and arms that trail behind. */

const PATH = symbolPath(OMBREL);
const RADIUS = 120;
const TOP = 78;
const ARMS = 8;
const JOINTS = 3;
const ARM_LENGTH = 150;
/**
 * The art's path must hold both names with a slash between them; the cast checks nothing at run
 * time.
 */
const [BONE, DUMMY] = MIRROR7011_BONES.ombrel.split('/') as [string, string];

const armName = (arm: number, joint: number) => `Arm${arm}_${joint}`;
/**
 * The half step keeps the arms off the x and z axes. Arm 0 stands at 22.5 degrees, about [28.5,
 * -6, 68.7], on a circle of 120 × 0.62 = 74.4.
 */
const armAt = (arm: number): Vector => {
  const angle = ((arm + 0.5) / ARMS) * 2 * Math.PI;
  return [Math.sin(angle) * RADIUS * 0.62, -6, Math.cos(angle) * RADIUS * 0.62];
};
const arms = Array.from({ length: ARMS }, (_, arm) => arm);
const joints = Array.from({ length: JOINTS }, (_, joint) => joint);

/**
 * Places are relative to the parent, so each lower joint sits 150 / 3 = 50 below the one before.
 * Parents are listed ahead of their children.
 */
const bones: Record<string, Bone> = {
  [BONE]: {},
  [DUMMY]: { parent: BONE },
  Bell: { parent: DUMMY },
  Wheel: { parent: 'Bell', at: [0, TOP, 0] },
  ...Object.fromEntries(
    arms.flatMap((arm) =>
      joints.map((joint) => [
        armName(arm, joint),
        joint === 0
          ? { parent: 'Bell', at: armAt(arm) }
          : { parent: armName(arm, joint - 1), at: [0, -ARM_LENGTH / JOINTS, 0] as Vector },
      ]),
    ),
  ),
};
/**
 * Weights refer to bones by their place in this list: four bones come first, so Arm0_0 is 4 and
 * Arm1_0 is 7. It is read from the bones themselves, so the numbers follow when one is added.
 */
const order = Object.keys(bones);

/** Bends over the joints of its arm, by how far down a corner lies. */
function onJoints(piece: MeshPiece, arm: number): MeshPiece {
  // Each corner gets four slots, of which two are used and two are filled with noughts. The loop
  // starts at 1 and steps by 3 to read just the heights.
  const held: number[] = [];
  const weights: number[] = [];
  for (let i = 1; i < piece.points.length; i += 3) {
    // Measures the way down in joints, less half a joint, so a corner level with a joint is shared
    // equally between it and the one above. At y = -56 the arm is 50 down: 1 - 0.5 = 0.5, half on
    // joint 0 and half on joint 1. The clamp gives the root wholly to joint 0 and the tip wholly
    // to joint 2.
    const down = Math.min(JOINTS - 1, Math.max(0, ((armAt(arm)[1] - piece.points[i]!) / ARM_LENGTH) * JOINTS - 0.5));
    const joint = Math.floor(down);
    // At the tip the second joint would be one too many, so it repeats the last one, with a weight
    // of 0.
    held.push(order.indexOf(armName(arm, joint)), order.indexOf(armName(arm, Math.min(JOINTS - 1, joint + 1))), 0, 0);
    weights.push(1 - (down - joint), down - joint, 0, 0);
  }
  return { ...piece, joints: held, weights };
}

/** The left half of the picture is the coat of the body, the right half the wheel. */
const half = ([left, top, right, bottom]: Patch): Patch => [left / 2, top, right / 2, bottom];
/**
 * Already in shares of the whole picture, so it must not go through half.
 */
const WHEEL: Patch = [0.5, 0, 1, 1];
const SIDE = 512;

const paint = () =>
  picture(SIDE * 2, SIDE, (pen) => {
    const body = coat({ main: '#6a3ae8', trim: DEEP.gold, glass: DEEP.light, dark: '#ff5f8f' }, (own) =>
      ribs(own, '#c8a0ff50', 12),
    )();
    // The coat is painted on its own canvas and scaled into the left square, which is why limbs
    // passes its strips through half.
    pen.drawImage(body, 0, 0, SIDE, SIDE);
    apart(pen, () => {
      pen.translate(SIDE, 0);
      pen.beginPath();
      // An end angle of 7 is more than a full turn of about 6.28, so the circle closes. The radius
      // is one pixel short of the square's edge, which keeps the wheel clear of the body's half.
      pen.arc(SIDE / 2, SIDE / 2, SIDE / 2 - 1, 0, 7);
      pen.clip();
      pen.fillStyle = '#2a0e5a';
      pen.fillRect(0, 0, SIDE, SIDE);
      const box = { x: 0, y: 0, w: SIDE, h: SIDE };
      // The ring and the frame share the figure 0.38; change both together or they no longer meet.
      apart(pen, () => wheelRing(SIDE * 0.16, SIDE * 0.38, ['#d8284a', '#2a1a5a', '#1f9a8a', '#2a1a5a'])(pen, box));
      apart(pen, () => wheelFrame(SIDE * 0.38, '#8a5af0')(pen, box));
    });
  });

const limbs = (): Limb[] => {
  const round = (bone: string, profile: readonly (readonly [number, number])[], patch: Patch): Limb => ({
    bone,
    piece: turned({ profile, axis: 'up', patch: half(patch), sides: 32 }),
  });
  // Wheel parts are drawn at their height in the whole creature, around TOP, although their bone
  // stands there too. The disc lies at TOP + 3, just above the rim's top edge, and its radius of
  // 88.8 covers the rim's widest 86.4.
  return [
    round(
      'Bell',
      [
        [-12, RADIUS * 1.04],
        [0, RADIUS * 1.08],
        [18, RADIUS],
        [42, RADIUS * 0.8],
        [64, RADIUS * 0.52],
        [TOP - 6, RADIUS * 0.3],
      ],
      STRIPS.main,
    ),
    round(
      'Bell',
      [
        [-20, RADIUS],
        [-14, RADIUS * 1.1],
        [-4, RADIUS * 1.12],
        [2, RADIUS * 1.04],
      ],
      STRIPS.trim,
    ),
    round(
      'Bell',
      [
        [-20, 0.1],
        [-19, RADIUS],
      ],
      STRIPS.dark,
    ),
    round(
      'Wheel',
      [
        [TOP - 12, RADIUS * 0.64],
        [TOP - 2, RADIUS * 0.72],
        [TOP + 2, RADIUS * 0.7],
      ],
      STRIPS.trim,
    ),
    { bone: 'Wheel', piece: disc([0, TOP + 3, 0], [RADIUS * 0.74, 0, 0], [0, 0, -RADIUS * 0.74], WHEEL, 40) },
    round(
      'Wheel',
      [
        [TOP + 2, 20],
        [TOP + 14, 17],
        [TOP + 26, 6],
        [TOP + 32, 0.1],
      ],
      STRIPS.glass,
    ),
    ...Array.from({ length: 12 }, (_, i): Limb => {
      const angle = (i / 12) * 2 * Math.PI;
      // The beads sit on a circle of 129.6, within the trim band, and bulge 7.5 further to 137.1,
      // so they stand out a little from its 134.4.
      const at: Vector = [Math.sin(angle) * RADIUS * 1.08, -8, Math.cos(angle) * RADIUS * 1.08];
      return {
        bone: 'Bell',
        piece: turned({
          profile: [
            [-7, 0.1],
            [-4, 6],
            [0, 7.5],
            [4, 6],
            [7, 0.1],
          ],
          axis: 'up',
          at,
          patch: half(STRIPS.glass),
          sides: 8,
        }),
      };
    }),
    ...arms.map((arm): Limb => {
      const thick = arm % 2 ? 8 : 12;
      // Ten rings from the root down to 150, with every other one 1.6 wider for a knotted look. A
      // thick arm goes from 12.6 at the root to 2.2 at the tip, and the rings between give the
      // joints corners to bend.
      const profile = Array.from(
        { length: 10 },
        (_, i) => [-(i / 9) * ARM_LENGTH, thick * (1 - (i / 9) ** 1.4) + 0.6 + (i % 2) * 1.6] as const,
      );
      // turned and onJoints have to use the same armAt, since the weights are measured from that
      // root height.
      return {
        piece: onJoints(
          turned({ profile, axis: 'up', at: armAt(arm), patch: half(arm % 2 ? STRIPS.glass : STRIPS.main), sides: 8 }),
          arm,
        ),
      };
    }),
  ];
};

/**
 * Uses the same limbs and paint as the model, so a change to either shows in the portrait too. No
 * clip is applied, so the arms hang straight.
 */
export const ombrelLikeness = (): Canvas =>
  likeness(
    limbs().map(({ piece }) => piece),
    paint(),
    0,
    24,
  );

// ── What he does ─────────────────────────────────────────────────────────────────────────────────────────────────────

interface Mood {
  readonly seconds: number;
  /**
   * Whole waves in the clip. A fraction would leave the last key at another height than the first,
   * and a loop would jump there.
   */
  readonly beats: number;
  /** How far the arms swing, and how far they trail behind. */
  readonly swing: number;
  readonly trail: number;
  /**
   * Whole turns of the wheel in the clip, and more than nought: with 0 the key times would be 0 /
   * 0.
   */
  readonly spins: number;
  readonly body?: BoneMoves;
  readonly loop?: boolean;
}

const STEPS = 8;

/**
 * Turns a mood into keys for the bell, the wheel and each arm joint. A mood without loop repeats;
 * the single reactions have to say false.
 */
const doing = ({ seconds, beats, swing, trail, spins, body = {}, loop = true }: Mood): ModelClip => {
  // Keys a movement at even steps, both ends included. With 4 seconds and 2 beats that is 17 keys,
  // 0.25 seconds apart.
  const steps = (make: (share: number) => Vector) =>
    Object.fromEntries(
      Array.from({ length: STEPS * beats + 1 }, (_, i) => [(i / (STEPS * beats)) * seconds, make(i / (STEPS * beats))]),
    );
  // The delay is a share of a beat, not seconds. In the calm clip a beat lasts 2 seconds, so the
  // last joint, late by 0.32, follows the first after 0.64 seconds.
  const wave = (share: number, late = 0) => Math.sin((share * beats - late) * 2 * Math.PI);
  // The wheel is keyed at each quarter turn, because a single step from 0 to 360 degrees ends in
  // the pose it began with and need not show any turning.
  const quarters = spins * 4;
  return {
    seconds,
    loop,
    bones: {
      [DUMMY]: body,
      Bell: {
        scale: steps((share) => [1 + 0.06 * wave(share), 1 - 0.09 * wave(share), 1 + 0.06 * wave(share)]),
        at: steps((share) => [0, 7 * wave(share, 0.2), 0]),
      },
      Wheel: {
        turn: Object.fromEntries(
          Array.from({ length: quarters + 1 }, (_, i) => [(i / quarters) * seconds, [0, i * 90, 0] as Vector]),
        ),
      },
      ...Object.fromEntries(
        arms.flatMap((arm) =>
          joints.map((joint) => {
            // The same angle as in armAt, so that each arm swings straight out from the bell and
            // back; change both together.
            const angle = ((arm + 0.5) / ARMS) * 2 * Math.PI;
            const turn = steps((share) => {
              // The joints rest bent outwards, the root by 12 degrees and the others by 5. A calm
              // swing of 9 keeps the root between 3 and 21, while the 22 of a hit also whips it
              // inwards. Since joints inherit the turn of their parents, a trail of 10 adds up to
              // roughly 30 at the last one.
              const out = swing * wave(share, joint * 0.16) + (joint === 0 ? 12 : 5);
              // Forwards is z: what trails behind leans back.
              return [-out * Math.cos(angle) + trail, 0, out * Math.sin(angle)];
            });
            return [armName(arm, joint), { turn }];
          }),
        ),
      ),
    },
  };
};

const calm: Mood = { seconds: 4, beats: 2, swing: 9, trail: 10, spins: 1 };

/**
 * Each entry changes calm only where it differs. The body moves of Hit and Win_Move start and end
 * at nought, so the body is back in place when the clip is over.
 */
export const OMBREL_CLIPS: Readonly<Record<string, ModelClip>> = {
  Idel_A: doing(calm),
  Move: doing({ ...calm, seconds: 3, swing: 13, trail: 24 }),
  Show: doing({ ...calm, seconds: 4, beats: 4, swing: 16, trail: 0, spins: 4 }),
  Hit: doing({
    ...calm,
    seconds: 0.9,
    beats: 3,
    swing: 22,
    loop: false,
    body: { turn: { 0: [0, 0, 0], 0.1: [-12, 0, 9], 0.3: [9, 0, -7], 0.55: [-5, 0, 4], 0.9: [0, 0, 0] } },
  }),
  Win_Move: doing({
    ...calm,
    seconds: 1.8,
    beats: 4,
    swing: 26,
    spins: 4,
    loop: false,
    body: {
      turn: { 0: [0, 0, 0], 0.3: [-24, 0, 14], 0.7: [20, 0, -18], 1.1: [-12, 0, 10], 1.8: [0, 0, 0] },
      at: { 0: [0, 0, 0], 0.4: [0, 40, 0], 0.9: [0, 6, 0], 1.2: [0, 22, 0], 1.8: [0, 0, 0] },
    },
  }),
};

/**
 * The name should be a key of OMBREL_CLIPS, spelled the same way, Idel_A included; it is not
 * checked here.
 */
export const ombrelClip = (name: string) => ({ name, bundle: 'batch2', path: `${PATH}/${name}` });

// ── His lights ───────────────────────────────────────────────────────────────────────────────────────────────────────

const steady = { loop: true, seconds: 2 } as const;
/** By the node that they hang on beside his body. */
const LIGHTS = {
  EX: ['Halo', 'Sparks', 'Motes', 'Bubbles', 'Stars', 'Gold'],
  FBX: ['Trail_L', 'Trail_R', 'Core', 'Ring', 'Mist'],
} as const;

/**
 * Keyed by the names in LIGHTS. For the lights with a rate, rate times longest life stays below
 * most, so the cap does not choke the flow: Mist makes 5 × 2.2 = 11 against 12.
 */
const lightsOf = (find: Find): Readonly<Record<string, readonly [at: Vector, SolidParticles]>> => {
  const { light, gold, ember, violet } = DEEP;
  // One particle of size 0 lives as long as its 60-second cycle, so what shows is the ribbon it
  // draws when the body moves. The later seconds must follow the spread of steady to replace its
  // 2.
  const trail = (colour: string): SolidParticles => ({
    ...steady,
    ...looks(find, 'dot', colour as never),
    bursts: { 0: 1 },
    most: 1,
    seconds: 60,
    life: 60,
    size: 0,
    trail: {
      material: particleMaterial(find, 'WFX_T_MF Side RIFLE1 A8'),
      life: 0.9,
      width: { 0: 16, 1: 0 },
      colour: { 0: colour as never, 1: `${colour}00` as never },
    },
  });
  const ball = (radius: number) => ({ shape: 'sphere', radius }) as const;
  return {
    Halo: [[0, TOP, 0], { ...steady, ...sparkle(find, violet), rate: 1.5, life: 1.6, size: 420, most: 4 }],
    Sparks: [
      [0, TOP + 20, 0],
      {
        ...steady,
        ...sparkle(find, gold),
        rate: 14,
        life: [0.6, 1.2],
        size: [8, 22],
        speed: 40,
        most: 24,
        from: ball(90),
      },
    ],
    Motes: [
      [0, 0, 0],
      {
        ...steady,
        ...sparkle(find, light),
        rate: 12,
        life: [1, 2],
        size: [6, 16],
        most: 30,
        from: ball(170),
        stay: true,
      },
    ],
    Bubbles: [
      [0, -40, 0],
      {
        ...steady,
        ...looks(find, 'bubble', '#ffffff', 'cloth'),
        rate: 8,
        life: [1, 1.8],
        size: [8, 22],
        speed: 70,
        most: 20,
        from: { shape: 'cone', radius: 80, angle: 8, turn: [90, 0, 0] },
        stay: true,
        fades: { 0: '#ffffff', 1: '#ffffff00' },
      },
    ],
    Stars: [
      [0, 40, 0],
      {
        ...steady,
        ...looks(find, 'star', '#fff0c0'),
        rate: 5,
        life: 0.7,
        size: [20, 46],
        most: 8,
        from: ball(130),
        grows: { 0: 0, 0.4: 1, 1: 0 },
      },
    ],
    Gold: [
      [0, TOP, 0],
      {
        ...steady,
        ...looks(find, 'coins', '#ffffff', 'cloth'),
        tiles: [3, 2],
        rate: 6,
        life: 1.2,
        size: [16, 24],
        speed: [120, 200],
        gravity: 26,
        most: 14,
        from: { shape: 'cone', radius: 30, angle: 34, turn: [90, 0, 0] },
        stay: true,
      },
    ],
    Trail_L: [[-RADIUS, -14, 0], trail(light)],
    Trail_R: [[RADIUS, -14, 0], trail(ember)],
    Core: [[0, 10, 0], { ...steady, ...sparkle(find, ember), rate: 2, life: 1, size: [90, 130], most: 3 }],
    Ring: [
      [0, -16, 0],
      {
        ...steady,
        ...looks(find, 'ring', light),
        look: 'lying',
        rate: 1,
        life: 1.6,
        size: 460,
        most: 3,
        grows: { 0: 0.4, 1: 1 },
        fades: { 0: '#ffffff00', 0.3: '#ffffffa0', 1: '#ffffff00' },
      },
    ],
    Mist: [
      [0, -50, -30],
      {
        ...steady,
        ...looks(find, 'smoke', violet, 'cloth'),
        rate: 5,
        life: [1.4, 2.2],
        size: [90, 160],
        most: 12,
        from: ball(60),
        stay: true,
        fades: { 0: '#ffffff00', 0.3: '#ffffff70', 1: '#ffffff00' },
      },
    ],
  };
};

/** All of his lights by their names, as his tours switch them. */
export const OMBREL_LIGHTS: readonly string[] = Object.entries(LIGHTS).flatMap(([group, names]) =>
  names.map((name) => `${MIRROR7011_BONES.ombrelTracks}/${group}/${name}`),
);

const carried = (find: Find): Record<string, AssetObject[]> => {
  const lights = lightsOf(find);
  const groups = Object.entries(LIGHTS).map(([group, names]) =>
    plain(group, {
      children: names.map((name) => {
        // A name in LIGHTS without an entry in lightsOf would throw here, while an entry missing
        // from LIGHTS would just never be hung up.
        const [at, look] = lights[name]!;
        return plain(name, { at, components: [solidParticles(look)] });
      }),
    }),
  );
  const hit = standsFor(plain('Symbol_100_Hit'), elsewhere(MIRROR7011_ASSETS.ombrelHit));
  // The group and light nodes take their names from LIGHTS, as do the paths in OMBREL_LIGHTS, so a
  // renamed light stays in step with its switch.
  return { [DUMMY]: groups, '': [hit] };
};

/**
 * Ties the painted skin, the surface and the model together, so all three rows must use this one
 * path.
 */
const texture = `${PATH}/skin`;

export const OMBREL_ROWS: readonly Row[] = [
  skin(texture, paint),
  surface(texture, RIM_LIGHT, 'solid'),
  model({
    path: PATH,
    skin: texture,
    lit: true,
    within: ['Symbol_100'],
    bones,
    limbs,
    clips: OMBREL_CLIPS,
    carries: carried,
    beside: () => targets(RADIUS * 2.1, 150, RADIUS * 2.1),
  }),
];
