/*
 * Draws what surrounds the cannons: name plates, the plate of a free seat, bars, bet buttons and
 * the medals for six bonus games. Each entry gives width, height and a paint function, and the
 * look's style goes to those that follow it. The medals share one painter, sign, which lays a
 * glow, a gold rim and a coloured face and then lets a small drawing run on top.
 */
import { around } from '../art/auras';
import { betPlate, barFill, barTip, freeSeat, hereArrow, plate, plateCoin } from '../art/boards';
import { bomb, laserCrystal, purse, thunderbolt } from '../art/bubble-fish';
import { stepButton } from '../art/buttons';
import type { GameLook } from './look';
import { pictures, type Paint, type Row } from '../bundle/rows';
import { glow, type Colour, type Pen } from '../../kit';
import { oval, volume } from '../../creatures/volume';
import { wheel } from '../../creatures/treasures';
import { drawPosed } from '../../rig/posed';
import { bullet } from '../art/shots';

/** A medal above a cannon that says which bonus game is played there. */
const sign =
  (colour: Colour, draw: (pen: Pen) => void): Paint =>
  (pen, { w, h }) => {
    // From here on the origin is the middle of the medal, which the drawings handed in rely on.
    pen.translate(w / 2, h / 2);
    glow(pen, 0, 0, w / 2, colour, 0.8);
    volume(pen, oval(0, 0, 51, 51), '#ffc83a', { gloss: 1 });
    // Radius 43 on a gold disc of 51 leaves a rim 8 wide.
    volume(pen, oval(0, 0, 43, 43), colour, { gloss: 0.6, lineWidth: 1.6 });
    // Shrinks only what comes after it. The face's radius of 43 is about 74 in the drawing's own
    // units.
    pen.scale(0.58, 0.58);
    draw(pen);
  };

const spinSign = (pen: Pen) => {
  const { parts } = wheel(108);
  // Leaves out the parts marked add, and with no clips and no pose the wheel is drawn at rest.
  drawPosed(pen, { name: 'wheel', frameRate: 1, parts: parts.filter(({ add }) => !add), clips: {} }, undefined);
};

const shotsSign = (pen: Pen) =>
  around(pen, 3, 0, () => {
    // Half the shell's width and its full height, so its lower edge is centred on the origin and
    // it points outwards from there.
    pen.translate(-26, -92);
    bullet({ colour: '#ffe04a', kind: 'shell' })(pen, { x: 0, y: 0, w: 52, h: 92 });
  });

/** What stands at the four seats. */
export const seats = ({ style }: GameLook): Row[] => [
  ...pictures('texture/QuillvaneMainUI', {
    pic_infoBase: [315, 55, plate(style)],
    pic_infoBase_coin: [56, 56, plateCoin],
    pic_waitBase: [440, 256, freeSeat(style)],
    pic_here: [96, 96, hereArrow(style)],
    pic_bar_2: [180, 24, barFill],
    pic_bar_light: [40, 40, barTip],
    pic_bonusSign_1: [120, 120, sign('#c9302a', purse)],
    pic_bonusSign_2: [120, 120, sign('#7a3fd0', spinSign)],
    pic_bonusSign_3: [120, 120, sign('#2a8a4a', shotsSign)],
    pic_bonusSign_4: [120, 120, sign('#a02a8a', laserCrystal)],
    pic_bonusSign_5: [120, 120, sign('#c9601a', bomb)],
    pic_bonusSign_6: [120, 120, sign('#1f6fd0', thunderbolt)],
  }),
  ...pictures('texture/QuillvaneTowerUI', { pic_infoBase: [140, 60, betPlate(style)] }),
  ...pictures('texture/QuillvaneButton', {
    btn_minus_up: [128, 128, stepButton(style, '-')],
    btn_minus_down: [128, 128, stepButton(style, '-', 'down')],
    btn_plus_up: [128, 128, stepButton(style, '+')],
    btn_plus_down: [128, 128, stepButton(style, '+', 'down')],
  }),
];
