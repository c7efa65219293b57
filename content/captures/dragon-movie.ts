/*
 * Assembles the full-screen movie of a critical dragon, with one clip for each multiple. The
 * dragon flies in, a base amount pops up, the multiple strikes it, and the sum bursts out with a
 * fountain of coins before everything leaves. All tracks are timed from a few shared frame
 * numbers, which are turned into shares of the clip. The clips share the parts and nearly all the
 * motion; they differ in the star that is shown and in the sound of the strike.
 */
import { apart, caption, CAPTIONS, glow, panel, type Pen } from '../kit';
import { creature } from '../creatures/catalogue';
import { coin } from '../creatures/gold';
import { DRAGONS } from '../creatures/animals/screen-dragon';
import { glint } from '../creatures/volume';
import { embedded } from '../interface/lobby';
import { both, breathe, keys, spin, swimming } from '../rig/motion';
import { art, boneOf, type Art, type Clip, type Motion, type Part, type Rig } from '../rig/rig';
import { halo, rays, sparkles } from '../specials/light';
import { CRITICAL_COLOURS, CRITICAL_MULTIPLES, criticalStar, type CriticalMultiple } from './critical-score';

const RATE = 30;
const FRAMES = 165;
/** Frames at which the base amount shows, the multiple strikes, and the sum bursts out. */
const BASE = 26;
/**
 * Sounds and keyframes are both derived from these frames, so moving one shifts picture and sound
 * together. Keep the gaps: the base needs 12 frames to settle, the star is at rest at STRIKE + 6
 * and must be so before SUM - 5, and the last exit ends at LEAVE + 6, frame 158 of 165.
 */
const STRIKE = 62;
const SUM = 84;
const LEAVE = 152;

const size = (scale: number, more = {}) => ({ scaleX: scale, scaleY: scale, ...more });
/**
 * Turns a frame, or a number of frames, into a share of the clip: at(62) is about 0.376.
 */
const at = (frame: number) => frame / FRAMES;

const plate = (width: number, height: number): Art =>
  art(-width / 2 - 24, -height / 2 - 24, width + 48, height + 48, (pen) => {
    apart(pen, () => {
      // Squeezes the round glow to the plate's shape. For 330 by 72 the factor is about 0.32, so a
      // radius of 185 becomes some 59 high, within the box's 60.
      pen.scale(1, height / width + 0.1);
      glow(pen, 0, 0, width / 2 + 20, '#ffc83a', 0.7);
    });
    const skin = { top: '#3a2a8a', bottom: '#0a0a34', frame: '#ffd05a' } as const;
    panel(pen, { x: -width / 2, y: -height / 2, w: width, h: height }, { skin, radius: height / 2, rim: height * 0.1 });
    for (const side of [-1, 1]) glint(pen, side * (width / 2 - height * 0.3), -height * 0.36, height * 0.2, '#fff6c8');
  });

const times = (multiple: CriticalMultiple): Art =>
  art(-112, -108, 224, 216, (pen: Pen) => {
    apart(pen, () => {
      pen.rotate(-0.12);
      criticalStar(pen, 104, CRITICAL_COLOURS[multiple]);
    });
    caption(pen, `X${multiple}`, 0, 4, {
      size: multiple === 10 ? 92 : 112,
      ...CAPTIONS.gold,
      outlineWidth: 9,
      shadow: { colour: '#000a1ec0', blur: 8, y: 5 },
    });
    glint(pen, -70, -60, 22);
  });

const BASE_PLATE = plate(330, 72);
const SUM_PLATE = plate(480, 104);
const BLAST = halo(42, '#ffd86a', 1);
/**
 * Keyed X3, X7 and X10, the names by which the slam picks its picture.
 */
const TIMES = Object.fromEntries(CRITICAL_MULTIPLES.map((multiple) => [`X${multiple}`, times(multiple)]));
const COIN = art(-22, -22, 44, 44, (pen) => coin(pen, 0, 0, 19));

