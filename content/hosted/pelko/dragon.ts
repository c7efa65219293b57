import { creature } from '../../creatures/catalogue';
import { picture, type Canvas } from '../../kit';
import { drawPosed } from '../../rig/posed';
import { trimmed } from '../models/hull';

/** The golden dragon at full length, looking to the right. In flight he winds, wherever he is drawn. */
export function straightDragon(detail: number): Canvas {
  const { parts } = creature('金龙', 400);
  const straight = parts.filter(({ add }) => !add);
  return trimmed(
    picture(800 * detail, 320 * detail, (pen) => {
      pen.scale(-detail, detail);
      pen.translate(-640, 160);
      drawPosed(pen, { name: 'dragon', frameRate: 24, parts: straight, clips: {} }, undefined);
    }),
  );
}
