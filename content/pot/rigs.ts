/*
 * Builds the rig of the savings pot and a second, short one for the burst of light on arrival.
 * Most of the pot hangs on `Jar`, a joint without art at the jar's foot, so one motion there
 * carries back, glass, collar, lid and coins along. The resting clips differ only in their
 * liveliness. The bonus clips follow on from each other: the first ends with the lid ajar, the
 * second sways around that pose, and the last starts from it and shuts the lid.
 */
import { halo, rays, sparkles } from '../specials/light';
import { both, breathe, keys, spin, swing } from '../rig/motion';
import type { Motion, Part, Rig } from '../rig/rig';
import { script, type Stretch } from '../rig/script';
import { flung, lightPart, RATE, scattered, size, unseen } from '../chains/troupe';
import { back, coinArt, collar, FOOT, glass, lid, ring, stand, tag } from './jar';

/**
 * Ten coins, each with its own side, height and delay. They start 34 above the jar's foot, and
 * both `Bonus_On` and `Bonus_Out` use the same flights.
 */
const leaping = scattered(
  'Leap',
  10,
  () => ({ art: coinArt, at: [0, -34], parent: 'Jar' }),
  (chance) => {
    const side = chance.between(-1, 1);
    const high = chance.between(36, 74);
    const late = chance.between(0, 0.3);
    return (share) => {
      // Age runs from 0 to 1 between the coin's delay and the clip's end: with a delay of 0.3, a
      // share of 0.65 gives 0.5. Delays stay below the whole clip, so the divisor can't be zero.
      const age = Math.max(0, (share - late) / (1 - late));
      // A waiting coin is shrunk to almost nothing. In flight it keeps its full size until age
      // 0.75, then shrinks, to 0.401 at 0.9 and 0.001 at the end.
      const left = share < late ? 0.001 : Math.min(1, (1 - age) * 4 + 0.001);
      // The arc lifts the coin by `high` at half its age, while the added fall leaves it 26 below
      // its start: with 74, y is -61 halfway and 26 at the end.
      return { x: side * 58 * age, y: -high * 4 * age * (1 - age) + 26 * age, turn: side * 300 * age, ...size(left) };
    };
  },
);

/**
 * The layers' art counts from the jar's middle, so `-FOOT` cancels the place of `Jar`. `BAR` stays
 * at the foot itself, where the filling stands, and its half scale answers the filling's double
 * size.
 */
const PARTS: readonly Part[] = [
  lightPart('Rays', rays(80, '#ffc02e', 14, 0.4), { scale: 1.25 }),
  lightPart('Halo', halo(80, '#ffa01a', 0.7)),
  { name: 'Stand', art: stand },
  { name: 'Jar', bare: true, at: [0, FOOT] },
  ...(
    [
      { name: 'Back', art: back },
      { name: 'BAR', scale: 0.5 },
      { name: 'Glass', art: glass },
      { name: 'Collar', art: collar },
      { name: 'Lid', art: lid },
    ] as const
  ).map((part): Part => ({ ...part, parent: 'Jar', at: [0, part.name === 'BAR' ? 0 : -FOOT] })),
  ...leaping.parts,
  lightPart('Sparks', sparkles(62, '#ffe27a', 12)),
  { name: 'Tag', at: [0, 6], art: tag },
];

/**
 * What the resting clips don't show. The bonus clips name their own, shorter lists, since rays and
 * halo belong to them.
 */
const HIDDEN = { Rays: 0, Halo: 0, Tag: 0, ...unseen(leaping.parts) };

/**
 * Opacity swings between 0 and `strength`, starting at half of it. At liveliness 0 the strength is
 * 0 too, so the sparks vanish; at 2 they reach 0.5.
 */
const twinkle =
  (times: number, strength: number): Motion =>
  (share) => ({ alpha: strength * (0.5 + 0.5 * Math.sin(share * 2 * Math.PI * times)), turn: share * 30 });

/** The fuller the jar, the less it keeps still. */
const resting = (liveliness: number): Stretch => ({
  frames: 60,
  seen: HIDDEN,
  moves: { Jar: swing(liveliness * 1.2, { times: liveliness }), Sparks: twinkle(liveliness, 0.25 * liveliness) },
});

/**
 * The last pose is written out again in `boasting` and at the start of the lid's keys in
 * `Bonus_Out`. Change all three together, or the lid jumps between clips.
 */
