/*
 * Draws the coins and ingots of the bonus and sets out how they move. A coin has two sides and
 * turns from one to the other while its amount fades. An ingot has a gold and a dull picture, and
 * its clips lead from one big ingot through the burst to three small ones, which open as a win or
 * a loss and may fly off. The reel holds only empty places for the three and moves these, so an
 * ingot's own clips and the reel's add up.
 */
import { apart, glow, panel, radial, type Pen } from '../../kit';
import { GOLD } from '../../creatures/gold';
import { glint, oval, volume } from '../../creatures/volume';
import { both, breathe, drift, keys, spin } from '../../rig/motion';
import { art, type Motion, type Rig } from '../../rig/rig';
import { halo, rays, sparkles } from '../../specials/light';
import { ingot } from '../ingot';
import { around } from '../shapes';

/**
 * Frames a second for the three rigs: the 50 frames of a coin's Out last about 1.7 seconds.
 */
const RATE = 30;
const grow = (scale: number) => ({ scaleX: scale, scaleY: scale });

/** A coin with a dark field, so that its amount can be read. */
const coinFace = art(-44, -44, 88, 88, (pen) => {
  volume(pen, oval(0, 0, 37, 37), GOLD, { gloss: 0.9, lineWidth: 2.4 });
  // The beads reach from 29.4 to 34.6, between the dark field, which ends at 27, and the rim at
  // 37.
  around(pen, 18, 32, () => volume(pen, oval(0, 0, 2.6, 2.6), '#fff0a0', { lineWidth: 0.8 }));
  pen.beginPath();
  pen.arc(0, 0, 27, 0, 7);
  pen.fillStyle = radial(pen, 0, -10, 32, ['#d8302a', [0.6, '#8f0f1c'], [1, '#4a0510']]);
  pen.fill();
  pen.lineWidth = 2;
  pen.strokeStyle = '#5a2600';
  pen.stroke();
  glint(pen, -20, -22, 8);
});

/**
 * Has the same box and outline as the face, so the coin keeps its size and place when the sides
 * are swapped. It has no dark field, since the amount fades out around the moment it appears.
 */
const coinBack = art(-44, -44, 88, 88, (pen: Pen) => {
  volume(pen, oval(0, 0, 37, 37), GOLD, { gloss: 0.95, lineWidth: 2.4 });
  pen.lineWidth = 4;
  pen.strokeStyle = '#b86a00';
  pen.beginPath();
  pen.arc(0, 0, 26, 0, 7);
  pen.stroke();
  volume(
    pen,
    [
      [-9, -9],
      [9, -9],
      [9, 9],
      [-9, 9],
    ],
    '#8f4a00',
    { hard: true, gloss: 0 },
  );
});

/**
 * The width of a coin seen as it spins. At share 0.5, where Out changes to the back, the cosine of
 * 2.5 half turns is 0, so the back starts edge-on; it is flat at 0.6, 0.8 and 1. The floor of 0.06
 * keeps a thin edge in sight where the width would be nothing.
 */
const turning: Motion = (share) => ({ scaleX: Math.max(0.06, Math.abs(Math.cos(share * 5 * Math.PI))) });

/** A coin of the bowl. "Out" turns its amount into light that is ready to fly. */
export const winCoin = (): Rig => ({
  name: 'Coin_1',
  frameRate: RATE,
  parts: [
    { name: 'Halo', scale: 2, add: true, art: halo(27, '#ffb52a', 0.7) },
    { name: 'Coin', art: { face: coinFace, back: coinBack } },
    { name: 'FNT', at: [0, 1] },
  ],
  clips: {
    Idle: { frames: 60, moves: { Coin: breathe(0.03), Halo: breathe(0.12) } },
    Out: {
      frames: 50,
      moves: {
        Coin: both(
          (share) => (share < 0.5 ? { show: 'face' } : { show: 'back', ...turning(share) }),
          keys([0, {}], [0.14, grow(1.22)], [0.3, {}], [0.5, {}], [0.8, grow(0.72)], [1, grow(0.72)]),
        ),
        FNT: keys(
          [0, {}],
          [0.14, grow(1.35)],
          [0.3, grow(1.12)],
          [0.45, grow(1.12)],
          [0.55, { ...grow(1.5), alpha: 0 }],
          [1, { alpha: 0 }],
        ),
        Halo: keys([0, {}], [0.14, grow(1.6)], [0.5, grow(1)], [1, grow(1.3)]),
      },
    },
  },
});

