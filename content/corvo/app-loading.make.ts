import { CORVO_ASSETS } from '../../v2/src/mirror-corvo/art';
import { fade, picture, roundBox, type Output } from '../kit';
import { FLEET } from './fish/fleet';
import { LAMP, plate } from './look';
import { SEAS } from './pictures/seas';

export const games = [21008];

/** The app cuts its loading screen out of this picture, at these places. */
const FILE = `games/21008/${CORVO_ASSETS}main/native/13/13cce0079.10055.webp` as const;
const SEA = { x: 3, y: 603, w: 960, h: 540 };
const GROOVE = { x: 183, y: 1149, w: 602, h: 47 };
const FILL = { x: 183, y: 1202, w: 575, h: 20 };
const ICON = { x: 3, y: 1240, w: 183, h: 73 };
/** The fish that swims ahead of the bar, and those that look on. */
const LEADER = 4;
const CREW = [
  [102, 590, 130, 340],
  [15, 120, 130, 260],
  [13, 420, 300, 130],
] as const;

export function make(output: Output): void {
  const sheet = picture(SEA.w + 2 * SEA.x, ICON.y + ICON.h + 3, (pen) => {
    pen.drawImage(SEAS[0]!(), SEA.x, SEA.y, SEA.w, SEA.h);
    for (const [id, x, y, width] of CREW) {
      const side = FLEET[id]!.paint();
      pen.drawImage(side, SEA.x + x, SEA.y + y, width, (width * side.height) / side.width);
    }
    plate(pen, GROOVE, { radius: 22 });
    roundBox(pen, { x: GROOVE.x + 10, y: GROOVE.y + 11, w: GROOVE.w - 20, h: GROOVE.h - 22 }, 12);
    pen.fillStyle = '#0c1c26';
    pen.fill();
    roundBox(pen, FILL, 10);
    pen.fillStyle = LAMP;
    pen.fill();
    roundBox(pen, { ...FILL, h: FILL.h / 2 }, 6);
    pen.fillStyle = fade('#ffffff', 0.35);
    pen.fill();
    const leader = FLEET[LEADER]!.paint();
    const scale = Math.min(ICON.w / leader.width, ICON.h / leader.height);
    const [w, h] = [leader.width * scale, leader.height * scale];
    // It swims to the right, ahead of the bar.
    pen.translate(ICON.x + ICON.w / 2, ICON.y + ICON.h / 2);
    pen.scale(-1, 1);
    pen.drawImage(leader, -w / 2, -h / 2, w, h);
  });
  output.image(FILE, sheet);
}