const lidOff: Motion = keys(
  [0, {}],
  [0.2, { y: -34, x: 10, turn: 24 }],
  [0.7, { y: -26, x: 12, turn: 20 }],
  [1, { y: -12, x: 5, turn: 9 }],
);

/**
 * Only the coins are hidden here. The tag's `Math.abs` turns two sine waves into four hops of 3
 * units, one every 15 frames.
 */
const boasting: Stretch = {
  frames: 60,
  seen: unseen(leaping.parts),
  moves: {
    Jar: both(swing(3, { times: 4 }), breathe(0.02, { times: 2 })),
    Lid: both(() => ({ y: -12, x: 5, turn: 9 }), swing(5, { times: 4 })),
    Halo: breathe(0.14, { times: 2 }),
    Rays: spin(0.25),
    Sparks: twinkle(3, 1),
    Tag: both(breathe(0.09, { times: 2 }), (share) => ({ y: -3 * Math.abs(Math.sin(share * 4 * Math.PI)) })),
  },
};

/** The savings pot at the edge of the battle, and the flash when stars arrive in it. */
export const pot = (): Rig[] => [
  {
    name: 'Accumulate',
    frameRate: RATE,
    parts: PARTS,
    clips: {
      Idle_1: script(resting(0)),
      Idle_2: script(resting(1)),
      Idle_3: script(resting(2)),
      Bonus_On: script({
        frames: 34,
        seen: {},
        moves: {
          Jar: keys(
            [0, {}],
            [0.12, { scaleX: 1.2, scaleY: 0.8 }],
            [0.3, { scaleX: 0.88, scaleY: 1.16 }],
            [0.5, { scaleX: 1.06, scaleY: 0.95 }],
            [0.7, {}],
            [1, {}],
          ),
          Lid: lidOff,
          Halo: keys([0, { ...size(0.4), alpha: 0 }], [0.25, size(1.5)], [1, {}]),
          Rays: keys([0, { ...size(0.2), alpha: 0 }], [0.3, size(1.25)], [1, {}]),
          Tag: keys([0, { ...size(0.05), alpha: 0 }], [0.6, { ...size(0.05), alpha: 0 }], [0.8, size(1.25)], [1, {}]),
          Sparks: twinkle(3, 1),
          ...leaping.moves,
        },
      }),
      Bonus_Idle: script(boasting),
      Bonus_Out: script({
        frames: 30,
        seen: { Tag: 0 },
        moves: {
          Jar: keys([0, { scaleX: 1.12, scaleY: 0.86 }], [0.2, { scaleX: 0.86, scaleY: 1.2 }], [0.5, {}], [1, {}]),
          Lid: keys(
            [0, { y: -12, x: 5, turn: 9 }],
            [0.2, { y: -40, x: 12, turn: 40 }],
            [0.75, { y: -30, x: 8, turn: 12 }],
            [0.9, {}],
            [1, {}],
          ),
          Halo: keys([0, {}], [0.2, size(1.7)], [1, { ...size(0.8), alpha: 0 }]),
          Rays: keys([0, {}], [0.25, size(1.5)], [1, { ...size(0.8), alpha: 0 }]),
          Sparks: twinkle(2, 1),
          ...leaping.moves,
        },
      }),
    },
  },
  arrival(),
];

function arrival(): Rig {
  const drops = scattered(
    'Drop',
    9,
    () => ({ add: true, art: sparkles(14, '#ffe27a', 1) }),
    (chance) => flung(chance, { reach: 74, scale: 1.3 }),
  );
  // Flash and ring both end here, a little enlarged and fully transparent, so neither is left
  // standing after the 14 frames. The ring's radius of 60 grows from 18 to 72 on the way.
  const gone = { ...size(1.2), alpha: 0 };
  return {
    name: 'Accumulate_In',
    frameRate: RATE,
    parts: [lightPart('Flash', halo(60, '#ffb52a', 0.9)), lightPart('Ring', ring), ...drops.parts],
    clips: {
      newAnimation: {
        frames: 14,
        moves: {
          Flash: keys([0, size(0.6)], [0.2, size(1)], [1, gone]),
          Ring: keys([0, size(0.3)], [1, gone]),
          ...drops.moves,
        },
      },
    },
  };
}
