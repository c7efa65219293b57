/*
 * Builds two rigs: a long show in which a bowl drops in, shakes and throws up gold, and a short
 * transition in which two layers of gold climb over the stage. Motions take the share of the clip
 * that has passed, 0 to 1, and are tied to parts by name. Their poses are offsets from a part's
 * own place, so an empty pose means at rest. The blow at frame 62, which starts the coins, is
 * repeated by hand in the shakes, the rays and the stars, so these move together or fall out of
 * step.
 */
import { random } from '../../kit';
import { figure } from '../../creatures/figure';
import { coin, GOLD } from '../../creatures/gold';
import { LUCKY_FIGURES } from '../../creatures/animals/lucky-figures';
import { oval, volume } from '../../creatures/volume';
import { both, breathe, keys, spin } from '../../rig/motion';
import { art, type Motion, type Part, type Pose, type Rig } from '../../rig/rig';
import { halo, rays, sparkles } from '../../specials/light';
import { ingot } from '../ingot';

/**
 * Used by both rigs: the show's 280 frames last about 9.3 seconds, the flood's 36 last 1.2.
 */
const RATE = 30;
/** The whole opening, and when the gold begins to fly. */
const FRAMES = 280;
/**
 * All in frames; one flight takes 34. The first coin gets 200 / 34, almost six flights, before
 * frame 262 cuts the last one short.
 */
const FOUNTAIN = { from: 62, to: 262, each: 34 } as const;
/**
 * Also staggers the starts: 34 / 22 puts about a frame and a half between neighbours, so more
 * coins make a denser stream, not a longer one.
 */
const COINS = 22;

/**
 * Frame 62 becomes 62 / 280 = 0.221. Keys written this way keep their frame when FRAMES changes,
 * while motions that use the share directly stretch with it.
 */
const at = (frame: number) => frame / FRAMES;
const grow = (scale: number) => ({ scaleX: scale, scaleY: scale });
const GONE: Pose = { alpha: 0 };

const flying = [1, 0.6, 0.85].map((tilt) => art(-24, -24, 48, 48, (pen) => coin(pen, 0, 0, 20, tilt)));
const shoe = art(-34, -28, 68, 56, (pen) => ingot(pen, 0, 2, 28));

/** Up out of the bowl and down beside it, again and again. */
function fountain(index: number): Motion {
  const dice = random(`bowl ${index}`);
  // The sign picks left or right. The turn uses this value too, so a coin thrown almost straight
  // up hardly spins.
  const side = dice.between(-1, 1);
  const [width, height, late] = [dice.between(90, 330), dice.between(240, 400), (index / COINS) * FOUNTAIN.each];
  return (share) => {
    // Negative until this coin's own start: coin 11 waits another 11 / 22 * 34 = 17 frames and
    // sets off at frame 79.
    const frame = share * FRAMES - FOUNTAIN.from - late;
    if (frame < 0 || share * FRAMES > FOUNTAIN.to) return GONE;
    // The remainder restarts the flight every 34 frames: 51 frames after the start leaves 17,
    // which is age 0.5 of the second flight.
    const age = (frame % FOUNTAIN.each) / FOUNTAIN.each;
    // Negative y is up. With height 300 the coin is at -270 + 32.5 = -237.5 at age 0.5, and it
    // ends 130 below its start. It grows in and fades out, which hides the jump back into the
    // bowl.
    return {
      x: side * width * age,
      y: -height * 4 * age * (1 - age) * 0.9 + 130 * age ** 2,
      turn: 400 * side * age,
      scaleX: Math.min(1, age * 6) * (0.4 + 0.6 * Math.abs(Math.cos(age * 8 + index))),
      scaleY: Math.min(1, age * 6),
      alpha: Math.min(1, age * 8, (1 - age) * 5),
    };
  };
}

