import { fade, type Colour } from './colour';
import { apart, type Box, type Pen } from './picture';

/** Colours spread evenly, or each at its own place from 0 to 1. */
export type Stops = readonly (Colour | readonly [at: number, colour: Colour])[];

type Gradient = ReturnType<Pen['createLinearGradient']>;

function withStops(gradient: Gradient, stops: Stops): Gradient {
  stops.forEach((stop, index) => {
    if (typeof stop === 'string') gradient.addColorStop(index / Math.max(1, stops.length - 1), stop);
    else gradient.addColorStop(stop[0], stop[1]);
  });
  return gradient;
}

export const linear = (pen: Pen, x0: number, y0: number, x1: number, y1: number, stops: Stops): Gradient =>
  withStops(pen.createLinearGradient(x0, y0, x1, y1), stops);

/** From the top of the box to its bottom. */
export const downwards = (pen: Pen, box: Pick<Box, 'y' | 'h'>, stops: Stops): Gradient =>
  linear(pen, 0, box.y, 0, box.y + box.h, stops);

export const radial = (pen: Pen, x: number, y: number, radius: number, stops: Stops): Gradient =>
  withStops(pen.createRadialGradient(x, y, 0, x, y, radius), stops);

/** A soft round light. Drawn additively, so that overlapping lights grow brighter. */
export function glow(pen: Pen, x: number, y: number, radius: number, colour: Colour, strength = 1): void {
  apart(pen, () => {
    pen.globalCompositeOperation = 'lighter';
    pen.fillStyle = radial(pen, x, y, radius, [
      fade(colour, strength),
      [0.35, fade(colour, strength * 0.45)],
      [1, fade(colour, 0)],
    ]);
    pen.fillRect(x - radius, y - radius, radius * 2, radius * 2);
  });
}

export interface Shadow {
  colour: Colour;
  blur: number;
  x?: number;
  y?: number;
}

/** Whatever `draw` paints gets this shadow; without an offset it is a glow around the shape. */
export function shadowed(pen: Pen, { colour, blur, x = 0, y = 0 }: Shadow, draw: () => void): void {
  apart(pen, () => {
    pen.shadowColor = colour;
    pen.shadowBlur = blur;
    pen.shadowOffsetX = x;
    pen.shadowOffsetY = y;
    draw();
  });
}

export function roundBox(pen: Pen, { x, y, w, h }: Box, radius: number): void {
  pen.beginPath();
  pen.roundRect(x, y, w, h, Math.min(radius, w / 2, h / 2));
}

export const inset = ({ x, y, w, h }: Box, by: number): Box => ({ x: x + by, y: y + by, w: w - 2 * by, h: h - 2 * by });
