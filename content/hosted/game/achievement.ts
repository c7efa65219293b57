/*
 * Makes the pictures and prefabs of the backpack and of the bar of free shots, coloured by the
 * style it is given. Small painters draw things around the origin, `item` moves them to the middle
 * of their cell, and `achievement` files them under the folder names below. Two lists, QUALITIES
 * and FREE, grow into pictures of their own, named by index and by count. The prefabs at the end
 * name `texture/free/ground` and `texture/free/bar` as plain strings, so those two pictures can't
 * be renamed alone.
 */
import { wheel } from '../../creatures/treasures';
import { trace } from '../../creatures/curve';
import { glint, volume } from '../../creatures/volume';
import { button, downwards, glow, inset, panel, roundBox, SKINS, type Colour, type Pen, type Skin } from '../../kit';
import { drawPosed } from '../../rig/posed';
import { barFill, board } from '../art/boards';
import { bomb, laserCrystal, purse, thunderbolt } from '../art/bubble-fish';
import { closeButton } from '../art/buttons';
import { bullet } from '../art/shots';
import type { Style } from '../art/style';
import { word } from '../art/words';
import { frame, pictures, prefab, type Paint, type Row } from '../bundle/rows';
import { node, part, sprite } from '../bundle/tree';

/** A thing from the backpack around the origin, in a cell of 134. */
const item =
  (draw: (pen: Pen) => void): Paint =>
  (pen, { w, h }) => {
    // The origin has to move before the scaling, or the way to the middle would shrink too. In a
    // cell of 134 it comes to lie at 67, 67.
    pen.translate(w / 2, h / 2);
    pen.scale(0.98, 0.98);
    draw(pen);
  };

/**
 * Later shapes cover earlier ones, so the order counts: the body of 72 by 100, the flap from its
 * upper edge down to 0, -8, then the seal. The seal reaches from -22 to 6, which puts its middle
 * right on the tip of the flap.
 */
const redEnvelope = (pen: Pen) => {
  volume(pen, trace('-36,-50 36,-50 36,50 -36,50'), '#d8242a', { hard: true, gloss: 0.6 });
  volume(pen, trace('-36,-50 36,-50 0,-8'), '#f0483a', { hard: true, gloss: 0.5 });
  volume(pen, trace('-14,-8 0,-22 14,-8 0,6'), '#ffd24a', { gloss: 1 });
};

/**
 * `drawPosed` wants a whole rig, so the wheel's parts are wrapped in one that has no clips.
 */
const wheelItem = (pen: Pen) =>
  drawPosed(pen, { name: 'wheel', frameRate: 1, parts: wheel(104).parts, clips: {} }, undefined);

/**
 * Three shells side by side, in boxes of 50 by 90. Taking 25 from x centres them on -32, 0 and 32.
 * The outer two start at -44 + 32 * 0.2 = -37.6 and the middle one at -44, so it stands 6.4
 * higher.
 */
const shots =
  (colour: Colour) =>
  (pen: Pen): void => {
    for (const x of [-32, 0, 32]) {
      // Without saving and restoring, the moves would add up, and the second shell would start
      // from the place of the first.
      pen.save();
      pen.translate(x - 25, -44 + Math.abs(x) * 0.2);
      bullet({ colour, kind: 'shell' })(pen, { x: 0, y: 0, w: 50, h: 90 });
      pen.restore();
    }
  };

/** Free shots by their number, and what each is worth. */
const FREE: readonly (readonly [count: number, colour: Colour])[] = [
  [10, '#ffb03a'],
  [20, '#5ad8ff'],
  [30, '#6aff9a'],
  [50, '#ff6ad0'],
  [100, '#ffe04a'],
];

/** Where a cannon's bar of free shots lies: the cannon itself would hide it. */
const ABOVE_BARREL = { at: [0, 200] } as const;

/**
 * The place in this list becomes the number in the picture's name, from `item_frame0` for grey to
 * `item_frame3` for purple. A new skin in between would shift the names after it.
 */
const QUALITIES: readonly Skin[] = [SKINS.grey, SKINS.green, SKINS.blue, SKINS.purple];

const cell =
  (skin: Skin): Paint =>
  (pen, box) => {
    panel(pen, inset(box, 2), { skin, radius: 22, rim: 7, clear: 0.9 });
  };

/**
 * The glow comes first, so that the ring lies over it.
 */
