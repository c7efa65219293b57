/*
 * Draws a stone that trembles, splits and lets out a ball, and turns the drawings into rigs with
 * named clips. The stone function joins common parts and clips with whatever a variant adds; the
 * plain stone adds nothing, the golden one a multiplier text and a clip that shows it. The halves,
 * the crack and the ball hang on one bare Stone part, so moving that moves them together. A part
 * that a clip doesn't mention stays at rest in plain sight, so each clip must hide what it doesn't
 * want. A separate rig holds the lights, with one clip for each entry in LIGHTS.
 */
import { apart, caption, darker, fade, lighter, type Colour, type Pen } from '../../kit';
import { trace, type Spot } from '../../creatures/curve';
import { glint, stroke, volume } from '../../creatures/volume';
import { both, breathe, drift, keys, spin, swing } from '../../rig/motion';
import { art, type Art, type Clip, type Motion, type Part, type Pose, type Rig } from '../../rig/rig';
import { halo, rays, sparkles } from '../../specials/light';
import { balls, LIGHTS } from './balls';

/**
 * Facets and the broken edge take their tones from the rock; the vein colours the lit lines, the
 * rays and the sparks. A new kind of stone therefore needs just another pair.
 */
interface Look {
  readonly rock: Colour;
  readonly vein: Colour;
}

const ICE: Look = { rock: '#4a6ab8', vein: '#8ff0ff' };
const GOLDEN: Look = { rock: '#6a4a9a', vein: '#ffc83a' };

const OUTLINE = trace('-38,20 -42,-6 -30,-32 -6,-43 18,-40 36,-22 42,4 32,28 8,38 -18,36');
/**
 * Its ends at −44 and 40 lie a little beyond the nearest outline points, at −43 and 38, so the
 * split goes right through.
 */
const CRACK = trace('-8,-44 4,-26 -7,-10 8,6 -4,20 6,40');

function rock(pen: Pen, { rock: colour, vein }: Look): void {
  volume(pen, OUTLINE, colour, {
    gloss: 0.6,
    marks: (inner) => {
      // Facets, and light that shines through the veins.
      const facet = (points: readonly Spot[], tone: Colour) => {
        inner.beginPath();
        for (const spot of points) inner.lineTo(...spot);
        inner.closePath();
        inner.fillStyle = fade(tone, 0.35);
        inner.fill();
      };
      // The outer corners of the facets are points of the outline, so a change to one has to be
      // made in the other. Light tones above and dark ones below place the light overhead.
      facet(trace('-42,-6 -30,-32 -10,-18 -14,8'), lighter(colour, 0.6));
      facet(trace('18,-40 36,-22 16,-4 2,-22'), lighter(colour, 0.4));
      facet(trace('-18,36 -14,8 10,14 8,38'), darker(colour, 0.6));
      facet(trace('42,4 32,28 10,14 16,-4'), darker(colour, 0.4));
      // The wide faint line goes first and the thin bright one over it, which makes the vein seem
      // to glow.
      for (const [width, tone] of [
        [6, fade(vein, 0.3)],
        [2.4, vein],
      ] as const) {
        stroke(inner, trace('-34,-20 -18,-8 -22,10 -8,22'), width, tone);
        stroke(inner, trace('30,-26 20,-12 28,6 16,20'), width, tone);
      }
    },
  });
  glint(pen, -20, -26, 7);
}

/** One half of the stone, which has split along its crack. */
const half = (look: Look, side: -1 | 1): Art =>
  art(-48, -50, 96, 96, (pen) => {
    apart(pen, () => {
      // The region runs from the far corner on this side along the crack and back. Both halves are
      // cut along the same points, so at rest they fit together as the whole stone. The broken
      // edge is stroked after this block, or the clip would take half of its line.
      pen.beginPath();
      pen.moveTo(side * 60, -60);
      for (const spot of [[-8, -60] as const, ...CRACK, [6, 60] as const]) pen.lineTo(...spot);
      pen.lineTo(side * 60, 60);
      pen.closePath();
      pen.clip();
      rock(pen, look);
    });
    stroke(pen, CRACK, 2.4, darker(look.rock, 0.7));
  });

const crack = (look: Look): Art =>
  art(-30, -54, 60, 108, (pen) => {
    pen.filter = 'blur(4px)';
    stroke(pen, CRACK, 10, look.vein);
    // Without this reset the white core would be blurred like the glow under it.
    pen.filter = 'none';
    stroke(pen, CRACK, 4.6, '#ffffff');
  });

const grow = (scale: number) => ({ scaleX: scale, scaleY: scale });
const GONE: Pose = { alpha: 0 };
const hidden: Motion = () => GONE;
/** Where the client chooses the picture, colours and strengths stand still: what isn't there is too small to be seen. */
const ABSENT = grow(0.001);
const absent: Motion = () => ABSENT;

