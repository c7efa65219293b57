/*
 * Supplies the iron and brass parts that fish and machines share. `hoops` only returns a painter,
 * which later receives the pen and the shape of the body it has to fit; the others paint at once
 * at a given spot. Sizes inside a part are shares of its `size`, or the whole pen is scaled, so
 * parts keep their proportions.
 */
import { trace, type Spot } from '../../creatures/curve';
import type { BodyShape } from '../../creatures/fish/fish-look';
import { oval, stroke, volume } from '../../creatures/volume';
import { apart, darker, fade, glow, lighter, type Colour, type Pen } from '../../kit';
import { band, muzzle } from '../../weapons/metal';
import { BRASS, EMBER, IRON, rivet } from '../look';

type Marks = (pen: Pen, body: BodyShape) => void;

/** Iron hoops around a fish, each with rivets. */
export const hoops =
  (places: readonly (readonly [x: number, width: number])[], colour: Colour = IRON): Marks =>
  (pen, body) => {
    for (const [x, width] of places) {
      // `back` is the smaller y, so -2 and +2 both reach outside the body. A back of -30 and a
      // belly of 30 give a hoop from -32 to 32.
      const [back, belly] = [body.back(x) - 2, body.belly(x) + 2];
      // Both edges bulge to the right by the same amount, which keeps the width even. A quadratic
      // curve gets only halfway to its control point, so a width of 8 bulges by 2; the rivets use
      // the same `bow * 0.5`.
      const bow = width * 0.5;
      const path = () => {
        pen.beginPath();
        pen.moveTo(x - width / 2, back);
        pen.quadraticCurveTo(x - width / 2 + bow, (back + belly) / 2, x - width / 2, belly);
        pen.lineTo(x + width / 2, belly);
        pen.quadraticCurveTo(x + width / 2 + bow, (back + belly) / 2, x + width / 2, back);
        pen.closePath();
      };
      // Stroked before it is filled: the fill covers the inner half of the line and leaves a dark
      // rim 1 unit wide.
      path();
      pen.lineWidth = 2;
      pen.strokeStyle = darker(colour, 0.8);
      pen.stroke();
      pen.fillStyle = colour;
      pen.fill();
      // About one rivet for every 9 units, but at least two. A hoop 64 high gets 7, each in the
      // middle of its own seventh.
      const count = Math.max(2, Math.round((belly - back) / 9));
      for (let i = 0; i < count; i++) {
        const share = (i + 0.5) / count;
        rivet(
          pen,
          x + bow * 0.5 * Math.sin(share * Math.PI),
          back + (belly - back) * share,
          Math.min(1.9, width * 0.2),
          lighter(colour, 0.3),
        );
      }
    }
  };

/** An eye behind a brass ring. */
export function goggle(pen: Pen, [x, y]: Spot, size: number, colour: Colour = BRASS): void {
  // Three rings on one circle, dark and wide first, so the later ones leave a rim. The widest
  // reaches inward to 1.35 - 0.31 = 1.04 of `size`, just clear of an eye of the same size.
  for (const [width, tone] of [
    [size * 0.62, darker(colour, 0.75)],
    [size * 0.4, colour],
    [size * 0.12, lighter(colour, 0.7)],
  ] as const) {
    pen.beginPath();
    // An end angle of 7 is more than a full turn, which canvas draws as a closed circle.
    pen.arc(x, y, size * 1.35, 0, 7);
    pen.lineWidth = width;
    pen.strokeStyle = tone;
    pen.stroke();
  }
  for (let i = 0; i < 6; i++) {
    const angle = (i / 6) * 2 * Math.PI;
    rivet(pen, x + Math.cos(angle) * size * 1.35, y + Math.sin(angle) * size * 1.35, size * 0.12, lighter(colour, 0.4));
  }
}

/** A jet at the stern, whose mouth is open to the right. */
export function nozzle(pen: Pen, x: number, y: number, size: number, colour: Colour = IRON): void {
  apart(pen, () => {
    // After the quarter turn, up in local terms points right. Size 18 at x = 152 runs from about
    // 136 at the back to 157 at the mouth.
    pen.translate(x, y);
    pen.rotate(Math.PI / 2);
    glow(pen, 0, -size * 0.5, size * 0.9, EMBER, 0.8);
    volume(
      pen,
      [
        [-size * 0.34, size * 0.9],
        [-size * 0.5, -size * 0.3],
        [size * 0.5, -size * 0.3],
        [size * 0.34, size * 0.9],
      ],
      colour,
      { hard: true, gloss: 0.7, lineWidth: size * 0.1 },
    );
    band(pen, 0, size * 0.35, size * 0.92, size * 0.22, BRASS);
    muzzle(pen, 0, -size * 0.3, size * 1.06, BRASS, EMBER);
  });
}

/** A ship's screw seen from the side. */
export function screw(pen: Pen, x: number, y: number, size: number, colour: Colour = BRASS): void {
  apart(pen, () => {
    pen.translate(x, y);
    // The shapes are drawn for size 20; scaling the pen also scales their line widths.
    pen.scale(size / 20, size / 20);
    for (const side of [-1, 1])
      volume(
        pen,
        trace('-1,1 -3,9 0,19 6,20 7,11 3,1').map(([px, py]): Spot => [px, py * side]),
        colour,
        { lineWidth: 1.6, gloss: 0.9 },
      );
    volume(pen, trace('0,-2 4,-6 8,-4 8,4 4,6 0,2'), lighter(colour, 0.1), { lineWidth: 1.4 });
    volume(pen, oval(4, 0, 6, 3.6), darker(colour, 0.1), { lineWidth: 1.6, gloss: 1 });
  });
}

/** A lamp on a bent pipe. */
export function lantern(pen: Pen, path: readonly Spot[], size: number, colour: Colour): void {
  // The lamp hangs at the last spot of the path, so an empty path would throw here.
  const [x, y] = path.at(-1)!;
  stroke(pen, path, size * 0.62, darker(BRASS, 0.75));
  stroke(pen, path, size * 0.34, BRASS);
  glow(pen, x, y, size * 3.4, colour, 0.9);
  volume(pen, oval(x, y, size, size), lighter(colour, 0.3), {
    line: darker(BRASS, 0.6),
    lineWidth: size * 0.3,
    gloss: 1,
  });
  pen.beginPath();
  pen.arc(x, y, size * 0.5, 0, 7);
  pen.fillStyle = fade('#ffffff', 0.85);
  pen.fill();
}
