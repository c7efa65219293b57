/*
 * Holds the colours of the metalwork and the parts built from it, painted straight onto the pen
 * that the caller hands in. The rivet is the smallest part, and seams, plates and portholes set
 * their own by calling it. Painting runs from back to front, so shadows and dark outlines come
 * before colour, and shine comes after. Moves, turns and clips stay inside apart, but rivet and
 * arc leave their fill or line settings on the pen, so a caller sets its own before it goes on
 * painting.
 */
import { trace } from '../creatures/curve';
import { oval, stroke, tube, volume } from '../creatures/volume';
import { apart, bevel, darker, fade, inset, lighter, linear, panel, radial, roundBox } from '../kit';
import type { Box, Colour, Pen, Skin } from '../kit';

/** Old iron, polished brass, rust, and lamps in deep water. */
export const IRON: Colour = '#5c7483';
export const STEEL: Colour = '#93aab6';
export const BRASS: Colour = '#d9a04a';
export const COPPER: Colour = '#c8693a';
export const RUST: Colour = '#a8492a';
export const LAMP: Colour = '#ffc452';
export const SPARK: Colour = '#6fe6ff';
export const EMBER: Colour = '#ff7a2a';

export const HULL: Skin = { top: '#46616f', bottom: '#14222c', frame: BRASS };
export const DEEP: Skin = { top: '#1d3a48', bottom: '#081720', frame: '#b5803a' };
export const SIGNAL: Skin = { top: '#e8673a', bottom: '#7a1d12', frame: '#ffd592' };
export const LIT: Skin = { top: '#ffd36a', bottom: '#b8620f', frame: '#fff0c0' };

/**
 * A shadow a little lower and larger than the head lifts it off the metal, and the light sits up
 * and to the left. The end angle of 7 is just over a full turn, which closes the circle.
 */
export function rivet(pen: Pen, x: number, y: number, size: number, colour: Colour = BRASS): void {
  pen.beginPath();
  pen.arc(x, y + size * 0.25, size * 1.12, 0, 7);
  pen.fillStyle = fade('#050c12', 0.6);
  pen.fill();
  pen.beginPath();
  pen.arc(x, y, size, 0, 7);
  pen.fillStyle = radial(pen, x - size * 0.3, y - size * 0.4, size * 1.5, [
    lighter(colour, 0.75),
    colour,
    darker(colour, 0.6),
  ]);
  pen.fill();
}

/** A row of rivets from one place to another. */
export function seam(
  pen: Pen,
  from: readonly [number, number],
  to: readonly [number, number],
  count: number,
  size: number,
  colour?: Colour,
): void {
  for (let i = 0; i < count; i++) {
    // A single rivet sits halfway, which also avoids dividing nought by nought. Five of them stand
    // at 0, 0.25, 0.5, 0.75 and 1, so both ends are taken.
    const share = count === 1 ? 0.5 : i / (count - 1);
    rivet(pen, from[0] + (to[0] - from[0]) * share, from[1] + (to[1] - from[1]) * share, size, colour);
  }
}

/** A riveted plate in a frame of brass. */
export function plate(pen: Pen, box: Box, { skin = HULL, radius = 8, rim = 3, bolts = 2.2 } = {}): void {
  panel(pen, box, { skin, radius, rim });
  apart(pen, () => {
    // The clip follows the inner edge of the rim, or the streaks would run over the frame.
    roundBox(pen, inset(box, rim), radius - rim / 2);
    pen.clip();
    // Worn edges and streaks of rust, always in the same places.
    for (let i = 0; i < box.w / 9; i++) {
      // Steps of 37 and 61 in a hundred scatter the streaks without chance, so a plate looks the
      // same each time it is painted. The fourth streak, with i at 3, starts at 111 % 100, or 0.11
      // of the width, and at 0.83 of the height.
      const x = box.x + ((i * 37) % 100) * 0.01 * box.w;
      const y = box.y + ((i * 61) % 100) * 0.01 * box.h;
      pen.fillStyle = linear(pen, 0, y, 0, y + box.h * 0.45, [fade(RUST, 0.22), fade(RUST, 0)]);
      pen.fillRect(x, y, 1.6, box.h * 0.45);
    }
  });
  // Nought bolts means a bare plate, as the tabs of the help book use it.
  if (!bolts) return;
  // Bolts stand clear of the rim by twice their size: with the defaults their middles lie 3 + 4.4
  // = 7.4 inside the edge.
  const at = inset(box, rim + bolts * 2);
  for (const x of [at.x, at.x + at.w]) for (const y of [at.y, at.y + at.h]) rivet(pen, x, y, bolts, skin.frame);
}

