/*
 * Draws a red envelope in separate pieces and animates its opening, with a paying version and a
 * shaded one. Both take their pieces from one list and share the motions of paper, flap and seal,
 * which are timed as shares and so stay in step at 15 and at 11 frames. Around 30 percent of the
 * clip the seal is gone, the paper changes to its open picture, and in the paying version the
 * coins start. The falling envelopes use one flattened picture of the closed state instead. Poses
 * count from a part's own place, so an empty pose means at rest.
 */
import { apart, caption, glow, linear, panel, picture, radial, shadowed, type Pen } from '../kit';
import { flip, trace, type Spot } from '../creatures/curve';
import { coin, GOLD } from '../creatures/gold';
import { glint, oval, stroke, volume } from '../creatures/volume';
import { keys } from '../rig/motion';
import { art, type Art, type Motion, type Part, type Pose, type Rig } from '../rig/rig';
import { halo, rays } from '../specials/light';
import { cloud } from './shapes';

/** Half of its width and height. */
const W = 52;
/**
 * The whole envelope is thus 104 wide and 140 high, with the origin in its middle.
 */
const H = 70;

/**
 * Listed in order around the edge, as the same points serve as the outline and as the clip.
 */
const corners: readonly Spot[] = [
  [-W, -H + 8],
  [-W + 6, -H],
  [W - 6, -H],
  [W, -H + 8],
  [W, H - 8],
  [W - 6, H],
  [-W + 6, H],
  [-W, H - 8],
];

function body(pen: Pen, open: boolean): void {
  shadowed(pen, { colour: '#00000090', blur: 10, y: 5 }, () => {
    volume(pen, corners, '#e0202a', { hard: true, line: '#5a0a10', gloss: 0.3 });
  });
  // The clip keeps the gradient, the clouds and the glowing mouth inside the cut corners.
  apart(pen, () => {
    pen.beginPath();
    for (const spot of corners) pen.lineTo(...spot);
    pen.closePath();
    pen.clip();
    pen.fillStyle = linear(pen, -W, -H, W, H, ['#ff5a3a', [0.45, '#d8202a'], [1, '#8f0a18']]);
    pen.fillRect(-W, -H, W * 2, H * 2);
    for (const side of [-1, 1]) {
      cloud(pen, side * 30, H - 16, 15, '#ffb02a');
      stroke(pen, flip(side, '48,-40 40,10 44,50'), 1.6, '#ffd36a90');
    }
    if (open) {
      // The mouth, from which light comes.
      pen.fillStyle = linear(pen, 0, -H, 0, -H + 46, ['#fff6c0', [0.5, '#ffb52a'], [1, '#8f1a10']]);
      pen.beginPath();
      // From 0 to π the canvas draws the lower half of the ellipse, so the mouth hangs 40 deep
      // from the upper edge.
      pen.ellipse(0, -H, W - 3, 40, 0, 0, Math.PI);
      pen.fill();
    }
  });
  pen.beginPath();
  pen.roundRect(-W + 4, -H + 4, (W - 4) * 2, (H - 4) * 2, 5);
  pen.lineWidth = 2.4;
  pen.strokeStyle = '#ffc94a';
  pen.stroke();
}

/**
 * There is more room below, 22 against 12 above, because the shadow is blurred and shifted down by
 * 5.
 */
const paper = (open: boolean): Art => art(-W - 16, -H - 12, W * 2 + 32, H * 2 + 34, (pen) => body(pen, open));

/** It hangs from the upper edge, and folds up when the envelope opens. */
const flap = art(-W - 4, -4, W * 2 + 8, 66, (pen) => {
  const outline = trace(`${-W + 1},0 ${W - 1},0 ${W - 6},18 ${W * 0.5},40 0,50 ${-W * 0.5},40 ${-W + 6},18`);
  volume(pen, outline, '#f0303a', { line: '#5a0a10', gloss: 0.5 });
  stroke(pen, trace(`${-W + 7},10 ${-W * 0.5},33 0,42 ${W * 0.5},33 ${W - 7},10`), 2.2, '#ffc94a');
});

const seal = art(-26, -26, 52, 52, (pen) => {
  volume(pen, oval(0, 0, 21, 21), GOLD, { gloss: 0.95, lineWidth: 2 });
  caption(pen, '福', 0, 0, { size: 24, weight: 900, fill: ['#c8141f'] });
});

