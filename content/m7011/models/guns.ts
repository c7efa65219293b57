/*
 * Turns a table of five cannons into the bundle rows for each cannon's prefab and for the prefab
 * of its shot. One table entry feeds the whole way: its colours go into the painted skin, its
 * barrel count and rank choose the parts, and its clip names label the movements. The skin's path
 * is derived from the prefab's, and the surface, the shaded look and the model refer to the skin
 * by that text, so it has to agree in all of them. Barrels are built around the origin and lifted
 * to their bone only when the model's limbs are made.
 */
import { MIRROR7011_ASSETS, MIRROR7011_CLIPS, type M7011AssetRef } from '../../../v2/src/mirror7011/art';
import { MIRROR7011_AIM_HEIGHT, MIRROR7011_BARREL } from '../../../v2/src/mirror7011/world/sea';
import { color, ModelWriter, textureOf } from '../../../v2/src/packages/write';
import { skin, type AssetRow, type Row } from '../../hosted/bundle/rows';
import { surface } from '../../hosted/models/surfaces';
import { glow, lighter, picture, radial, type Canvas, type Colour } from '../../kit';
import { COAT, coat, scales, STRIPS } from '../build/coat';
import { model, type Limb } from '../build/model';
import type { Vector } from '../build/nodes';
import { moved, sheet, turned, type Patch } from '../build/solids';
import { PLAIN } from './fish';

interface Cannon {
  readonly type: 0 | 5 | 9 | 11 | 12;
  readonly gun: M7011AssetRef;
  readonly bullet: M7011AssetRef;
  readonly metal: Colour;
  readonly trim: Colour;
  /**
   * Six hex digits, since glowOf adds two more for the alpha: '#5ff4e4' becomes '#5ff4e400', the
   * same colour wholly see-through.
   */
  readonly light: Colour;
  /**
   * Picks the places and the thickness from two lookups in partsOf, so a new count needs an entry
   * in both.
   */
  readonly barrels: 1 | 2 | 3;
  /** 0 to 4: how richly it is dressed. */
  readonly rank: number;
  /** The names of its clips. */
  readonly idle: string;
  /**
   * Has to differ from idle: both become keys of one clips object in gun, where the later of two
   * equal keys replaces the earlier.
   */
  readonly fire: string;
}

const own = (folder: string, name: string): M7011AssetRef => ({
  bundle: 'batch2',
  path: `battle/3d/prefab/${folder}/${name}`,
});
/**
 * The number goes into both names as written, so it keeps its leading nought: '05' gives
 * Battle_Gun05 and Bullet_05, though the entry's type is plain 5.
 */
const pair = (number: string) => ({
  gun: own('Gun', `Battle_Gun${number}`),
  bullet: own('Bullet', `Bullet_${number}`),
});
const { paidAim } = MIRROR7011_CLIPS;

export const CANNONS: readonly Cannon[] = [
  {
    type: 0,
    gun: MIRROR7011_ASSETS.firstGun,
    bullet: MIRROR7011_ASSETS.firstBullet,
    metal: '#6a5ad8',
    trim: '#e8b850',
    light: '#5ff4e4',
    barrels: 1,
    rank: 1,
    idle: 'Idle',
    fire: 'Fire',
  },
  {
    type: 5,
    ...pair('05'),
    metal: '#3a9a8a',
    trim: '#ffd070',
    light: '#8affd0',
    barrels: 3,
    rank: 2,
    idle: 'Idle',
    fire: 'Fire',
  },
  {
    type: 9,
    ...pair('09'),
    metal: '#c04a8a',
    trim: '#ffe0a0',
    light: '#ff9ad8',
    barrels: 1,
    rank: 3,
    idle: 'Idle',
    fire: 'Fire',
  },
  {
    type: 11,
    ...pair('11'),
    metal: '#e88a2a',
    trim: '#3a1a10',
    light: '#ffd24a',
    barrels: 2,
    rank: 3,
    idle: paidAim,
    fire: 'Fire',
  },
  {
    type: 12,
    ...pair('12'),
    metal: '#d83a3a',
    trim: '#ffc83a',
    light: '#ffb04a',
    barrels: 2,
    rank: 4,
    idle: paidAim,
    fire: 'Fire',
  },
];

// ── Metal ────────────────────────────────────────────────────────────────────────────────────────────────────────────

const paintOf = ({ metal, trim, light, type }: Cannon) =>
  coat({ main: metal, trim, glass: light }, (pen) => {
    if (type === 11) {
      // A tiger's coat.
      pen.fillStyle = '#2a0e06c0';
      // Each stripe crosses on one curve and returns on a flatter one, so it tapers to nothing at
      // both edges. The first starts at y = 6, sags to 11 on the way out and to 7 on the way back,
      // which leaves it 4 thick in the middle.
      for (let i = 0; i < 7; i++) {
        pen.beginPath();
        pen.moveTo(0, 6 + i * 11);
        pen.quadraticCurveTo(COAT / 2, 16 + i * 11, COAT, 6 + i * 11);
        pen.quadraticCurveTo(COAT / 2, 8 + i * 11, 0, 6 + i * 11);
        pen.fill();
      }
    }
    if (type === 12) scales(pen, '#ffd07090');
  });

