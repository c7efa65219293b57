/*
 * Lists the pictures of the game's fixed interface, each under the folder and name by which the
 * views ask for it, with its size and the function that paints it. Painters defined here adapt the
 * shared boards and buttons to this game's sizes, and the others are taken over as they are.
 * Buttons come in pairs for up and down, while the arrow tabs look the same in both states. The
 * one clip among the rows turns the mode lights once in 3 seconds.
 */
import { curve } from '../../../v2/src/packages/write';
import { bottomBar, plate } from '../art/boards';
import { arrowTab, closeButton, menuButton, modeLight } from '../art/buttons';
import { CORAL as style } from '../art/style';
import { flip, trace } from '../../creatures/curve';
import { coin } from '../../creatures/gold';
import { oval, volume } from '../../creatures/volume';
import { bevel, button, downwards, inset, panel, SKINS, type ButtonState } from '../../kit';
import type { IconName } from '../../interface/icons';
import { clip, pictures, type Paint, type Row } from '../bundle/rows';

/** A picture of a player: a diver. */
const diver: Paint = (pen, { w, h }) => {
  // The figure is drawn around the middle of a field of 56 by 53 and stretched to the box. Its
  // layers go from back to front: rim, water, shoulders, face and goggles, so their order matters.
  pen.translate(w / 2, h / 2);
  pen.scale(w / 56, h / 53);
  volume(pen, oval(0, 0, 24, 24), style.panel.frame, { gloss: 1 });
  volume(pen, oval(0, 0, 19, 19), '#3a8ad0', { lineWidth: 1.6 });
  volume(pen, trace('-15,17 -10,6 10,6 15,17 0,20'), '#ffb05a', { lineWidth: 1.6 });
  volume(pen, oval(0, -3, 9, 10), '#ffd9b8', { lineWidth: 1.6 });
  for (const side of [-1, 1]) volume(pen, flip(side, '0,-9 8,-8 8,-1 1,0'), '#8fe8ff', { gloss: 1, lineWidth: 1.4 });
};

/** The lucky treasure's bar lies above it, within the same picture. */
const playerPlate: Paint = (pen, { w, h }) => {
  // The upper 24 stay empty for that bar. At a height of 140 the plate gets the remaining 116, and
  // without the smaller height it would run out below the picture.
  pen.translate(0, 24);
  plate(style)(pen, { x: 0, y: 0, w, h: h - 24 });
};

/**
 * The ground behind the column of mode buttons, held 2 inside the picture's edges.
 */
const drawer: Paint = (pen, box) => {
  panel(pen, inset(box, 2), { skin: style.deep, radius: 34, rim: 8, clear: 0.06 });
};

/** The menu's sheet, of which the corners keep their size. */
const sheet: Paint = (pen, box) => {
  panel(pen, inset(box, 2), { skin: style.deep, radius: 44, rim: 10 });
  // A second, thin line runs 16 inside the panel's edge, with a smaller radius so that it follows
  // the corners.
  bevel(pen, inset(box, 18), 32, 2.4, style.panel.frame);
};

/**
 * A broad gold button without a word or an icon. The radius is taken from the whole box, 38.4 at a
 * height of 96, although the button itself is 3 smaller on each side.
 */
const wide =
  (state: ButtonState = 'up'): Paint =>
  (pen, box) =>
    button(pen, inset(box, 3), { skin: SKINS.gold, radius: box.h * 0.4, state });

/**
 * Makes the two rows of a button, to be spread into a folder's list. The views' names differ only
 * in their ending, so name goes without _up or _down.
 */
const both = (name: string, icon: IconName, w: number, h: number) => ({
  [`${name}_up`]: [w, h, menuButton(style, icon)] as const,
  [`${name}_down`]: [w, h, menuButton(style, icon, 'down')] as const,
});

/** Seats, drawer and menu, as the views of this game arrange them. */
export const HUD: readonly Row[] = [
  ...pictures('texture/FishingBrannMainUI', {
    '30102_pic_player_bg': [374, 140, playerPlate],
    pic_bar: [1920, 60, bottomBar(style)],
    '30102_pic_player': [56, 53, diver],
    '30102_pic_credit': [56, 53, (pen, { w, h }) => coin(pen, w / 2, h / 2, h / 2 - 3)],
  }),
  ...pictures('texture/FishingBrannButton', { btn_Base_up: [270, 96, wide()], btn_Base_down: [270, 96, wide('down')] }),
  ...pictures('texture/FishingBrannFishSetting', {
    '30102_tool_bar_bg': [208, 795, drawer],
    '30102_tool_bar_open_up': [104, 215, arrowTab(style, { isRound: true })],
    '30102_tool_bar_open_down': [104, 215, arrowTab(style, { isRound: true })],
    '30102_tool_bar_close_up': [104, 215, arrowTab(style, { isOpen: true })],
    '30102_tool_bar_close_down': [104, 215, arrowTab(style, { isOpen: true })],
    ...both('30102_btn_setting', 'menu', 128, 127),
    ...both('30102_btn_creditexchange', 'bet', 128, 127),
    ...both('30102_btn_auto', 'auto', 128, 127),
    ...both('30102_btn_lock', 'lock', 128, 127),
    '30102_btn_stop_auto_light': [135, 157, modeLight],
    '30102_btn_stop_lock_light': [135, 157, modeLight],
  }),
  ...pictures('texture/FishingBrannPhoneSettingUI', {
    '30102_phone_tool_bar_bg': [266, 592, sheet],
    '30102_phone_title_bg2': [520, 81, plate(style)],
    '30102_phone_pic_line3': [
      36,
      949,
      (pen, { w, h }) => {
        // The line fades out towards both ends. The outer stops keep the same gold with no alpha,
        // so that only its strength changes and not its tone.
        pen.fillStyle = downwards(pen, { y: 0, h }, ['#ffe0a000', [0.5, '#ffe0a0'], '#ffe0a000']);
        pen.fillRect(w / 2 - 2, 0, 4, h);
      },
    ],
    ...both('30102_phone_btn_control', 'sound', 142, 142),
    ...both('30102_phone_btn_history', 'menu', 142, 142),
    ...both('30102_phone_btn_rule', 'help', 142, 142),
    ...both('30102_phone_btn_exit02', 'home', 142, 142),
  }),
  // The lights around the modes that are on turn by a clip that is known by its id.
  clip(
    'animation/light',
    { duration: 3, loop: true, curves: { '': [curve('angle', { 0: 0, 3: -360 })] } },
    '47ECOKcshDf7pjPWT8eE8P',
  ),
  ...pictures('texture/FishingBrannButton', { btn_close_up: [104, 104, closeButton()] }),
];
