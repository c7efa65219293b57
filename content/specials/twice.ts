import { picture, type Canvas, type Pen } from '../kit';

/** Words and pictures that the client hangs into slots of half their size, so that they stay sharp on large screens. */
export const twice = (width: number, height: number, draw: (pen: Pen) => void): Canvas =>
  picture(width * 2, height * 2, (pen) => {
    pen.scale(2, 2);
    draw(pen);
  });