const TUBE = MIRROR7011_BARREL;

/**
 * Profile pairs give the place along the axis and the radius there, with the muzzle at -TUBE. The
 * front points are measured back from TUBE and the rear ones are fixed, so a longer barrel grows
 * only beyond -44. TUBE has to stay above 54, or the main profile would double back on itself.
 */
const tube = (x: number, wide: number, from = 4): Limb[] => {
  const at: Vector = [x, 0, 0];
  const piece = (profile: readonly (readonly [number, number])[], patch: Patch) => ({
    bone: 'Barrel',
    piece: turned({ profile, axis: 'ahead', at, patch }),
  });
  return [
    piece(
      [
        [from, wide * 0.6],
        [-18, wide * 1.1],
        [-44, wide * 0.95],
        [-TUBE + 10, wide * 0.78],
      ],
      STRIPS.main,
    ),
    piece(
      [
        [-TUBE + 14, wide * 0.8],
        [-TUBE + 12, wide * 1.15],
        [-TUBE + 2, wide * 1.2],
        [-TUBE, wide * 0.74],
      ],
      STRIPS.trim,
    ),
    piece(
      [
        [-TUBE + 1, wide * 0.74],
        [-TUBE + 4, 0.1],
      ],
      STRIPS.glass,
    ),
    piece(
      [
        [-26, wide * 1.1],
        [-28, wide * 1.3],
        [-33, wide * 1.3],
        [-35, wide],
      ],
      STRIPS.trim,
    ),
  ];
};

const BARREL_HEIGHT = MIRROR7011_AIM_HEIGHT * 0.72;

/**
 * The ranks build on each other: rank 4 gets the side pieces of rank 2, the fins of rank 3 and its
 * own spikes, while rank 1 has just the house and the barrels.
 */
const partsOf = ({ barrels, rank }: Cannon): Limb[] => {
  // Leaves at and flat out of the call altogether when they are not given, instead of passing
  // undefined under those names.
  const house = (
    profile: readonly (readonly [number, number])[],
    patch: Patch,
    at?: Vector,
    flat?: readonly [number, number],
  ): Limb => ({
    bone: 'House',
    piece: turned({ profile, axis: 'up', patch, ...(at && { at }), ...(flat && { flat }) }),
  });
  const places = { 1: [0], 2: [-11, 11], 3: [-15, 0, 15] }[barrels];
  // More barrels are thinner ones. The widest band is 1.3 times this, so three barrels reach 15 +
  // 8.5 × 1.3 = 26.05 to each side, against 19.5 for a single one.
  const wide = { 1: 15, 2: 10.5, 3: 8.5 }[barrels];
  return [
    house(
      [
        [0, 54],
        [8, 56],
        [14, 48],
        [22, 42],
      ],
      STRIPS.main,
    ),
    house(
      [
        [13, 50],
        [17, 53],
        [21, 50],
        [23, 42],
      ],
      STRIPS.trim,
    ),
    house(
      [
        [20, 47],
        [22, 38],
        [34, 37],
        [48, 30],
        [60, 16],
        [64, 0.1],
      ],
      STRIPS.main,
    ),
    house(
      [
        [58, 15],
        [62, 14],
        [66, 8],
        [68, 0.1],
      ],
      STRIPS.glass,
    ),
    ...places.flatMap((x) => tube(x, wide)),
    ...(rank >= 2
      ? [-1, 1].flatMap((side): Limb[] => [
          house(
            [
              [16, 12],
              [26, 15],
              [40, 11],
              [52, 0.1],
            ],
            STRIPS.trim,
            [side * 38, 0, 6],
          ),
          house(
            [
              [38, 8],
              [44, 8],
              [50, 0.1],
            ],
            STRIPS.glass,
            [side * 38, 0, 6],
          ),
        ])
      : []),
    ...(rank >= 3
      ? [-1, 1].map((side): Limb => ({
          bone: 'Barrel',
          piece: turned({
            profile: [
              [16, 0.1],
              [-4, 8],
              [-40, 5],
              [-64, 0.1],
            ],
            axis: 'ahead',
            at: [side * (wide + 14), 6, 0],
            patch: STRIPS.trim,
            flat: [0.5, 1.3],
          }),
        }))
      : []),
    ...(rank >= 4
      ? [-1, 1].map((side): Limb => ({
          bone: 'House',
          piece: turned({
            profile: [
              [30, 9],
              [58, 6],
              [84, 0.1],
            ],
            axis: 'up',
            at: [side * 24, 0, 20],
            patch: STRIPS.trim,
          }),
        }))
      : []),
  ];
};

