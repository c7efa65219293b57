/*
 * Paints the two pictures of the loading screen and hands them to the output: a 1280 by 720 sea
 * with its crew, and a 560 by 150 name plate. The crew goes on in list order, so a later entry
 * covers an earlier one where they meet, and a thin dark veil comes last to set them all back a
 * little.
 */
import { PRODUCTS } from '../../v2/config/products';
import { apart, caption, fade, glow, picture, type Output, type Pen } from '../kit';
import { FLEET } from './fish/fleet';
import { anchorSign, BRASS, LAMP, plate, rivet } from './look';
import { SEAS } from './pictures/seas';

const [W, H] = [1280, 720];
const NAME = { w: 560, h: 150 };

/** Who looks at the player while the game loads: where, how large, and whether he looks to the right. */
const CREW = [
  [102, 880, 500, 470, false],
  [15, 330, 500, 330, true],
  [4, 640, 420, 120, true],
  [13, 560, 580, 150, false],
  [1, 130, 330, 90, true],
  [1, 210, 290, 70, true],
] as const;

const swimmer = (pen: Pen, [id, x, y, width, right]: (typeof CREW)[number]) => {
  const side = FLEET[id]!.paint();
  // Height follows from the painting's own ratio: one of 400 by 200 shown 500 wide becomes 250
  // high.
  const height = (side.height / side.width) * width;
  apart(pen, () => {
    pen.translate(x, y);
    // Mirrored after the move, so that x and y still name the middle.
    if (right) pen.scale(-1, 1);
    pen.drawImage(side, -width / 2, -height / 2, width, height);
  });
};

const title = (pen: Pen) => {
  const { name } = PRODUCTS.find(({ sourceId }) => sourceId === 21008)!;
  apart(pen, () => {
    pen.translate(NAME.w / 2, NAME.h / 2);
    // Squeezes the round glow of radius 280 to 75 in height, which just fills the picture.
    pen.scale(1, NAME.h / NAME.w);
    glow(pen, 0, 0, NAME.w / 2, LAMP, 0.5);
  });
  anchorSign(pen, NAME.w / 2, NAME.h / 2, 146, BRASS);
  plate(pen, { x: 30, y: 36, w: NAME.w - 60, h: 84 }, { radius: 26, rim: 6, bolts: 4 });
  const letters = {
    size: 76,
    weight: 900,
    fill: ['#ffffff', '#ffe27a', '#f08a1a'],
    outline: '#3a1204',
    outlineWidth: 7,
  } as const;
  caption(pen, name, NAME.w / 2, NAME.h / 2 + 3, { ...letters, spacing: 10, maxWidth: NAME.w - 110 });
  for (const x of [52, NAME.w - 52]) rivet(pen, x, NAME.h / 2 + 3, 7);
};

/** What is to be seen until the game begins. */
export function make(output: Output): void {
  const sea = picture(W, H, (pen) => {
    pen.drawImage(SEAS[0]!(), 0, 0, W, H);
    for (const each of CREW) swimmer(pen, each);
    pen.fillStyle = fade('#04141e', 0.12);
    pen.fillRect(0, 0, W, H);
  });
  const name = picture(NAME.w, NAME.h, title);
  output.image('loading/21008/background.webp', sea);
  output.image('loading/21008/character.png', name);
}
