/*
 * Paints paper lanterns and builds the rigs that use them: bubbles with amounts, a purple lantern
 * in flight, and one that opens as a flower. The three lantern pictures are made once and shared
 * between the rigs. Parts without art are places for numbers, and clips choose what is seen by
 * setting alpha or by naming a picture. Frame events mark the moments when an amount changes or
 * bubbles come out, so they have to agree with the keyframes beside them. A separate picture tints
 * the table with coloured light.
 */
import { apart, darker, fade, glow, lighter, linear, picture, radial, type Colour, type Pen } from '../kit';
import { trace } from '../creatures/curve';
import { glint, oval, stroke, volume } from '../creatures/volume';
import { both, breathe, drift, keys, spin, swing } from '../rig/motion';
import { art, type Art, type Motion, type Part, type Rig } from '../rig/rig';
import { halo, rays, sparkles } from '../specials/light';

const RATE = 30;
const GOLD: Colour = '#ffbe2b';

const size = (scale: number, more = {}) => ({ scaleX: scale, scaleY: scale, ...more });

/** A paper lantern with caps of gold, lit from within. */
function paintLantern(pen: Pen, colour: Colour): void {
  glow(pen, 0, 0, 74, colour, 0.7);
  stroke(pen, trace('0,-58 0,-46'), 4, darker(GOLD, 0.4));
  volume(pen, oval(0, 0, 56, 44), colour, {
    gloss: 0.9,
    marks: (inner) => {
      // The gradient ends in the same colour at no strength, so the light fades out and the
      // paper's own shading stays visible at the rim.
      inner.fillStyle = radial(inner, 0, 0, 52, ['#ffffff', [0.3, lighter(colour, 0.65)], fade(colour, 0)]);
      // Larger than the paper, 60 against a half width of 56, so that the light leaves no bare
      // edge.
      inner.fillRect(-60, -50, 120, 100);
      // Ellipses of one height and growing width, about 16, 35 and 49 to each side, read as the
      // ribs of a round body.
      for (const x of [0.28, 0.62, 0.88]) {
        inner.beginPath();
        inner.ellipse(0, 0, 56 * x, 46, 0, 0, 7);
        inner.lineWidth = 1.8;
        inner.strokeStyle = fade(darker(colour, 0.5), 0.5);
        inner.stroke();
      }
    },
  });
  // The sign mirrors one outline into a cap above, from -38 to -49, and one below, from 38 to 49.
  for (const side of [-1, 1]) {
    volume(pen, trace(`-24,${side * 38} -20,${side * 49} 20,${side * 49} 24,${side * 38}`), GOLD, {
      gloss: 0.9,
      lineWidth: 2.2,
    });
  }
  // The threads spread as they fall: the left one runs from -4.5 through -9 to -10.8.
  for (const x of [-9, 0, 9]) stroke(pen, trace(`${x * 0.5},50 ${x},64 ${x * 1.2},74`), 3.2, '#ff5a3a');
  glint(pen, -26, -20, 10);
}

const lantern = (colour: Colour): Art => art(-78, -78, 156, 156, (pen) => paintLantern(pen, colour));

const BLUE = lantern('#3f9af0');
const YELLOW = lantern('#ffa81f');
const PURPLE = lantern('#a53af0');

const bob: Motion = both(drift(0, 4), swing(4, { late: 0.2 }));
const shown =
  (seen: boolean): Motion =>
  () => ({ alpha: seen ? 1 : 0 });

/** An ordinary lantern's bubble, blue or, for great wins, golden. */
export const lanternItem = (): Rig => {
  // Both clips play on the same parts. The flag picks the paper, lights the sparks and shows just
  // one of the two numbers.
  const clip = (golden: boolean) => ({
    frames: 60,
    moves: {
      Lantern: bob,
      // These names must match the keys of the Paper part's art.
      Paper: () => ({ show: golden ? 'Gold' : 'Blue' }),
      Sparks: both(spin(0.2), shown(golden)),
      Blue_Num: shown(!golden),
      Gold_Num: shown(golden),
    },
  });
  return {
    name: 'Lantern_Item',
    frameRate: RATE,
    parts: [
      { name: 'Lantern', bare: true },
      { name: 'Paper', parent: 'Lantern', art: { Blue: BLUE, Gold: YELLOW } },
      { name: 'Sparks', parent: 'Lantern', add: true, art: sparkles(84, '#ffe27a', 10) },
      { name: 'Blue_Num', parent: 'Lantern' },
      { name: 'Gold_Num', parent: 'Lantern' },
    ],
    clips: { Item_01: clip(false), Item_02: clip(true) },
  };
};

