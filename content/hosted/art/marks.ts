/*
 * Paints two signs into whatever box they are given: a sight of four arcs with pointers, and a
 * tick on a round button. Both get their outlines by drawing the same line several times, from
 * wide and dark to narrow and bright, so the order of the widths matters.
 */
import { trace } from '../../creatures/curve';
import { stroke, volume } from '../../creatures/volume';
import { apart, button, glow, inset, SKINS, type Colour } from '../../kit';
import type { Paint } from '../bundle/rows';
import { around, softRing } from './auras';

const SIGHT: Colour = '#ff5a2a';

/** Lies over the fish that a player has locked. */
export const lockMark: Paint = (pen, { w, h }) => {
  const r = Math.min(w, h) / 2;
  pen.translate(w / 2, h / 2);
  glow(pen, 0, 0, r, SIGHT, 0.3);
  softRing(pen, r * 0.62, r * 0.05, '#ffd24a');
  for (const [width, colour] of [
    [0.13, '#5a0a00'],
    [0.085, SIGHT],
    [0.03, '#ffe6b0'],
  ] as const) {
    for (let i = 0; i < 4; i++) {
      pen.beginPath();
      // Each arc stops 0.32 radians short of its quarter at both ends, which leaves four gaps of
      // 0.64, about 37 degrees.
      pen.arc(0, 0, r * 0.78, (i * Math.PI) / 2 + 0.32, ((i + 1) * Math.PI) / 2 - 0.32);
      pen.lineWidth = r * width;
      pen.strokeStyle = colour;
      pen.stroke();
    }
  }
  around(pen, 4, r * 0.78, () => {
    apart(pen, () => {
      // The pointer is drawn in measures for a radius of 115 and grows with the box from there.
      pen.scale(r / 115, r / 115);
      volume(pen, trace('-13,-18 13,-18 0,22'), '#ffd24a', { hard: true, gloss: 1 });
    });
  });
};

/** What is chosen. */
export const tick: Paint = (pen, box) => {
  // Drawn before the pen moves, since the button takes the box's own coordinates. The tick has
  // fixed measures and doesn't grow with the box.
  button(pen, inset(box, 2), { skin: SKINS.green, radius: box.w / 2 });
  pen.translate(box.w / 2, box.h / 2);
  for (const [width, colour] of [
    [11, '#0a3a10'],
    [6, '#ffffff'],
  ] as const)
    stroke(pen, trace('-11,0 -3,9 12,-9'), width, colour);
};
