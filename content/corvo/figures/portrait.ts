import { picture } from '../../kit';
import type { Art } from '../../rig/rig';
import { portraitOf } from '../fish/fleet';

/** Long fish reach so far beyond their box: they would look small. */
const REACH = 1.15;

/** A fish that fills a box as well as it can, `detail` pixels to a unit. */
export function portrait(id: number, most: readonly [w: number, h: number], detail: number): Art {
  const side = portraitOf(id);
  const fit = Math.min((most[0] * REACH) / side.width, most[1] / side.height);
  const [w, h] = [side.width * fit, side.height * fit];
  const image = picture(w * detail, h * detail, (pen) => pen.drawImage(side, 0, 0, w * detail, h * detail));
  return { image, detail, x: -w / 2, y: -h / 2, w, h };
}