/** Trembles more and more until it splits, at a share of the clip. */
function opening(frames: number, split: number, force: number): Clip {
  const tremble: Motion = (share) => {
    // The power keeps the start quiet: halfway to the split, the trembling has a third of its
    // strength.
    const grown = Math.min(1, share / split) ** 1.6;
    // Share times frames is the frame number, so the stone shakes at the same pace in a clip of 24
    // frames and in one of 114.
    const beat = Math.sin(share * frames * 1.9);
    // At rest after the split, because the flying halves and the ball are carried by this part and
    // would go on shaking.
    return share > split
      ? {}
      : {
          x: 4 * force * grown * beat,
          turn: 5 * force * grown * Math.cos(share * frames * 1.3),
          ...grow(1 + 0.1 * force * grown),
        };
  };
  // Zero until the split, then rising to 1 at the end: with a split at 0.76, a share of 0.88 gives
  // 0.5. The split must stay below 1, or this divides by zero.
  const after = (share: number) => Math.max(0, (share - split) / (1 - split));
  const fly =
    (side: -1 | 1): Motion =>
    (share) => {
      // Before the split the age is 0, which leaves the half in place and fully visible. Later it
      // rises, then the squared term pulls it down; it has faded out at an age of 0.8.
      const age = after(share);
      return {
        x: side * 74 * age ** 0.7,
        y: -46 * Math.sin(age * 2.2) + 60 * age ** 2,
        turn: side * 130 * age,
        alpha: Math.max(0, 1 - age * 1.25),
      };
    };
  return {
    frames,
    moves: {
      Stone: tremble,
      LeftHalf: fly(-1),
      RightHalf: fly(1),
      // Full strength comes at about 71 percent of the way to the split, while the width grows
      // from 0.5 to 1.5.
      Crack: (share) => ({
        alpha: share > split ? 0 : Math.min(1, (share / split) * 1.4),
        scaleX: 0.5 + share / split,
      }),
      Rays: both(spin(0.4), (share) => ({
        ...grow(0.3 + force * 0.5 * Math.min(1, share / split) + 0.6 * Math.min(1, after(share) * 5)),
        alpha: Math.min(1, (share / split) * 0.9) * (1 - after(share) * 0.5),
      })),
      Flash: (share) => ({
        ...grow(0.4 + after(share) * 2),
        alpha: share < split ? 0 : Math.max(0, 1 - after(share) * 2.4),
      }),
      // Hidden by size and not by strength, as its picture is the client's choice. It appears at
      // 0.4, reaches its limit of 1.15 after about a fifth of the remaining time, and pulses
      // slightly.
      Ball: (share) =>
        share < split
          ? ABSENT
          : {
              ...grow(Math.min(1.15, 0.4 + after(share) * 4) * (1 + 0.04 * Math.sin(share * 40))),
              y: -8 * Math.min(1, after(share) * 3),
            },
      // It hangs on the ball and so is tiny with it before the split. Then it shrinks from 1.8 to
      // its normal size.
      Shine: (share) => grow(1 + Math.max(0, 0.8 - after(share) * 2)),
      Sparks: (share) => ({
        ...grow(0.4 + after(share) * 1.6),
        alpha: share < split ? 0 : Math.max(0, 1 - after(share) * 1.3),
      }),
    },
  };
}

function stone(name: string, look: Look, more: readonly Part[], clips: Readonly<Record<string, Clip>>): Rig {
  const { items, shines } = balls();
  const asleep = { Crack: hidden, Rays: hidden, Flash: hidden, Ball: absent, Sparks: hidden };
  const ballOnly = { LeftHalf: hidden, RightHalf: hidden, Crack: hidden, Flash: hidden, Sparks: hidden };
  // Added parts are absent in every clip by default. These defaults are spread before a clip's own
  // moves, so a clip can still show them. The key is the bone where a part has one, since moves go
  // by that name.
  const extras = Object.fromEntries(more.map((part) => [part.bone ?? part.name, absent]));
  const all: Record<string, Clip> = {
    Idle: { frames: 90, moves: { ...asleep, Stone: both(drift(0, 3), swing(1.6, { late: 0.3 })) } },
    ShineBall: {
      frames: 60,
      moves: {
        ...ballOnly,
        Rays: both(spin(0.2), () => ({ ...grow(0.7), alpha: 0.55 })),
        Ball: both(breathe(0.05), drift(0, 2)),
        Shine: breathe(0.16),
      },
    },
    Click: opening(24, 0.5, 1),
    Click_L1: opening(75, 0.76, 1.7),
    Click_Torvane_Ball: opening(114, 0.72, 2),
    ...clips,
  };
  // Rays, Flash and Sparks have no parent, so the trembling doesn't shake them.
  return {
    name,
    frameRate: 30,
    parts: [
      { name: 'Rays', scale: 1.6, add: true, art: rays(56, look.vein, 12, 0.5) },
      { name: 'Stone', bare: true },
      { name: 'Item', bone: 'Ball', parent: 'Stone', art: items },
      { name: 'Item_Shine', bone: 'Shine', parent: 'Ball', add: true, art: shines },
      { name: 'LeftHalf', parent: 'Stone', art: half(look, -1) },
      { name: 'RightHalf', parent: 'Stone', art: half(look, 1) },
      { name: 'Crack', parent: 'Stone', add: true, art: crack(look) },
      ...more,
      { name: 'Flash', scale: 2.4, add: true, art: halo(34, '#ffffff', 1) },
      { name: 'Sparks', scale: 1.6, add: true, art: sparkles(50, look.vein, 12) },
    ],
    clips: Object.fromEntries(
      Object.entries(all).map(([clip, { moves, ...rest }]) => [clip, { ...rest, moves: { ...extras, ...moves } }]),
    ),
  };
}

