/*
 * Paints the small hard parts that beasts share, straight onto the pen they are given. The
 * caller's order of calls decides what they cover or are covered by.
 */
import { glow, type Colour, type Pen } from '../../kit';
import type { Spot } from '../curve';
import { volume } from '../volume';

/** A row of horns along a back. */
export const spikes = (
  pen: Pen,
  places: readonly (readonly [x: number, y: number, size: number, lean: number])[],
  colour: Colour,
  glowing?: Colour,
) => {
  for (const [x, y, size, lean] of places) {
    // The glow goes down first, centred halfway up the horn, so that the horn stays crisp on top
    // of it.
    if (glowing) glow(pen, x + lean * 0.5, y - size * 0.5, size * 1.2, glowing, 0.55);
    volume(
      pen,
      [
        [x - size * 0.42, y + 3],
        [x + lean * 0.6 - 1, y - size * 0.6],
        [x + lean, y - size],
        [x + lean * 0.5 + size * 0.2, y - size * 0.4],
        [x + size * 0.42, y + 3],
      ],
      colour,
      { gloss: 0.95, lineWidth: 2 },
    );
  }
};

export const teeth = (pen: Pen, from: Spot, to: Spot, count: number, size: number, down = 1) => {
  for (let i = 0; i < count; i++) {
    // Half a step in from each end: 4 teeth from 0 to 40 stand at 5, 15, 25 and 35.
    const x = from[0] + ((to[0] - from[0]) * (i + 0.5)) / count;
    const y = from[1] + ((to[1] - from[1]) * (i + 0.5)) / count;
    volume(
      pen,
      [
        [x - size * 0.5, y],
        [x, y + size * 1.7 * down],
        [x + size * 0.5, y],
      ],
      '#fff8e4',
      { hard: true, lineWidth: 1, line: '#40222a' },
    );
  }
};

/**
 * Returns a painter, so that the result can serve as the marks of a foot.
 */
export const claws =
  (colour: Colour, y = 16) =>
  (pen: Pen) => {
    for (const x of [-13, -7, -1])
      volume(
        pen,
        [
          [x - 2.4, y - 4],
          [x - 3.6, y + 3],
          [x + 2, y],
        ],
        colour,
        { lineWidth: 1.2 },
      );
  };
