/*
 * Assigns a painter to each picture name in `PLAYER`. The record type makes the compiler reject a
 * missing or unknown name, while the type-only import loads nothing at run time. Painters such as
 * `cannonIcon` and `corner` use just the width and height, because `drawSprite` has already moved
 * the origin to the picture's corner.
 */
import type { PLAYER } from '../../client/src/shared/panels/playerPictures';
import { gun } from '../weapons/rigs';
import { apart, button, caption, CAPTIONS, inset, SKINS, type Box, type Pen } from '../kit';
import { drawPosed } from '../rig/posed';
import { heart } from './icons';
import { animal, badge, bar, board, newsDot, pale, ring, shine, words } from './painters';
import { buttonSkin, closeButton, dialogPanel, dialogTitle } from './skins';
import type { Painter } from './sprites';

/** The round plate under a menu entry's icon. */
const roundPlate: Painter = (pen, box) => {
  button(pen, inset(box, 1), { skin: SKINS.blue, rim: 5 });
};

/** A cannon in front of the plate, with its name below. */
function cannonIcon(pen: Pen, { w, h }: Box): void {
  apart(pen, () => {
    // The gun turns about this point by 0.6 radians, roughly 34 degrees. Its scale is fixed,
    // whereas the caption's size follows the height of the box.
    pen.translate(w * 0.4, h * 0.6);
    pen.rotate(0.6);
    pen.scale(1.05, 1.05);
    const cannon = gun(
      'icon',
      { metal: '#f0a92c', trim: '#2f7fd6', light: '#7fe8ff' },
      { idle: 'Idle', fire: 'Fire', in: 'In', out: 'Out', outFx: 'Fx' },
    );
    drawPosed(pen, cannon, undefined);
  });
  caption(pen, '炮台', w / 2, h * 0.86, { size: h * 0.24, ...CAPTIONS.white });
}

const corner: Painter = (pen, { w, h }) => {
  pen.strokeStyle = '#e9ad3c';
  for (const [reach, width] of [
    [0.92, 5],
    [0.66, 3],
    [0.4, 2],
  ] as const) {
    pen.lineWidth = width;
    pen.beginPath();
    // Each curve runs from the top edge to the right edge, pulled towards the upper right corner.
    // With reach 0.92 it starts at 8% of the width and ends at 92% of the height.
    pen.moveTo(w * (1 - reach), 4);
    pen.quadraticCurveTo(w - 4, 4, w - 4, h * reach);
    pen.stroke();
  }
};

/** What the tables' common pictures look like, wherever their images lie. */
export const SHARED: Readonly<Record<keyof typeof PLAYER, Painter>> = {
  close3: closeButton,
  shangchenggrounding: dialogPanel,
  btdk_2: dialogTitle,
  grxxfront: words('个人信息'),
  phbbiaoqian1: pale,
  dwicon: badge('位', 'red'),
  grounding43: board('deep', 16),
  yu0: animal('小丑鱼'),
  boy: badge('男'),
  jindu3: board('deep'),
  gerenxinxi1: bar('#43c95a'),
  rcrwjingdutiao_3: board('deep'),
  cjjingyantiao: bar('#ffb52a'),
  ylicon: badge('♪', 'gold'),
  grounding29: buttonSkin,
  meilixqicon: heart,
  tydk1: corner,
  lingqu_bg: shine(),
  hdjlgrounding: shine('#ffb85c'),
  jianglifront: words('恭喜获得'),
  zdjmicongrounding: roundPlate,
  renwu: badge('任务', 'purple'),
  tishidian: newsDot,
  jjjindutiao_4: ring('#7be05a'),
  wuqi: cannonIcon,
};