export const plainStone = (): Rig => stone('Stone', ICE, [], {});

const goldText = (times: number) =>
  art(-54, -34, 108, 68, (pen) =>
    caption(pen, `${times}X`, 0, 0, {
      size: 52,
      weight: 900,
      fill: ['#fffbe0', '#ffe27a', '#f5a623'],
      outline: '#6a1a00',
      outlineWidth: 6,
      shadow: { colour: '#ff8a1a', blur: 12 },
    }),
  );

/** A stone of the paid cannons' captures: its multiplier may turn golden. */
export function goldStone(): Rig {
  // The text and its echo share these pictures, and the echo hangs on the text and follows it.
  const texts = Object.fromEntries([3, 4, 5].map((times) => [`Bonus_Symbol_103_Gold_${times}X_FNT`, goldText(times)]));
  // The text pops up to 1.5, settles, climbs on slowly and shrinks away at 62 percent. It comes
  // and goes by size, because its picture is chosen from a set like the ball's.
  const rise: Motion = keys(
    [0, { ...ABSENT, y: 10 }],
    [0.12, { ...grow(1.5), y: -22 }],
    [0.25, { y: -26 }],
    [0.5, { y: -30 }],
    [0.62, { y: -36, ...ABSENT }],
    [1, ABSENT],
  );
  // The added clip hides the stone and works on the ball alone: it shrinks to half by 42 percent,
  // flash and sparks break out, and it swells to 1.5 before staying at 1.12.
  return stone(
    'Stone_XerUP',
    GOLDEN,
    [
      { name: 'Bonus_Symbol_103_Gold_Xer', bone: 'GoldText', parent: 'Stone', art: texts },
      { name: 'Bonus_Symbol_103_Gold_Xer_FX', bone: 'GoldEcho', parent: 'GoldText', add: true, art: texts },
    ],
    {
      Update: {
        frames: 69,
        moves: {
          LeftHalf: hidden,
          RightHalf: hidden,
          Crack: hidden,
          Rays: both(spin(0.8), keys([0, grow(0.4)], [0.4, grow(1.3)], [0.5, grow(1.8)], [1, grow(1.2)])),
          Ball: both(
            keys([0, {}], [0.36, grow(0.8)], [0.42, grow(0.5)], [0.5, grow(1.5)], [0.62, grow(1.12)], [1, grow(1.12)]),
            swing(9, { times: 5 }),
          ),
          Shine: keys([0, {}], [0.42, grow(2)], [0.6, {}], [1, {}]),
          Flash: keys([0, GONE], [0.38, GONE], [0.44, grow(1.6)], [0.62, { ...grow(2.2), alpha: 0 }], [1, GONE]),
          Sparks: keys(
            [0, GONE],
            [0.42, { ...grow(0.4), alpha: 0 }],
            [0.46, grow(0.7)],
            [0.8, { ...grow(1.8), alpha: 0 }],
            [1, GONE],
          ),
          GoldText: rise,
          GoldEcho: keys([0, {}], [0.16, grow(1.3)], [0.17, ABSENT], [1, ABSENT]),
        },
      },
    },
  );
}

/** A light that leaves its dragon's pearl and waits over it; the client lets it fly. */
export function dragonLights(): Rig {
  const light = (colour: Colour) =>
    art(-40, -40, 80, 80, (pen: Pen) => {
      pen.drawImage(halo(38, colour, 1).image, -38, -38, 76, 76);
      pen.drawImage(halo(18, '#ffffff', 1).image, -18, -18, 36, 36);
      glint(pen, 0, 0, 26, '#fffbe0');
    });
  // The names in LIGHTS key the pictures, name the clips and are what each clip shows, so the
  // three stay in step.
  const colours = Object.fromEntries(LIGHTS.map(([name, colour]) => [name, light(colour)]));
  return {
    name: 'BallFly',
    frameRate: 30,
    parts: [{ name: 'Light', add: true, art: colours }],
    clips: Object.fromEntries(
      LIGHTS.map(([name]): [string, Clip] => [
        `${name}_In`,
        {
          frames: 45,
          moves: {
            Light: both(
              () => ({ show: name }),
              spin(1),
              keys(
                [0, { ...grow(0.1), alpha: 0 }],
                [0.3, { ...grow(1.5), y: -30 }],
                [0.6, { ...grow(1.1), y: -36 }],
                [0.8, { ...grow(1.3), y: -10 }],
                [1, {}],
              ),
            ),
          },
        },
      ]),
    ),
  };
}
