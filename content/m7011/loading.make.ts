import { MIRROR7011_HOME } from '../../v2/src/mirror7011/art';
import { headline } from '../hosted/art/big-win';
import { picture, type Output } from '../kit';
import { backdropPicture } from './ui/lobby';

const [W, H] = [1280, 720];
const NAME = { w: 560, h: 150 };
/** The client shows the game's name this far below the upper edge, and the page goes on with the same picture. */
const NAME_Y = H / 3;

/** What is to be seen until the game begins: in the client, and then on the game's own page. */
export function make(output: Output): void {
  const backdrop = backdropPicture(W, H);
  const name = picture(NAME.w, NAME.h, (pen) => headline('深渊轮盘', '#8a5aff')(pen, { x: 0, y: 0, ...NAME }));
  output.image('loading/7011/background.jpg', backdrop);
  output.image('loading/7011/character.png', name);
  const page = picture(W, H, (pen) => {
    pen.drawImage(backdrop, 0, 0, W, H);
    pen.drawImage(name, (W - NAME.w) / 2, NAME_Y - NAME.h / 2);
  });
  output.image(`games/7011/${MIRROR7011_HOME}loading.jpg`, page);
}