/** What the client writes an amount on. */
const plate = art(-84, -34, 168, 68, (pen) => {
  // Flattening to 0.4 brings the glow's 82 down to about 33, within the box's 34. It ends with
  // this block, so the panel keeps its shape.
  apart(pen, () => {
    pen.scale(1, 0.4);
    glow(pen, 0, 0, 82, '#ffb52a', 0.9);
  });
  panel(
    pen,
    { x: -72, y: -23, w: 144, h: 46 },
    { skin: { top: '#a8141f', bottom: '#3a040c', frame: '#ffd25a' }, radius: 22, rim: 5 },
  );
});

const grow = (scale: number) => ({ scaleX: scale, scaleY: scale });
const gone: Pose = { alpha: 0 };

/**
 * Without luck there are no coins, light or plate. The plate doesn't hang on the envelope, so the
 * shaking leaves it still. The coins are named Coin0 to Coin2, for the sides −1 to 1, and the clip
 * refers to them by these names.
 */
const parts = (lucky: boolean): Part[] => [
  { name: 'Rays', at: [0, -10], scale: 1.2, add: true, art: rays(84, '#ffc83a', 12, 0.5) },
  { name: 'Envelope', bare: true },
  { name: 'Paper', parent: 'Envelope', art: { closed: paper(false), open: paper(true) } },
  { name: 'Flap', parent: 'Envelope', at: [0, -H + 1], art: flap },
  { name: 'Seal', parent: 'Envelope', at: [0, -H + 44], art: seal },
  ...(lucky
    ? [
        ...[-1, 0, 1].map((side): Part => ({
          name: `Coin${side + 1}`,
          parent: 'Envelope',
          at: [side * 22, -H],
          art: art(-18, -18, 36, 36, (pen) => coin(pen, 0, 0, 14, 1 - Math.abs(side) * 0.25)),
        })),
        { name: 'Light', parent: 'Envelope', at: [0, -H + 6], add: true, art: halo(80, '#fff0a0') } as Part,
        { name: 'Plate', at: [0, 21], art: plate } as Part,
      ]
    : []),
];

const leap =
  (side: number): Motion =>
  (share) => {
    // The leap starts at 30 percent and lasts 60. At the end of the clip the age is about 1.17,
    // hence the limit inside the sine and the zero strength from 1 on.
    const age = Math.max(0, (share - 0.3) / 0.6);
    return age <= 0
      ? gone
      : {
          x: side * 40 * age,
          y: -70 * Math.sin(Math.min(1, age) * 2.4),
          turn: side * 200 * age,
          alpha: age >= 1 ? 0 : Math.min(1, 3 - age * 3),
        };
  };

/**
 * The paper, flap, seal, coins and light are children of the envelope and swing with it. It's
 * still again by the middle of the clip.
 */
const shake: Motion = keys(
  [0, {}],
  [0.06, { turn: -5 }],
  [0.12, { turn: 5 }],
  [0.18, { turn: -4 }],
  [0.24, { turn: 0, ...grow(1.06) }],
  [0.5, {}],
);
/**
 * The flap's joint is its upper edge, so squeezing the height through almost nothing to −0.72
 * turns it over and leaves it standing above the envelope.
 */
const unfold: Motion = keys(
  [0, {}],
  [0.2, {}],
  [0.34, { scaleY: 0.05 }],
  [0.46, { scaleY: -0.72 }],
  [1, { scaleY: -0.72 }],
);
/**
 * The seal swells while it fades and is gone at 0.3, before the flap it sat on has turned over.
 */
const unseal: Motion = keys([0, {}], [0.18, {}], [0.3, { ...grow(1.6), alpha: 0 }], [1, gone]);
/**
 * A hard change between two pictures, made while the flap is still folding.
 */
const unveil: Motion = (share) => ({ show: share < 0.3 ? 'closed' : 'open' });

/** The player opens it, and it pays. */
export const luckyEnvelope = (): Rig => ({
  name: 'Envelope',
  frameRate: 30,
  parts: parts(true),
  clips: {
    open: {
      frames: 15,
      moves: {
        Envelope: shake,
        Paper: unveil,
        Flap: unfold,
        Seal: unseal,
        Coin0: leap(-1),
        Coin1: leap(0.2),
        Coin2: leap(1),
        Light: keys([0, gone], [0.25, gone], [0.4, grow(1.2)], [1, { alpha: 0.35 }]),
        Rays: keys(
          [0, { ...grow(0.2), alpha: 0 }],
          [0.28, { ...grow(0.3), alpha: 0 }],
          [0.5, { ...grow(1.15), turn: 20 }],
          [1, { turn: 45, alpha: 0.7 }],
        ),
        Plate: keys(
          [0, { ...grow(0), alpha: 0 }],
          [0.4, { ...grow(0.1), alpha: 0 }],
          [0.52, grow(1.15)],
          [0.62, {}],
          [1, {}],
        ),
      },
    },
  },
});