/** Coins that spring out of the sum and fall. */
const fountain = (count: number): { parts: Part[]; moves: Record<string, Motion> } => {
  const parts = Array.from({ length: count }, (_, i): Part => ({ name: `Coin${i}`, parent: 'Sum', art: COIN }));
  const moves = parts.map(({ name }, i): [string, Motion] => {
    // The spread is worked out from the index, not drawn at random, so it's the same at each
    // showing. Coin 1 goes 143 to the right and coin 2 goes 196 to the left.
    const side = i % 2 ? 1 : -1;
    const reach = side * (90 + ((i * 53) % 330));
    const height = 210 + ((i * 71) % 140);
    // Coins start in five waves, at frames 84 to 92. Each lives 44 frames, so the last are gone by
    // frame 136, before the sum leaves.
    const from = at(SUM + (i % 5) * 2);
    return [
      name,
      (share) => {
        const age = (share - from) / at(44);
        // Hides the coin outside its flight, and also keeps a negative age away from the broken
        // power below, which would give NaN.
        if (age <= 0 || age >= 1) return { alpha: 0 };
        // Upwards is negative. With a height of 210, the coin is at -210 + 50 = -160 halfway and
        // ends 200 below its start. The cosine turns it on its axis, never thinner than a tenth,
        // and it fades over the last quarter.
        return {
          x: reach * age ** 0.7,
          y: -height * 4 * age * (1 - age) + 200 * age ** 2,
          scaleX: Math.max(0.1, Math.abs(Math.cos(age * 14 + i))),
          alpha: Math.min(1, (1 - age) * 4),
        };
      },
    ];
  });
  return { parts, moves: Object.fromEntries(moves) };
};

/** A dragon that winds on the spot. */
function windingDragon(name: string): { parts: Part[]; moves: Record<string, Motion> } {
  const made = creature(name, 100);
  // The movie has lights of its own.
  const { parts, moves } = embedded({ ...made, parts: made.parts.filter(({ add }) => !add) }, 'Dragon', [0, 0]);
  // Takes the first part that bends as the body; the creature must have one, since the swimming
  // motion and the bone's name are both built from it.
  const body = parts.find(({ bend }) => bend)!;
  return {
    parts,
    moves: {
      ...moves,
      ...swimming(body, { reach: 0.15, head: 0.3, waves: 1.15, tilt: 0.95, times: 3 }),
      // Comes last so that it replaces whatever the spreads above set for this bone, and holds it
      // at -215.
      [boneOf(body)]: () => ({ x: -215 }),
    },
  };
}

