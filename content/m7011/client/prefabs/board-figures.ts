/*
 * Draws and animates the figures that prize boards show beside their panels: two medals, a pair of
 * lanterns and three rings for wheels. Each figure is a function that returns a Rig, whose parts
 * carry painted art and whose clips move those parts by name, so a part renamed in one place must
 * be renamed in the other. BOARD_FIGURES pairs each function with the path its skeleton is stored
 * under. Four of those paths are exported, because the prefabs in boards.ts look the skeletons up
 * by them.
 */
import { flip, trace } from '../../../creatures/curve';
import { oval, volume } from '../../../creatures/volume';
import { around, softRing } from '../../../hosted/art/auras';
import { medal, ribbon, sunburst } from '../../../hosted/art/big-win';
import { skeleton, type Row } from '../../../hosted/bundle/rows';
import { arched } from '../../../interface/dragon';
import { glow, type Colour, type Pen } from '../../../kit';
import { both, breathe, drift, keys, spin, swing } from '../../../rig/motion';
import { art, type Rig } from '../../../rig/rig';
import { DEEP } from '../../look';

/* Skeletons of the prize boards: what a board has paid, lanterns, and the lights around a wheel. */

const RATE = 30;
const HOME = '2d/spine/boards';
export const LANTERNS = `${HOME}/Bonus_Lantern`;
export const WHEEL_LINE = `${HOME}/Bonus_WheelLine`;
export const GOLD_WHEEL_BASE = `${HOME}/Bonus_GoldWheel_Base`;
export const GOLD_WHEEL_DRAGON = `${HOME}/Bonus_GoldWheel_Dragon`;

/**
 * The two medals share one build and differ in these values alone. Lengths in the rig are shares
 * of `size`: at 300 the rays are 600 wide and the ribbon is 510 by 120, hung 90 below the centre.
 */
interface MedalLook {
  readonly name: string;
  readonly size: number;
  readonly metal: Colour;
  readonly heart: Colour;
  readonly rays: readonly [light: Colour, warm: Colour];
}

/** The amount hangs on its bone "FNT". */
const medalRig =
  ({ name, size, metal, heart, rays }: MedalLook) =>
  (): Rig => {
    // The painters of medal, ribbon and rays work in a box that starts at 0,0, while a part turns
    // and grows around its own origin. This puts the middle of the box on that origin, so that
    // scaling and spinning do not throw the picture sideways.
    const centred = (length: number, height: number, paint: ReturnType<typeof medal>, detail: number) =>
      art(
        -length / 2,
        -height / 2,
        length,
        height,
        (pen) => {
          pen.translate(-length / 2, -height / 2);
          paint(pen, { x: 0, y: 0, w: length, h: height });
        },
        detail,
      );
    // FNT is a child of Ribbon, so the amount grows and shrinks with it. In keeps the ribbon at a
    // hundredth of its width until 0.4 of the clip, when the medal is already well open. Out takes
    // the rays up at 90 degrees, not at 0, to go on from the quarter turn of Loop.
    return {
      name,
      frameRate: RATE,
      parts: [
        { name: 'Rays', add: true, art: centred(size * 2, size * 2, sunburst(...rays), 0.7) },
        { name: 'Medal', art: centred(size, size, medal(metal, heart), 1.25) },
        { name: 'Ribbon', at: [0, size * 0.3], art: centred(size * 1.7, size * 0.4, ribbon(heart), 1.25) },
        { name: 'FNT', parent: 'Ribbon', at: [0, -size * 0.03], bare: true },
      ],
      clips: {
        In: {
          frames: 15,
          moves: {
            Medal: keys([0, { scaleX: 0.1, scaleY: 0.1, alpha: 0 }], [0.6, { scaleX: 1.2, scaleY: 1.2 }], [1, {}]),
            Ribbon: keys([0, { scaleX: 0.01 }], [0.4, { scaleX: 0.01 }], [0.85, { scaleX: 1.08 }], [1, {}]),
            Rays: keys([0, { alpha: 0, scaleX: 0.3, scaleY: 0.3 }], [1, {}]),
          },
        },
        Loop: { frames: 48, moves: { Rays: spin(0.25), Medal: breathe(0.04, { times: 2 }) } },
        Out: {
          frames: 12,
          moves: {
            Medal: keys([0, {}], [1, { scaleX: 0.1, scaleY: 0.1, alpha: 0 }]),
            Ribbon: keys([0, {}], [1, { scaleX: 0.01, scaleY: 0.01, alpha: 0 }]),
            Rays: keys([0, { turn: 90 }], [1, { turn: 120, alpha: 0 }]),
          },
        },
      },
    };
  };

/**
 * Painted from back to front: cord, glow, cap, body, inner body, foot, fringe. The origin is near
 * the top of the cord, not in the middle of the body, so a turn swings the lantern as if it hung
 * there. The drawing spans -60 to 132 and must stay within the art box of -62 to 138.
 */
const lantern = (pen: Pen) => {
  pen.strokeStyle = DEEP.gold;
  pen.lineWidth = 3;
  pen.beginPath();
  pen.moveTo(0, -60);
  pen.lineTo(0, 20);
  pen.stroke();
  glow(pen, 0, 56, 70, '#ff8a3a', 0.7);
  volume(pen, trace('-16,14 16,14 16,26 -16,26'), DEEP.gold, { hard: true, gloss: 1, lineWidth: 2 });
  volume(pen, oval(0, 56, 46, 36), '#e0283a', { gloss: 0.8, lineWidth: 3 });
  volume(pen, oval(0, 56, 18, 36), '#ff5a4a', { gloss: 0.8, lineWidth: 2 });
  volume(pen, trace('-16,88 16,88 16,99 -16,99'), DEEP.gold, { hard: true, gloss: 1, lineWidth: 2 });
  for (const x of [-8, 0, 8]) volume(pen, flip(1, `${x - 2},99 ${x + 2},99 ${x + 3},132 ${x - 3},132`), '#ffb03a');
};

