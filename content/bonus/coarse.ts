import type { Pen } from '../kit';
import { art, type Art } from '../rig/rig';

/** A large or soft picture of a part, with fewer pixels: it is drawn `by` times smaller, and its part enlarges it. */
export const coarse = (
  by: number,
  x: number,
  y: number,
  w: number,
  h: number,
  draw: (pen: Pen) => void,
): { scale: number; art: Art } => ({
  scale: by,
  art: art(x / by, y / by, w / by, h / by, (pen) => {
    pen.scale(1 / by, 1 / by);
    draw(pen);
  }),
});
