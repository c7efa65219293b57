/*
 * Paints a single coin and a heap made of one solid mound with seven such coins strewn over it and
 * a glint on top. Sizes derive from the arguments, so a heap keeps its pattern at any width and
 * height.
 */
import { apart, type Colour, type Pen } from '../kit';
import { glint, oval, volume } from './volume';

export const GOLD: Colour = '#ffbe2b';

export function coin(pen: Pen, x: number, y: number, size: number, tilt = 1): void {
  apart(pen, () => {
    pen.translate(x, y);
    // Squeezes the coin sideways, so a tilt of 0.7 shows it at 70 percent of its width, as if
    // turned.
    pen.scale(tilt, 1);
    volume(pen, oval(0, 0, size, size), GOLD, { lineWidth: 2, line: '#7a3d00', gloss: 0.9 });
    pen.beginPath();
    // An end angle of 7 is more than a full turn, which closes the ring.
    pen.arc(0, 0, size * 0.68, 0, 7);
    pen.lineWidth = size * 0.12;
    pen.strokeStyle = '#b86a00';
    pen.stroke();
    // The old square hole: a picture that may be mirrored bears no writing.
    const hole = size * 0.24;
    volume(
      pen,
      [
        [-hole, -hole],
        [hole, -hole],
        [hole, hole],
        [-hole, hole],
      ],
      '#8f4a00',
      { hard: true, gloss: 0, lineWidth: 1.6 },
    );
  });
}

/** A ship's gold piled up, its foot at y 0. */
export function gold(pen: Pen, width: number, height: number): void {
  volume(
    pen,
    [
      [-width / 2, 0],
      [-width * 0.36, -height * 0.55],
      [-width * 0.1, -height],
      [width * 0.16, -height * 0.92],
      [width * 0.38, -height * 0.5],
      [width / 2, 0],
    ],
    GOLD,
  );
  // Shares of width and height; later coins overlap earlier ones.
  for (const [x, y, tilt] of [
    [-0.3, 0.22, 0.8],
    [-0.12, 0.52, 1],
    [0.1, 0.34, 0.7],
    [0.24, 0.6, 0.9],
    [0.02, 0.78, 1],
    [0.34, 0.2, 0.8],
    [-0.22, 0.72, 0.6],
  ] as const) {
    coin(pen, x * width, -y * height, Math.min(width, height) * 0.17, tilt);
  }
  glint(pen, width * 0.1, -height * 0.85, height * 0.2);
}