const shoe = art(-76, -58, 152, 116, (pen) => ingot(pen, 0, 4, 64));
/**
 * Made from the finished gold picture and in the same box, so that the change in OpenLose moves no
 * outline. The shoe must therefore be declared first.
 */
const dull = art(-76, -58, 152, 116, (pen) => {
  apart(pen, () => {
    pen.filter = 'grayscale(0.85) brightness(0.5)';
    pen.drawImage(shoe.image, -76, -58, 152, 116);
  });
});
const plate = art(-104, -40, 208, 80, (pen) => {
  apart(pen, () => {
    // Flattens the round glow of radius 102 to about 41 in height, close to the half size of the
    // box, 104 by 40.
    pen.scale(1, 0.4);
    glow(pen, 0, 0, 102, '#ffb52a');
  });
  panel(
    pen,
    { x: -88, y: -27, w: 176, h: 54 },
    { skin: { top: '#a8141f', bottom: '#3a040c', frame: '#ffd25a' }, radius: 26, rim: 6 },
  );
});

/**
 * One shared pose for parts that a clip does not show; as a key it also marks where a fade starts
 * or ends.
 */
const HIDDEN = { alpha: 0 };
const hidden: Motion = () => HIDDEN;
/**
 * The Ingot part has two pictures, so every clip says which one it shows; only OpenLose changes it
 * on the way.
 */
const gold: Motion = () => ({ show: 'gold' });
/** From its place among the three to the total. */
const fly = (x: number, y: number): Motion => keys([0, {}], [0.25, grow(1.12)], [1, { x, y, ...grow(0.35) }]);
/** The three stand enlarged. */
const REEL_SCALE = 1.25;

/**
 * Ingot, plate and amount share one path and so stay together, while the lights go out at once.
 * The offsets are divided by REEL_SCALE because the enlarged place multiplies them again. All
 * three then end at one point of the reel: -160 + 160 = 0 and -10 - 160 = -170 for the left one,
 * 55 - 225 = -170 for the middle one.
 */
const leave = (x: number, y: number) => ({
  frames: 10,
  moves: { Ingot: both(gold, fly(x, y)), Plate: fly(x, y), FNT: fly(x, y), Rays: hidden, Halo: hidden, Sparks: hidden },
});

/** The big ingot, which bursts into three, and each of these. */
export const ingotRig = (): Rig => ({
  name: 'Coin_2',
  frameRate: RATE,
  parts: [
    { name: 'Rays', add: true, scale: 1.7, art: rays(84, '#ffc83a', 14, 0.5) },
    { name: 'Halo', scale: 3, add: true, art: halo(32, '#ffb52a', 0.8) },
    { name: 'Ingot', art: { gold: shoe, dull } },
    { name: 'Sparks', add: true, art: sparkles(90, '#fff0a0', 12) },
    { name: 'Plate', at: [0, 34], art: plate },
    { name: 'FNT', at: [0, 34] },
  ],
  clips: {
    IdleBig: {
      frames: 60,
      moves: {
        Ingot: both(gold, () => grow(1.9), breathe(0.04), drift(0, 5)),
        Rays: both(spin(0.2), () => grow(1.4)),
        // Appear starts from the sizes held here, 1.9 for the ingot, 1.7 for the halo and 1.4 for
        // rays and sparks, so the burst follows without a jump. Change them in both clips.
        Halo: () => grow(1.7),
        Sparks: both(spin(0.1), () => grow(1.4)),
        Plate: hidden,
        FNT: hidden,
      },
    },
    Appear: {
      frames: 19,
      events: { 15: 'Shake' },
      moves: {
        Ingot: both(
          gold,
          keys(
            [0, grow(1.9)],
            [0.3, { ...grow(2), turn: -7 }],
            [0.5, { ...grow(2.1), turn: 7 }],
            [0.7, { ...grow(2.3), turn: -5 }],
            [1, { ...grow(2.7), alpha: 0 }],
          ),
        ),
        Rays: keys([0, grow(1.4)], [1, { ...grow(3), turn: 50 }]),
        Halo: keys([0, grow(1.7)], [1, grow(4)]),
        Sparks: keys([0, grow(1.4)], [1, { ...grow(3.4), alpha: 0 }]),
        Plate: hidden,
        FNT: hidden,
      },
    },
    IdleNormal: {
      frames: 60,
      moves: {
        Ingot: both(gold, breathe(0.03), drift(0, 3)),
        Rays: hidden,
        Halo: breathe(0.14),
        Sparks: spin(0.1),
        Plate: hidden,
        FNT: hidden,
      },
    },
    OpenWin: {
      frames: 40,
      events: { 8: 'Shake' },
      moves: {
        Ingot: both(
          gold,
          keys(
            [0, {}],
            [0.1, { turn: -8 }],
            [0.2, { ...grow(1.35), turn: 8 }],
            [0.4, { ...grow(1.15), y: -14 }],
            [1, { ...grow(1.15), y: -14 }],
          ),
        ),
        Rays: keys([0, { ...grow(0.2), alpha: 0 }], [0.2, grow(1.2)], [1, { ...grow(1.1), turn: 40 }]),
        Halo: keys([0, {}], [0.2, grow(2.2)], [1, grow(1.3)]),
        Sparks: keys([0, grow(0.4)], [0.5, grow(1.6)], [1, grow(1.3)]),
        Plate: keys([0, HIDDEN], [0.2, { ...grow(0.1), alpha: 0 }], [0.36, grow(1.15)], [0.46, {}], [1, {}]),
        FNT: keys([0, HIDDEN], [0.24, { ...grow(0.1), alpha: 0 }], [0.42, grow(1.3)], [0.54, {}], [1, {}]),
      },
    },
    OpenLose: {
      frames: 20,
      moves: {
        Ingot: both(
          (share) => ({ show: share < 0.4 ? 'gold' : 'dull' }),
          keys([0, {}], [0.4, { scaleX: 0.08 }], [0.8, {}], [1, grow(0.94)]),
        ),
        Rays: hidden,
        Halo: keys([0, {}], [0.5, HIDDEN], [1, HIDDEN]),
        Sparks: hidden,
        Plate: hidden,
        FNT: hidden,
      },
    },
    MoveL: leave(160 / REEL_SCALE, -160 / REEL_SCALE),
    MoveC: leave(0, -225 / REEL_SCALE),
    MoveR: leave(-160 / REEL_SCALE, -160 / REEL_SCALE),
  },
});

