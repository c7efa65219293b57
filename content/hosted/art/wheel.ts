/*
 * Paints a prize wheel as three separate pictures: the ring with its places, the frame with lamps
 * and hand, and the hub. Each moves the origin to the middle of its box and draws from there, so
 * they fit together when their middles coincide. Only the ring is divided into places, and the
 * first of them lies around the top, where the frame's hand points.
 */
import { ringPiece } from '../../bonus/shapes';
import { trace } from '../../creatures/curve';
import { glint, oval, volume } from '../../creatures/volume';
import { apart, darker, lighter, radial, type Colour, type Pen } from '../../kit';
import type { Paint } from '../bundle/rows';
import { around } from './auras';
import { lucky } from './ribbon';

const PLACES = 8;
const STEP = 360 / PLACES;
const GOLD: Colour = '#ffbe2b';

/** A ring of eight places, the first one at the top. Numbers are written on them. */
export const wheelRing =
  (inner: number, outer: number, colours: readonly [Colour, Colour, ...Colour[]]): Paint =>
  (pen, { w, h }) => {
    pen.translate(w / 2, h / 2);
    for (let i = 0; i < PLACES; i++) {
      // Colours repeat around the ring. Two give 0 and 1 where the last place meets the first, but
      // seven would give place 7 colour 0 again, beside place 0.
      const colour = colours[i % colours.length]!;
      ringPiece(pen, inner, outer, (i - 0.5) * STEP, (i + 0.5) * STEP);
      // The gradient starts at the centre, so the ring's inner edge is at inner / outer: for 100
      // and 200 the stops begin at 0.5 and 0.75.
      pen.fillStyle = radial(pen, 0, 0, outer, [
        [inner / outer, darker(colour, 0.42)],
        [(inner / outer + 1) / 2, colour],
        [0.94, lighter(colour, 0.25)],
        [1, darker(colour, 0.3)],
      ]);
      pen.fill();
    }
    // The spokes are shifted by half a step, 22.5 degrees, onto the borders between places.
    around(
      pen,
      PLACES,
      0,
      () => {
        volume(
          pen,
          [
            [-3, -outer],
            [3, -outer],
            [2.4, -inner],
            [-2.4, -inner],
          ],
          GOLD,
          { hard: true, lineWidth: 1.6 },
        );
        volume(pen, oval(0, -outer + 12, 7, 7), '#fff0b0', { gloss: 1, lineWidth: 2 });
      },
      Math.PI / PLACES,
    );
    // Rims come last and cover the ends of the spokes.
    for (const radius of [inner, outer]) rim(pen, radius, 5);
  };

function rim(pen: Pen, radius: number, width: number): void {
  // Strokes go from wide to narrow, 8, 5 and 1.75 for a width of 5, so each leaves an edge of the
  // one before. An arc to 7 is more than a full turn and closes the circle.
  for (const [thick, colour] of [
    [width + 3, '#4a1c00'],
    [width, GOLD],
    [width * 0.35, '#fff2b8'],
  ] as const) {
    pen.beginPath();
    pen.arc(0, 0, radius, 0, 7);
    pen.lineWidth = thick;
    pen.strokeStyle = colour;
    pen.stroke();
  }
}

/** What doesn't turn: a rim of lamps around the rings, and the hand that points at the top. */
export const wheelFrame =
  (radius: number, colour: Colour): Paint =>
  (pen, { w, h }) => {
    pen.translate(w / 2, h / 2);
    const ring = (outer: number, inner: number, tone: Colour) => {
      pen.beginPath();
      pen.arc(0, 0, outer, 0, 2 * Math.PI);
      pen.moveTo(inner, 0);
      pen.arc(0, 0, inner, 0, 2 * Math.PI);
      pen.fillStyle = radial(pen, -outer * 0.3, -outer * 0.5, outer * 1.7, [
        lighter(tone, 0.6),
        [0.35, tone],
        [1, darker(tone, 0.6)],
      ]);
      pen.fill('evenodd');
      pen.lineWidth = 3;
      pen.strokeStyle = darker(tone, 0.8);
      pen.stroke();
    };
    // The coloured band comes first and the gold rings cover its edges. They leave 8 to 36 beyond
    // the radius free, and the lamps sit in the middle of that, at 22.
    ring(radius + 44, radius, colour);
    ring(radius + 46, radius + 36, GOLD);
    ring(radius + 8, radius - 4, GOLD);
    around(pen, 24, radius + 22, (i) => {
      pen.beginPath();
      pen.arc(0, 0, 8, 0, 7);
      pen.fillStyle = radial(pen, 0, 0, 8, ['#ffffff', i % 2 ? '#fff29a' : '#ff9a5a', darker('#ff7a2a', 0.2)]);
      pen.fill();
    });
    // Moved up, the hand's tip reaches 38 inside the radius.
    volume(
      pen,
      trace('-34,-12 0,-24 34,-12 22,20 0,62 -22,20').map(([x, y]) => [x, y - radius - 24]),
      '#ff3a3a',
      {
        gloss: 1,
        lineWidth: 4,
      },
    );
    glint(pen, -8, -radius - 26, 12);
  };

/** The middle of the wheel, before which the prize is written. */
export const wheelHub =
  (colour: Colour): Paint =>
  (pen, { w, h }) => {
    pen.translate(w / 2, h / 2);
    const r = Math.min(w, h) / 2 - 4;
    volume(pen, oval(0, 0, r, r), GOLD, { gloss: 1 });
    volume(pen, oval(0, 0, r * 0.84, r * 0.84), colour, { gloss: 0.6 });
    apart(pen, () => {
      // The emblem has its own size when r is 92 and grows or shrinks with the hub.
      pen.scale(r / 92, r / 92);
      lucky(pen);
    });
  };