const SIDES = [-1, 1] as const;
/**
 * Calls `rig` for each side and merges both results into one record. The keys must hold the side,
 * as "Lantern-1" and "Lantern1" do, or the second result would replace the first.
 */
const sides = (rig: (side: -1 | 1) => Rig['clips'][string]['moves']) =>
  Object.assign({}, ...SIDES.map(rig)) as Rig['clips'][string]['moves'];
/**
 * How far above its place a lantern starts in In, and where Out takes it back to.
 */
const DROP = 190;

/** One at each side of the pockets. */
const lanterns = (): Rig => ({
  name: 'lanterns',
  frameRate: RATE,
  parts: SIDES.map((side) => ({
    name: `Lantern${side}`,
    at: [side * 620, -30] as const,
    art: art(-80, -62, 160, 200, lantern),
  })),
  clips: {
    In: {
      frames: 24,
      moves: sides((side) => ({
        [`Lantern${side}`]: keys([0, { y: -DROP }], [0.6, { y: 18 }], [0.8, { y: -8 }], [1, {}]),
      })),
    },
    Loop: {
      frames: 90,
      moves: sides((side) => ({ [`Lantern${side}`]: both(swing(6 * side), drift(0, 3, { times: 2 })) })),
    },
    Out: { frames: 15, moves: sides((side) => ({ [`Lantern${side}`]: keys([0, {}], [1, { y: -DROP }]) })) },
  },
});

/**
 * Where the middle of the lights, beads and dragon lies, measured from the wheel's centre. With
 * the usual room of 30 the art box runs from -314 to 314; whatever reaches further out needs more
 * room.
 */
const RADIUS = 284;
/** All that lies around a wheel's pockets. */
const rim = (paint: (pen: Pen) => void, room = 30) =>
  art(-RADIUS - room, -RADIUS - room, 2 * (RADIUS + room), 2 * (RADIUS + room), paint, 0.8);

/**
 * The 40 lights form four tails of ten, gold and light by turns. In a tail the glow grows from 6
 * to 24, as i % 10 goes from 0 to 9, which gives the spinning ring a direction.
 */
const wheelLine = (): Rig => ({
  name: 'wheel-line',
  frameRate: RATE,
  parts: [
    {
      name: 'Line',
      add: true,
      art: rim((pen) =>
        around(pen, 40, RADIUS, (i) => glow(pen, 0, 0, 6 + (i % 10) * 2, i % 20 < 10 ? DEEP.gold : DEEP.light, 0.9)),
      ),
    },
  ],
  clips: {
    Bonus_BaseWheel_In: {
      frames: 24,
      moves: { Line: keys([0, { scaleX: 1.6, scaleY: 1.6, alpha: 0, turn: -180 }], [1, {}]) },
    },
    Bonus_BaseWheel_Loop: { frames: 120, moves: { Line: spin() } },
  },
});

/** Golden wheels of others have a ring of gold, and a dragon that runs around it. */
const goldBase = (): Rig => ({
  name: 'gold-wheel-base',
  frameRate: RATE,
  parts: [
    {
      name: 'Ring',
      art: rim((pen) => {
        softRing(pen, RADIUS, 26, DEEP.gold);
        // Every third bead is large: 10 of radius 13 and 20 of radius 7. They come after the soft
        // ring so that they lie on it.
        around(pen, 30, RADIUS, (i) =>
          volume(pen, oval(0, 0, i % 3 ? 7 : 13, i % 3 ? 7 : 13), DEEP.gold, { gloss: 1 }),
        );
      }),
    },
  ],
  clips: { Golden_Wheel_Loop: { frames: 240, moves: { Ring: both(spin(-1), breathe(0.02, { times: 6 })) } } },
});

const DRAGON_SCALE = 0.5;
const goldDragon = (): Rig => ({
  name: 'gold-wheel-dragon',
  frameRate: RATE,
  parts: [
    {
      name: 'Dragon',
      art: rim((pen) => {
        // The move must come before the scale. In the other order the 284 would be halved too, and
        // the dragon would sit at 142, inside the wheel. As the part's origin stays at the centre,
        // spinning it carries the dragon around the ring.
        pen.translate(0, -RADIUS);
        pen.scale(DRAGON_SCALE, DRAGON_SCALE);
        arched(pen, '金龙');
      }, 90),
    },
  ],
  clips: { Golden_Wheel_Dragon: { frames: 150, moves: { Dragon: spin(-1) } } },
});

export const BOARD_FIGURES: readonly Row[] = [
  skeleton(
    `${HOME}/Bonus_DrawMedal`,
    medalRig({ name: 'medal', size: 300, metal: '#ffc23a', heart: '#5a2ad0', rays: ['#fff0b0', '#a05af0'] }),
    true,
  ),
  skeleton(
    `${HOME}/Bonus_BigDrawMedal`,
    medalRig({ name: 'big-medal', size: 380, metal: '#ffd25a', heart: '#d0184a', rays: ['#fff0b0', '#ff8a3a'] }),
    true,
  ),
  skeleton(LANTERNS, lanterns, true),
  skeleton(WHEEL_LINE, wheelLine, true),
  skeleton(GOLD_WHEEL_BASE, goldBase, true),
  skeleton(GOLD_WHEEL_DRAGON, goldDragon, true),
];
