import { type Spot } from '../../creatures/curve';
import { tube } from '../../creatures/volume';
import { type Colour, type Pen } from '../../kit';

/** Paints into a box whose corner is the origin; the head looks to the left. */
export interface Machine {
  readonly box: readonly [w: number, h: number];
  readonly paint: (pen: Pen) => void;
}

export const machine = (w: number, h: number, paint: (pen: Pen) => void): Machine => ({ box: [w, h], paint });

/** Crooked legs under a body. */
export const legs = (pen: Pen, places: readonly Spot[], reach: number, width: number, colour: Colour) => {
  for (const [i, [x, y]] of places.entries())
    tube(
      pen,
      [
        [x, y],
        [x + 4 - i * 1.5, y + reach * 0.45],
        [x + 13 + i * 2, y + reach * 0.75],
        [x + 9 + i * 5, y + reach],
      ],
      width * (1 - i * 0.05),
      colour,
    );
};