/**
 * Left, middle and right, by the index that also names the parts Coin_0 to Coin_2. The offsets of
 * MoveL, MoveC and MoveR are reckoned from these places and must change with them.
 */
const PLACES = [
  [-160, -10],
  [0, 55],
  [160, -10],
] as const;

/** The three ingots of which the player takes one: they wheel out of the middle. */
export const reel = (): Rig => ({
  name: 'Reel',
  frameRate: RATE,
  parts: [
    { name: 'Light', add: true, scale: 8, art: halo(40, '#ff8a2a', 0.3) },
    { name: 'MSG', at: [0, -120], scale: 1.15 },
    ...PLACES.map((at, i) => ({ name: `Coin_${i}`, at, scale: REEL_SCALE })),
  ],
  clips: {
    Start: {
      frames: 31,
      moves: {
        Light: keys([0, grow(1.6)], [1, {}]),
        MSG: keys([0, HIDDEN], [0.5, { ...grow(0.2), alpha: 0 }], [0.8, grow(1.15)], [1, {}]),
        ...Object.fromEntries(
          PLACES.map(([x, y], i): [string, Motion] => [
            `Coin_${i}`,
            (share) => {
              // What is left of the way, from 1 down to 0. It is used up at share 0.8, so the
              // ingots rest for the last fifth; the square makes them slow down. At share 0.4 it
              // is 0.5 squared, 0.25.
              const left = (1 - Math.min(1, share * 1.25)) ** 2;
              // Starts 4 radians off, about 229 degrees, and unwinds to none.
              const angle = left * 4;
              const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
              const far = 1 - left;
              // Moves are offsets from a part's own place, hence the subtraction: at the start far
              // is 0 and each ingot lies in the middle. At share 0.4 the left one, turned by 1
              // radian and 0.75 of the way out, is near (-59, -105) at scale 0.825. At the end the
              // offset is 0 and the scale 1.
              return { x: (x * cos - y * sin) * far - x, y: (x * sin + y * cos) * far - y, ...grow(0.3 + 0.7 * far) };
            },
          ]),
        ),
      },
    },
    Loop: {
      frames: 90,
      moves: {
        Light: breathe(0.08),
        MSG: breathe(0.03),
        ...Object.fromEntries(PLACES.map((_, i) => [`Coin_${i}`, drift(0, 5, { late: i / 3 })])),
      },
    },
  },
});