/** A bubble that may turn purple: its first amount gives way to a larger one. */
export function growingBubble(name: string, paper: Art, slot: string): Rig {
  // The purple lantern and its number are hidden before the change, the first paper and its number
  // after it. Flash is hidden in both, as only the Upgrade clip uses it. `slot` names the first
  // number's part and must differ from the other part names.
  const before = { Purple: shown(false), Purple_FNT: shown(false), Flash: shown(false) };
  const after = { Paper: shown(false), [slot]: shown(false), Flash: shown(false) };
  // The counterpart of `until`: at exactly the given share this one gives 1 and the other 0, so
  // there is no moment with both lanterns or with neither.
  const from =
    (share: number): Motion =>
    (at) => ({ alpha: at < share ? 0 : 1 });
  const until =
    (share: number): Motion =>
    (at) => ({ alpha: at < share ? 1 : 0 });
  // In Upgrade the swap happens at share 0.5, which is frame 18 of 36, where `scoreChange` fires
  // and the flash is brightest. Change the length or the share and the event's frame must follow.
  // Until then the lantern trembles by up to 4 to each side, about seven times.
  return {
    name,
    frameRate: RATE,
    parts: [
      { name: 'Lantern', bare: true },
      { name: 'Paper', parent: 'Lantern', art: paper },
      { name: 'Purple', parent: 'Lantern', art: PURPLE },
      { name: slot, parent: 'Lantern' },
      { name: 'Purple_FNT', parent: 'Lantern' },
      { name: 'Flash', parent: 'Lantern', add: true, art: halo(84, '#e8a0ff', 1) },
    ],
    clips: {
      In: {
        frames: 30,
        moves: { ...before, Lantern: keys([0, size(0.1)], [0.5, size(1.12)], [0.75, size(0.96)], [1, {}]) },
      },
      Loop: { frames: 60, moves: { ...before, Lantern: bob } },
      Upgrade: {
        frames: 36,
        events: { 18: 'scoreChange' },
        moves: {
          Lantern: both(keys([0, {}], [0.45, size(0.78)], [0.6, size(1.4)], [0.8, size(0.95)], [1, {}]), (share) => ({
            x: share < 0.5 ? Math.sin(share * 90) * 4 : 0,
          })),
          Paper: until(0.5),
          [slot]: until(0.5),
          Purple: from(0.5),
          Purple_FNT: from(0.5),
          Flash: keys([0, size(0.2, { alpha: 0 })], [0.5, size(1.1)], [1, size(1.6, { alpha: 0 })]),
        },
      },
      Upgrade_Loop: { frames: 60, moves: { ...after, Lantern: both(bob, breathe(0.04, { times: 2 })) } },
    },
  };
}

/** The purple lantern on its way to the middle of the table. */
const flyingLantern = (): Rig => ({
  name: 'Purple_Lantern',
  frameRate: RATE,
  parts: [
    { name: 'Halo', add: true, art: halo(120, '#b04aff', 0.8) },
    { name: 'Lantern', scale: 1.7, art: PURPLE },
    { name: 'Sparks', add: true, scale: 1.6, art: sparkles(84, '#f0b0ff', 14) },
  ],
  clips: {
    Purple_Start: { frames: 40, moves: { Lantern: swing(12, { times: 2 }), Sparks: spin(0.5), Halo: breathe(0.12) } },
  },
});

/**
 * The foot of the petal lies at the origin and its tip at -204, so turning the part swings it
 * about the flower's centre.
 */
const petal = (colour: Colour): Art =>
  art(-50, -210, 100, 220, (pen) => {
    volume(pen, trace('0,4 -30,-50 -42,-120 -22,-180 0,-204 22,-180 42,-120 30,-50'), colour, {
      gloss: 0.8,
      marks: (inner) => {
        // Runs from the foot to near the tip: almost white at the heart of the flower, clear at
        // the end.
        inner.fillStyle = linear(inner, 0, 0, 0, -200, [
          fade('#fff0ff', 0.95),
          [0.5, fade('#ffb0ff', 0.4)],
          fade('#ffffff', 0),
        ]);
        inner.fillRect(-60, -210, 120, 220);
      },
    });
  });

