/*
 * Makes painters for the patterns on a fish's skin. Each maker takes its settings and returns a
 * function that paints once it gets a pen and a body, whose back and belly heights at an x let
 * stripes and spots fit different fish. None of them clips, so bands and rear run past the body
 * unless the caller has clipped the pen.
 */
import { darker, fade, random, type Colour, type Pen } from '../kit';
import { blob, through, type Spot } from './curve';
import type { BodyShape } from './fish/fish-look';

type Marks = (pen: Pen, body: BodyShape) => void;

/**
 * Paints in the order given, so later marks cover earlier ones.
 */
export const all =
  (...marks: readonly Marks[]): Marks =>
  (pen, body) => {
    for (const mark of marks) mark(pen, body);
  };

/** Upright bands that follow the body's round. Each is [x, width]. */
export const bands =
  (colour: Colour, places: readonly (readonly [x: number, width: number])[], edge?: Colour): Marks =>
  (pen, body) => {
    for (const [x, width] of places) {
      // Overshoots by 3 on both sides so that the band's ends lie beyond the body's edge.
      const [back, belly] = [body.back(x) - 3, body.belly(x) + 3];
      const bow = width * 0.45;
      pen.beginPath();
      pen.moveTo(x - width / 2, back);
      pen.quadraticCurveTo(x - width / 2 + bow, (back + belly) / 2, x - width / 2, belly);
      pen.lineTo(x + width / 2, belly);
      pen.quadraticCurveTo(x + width / 2 + bow, (back + belly) / 2, x + width / 2, back);
      pen.closePath();
      // Stroked before the fill, which hides the inner half and leaves 1.2 of the edge visible.
      if (edge) {
        pen.lineWidth = 2.4;
        pen.strokeStyle = edge;
        pen.stroke();
      }
      pen.fillStyle = colour;
      pen.fill();
    }
  };

/** A stripe along the body at a share of its height. */
export const along =
  (colour: Colour, share: number, width: number, from = 0, to = 104): Marks =>
  (pen, body) => {
    // Twelve points include both ends: from 8 to 96 they lie 8 apart. A share of 0 is the back and
    // 1 the belly.
    const points = Array.from({ length: 12 }, (_, i): Spot => {
      const x = from + ((to - from) * i) / 11;
      return [x, body.back(x) + (body.belly(x) - body.back(x)) * share];
    });
    pen.beginPath();
    pen.moveTo(...points[0]!);
    through(pen, points, 1);
    pen.lineWidth = width;
    pen.strokeStyle = colour;
    pen.stroke();
  };

export const spots =
  (
    colour: Colour,
    count: number,
    size: number,
    { from = 22, to = 95, low = 0.05, high = 0.65, seed = 'spots' } = {},
  ): Marks =>
  (pen, body) => {
    // Created anew at each painting from the same seed, so the order of the draws below is part of
    // the pattern.
    const chance = random(seed);
    for (let i = 0; i < count; i++) {
      // Gives each spot its own slice of the length, which prevents clumps. With from and to both
      // 70, x is exactly 70.
      const x = from + ((to - from) * (i + chance.next())) / count;
      const y = body.back(x) + (body.belly(x) - body.back(x)) * chance.between(low, high);
      pen.beginPath();
      pen.ellipse(
        x,
        y,
        size * chance.between(0.6, 1.3),
        size * chance.between(0.5, 1),
        chance.between(-0.5, 0.5),
        0,
        7,
      );
      pen.fillStyle = colour;
      pen.fill();
    }
  };

export const patch =
  (colour: Colour, outline: readonly Spot[]): Marks =>
  (pen) => {
    blob(pen, outline);
    pen.fillStyle = colour;
    pen.fill();
  };

/** The rear in another colour, running softly into the front. */
export const rear =
  (colour: Colour, from: number, to: number): Marks =>
  (pen) => {
    // Past its last stop the gradient keeps the full colour, which fills the rest of the
    // rectangle.
    const run = pen.createLinearGradient(from, 0, to, 0);
    run.addColorStop(0, fade(colour, 0));
    run.addColorStop(1, colour);
    pen.fillStyle = run;
    pen.fillRect(from, -90, 140, 180);
  };

/** Plates and cracks of stone or metal. */
export const plates =
  (colour: Colour, places: readonly number[]): Marks =>
  (pen, body) => {
    for (const x of places) {
      const [back, belly] = [body.back(x), body.belly(x)];
      pen.beginPath();
      pen.moveTo(x, back);
      pen.quadraticCurveTo(x + (belly - back) * 0.28, (back + belly) / 2, x, belly);
      pen.lineWidth = 1.2;
      pen.strokeStyle = fade(darker(colour, 0.5), 0.7);
      pen.stroke();
      pen.translate(1.2, 0);
      pen.lineWidth = 0.8;
      pen.strokeStyle = '#fff6c0b0';
      pen.stroke();
      pen.translate(-1.2, 0);
    }
  };
