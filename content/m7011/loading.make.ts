/*
 * Paints the lobby's backdrop at 1280 by 720 and a headline of its own at 560 by 150, and writes
 * them as separate images.
 */
import { headline } from '../hosted/art/big-win';
import { picture, type Output } from '../kit';
import { backdropPicture } from './ui/lobby';

const [W, H] = [1280, 720];
const NAME = { w: 560, h: 150 };

/** What is to be seen until the game begins. */
export function make(output: Output): void {
  const backdrop = backdropPicture(W, H);
  const name = picture(NAME.w, NAME.h, (pen) => headline('深渊轮盘', '#8a5aff')(pen, { x: 0, y: 0, ...NAME }));
  output.image('loading/7011/background.webp', backdrop);
  output.image('loading/7011/character.png', name);
}