/** The bowl lands, and gold springs out of it until it covers everything. */
export function bowlShow(): Rig {
  const { Gold, Bowl, Coin } = LUCKY_FIGURES.聚宝盆!;
  const { parts: bowl, swim } = figure({ Gold: Gold!, Bowl: Bowl!, Coin: Coin! }, 330);
  // Pieces 4, 9, 14 and 19 are ingots, the rest cycle through the three tilts. The moves below are
  // keyed by these same names.
  const coins: Part[] = Array.from({ length: COINS }, (_, i) => ({
    name: `Gold${i}`,
    at: [0, 20],
    art: i % 5 === 4 ? shoe : flying[i % flying.length]!,
  }));
  // Even coins are listed before the bowl and odd ones after it, so the bowl stands between two
  // groups of gold. Bowl parts without a parent hang on the bare Stand, so that one track drops,
  // squashes and shakes them together. Their own swimming goes on meanwhile, five rounds of 56
  // frames.
  return {
    name: 'Bonus_Jubao',
    frameRate: RATE,
    parts: [
      { name: 'Rays', at: [0, 0], scale: 4.6, add: true, art: rays(110, '#ffb52a', 16, 0.4) },
      { name: 'Stars', at: [0, -40], scale: 4.6, add: true, art: sparkles(80, '#fff0a0', 20) },
      ...coins.filter((_, i) => i % 2 === 0),
      { name: 'Stand', at: [0, 70], bare: true },
      ...bowl.map((part) => (part.parent ? part : { ...part, parent: 'Stand' })),
      ...coins.filter((_, i) => i % 2 === 1),
      { name: 'Flash', at: [0, 40], scale: 9.3, add: true, art: halo(40, '#fff0a0', 1) },
      { name: 'MSG', at: [0, -206] },
      { name: 'MSG_2', at: [0, -206] },
    ],
    clips: {
      Bonus_Jubao: {
        frames: FRAMES,
        events: { 17: 'Shake', 62: 'Shake', 240: 'Shake' },
        moves: {
          ...Object.fromEntries(
            Object.entries(swim).map(([name, move]): [string, Motion] => [name, (share) => move((share * 5) % 1)]),
          ),
          ...Object.fromEntries(coins.map(({ name }, i) => [name, fountain(i)])),
          Stand: keys(
            [0, { y: -620 }],
            [at(16), {}],
            [at(20), { scaleX: 1.2, scaleY: 0.78 }],
            [at(27), { scaleX: 0.94, scaleY: 1.08, y: -16 }],
            [at(34), {}],
            [at(48), {}],
            [at(51), { turn: -4 }],
            [at(54), { turn: 4 }],
            [at(57), { turn: -5 }],
            [at(60), { turn: 5, scaleX: 0.92, scaleY: 0.92 }],
            [at(66), grow(1.14)],
            [at(74), {}],
            [at(236), {}],
            [at(264), grow(1.3)],
            [1, grow(1.36)],
          ),
          Rays: both(
            spin(0.8),
            keys(
              [0, GONE],
              [at(16), GONE],
              [at(40), { ...grow(0.6), alpha: 0.5 }],
              [at(62), grow(0.7)],
              [at(70), grow(1.1)],
              [1, {}],
            ),
          ),
          Stars: both(keys([0, GONE], [at(62), { ...grow(0.3), alpha: 0 }], [at(74), {}], [1, {}]), (share) => ({
            alpha: 0.5 + 0.5 * Math.abs(Math.sin(share * 24)),
          })),
          Flash: keys(
            [0, GONE],
            [at(15), GONE],
            [at(18), grow(0.6)],
            [at(30), GONE],
            [at(58), GONE],
            [at(63), grow(1.2)],
            [at(84), GONE],
            [1, GONE],
          ),
          MSG: both(
            breathe(0.02, { times: 6 }),
            keys(
              [0, GONE],
              [at(70), { ...grow(0.1), alpha: 0 }],
              [at(78), grow(1.25)],
              [at(84), grow(0.94)],
              [at(90), {}],
              [1, {}],
            ),
          ),
          // An echo of the words.
          MSG_2: keys(
            [0, GONE],
            [at(78), GONE],
            [at(79), { ...grow(1.2), alpha: 0.7 }],
            [at(98), { ...grow(1.9), alpha: 0 }],
            [1, GONE],
          ),
        },
      },
    },
  };
}

/**
 * Serves both layers of the flood; the back one is mirrored so that the two don't match. The
 * uneven upper points form the crest of the wave.
 */
const flood = art(-260, -14, 520, 330, (pen) => {
  const dice = random('flood');
  volume(
    pen,
    [
      [-254, 20],
      [-170, 2],
      [-60, 16],
      [40, 0],
      [150, 14],
      [254, 4],
      [258, 312],
      [-258, 312],
    ],
    GOLD,
    { gloss: 0.4 },
  );
  // Pieces are laid from the crest downwards, so lower ones cover those above: i = 105 lies at 8 +
  // 150 = 158.
  for (let i = 0; i < 210; i++) {
    const [x, y] = [dice.between(-248, 248), 8 + (i / 210) * 300];
    if (i % 9 === 4) ingot(pen, x, y, dice.between(15, 20));
    else coin(pen, x, y, dice.between(9, 15), dice.between(0.45, 1));
  }
  volume(pen, oval(0, 330, 4, 4), GOLD);
});

/** Gold rises from the stage's lower edge, where its joint lies, until nothing else shows. */
export const bowlFlood = (): Rig => ({
  name: 'TS_Bonus_Jubao',
  frameRate: RATE,
  parts: [
    { name: 'Back', scale: 2.4, art: flood },
    { name: 'Front', scale: 2.4, art: flood },
    { name: 'Light', at: [0, -270], scale: 13.7, add: true, art: halo(40, '#fff0a0', 1) },
  ],
  clips: {
    TS_Bonus_Jubao: {
      frames: 36,
      events: { 4: 'Shake' },
      moves: {
        Back: keys([0, { y: 30, scaleX: -1 }], [0.7, { y: -560, scaleX: -1 }], [1, { y: -620, scaleX: -1 }]),
        Front: keys([0, { y: 60 }], [0.15, { y: 20 }], [0.85, { y: -560 }], [1, { y: -600 }]),
        Light: keys([0, GONE], [0.6, GONE], [0.95, {}], [1, {}]),
      },
    },
  },
});
