import { headline } from '../hosted/art/big-win';
import { picture, type Output } from '../kit';
import { backdropPicture } from './ui/lobby';

const NAME = { w: 560, h: 150 };

/** What the client shows until the game begins. */
export function make(output: Output): void {
  output.image('loading/7011/background.jpg', backdropPicture(1280, 720));
  output.image(
    'loading/7011/character.png',
    picture(NAME.w, NAME.h, (pen) => headline('深渊轮盘', '#8a5aff')(pen, { x: 0, y: 0, ...NAME })),
  );
}
