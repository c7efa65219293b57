/*
 * Paints lightning and beams as pictures of single moments. A `Moment` takes a share of the course
 * and returns the paint for it; the share is part of the random seeds, so one share gives the same
 * picture again and another share a new one. `bolt` draws the jagged line that `lightning` lays
 * across its box and `strike` sends out as arms, and `plasma` builds on `strike`.
 */
import { apart, fade, glow, lighter, linear, random, type Colour, type Pen } from '../../kit';
import { glint } from '../../creatures/volume';
import type { Paint } from '../bundle/rows';
import { softRing } from './auras';

type Moment = (share: number) => Paint;

/** A jagged line from the left edge to the right one, and its glow. */
function bolt(pen: Pen, seed: string, w: number, h: number, colour: Colour, reach: number, width: number): void {
  const chance = random(seed);
  // One step for about 42 units. The width has to be at least 21, as 0 steps would make the places
  // below NaN.
  const steps = Math.round(w / 42);
  const points = Array.from({ length: steps + 1 }, (_, i) => {
    // Both ends stay where fish are linked.
    const free = Math.min(1, Math.min(i, steps - i) / 2);
    return [(i / steps) * w, h / 2 + chance.between(-1, 1) * reach * free] as const;
  });
  for (const [thick, alpha, tone] of [
    [5, 0.16, colour],
    [2.6, 0.45, colour],
    [1, 1, lighter(colour, 0.8)],
  ] as const) {
    pen.beginPath();
    // The first `lineTo` on an empty path only sets the start. The points are shared by the three
    // strokes, so the glow follows the core exactly.
    for (const point of points) pen.lineTo(...point);
    pen.lineWidth = width * thick;
    pen.strokeStyle = fade(tone, alpha);
    pen.stroke();
  }
}

/** Lightning from the left edge to the right one, another one at each moment. */
export const lightning =
  (colour: Colour): Moment =>
  (share) =>
  (pen, { w, h }) => {
    bolt(pen, `thin ${share}`, w, h, colour, h * 0.4, 1.6);
    bolt(pen, `thin too ${share}`, w, h, colour, h * 0.34, 1.3);
    bolt(pen, `thick ${share}`, w, h, colour, h * 0.22, 4.4);
  };

/** Where lightning strikes. */
export const strike =
  (colour: Colour): Moment =>
  (share) =>
  (pen, { w, h }) => {
    const r = Math.min(w, h) / 2;
    pen.translate(w / 2, h / 2);
    glow(pen, 0, 0, r * (0.8 + 0.2 * Math.sin(share * 6.28)), colour, 0.9);
    const chance = random(`strike ${share}`);
    for (let i = 0; i < 6; i++) {
      apart(pen, () => {
        pen.rotate((i / 6) * 6.28 + chance.between(-0.5, 0.5));
        // A bolt runs at half its height, here 0.4 of the radius. Moving up by as much puts it on
        // the arm's own axis, starting 0.12 of the radius from the centre.
        pen.translate(r * 0.12, -r * 0.4);
        bolt(pen, `arm ${i} ${share}`, r * chance.between(0.5, 0.82), r * 0.8, colour, r * 0.16, 1.8);
      });
    }
    glint(pen, 0, 0, r * 0.4, '#ffffff');
  };

/** A ball of lightning. */
export const plasma =
  (colour: Colour): Moment =>
  (share) =>
  (pen, box) => {
    // `strike` moves the origin to the middle, so it is kept apart; otherwise the next translation
    // would add to it.
    apart(pen, () => strike(colour)(share)(pen, box));
    const r = Math.min(box.w, box.h) / 2;
    pen.translate(box.w / 2, box.h / 2);
    softRing(pen, r * 0.5, r * 0.2, colour);
    glow(pen, 0, 0, r * 0.5, '#ffffff', 0.9);
  };

/** A beam to the right, which swells, trembles and goes out. */
export const laserBeam =
  (colour: Colour): Moment =>
  (share) =>
  (pen, { w, h }) => {
    // Opens over the first 0.2 and closes over the last 0.25: a share of 0.1 gives 0.5, 0.5 gives
    // 1 and 0.9 gives 0.4.
    const open = Math.min(1, share / 0.2) * Math.min(1, (1 - share) / 0.25);
    const chance = random(`beam ${share}`);
    for (const [thick, tone, alpha] of [
      [1, colour, 0.32],
      [0.62, colour, 0.8],
      [0.34, lighter(colour, 0.55), 1],
      [0.16, '#ffffff', 1],
    ] as const) {
      const half = (h / 2) * thick * Math.max(0.05, open) * chance.between(0.9, 1);
      pen.fillStyle = linear(pen, 0, h / 2 - half, 0, h / 2 + half, [
        fade(tone, 0),
        [0.5, fade(tone, alpha)],
        fade(tone, 0),
      ]);
      pen.fillRect(0, h / 2 - half, w, half * 2);
    }
    for (let i = 0; i < 26; i++) {
      const [x, y] = [chance.between(20, w), h / 2 + chance.between(-0.34, 0.34) * h * open];
      pen.fillStyle = fade('#ffffff', chance.between(0.3, 0.9) * open);
      pen.fillRect(x, y, chance.between(20, 90), chance.between(1.5, 3.5));
    }
    // Both ends are soft: where the picture cuts it off, the beam would have an edge.
    const [none, all] = [fade('#ffffff', 0), '#ffffff'] as const;
    const ball = h / 7;
    const soft = (2 * ball) / w;
    // Keeps what is already painted only as far as the mask is opaque. The mode has to go back
    // before the ball of light, which sits inside the faded left end.
    pen.globalCompositeOperation = 'destination-in';
    pen.fillStyle = linear(pen, 0, 0, w, 0, [none, [soft, all], [1 - soft, all], none]);
    pen.fillRect(0, 0, w, h);
    pen.globalCompositeOperation = 'source-over';
    glow(pen, ball, h / 2, ball * open + 1, '#ffffff', 0.9);
  };