/**
 * The lantern opens like a flower and lets two rows of bubbles out. Frame events tell the client when, and what is
 * heard.
 */
const openingLantern = (): Rig => {
  // Eight petals at 45 degrees close the circle, and an even number lets the two colours alternate
  // all the way round. In the clip each one sways an eighth later than the one before.
  const petals = Array.from({ length: 8 }, (_, i): Part => ({
    name: `Petal${i}`,
    parent: 'Flower',
    turn: i * 45,
    art: petal(i % 2 ? '#8a2fd8' : '#b04af0'),
  }));
  // Two gulps: each closes the flower a little, and throws it wide open.
  const open: Motion = keys(
    [0, size(0.1)],
    [0.12, size(0.75)],
    [0.2, size(0.6)],
    [0.24, size(1.15)],
    [0.34, size(0.95)],
    [0.44, size(0.7)],
    [0.48, size(1.3)],
    [0.6, size(1.05)],
    [0.9, size(1)],
    [1, size(0.05)],
  );
  // The events are frames, while the keys are shares of 130 frames. The flower is widest at 0.24
  // and 0.48, about frames 31 and 62, where the `bubble` events fire; each `squint` falls while it
  // closes, at 22 and 53. A new length or new keys need new event frames. The heart turns back by
  // as much as the flower turns, which keeps its lantern upright.
  return {
    name: 'Purple_Flower',
    frameRate: RATE,
    parts: [
      { name: 'Rays', add: true, scale: 3.4, art: rays(100, '#c05aff', 16) },
      { name: 'Flower', bare: true },
      ...petals,
      { name: 'Heart', parent: 'Flower', scale: 1.25, art: PURPLE },
      { name: 'Flash', add: true, scale: 3, art: halo(84, '#f0b0ff', 1) },
      { name: 'Sparks', add: true, scale: 3.6, art: sparkles(84, '#ffd0ff', 20) },
    ],
    clips: {
      Split2_toA: {
        frames: 130,
        events: {
          22: 'squint',
          30: 'explodeLow',
          31: 'bubble',
          53: 'squint',
          61: 'explodeHigh',
          62: 'bubble',
          92: 'upgrade',
        },
        moves: {
          Flower: both(open, (share) => ({ turn: share * 90 })),
          Heart: both(breathe(0.1, { times: 5 }), (share) => ({ turn: -share * 90 })),
          Rays: both(spin(0.3), keys([0, size(0.1, { alpha: 0 })], [0.24, {}], [0.9, {}], [1, { alpha: 0 }])),
          Flash: keys(
            [0, { alpha: 0 }],
            [0.22, size(0.3, { alpha: 0 })],
            [0.25, size(1)],
            [0.34, size(1.3, { alpha: 0 })],
            [0.46, size(0.3, { alpha: 0 })],
            [0.49, size(1.3)],
            [0.6, size(1.6, { alpha: 0 })],
            [1, { alpha: 0 }],
          ),
          Sparks: both(spin(0.4), keys([0, { alpha: 0 }], [0.24, { alpha: 1 }], [0.85, {}], [1, { alpha: 0 }])),
          ...Object.fromEntries(petals.map(({ name }, i) => [name, swing(4, { times: 3, late: i / 8 })])),
        },
      },
    },
  };
};

/**
 * Both growing bubbles end in the same purple lantern; they differ in their first paper and in the
 * name of its number's part.
 */
export const lanternRigs = (): Rig[] => [
  lanternItem(),
  growingBubble('Blue_Ball', BLUE, 'Blue_FNT'),
  growingBubble('Yellow_Ball', YELLOW, 'Yellow_FNT'),
  flyingLantern(),
  openingLantern(),
];

/** Light of a colour over the whole table, darker towards its edges. Drawn small: the client stretches it. */
export const ambientLight = (colour: Colour) =>
  picture(440, 180, (pen) => {
    apart(pen, () => {
      // Squeezes a square of 440 into the picture's height of 180, which turns the round light
      // into an ellipse centred at 220, 90. The corners lie about 311 from the centre, beyond the
      // radius of 250, and so take the last, darkest colour.
      pen.scale(1, 180 / 440);
      pen.fillStyle = radial(pen, 220, 220, 250, [
        fade(colour, 0.16),
        [0.55, fade(darker(colour, 0.6), 0.5)],
        fade(darker(colour, 0.85), 0.82),
      ]);
      pen.fillRect(0, 0, 440, 440);
    });
  });