/** Others' cannons stand a little in the shade, so that the player finds his own. */
const shaded = (texture: string): AssetRow => ({
  path: `${texture}/other`,
  type: 'cc.Material',
  // Shares the picture with the player's own look and differs by its colour value, so one skin
  // serves both. The path must end just as gun spells it in its looks.
  write: (writer, find, path) =>
    new ModelWriter(writer).material(path, {
      effect: find('cc.EffectAsset', PLAIN),
      textures: { mainTexture: textureOf(find('cc.ImageAsset', texture)) },
      values: { mainColor: color('#9ca4d0') },
    }),
});

const gun = (cannon: Cannon): Row[] => {
  const { path } = cannon.gun;
  const texture = `${path}/skin`;
  const rest: Vector = [0, BARREL_HEIGHT, 0];
  // Positive z leads away from the muzzle. Clip keys are whole positions and not offsets, so the
  // height is repeated here; without it the barrel would drop to the foot of the house.
  const back = (far: number): Vector => [0, BARREL_HEIGHT, far];
  return [
    skin(texture, paintOf(cannon)),
    surface(texture, PLAIN, 'solid'),
    shaded(texture),
    model({
      path,
      skin: texture,
      looks: [texture, `${texture}/other`],
      bones: { House: {}, Barrel: { parent: 'House', at: rest } },
      // The barrel parts are built about height 0 while their bone rests at BARREL_HEIGHT. Lifting
      // them brings the mesh to its bone; the house parts are passed on as they are.
      limbs: () =>
        partsOf(cannon).map((limb) => (limb.bone === 'Barrel' ? { ...limb, piece: moved(limb.piece, rest) } : limb)),
      clips: {
        [cannon.idle]: { seconds: 2, loop: true, bones: { Barrel: { at: { 0: rest, 1: back(1.5), 2: rest } } } },
        [cannon.fire]: {
          seconds: 0.24,
          bones: {
            House: { scale: { 0: [1, 1, 1], 0.05: [1.05, 0.95, 1.05], 0.24: [1, 1, 1] } },
            Barrel: { at: { 0: rest, 0.05: back(20), 0.12: back(9), 0.24: rest } },
          },
        },
      },
    }),
  ];
};

// ── Shots ────────────────────────────────────────────────────────────────────────────────────────────────────────────

const glowOf =
  ({ light, metal }: Cannon) =>
  (): Canvas =>
    picture(256, 256, (pen) => {
      // Later glows lie over earlier ones, so the metal-coloured end of the tail comes first and
      // the bright front last. All three are centred on x = 64, the middle of the half that TAIL
      // cuts out.
      for (const [y, size, colour] of [
        [180, 60, metal],
        [120, 50, light],
        [64, 62, light],
      ] as const)
        glow(pen, 64, y, size, colour, 0.9);
      glow(pen, 192, 64, 62, light, 0.9);
      pen.fillStyle = radial(pen, 192, 64, 44, ['#ffffff', [0.45, lighter(light, 0.4)], `${light}00`]);
      // Covers just the 128 by 128 square that HEAD cuts out, so the core leaves the tail's half
      // untouched.
      pen.fillRect(128, 0, 128, 128);
    });

/** The left half of the picture is the tail, with the head beside it. */
const TAIL: Patch = [0, 0, 0.5, 1];
/**
 * In the 256-wide picture this is x 128 to 256 and y 0 to 128; it has to move together with the
 * numbers in glowOf.
 */
const HEAD: Patch = [0.5, 0, 1, 0.5];

const shot = (cannon: Cannon): Row[] => {
  const { path } = cannon.bullet;
  const texture = `${path}/skin`;
  // Rank 1 gives 20 and rank 4 gives 32.
  const size = 16 + cannon.rank * 4;
  // Leaves z alone, so the shot throbs in width and height but keeps its length.
  const pulse = (by: number): Vector => [by, by, 1];
  return [
    skin(texture, glowOf(cannon)),
    surface(texture, PLAIN, 'light'),
    model({
      path,
      skin: texture,
      bones: { Glow: {} },
      limbs: () => [
        // Two crossed sheets of light are seen from everywhere.
        { piece: sheet([0, 0, -size], [size, 0, 0], [0, 0, size * 2], TAIL) },
        { piece: sheet([0, 0, -size], [0, size, 0], [0, 0, size * 2], TAIL) },
        { piece: sheet([0, 0, 0], [size, 0, 0], [0, size, 0], HEAD) },
      ],
      clips: {
        [MIRROR7011_CLIPS.flight]: {
          seconds: 0.3,
          loop: true,
          bones: { Glow: { scale: { 0: pulse(1), 0.15: pulse(1.16), 0.3: pulse(1) } } },
        },
      },
    }),
  ];
};

/**
 * Seven rows for each cannon: four for the gun, then three for its shot.
 */
export const GUNS: readonly Row[] = CANNONS.flatMap((cannon) => [...gun(cannon), ...shot(cannon)]);
