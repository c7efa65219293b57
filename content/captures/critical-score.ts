/*
 * Builds the short animation in which a critical's multiple slams in and its number pops up
 * beneath. The rig holds painted art and one clip whose tracks run over shares of its length, from
 * 0 to 1. A multiple picks its colour from one table, and that colour tints the star, the rays and
 * the number's ground. The dragon movie and the medals draw with the same table, list and star, so
 * a change to those shows there too.
 */
import { apart, caption, CAPTIONS, darker, glow, lighter, radial, type Colour, type Pen } from '../kit';
import { glint } from '../creatures/volume';
import { breathe, keys, spin } from '../rig/motion';
import { art, type Art, type Motion, type Rig } from '../rig/rig';
import { rays } from '../specials/light';

export const CRITICAL_COLOURS = { 3: '#3fb4ff', 7: '#ff9a2a', 10: '#c04aff' } as const satisfies Record<number, Colour>;
export type CriticalMultiple = keyof typeof CRITICAL_COLOURS;
/**
 * Kept in step with the table by hand: a multiple added only to the colours gets no clip in the
 * dragon movie and no star on the medals.
 */
export const CRITICAL_MULTIPLES = [3, 7, 10] as const;

/** A jagged star in a critical's colour. */
export function criticalStar(pen: Pen, radius: number, colour: Colour): void {
  pen.beginPath();
  for (let i = 0; i < 28; i++) {
    // Odd points lie at 0.76 of the radius; even ones at 1, 0.88 or 0.94, as for i = 0, 2 and 4,
    // which makes the 14 spikes uneven.
    const far = radius * (i % 2 ? 0.76 : 1 - (i % 3) * 0.06);
    pen.lineTo(Math.cos((i * Math.PI) / 14) * far, Math.sin((i * Math.PI) / 14) * far);
  }
  pen.closePath();
  pen.fillStyle = radial(pen, 0, 0, radius, [
    '#ffffff',
    [0.35, lighter(colour, 0.45)],
    [0.85, colour],
    darker(colour, 0.3),
  ]);
  pen.fill();
  pen.lineWidth = radius * 0.07;
  pen.strokeStyle = darker(colour, 0.7);
  pen.stroke();
}

const sign = (multiple: CriticalMultiple): Art =>
  art(-66, -62, 132, 124, (pen) => {
    const colour = CRITICAL_COLOURS[multiple];
    apart(pen, () => {
      pen.rotate(-0.1);
      criticalStar(pen, 58, colour);
    });
    caption(pen, `X${multiple}`, 0, 2, {
      size: multiple === 10 ? 50 : 60,
      ...CAPTIONS.gold,
      outlineWidth: 6,
      shadow: { colour: '#000a1eb0', blur: 5, y: 3 },
    });
    glint(pen, -38, -34, 12);
  });

/** The number's ground: light, so that it reads over any sea. */
const ground = (colour: Colour): Art =>
  art(-130, -34, 260, 68, (pen) => {
    // Flattens the round glows: a radius of 128 becomes 32 in height, which fits the 68 high box.
    pen.scale(1, 0.25);
    glow(pen, 0, 0, 128, darker(colour, 0.55), 1);
    glow(pen, 0, 0, 90, colour, 0.7);
  });

const size = (scale: number, more = {}) => ({ scaleX: scale, scaleY: scale, ...more });

/** A critical's multiple and what it brings, above the caught fish. */
export function criticalScore(multiple: CriticalMultiple): Rig {
  const colour = CRITICAL_COLOURS[multiple];
  const whole: Motion = keys([0, {}], [0.84, {}], [1, { y: -46 }]);
  // Used for the rays; the sign, the ground and the number carry their own fade at the same share,
  // 0.84, about frame 52 of 62.
  const fading: Motion = keys([0, {}], [0.84, {}], [1, { alpha: 0 }]);
  const slam = keys(
    [0, size(2.6, { alpha: 0, turn: -40 })],
    [0.1, size(0.86)],
    [0.15, size(1.14)],
    [0.2, {}],
    [0.84, size(1.04)],
    [1, size(0.9, { alpha: 0 })],
  );
  // Stays hidden until 0.16, about frame 10, so that the number follows the sign's impact at 0.1.
  const count = keys(
    [0, size(0.05, { alpha: 0 })],
    [0.16, size(0.05, { alpha: 0 })],
    [0.24, size(1.35)],
    [0.3, size(0.94)],
    [0.35, {}],
    [0.84, {}],
    [1, { alpha: 0 }],
  );
  return {
    name: `Critical_${multiple}X`,
    frameRate: 30,
    parts: [
      { name: 'Score', bare: true },
      { name: 'Rays', parent: 'Score', at: [0, -34], add: true, art: rays(96, colour, 16) },
      { name: 'Sign', parent: 'Score', at: [0, -34], art: sign(multiple) },
      { name: 'Ground', parent: 'Score', at: [0, 40], art: ground(colour) },
      { name: 'FNT', parent: 'Score', at: [0, 40] },
    ],
    clips: {
      score: {
        frames: 62,
        moves: {
          Score: whole,
          // The results are merged by spreading, so a property returned by two of them would come
          // from the later one.
          Rays: (share) => ({ ...spin(0.35)(share), ...fading(share), ...breathe(0.08, { times: 4 })(share) }),
          Sign: slam,
          Ground: count,
          FNT: count,
        },
      },
    },
  };
}