/** One that the player has left: it opens in the shade. */
export const otherEnvelope = (): Rig => ({
  name: 'OtherEnvelope',
  frameRate: 30,
  parts: [
    ...parts(false).filter(({ name }) => name !== 'Rays'),
    {
      name: 'Shade',
      parent: 'Envelope',
      art: art(-W - 16, -H - 46, W * 2 + 32, H * 2 + 66, (pen) => {
        pen.beginPath();
        // One pixel larger than the envelope on each side, so that no bright rim is left.
        pen.roundRect(-W - 1, -H - 1, W * 2 + 2, H * 2 + 2, 8);
        pen.fillStyle = '#10041ea8';
        pen.fill();
      }),
    },
  ],
  clips: {
    open: {
      frames: 11,
      moves: {
        Envelope: keys([0, {}], [0.4, grow(0.97)], [1, grow(0.92)]),
        Paper: unveil,
        Flap: unfold,
        Seal: unseal,
        Shade: keys([0, gone], [0.4, gone], [1, {}]),
      },
    },
  },
});

/** A soft ground under each envelope. */
export const envelopeGround = () =>
  picture(190, 220, (pen) => {
    pen.translate(95, 110);
    // Narrowed to 0.84, the radius of 108 becomes about 91 across, so the glow ends inside the
    // picture, which has 95 on each side.
    pen.scale(0.84, 1);
    pen.fillStyle = radial(pen, 0, 0, 108, ['#ffc83ab0', [0.55, '#ff7a1a50'], [1, '#ff7a1a00']]);
    pen.fillRect(-110, -110, 220, 220);
  });

/**
 * Where an envelope comes to rest. The motion adds offsets to this that shrink to nothing.
 */
interface Place {
  readonly x: number;
  readonly y: number;
  readonly turn: number;
}

/** Five of them tumble down to their places, seen from the middle of the stage. */
export function envelopeRain(places: readonly Place[]): Rig {
  // The flap and seal are set at the same heights as in the parts list, −H + 1 and −H + 44. Move
  // them there and here together.
  const closed = art(-W - 16, -H - 12, W * 2 + 32, H * 2 + 34, (pen) => {
    body(pen, false);
    pen.drawImage(flap.image, flap.x, flap.y - H + 1, flap.w, flap.h);
    pen.drawImage(seal.image, seal.x, seal.y - H + 44, seal.w, seal.h);
    glint(pen, 34, -50, 8);
  });
  const names = places.map((_, i) => `Envelope${i}`);
  return {
    name: 'Rain',
    frameRate: 24,
    parts: places.map(({ x, y, turn }, i) => ({ name: names[i]!, at: [x, y], turn, art: closed })),
    clips: {
      play: {
        frames: 22,
        moves: Object.fromEntries(
          places.map(({ x, y }, i): [string, Motion] => [
            names[i]!,
            (share) => {
              // Each envelope starts about 6 percent of the clip after the one before and falls
              // for two thirds of it. Up to six of them land in time; a seventh would still be
              // moving at the end.
              const age = Math.min(1, Math.max(0, (share * 1.35 - i * 0.08) / 0.9));
              const left = (1 - age) ** 2;
              // A single hop of 12 pixels in the last quarter of the fall, zero at both ends so
              // nothing jumps.
              const bounce = Math.sin(Math.min(1, Math.max(0, (age - 0.75) * 4)) * Math.PI) * 12;
              // At the start the offsets put every envelope 330 above the middle and at 0.3 of its
              // final x, so they spread out as they fall. Neighbours spin in opposite directions.
              return {
                x: -x * 0.7 * left,
                y: -(y + 330) * left - bounce,
                turn: 420 * left * (i % 2 ? 1 : -1),
                ...grow(0.3 + 0.7 * (1 - left)),
                alpha: Math.min(1, age * 8),
              };
            },
          ]),
        ),
      },
    },
  };
}