/** A porthole: a ring of brass with bolts around a glass that shows `inside`. */
export function porthole(
  pen: Pen,
  x: number,
  y: number,
  radius: number,
  inside?: (pen: Pen) => void,
  colour: Colour = BRASS,
): void {
  const ring = radius * 0.2;
  apart(pen, () => {
    pen.translate(x, y);
    apart(pen, () => {
      pen.beginPath();
      pen.arc(0, 0, radius - ring * 0.7, 0, 7);
      pen.fillStyle = radial(pen, 0, -radius * 0.4, radius * 1.6, ['#3f8fa3', [0.5, '#12394a'], '#04141d']);
      pen.fill();
      pen.clip();
      // The caller's picture has its origin in the middle of the glass and is cut off at its edge.
      // It comes before the sheen, so the reflection lies over it.
      inside?.(pen);
      pen.fillStyle = linear(pen, -radius, -radius, radius * 0.3, radius * 0.3, [
        '#ffffff70',
        [0.45, '#ffffff10'],
        '#ffffff00',
      ]);
      pen.beginPath();
      pen.ellipse(-radius * 0.25, -radius * 0.45, radius * 0.62, radius * 0.34, -0.5, 0, 7);
      pen.fill();
    });
    bevel(pen, { x: -radius, y: -radius, w: radius * 2, h: radius * 2 }, radius, ring, colour);
    const bolts = radius > 14 ? 8 : 4;
    for (let i = 0; i < bolts; i++) {
      // The half step keeps bolts off the straight up, down and sideways lines: eight begin at
      // 22.5 degrees, four at 45.
      const angle = ((i + 0.5) / bolts) * 2 * Math.PI;
      rivet(
        pen,
        Math.cos(angle) * (radius - ring / 2),
        Math.sin(angle) * (radius - ring / 2),
        ring * 0.24,
        lighter(colour, 0.3),
      );
    }
  });
}

export function cog(pen: Pen, x: number, y: number, radius: number, teeth: number, colour: Colour): void {
  // Four points make a tooth: two on the full radius, then two at 0.8 of it for the gap. Eight
  // teeth give 32 points, 11.25 degrees apart.
  const outline = Array.from({ length: teeth * 4 }, (_, i) => {
    const angle = ((i + 0.5) / (teeth * 4)) * 2 * Math.PI;
    const far = i % 4 < 2 ? radius : radius * 0.8;
    return [x + Math.cos(angle) * far, y + Math.sin(angle) * far] as const;
  });
  volume(pen, outline, colour, { hard: true, lineWidth: radius * 0.08, gloss: 0.6 });
  volume(pen, oval(x, y, radius * 0.34, radius * 0.34), darker(colour, 0.5), { lineWidth: radius * 0.06, gloss: 0.4 });
}

/** The expedition's sign, `size` high, around its middle. */
export function anchorSign(pen: Pen, x: number, y: number, size: number, colour: Colour = STEEL): void {
  apart(pen, () => {
    pen.translate(x, y);
    // All measures below are in hundredths of the sign's size, line widths too. At a size of 146
    // the ring's radius of 9 becomes about 13.
    pen.scale(size / 100, size / 100);
    const line = darker(colour, 0.8);
    pen.beginPath();
    pen.arc(0, -39, 9, 0, 7);
    // One path is stroked three times, from wide to narrow, so the dark line stays visible as an
    // outline and the light one as a shine. Another order would bury the thin strokes.
    for (const [width, tone] of [
      [9, line],
      [5.5, colour],
      [1.6, lighter(colour, 0.6)],
    ] as const) {
      pen.lineWidth = width;
      pen.strokeStyle = tone;
      pen.stroke();
    }
    tube(pen, trace('0,-30 0,4 0,42'), 10, colour, line);
    tube(pen, trace('-22,-20 0,-21 22,-20'), 7, colour, line);
    tube(pen, trace('-37,10 -30,32 0,43 30,32 37,10'), 9, colour, line);
    // The right fluke is mirrored for the left by turning the sign of its x.
    for (const side of [-1, 1])
      volume(
        pen,
        trace('25,16 38,-6 49,18 38,13').map(([px, py]) => [side * px, py] as const),
        colour,
        { hard: true, gloss: 0.8 },
      );
  });
}

export function chain(
  pen: Pen,
  points: readonly (readonly [number, number])[],
  size: number,
  colour: Colour = IRON,
): void {
  for (const [i, [x, y]] of points.entries()) {
    // The last link has no next point, so the step before it is carried on: after 6,0 and 10,0 it
    // aims at 14,0. The list therefore needs at least two points.
    const [nextX, nextY] = points[i + 1] ?? [x * 2 - points[i - 1]![0], y * 2 - points[i - 1]![1]];
    apart(pen, () => {
      pen.translate(x, y);
      pen.rotate(Math.atan2(nextY - y, nextX - x));
      pen.beginPath();
      // Links with an odd index are narrow, as if seen from the side, which makes the chain look
      // interlocked.
      pen.ellipse(0, 0, size, i % 2 ? size * 0.24 : size * 0.62, 0, 0, 7);
      pen.lineWidth = size * 0.62;
      pen.strokeStyle = darker(colour, 0.8);
      pen.stroke();
      pen.lineWidth = size * 0.36;
      pen.strokeStyle = colour;
      pen.stroke();
      pen.lineWidth = size * 0.1;
      pen.strokeStyle = lighter(colour, 0.6);
      pen.stroke();
    });
  }
}

/** A jagged line of light. */
export function arc(
  pen: Pen,
  points: readonly (readonly [number, number])[],
  width: number,
  colour: Colour = SPARK,
): void {
  // Glow first, core last. A width of 1.8 gives strokes of 8.1, 3.96 and 1.8.
  for (const [thick, tone] of [
    [4.5, fade(colour, 0.18)],
    [2.2, fade(colour, 0.5)],
    [1, lighter(colour, 0.8)],
  ] as const) {
    pen.beginPath();
    // On an empty path the first lineTo only sets the starting point, so no moveTo is needed.
    for (const point of points) pen.lineTo(...point);
    pen.lineWidth = width * thick;
    pen.strokeStyle = tone;
    pen.stroke();
  }
}

export { stroke };