/** A critical dragon: it winds into the middle of the table, and its multiple strikes the won amount. */
export function dragonMovie(armature: string, name: string): Rig {
  // The name must be a key of DRAGONS, otherwise this destructuring throws.
  const { light } = DRAGONS[name]!;
  const dragon = windingDragon(name);
  const coins = fountain(18);
  // Enters from the right by frame 20, jolts just after the strike and leaves to the left.
  const fly: Motion = keys(
    [0, size(0.5, { x: 900, y: -160, turn: -14 })],
    [at(20), size(1.2, { x: -30, y: -96 })],
    [at(30), size(1.1, { y: -90 })],
    [at(STRIKE), size(1.1, { y: -90 })],
    [at(STRIKE + 4), size(1.22, { y: -104 })],
    [at(STRIKE + 12), size(1.12, { y: -92 })],
    [at(LEAVE), size(1.14, { y: -96 })],
    [1, size(0.6, { x: -900, y: -200, turn: 12 })],
  );
  // The hidden pose is given twice so that the part stays small until `from` and doesn't grow
  // slowly from frame 0. For the sum it peaks at frame 89, rests from 96 to 152 and is gone by
  // 158. `until` must lie beyond `from` + 12 to keep the keys in order.
  const pop = (from: number, until: number): Motion =>
    keys(
      [0, size(0.05, { alpha: 0 })],
      [at(from), size(0.05, { alpha: 0 })],
      [at(from + 5), size(1.2)],
      [at(from + 9), size(0.95)],
      [at(from + 12), {}],
      [at(until), {}],
      [at(until + 6), size(0.4, { alpha: 0 })],
      [1, size(0.4, { alpha: 0 })],
    );
  // A part's strength isn't handed down to what hangs on it.
  const seen =
    (from: number, until: number): Motion =>
    (share) => ({ alpha: share > at(from) && share < at(until) ? 1 : 0 });
  // One part serves two bursts, peaking at frames 65 and 87. It shrinks back between them while
  // its alpha is 0.
  const flash = keys(
    [0, size(0.2, { alpha: 0 })],
    [at(STRIKE), size(0.2, { alpha: 0 })],
    [at(STRIKE + 3), size(1)],
    [at(STRIKE + 12), size(1.5, { alpha: 0 })],
    [at(SUM), size(0.3, { alpha: 0 })],
    [at(SUM + 3), size(1.5)],
    [at(SUM + 16), size(2.2, { alpha: 0 })],
    [1, { alpha: 0 }],
  );
  // The last offset brings the star from its place at 190, -30 to 0, 120, where both the base and
  // the sum stand.
  const slam = (multiple: CriticalMultiple): Motion =>
    both(
      () => ({ show: `X${multiple}` }),
      keys(
        [0, size(3, { alpha: 0 })],
        [at(STRIKE - 5), size(3, { alpha: 0, turn: 50 })],
        [at(STRIKE), size(0.85)],
        [at(STRIKE + 3), size(1.12)],
        [at(STRIKE + 6), {}],
        // It drops onto the amount and is gone in the flash.
        [at(SUM - 5), size(1.1, { y: -14 })],
        [at(SUM), size(0.7, { x: -190, y: 150 })],
        [at(SUM + 1), size(0.1, { x: -190, y: 150, alpha: 0 })],
        [1, size(0.1, { alpha: 0 })],
      ),
    );
  // The spreads come first, so that `Dragon: fly` wins over any entry of that name in the dragon's
  // own moves.
  const clip = (multiple: CriticalMultiple): Clip => ({
    frames: FRAMES,
    events: {
      0: 'SOUND_EVENT_DragonRoar',
      [BASE]: 'SOUND_EVENT_DragonAmount',
      [STRIKE]: `SOUND_EVENT_DragonTimes${multiple}`,
      [SUM]: 'SOUND_EVENT_DragonSum',
    },
    moves: {
      ...dragon.moves,
      ...coins.moves,
      Dragon: fly,
      Rays: both(spin(0.5), keys([0, { alpha: 0 }], [at(24), {}], [at(LEAVE), {}], [1, { alpha: 0 }])),
      Halo: both(
        breathe(0.08, { times: 6 }),
        keys([0, { alpha: 0 }], [at(20), {}], [at(LEAVE), {}], [1, { alpha: 0 }]),
      ),
      Base: pop(BASE, SUM - 2),
      FNT: seen(BASE, SUM + 2),
      Times: slam(multiple),
      Flash: flash,
      Sum: pop(SUM, LEAVE),
      Plate: seen(SUM, LEAVE + 4),
      FNT_Total: both(seen(SUM, LEAVE + 4), breathe(0.05, { times: 8 })),
      Sparks: both(
        spin(0.5),
        keys([0, { alpha: 0 }], [at(SUM), { alpha: 0 }], [at(SUM + 5), {}], [at(LEAVE), {}], [1, { alpha: 0 }]),
      ),
    },
  });
  return {
    name: armature,
    frameRate: RATE,
    parts: [
      { name: 'Rays', at: [0, -50], add: true, scale: 9, art: rays(50, light, 18) },
      { name: 'Halo', at: [0, -50], add: true, scale: 8, art: halo(42, light, 0.8) },
      ...dragon.parts,
      { name: 'Base', at: [0, 120], art: BASE_PLATE },
      { name: 'FNT', parent: 'Base' },
      { name: 'Sum', bare: true, at: [0, 120] },
      { name: 'Plate', parent: 'Sum', art: SUM_PLATE },
      { name: 'FNT_Total', parent: 'Sum', scale: 1.5 },
      ...coins.parts,
      { name: 'Sparks', parent: 'Sum', add: true, scale: 2.6, art: sparkles(100, '#ffe27a', 18) },
      { name: 'Times', at: [190, -30], art: TIMES },
      { name: 'Flash', at: [0, 100], add: true, scale: 6, art: BLAST },
    ],
    clips: Object.fromEntries(CRITICAL_MULTIPLES.map((multiple) => [`Dragon_${multiple}X`, clip(multiple)])),
  };
}
