import { crab } from '../../creatures/animals/crab';
import { picture, type Canvas, type Colour } from '../../kit';
import { purse } from './bubble-fish';
import { drawSwimmer } from './swimmer';

export const CRAB_STEPS = 10;

/** A crab that carries a purse on its back, at a share of its step. */
export function purseCrab(shell: Colour, bag: Colour, size: number): (share: number) => Canvas {
  const animal = crab(
    {
      shell,
      load: {
        Purse: (pen) => {
          pen.translate(0, -30);
          pen.scale(0.66, 0.66);
          purse(pen, bag);
        },
      },
    },
    size * 0.72,
  );
  return (share) =>
    picture(size, size, (pen) => {
      pen.translate(size / 2, size * 0.62);
      drawSwimmer(pen, { animal, faces: true }, share);
    });
}