const marked: Paint = (pen, box) => {
  glow(pen, box.w / 2, box.h / 2, box.w / 2, '#ffd24a', 0.4);
  roundBox(pen, inset(box, 5), 24);
  // A stroke lies half on either side of its path. With the path 5 inside the edge, 4 of the 8 go
  // outwards and 1 is left, so the ring isn't cut off.
  pen.lineWidth = 8;
  pen.strokeStyle = downwards(pen, box, ['#fffbe0', '#ffc83a', '#ff9a1f']);
  pen.stroke();
};

const wide =
  (skin: Skin): Paint =>
  (pen, box) =>
    button(pen, inset(box, 3), { skin, radius: 30 });

/**
 * Drawn in units of 110 by 118 and fitted to the picture. At 79 by 79 the scales are about 0.72
 * and 0.67, so the purse gets slightly squatter.
 */
const bag: Paint = (pen, { w, h }) => {
  pen.translate(w / 2, h / 2);
  pen.scale(w / 110, h / 118);
  purse(pen, '#b8702a');
  // Counted in the purse's units from its middle, so the glint stays in its place on the purse at
  // other sizes.
  glint(pen, -18, -2, 8);
};

const UI = 'texture/AchievementUI';
const ITEMS = 'texture/AchievementItem';
const BUTTONS = 'texture/AchievementBtn';
const WORDS = 'texture/language/Achievement_cn';

/** The backpack with what can be in it, and the bar of free shots at a seat. */
export const achievement = ({ style }: { style: Style }): Row[] => [
  frame(`${UI}/bg_backpack`, [400, 400, board(style)], [35, 100, 35, 35]),
  frame(
    `${UI}/bg_info`,
    [120, 120, (pen, box) => panel(pen, inset(box, 1), { skin: style.deep, radius: 18, rim: 5 })],
    [18, 18, 18, 18],
  ),
  ...pictures(UI, {
    btn_close_up: [96, 96, closeButton()],
    btn_bag_1_up: [118, 118, (pen, box) => button(pen, inset(box, 4), { skin: style.panel, radius: 55, rim: 7 })],
    btn_bag_1_down: [
      118,
      118,
      (pen, box) => button(pen, inset(box, 4), { skin: style.panel, radius: 55, rim: 7, state: 'down' }),
    ],
    btn_bag_icon1: [79, 79, bag],
  }),
  ...pictures(ITEMS, {
    pic_selected: [160, 160, marked],
    pic_empty: [
      160,
      160,
      (pen, box) => panel(pen, inset(box, 2), { skin: style.deep, radius: 22, rim: 4, clear: 0.4 }),
    ],
    ...Object.fromEntries(QUALITIES.map((skin, i) => [`item_frame${i}`, [160, 160, cell(skin)]])),
    item_bomb: [134, 134, item(bomb)],
    item_wheel: [134, 134, item(wheelItem)],
    item_thunder: [134, 134, item(thunderbolt)],
    item_pouch: [134, 134, item((pen) => purse(pen))],
    item_nuclear: [134, 134, item(laserCrystal)],
    item_envelope: [134, 134, item(redEnvelope)],
    ...Object.fromEntries(
      FREE.map(([count, colour]) => [`item_freebullet_1x${count}`, [134, 134, item(shots(colour))]]),
    ),
  }),
  ...pictures(BUTTONS, {
    btn_use_up: [240, 108, wide(SKINS.gold)],
    btn_use_no: [240, 108, wide(SKINS.grey)],
    btn_comfirm_up: [240, 108, wide(SKINS.green)],
    btn_cancel_up: [240, 108, wide(SKINS.red)],
  }),
  ...pictures(WORDS, {
    tx_backpack: word([114, 33], '背包'),
    tx_backpackUI: word([300, 92], '道具背包'),
    tx_prompt: word([240, 76], '提示'),
  }),
  ...pictures('texture/free', {
    bar: [180, 20, barFill],
    ground: [200, 34, (pen, box) => panel(pen, inset(box, 1), { skin: style.deep, radius: 16, rim: 4 })],
  }),
  // The game's own panel, which draws itself.
  prefab('prefab/achievementMod', node('achievementMod', part('AchievementManager'))),
  ...[1, 2, 3, 4, 5, 6].map((grade) =>
    prefab(
      `prefab/fxFortLevel${grade}`,
      node(`fxFortLevel${grade}`, [
        node('timelinebg', ABOVE_BARREL, sprite('texture/free/ground')),
        node('loadingBar', ABOVE_BARREL, sprite('texture/free/bar')),
      ]),
    ),
  ),
];
