/*
 * Lists the pictures of the main screen and of the word buttons as rows, each with its size and
 * painter. Most take their colours from one shared style, so a change there recolours boards and
 * buttons together. Buttons come as separate pictures per state, told apart by the ending of the
 * name. The words go to a bundle of their own, apart from the textures.
 */
import { betPlate, plate, plateCoin } from '../art/boards';
import { closeButton, menuButton, modeButton, modeLight, stepButton } from '../art/buttons';
import { EMPIRE as style } from '../art/style';
import { word } from '../art/words';
import { button, inset, panel, SKINS, type Skin } from '../../kit';
import { pictures, type Paint, type Row } from '../bundle/rows';

/**
 * Gives the three states of a mode button, to be spread into a folder's pictures: 'Auto' yields
 * btn_Auto_up, btn_Auto_down and btn_Auto_over. All are 134 square, so changing state doesn't
 * change the size.
 */
const both = (name: string, icon: 'auto' | 'lock') => ({
  [`btn_${name}_up`]: [134, 134, modeButton(style, icon)] as const,
  [`btn_${name}_down`]: [134, 134, modeButton(style, icon, 'down')] as const,
  [`btn_${name}_over`]: [
    134,
    134,
    // Light and button in one: it takes the button's place.
    ((pen, box) => {
      // Whatever the light does to the pen ends here, so the button after it starts from the same
      // position as in the other states.
      pen.save();
      modeLight(pen, box);
      pen.restore();
      modeButton({ ...style, panel: style.on }, icon)(pen, box);
    }) as ReturnType<typeof modeButton>,
  ] as const,
});

/** Seats, buttons and the drawer, as the views of this game arrange them. */
export const HUD: readonly Row[] = [
  ...pictures('texture/WendlowMainUI2', {
    pic_infoBoard: [296, 74, plate(style)],
    pic_betBoard: [190, 56, betPlate(style)],
    bg_main: [180, 810, (pen, box) => panel(pen, inset(box, 2), { skin: style.deep, radius: 60, rim: 8, clear: 0.06 })],
  }),
  ...pictures('texture/WendlowMainUI1', {
    pic_coin: [60, 60, plateCoin],
    bg_wait: [320, 90, (pen, box) => panel(pen, inset(box, 2), { skin: style.deep, radius: 42, rim: 5, clear: 0.25 })],
    // Names stand above its middle.
    pic_userid: [190, 49, (pen, box) => plate(style)(pen, { ...box, h: 31 })],
    btn_minus_up: [120, 120, stepButton(style, '-')],
    btn_minus_down: [120, 120, stepButton(style, '-', 'down')],
    btn_plus_up: [120, 120, stepButton(style, '+')],
    btn_plus_down: [120, 120, stepButton(style, '+', 'down')],
    ...both('Auto', 'auto'),
    ...both('Lock', 'lock'),
    btn_menu_up: [98, 98, menuButton(style, 'menu')],
    btn_menuClose_up: [98, 98, closeButton()],
    btn_setting_up: [140, 140, menuButton(style, 'sound')],
    btn_Exit_up: [140, 140, menuButton(style, 'home')],
  }),
];

/**
 * One size for all word buttons. It goes through word, whose returned width and height become the
 * picture's.
 */
const BUTTON = [230, 70] as const;

/** A button with its plate: the panel has none of its own below the words. */
const wordButton = (name: string, text: string, skin: Skin) =>
  Object.fromEntries(
    (['up', 'down'] as const).map((state) => {
      // The pressed state passes a slightly smaller number, 0.52 for 0.56, so its word differs
      // from the one at rest.
      const [width, height, write] = word(BUTTON, text, 'white', state === 'up' ? 0.56 : 0.52);
      const paint: Paint = (pen, box) => {
        // The plate goes first, as the word has to lie on top of it. The inset of 2 keeps its rim
        // off the picture's edge.
        button(pen, inset(box, 2), { skin, radius: 24, rim: 5, state });
        write(pen, box);
      };
      // A pair of key and picture for Object.fromEntries: 'all' gives btn_all_up and btn_all_down.
      // The const assertion keeps it a tuple, where a plain array would lose which place holds
      // what.
      return [`btn_${name}_${state}`, [width, height, paint] as const];
    }),
  );

/** The game's words, in a bundle of their own. */
export const WORD_ROWS: readonly Row[] = pictures('Wendlow_language_cn', {
  pic_wait: word([320, 100], '等待加入', 'white', 0.42),
  ...wordButton('all', '全选', style.panel),
  ...wordButton('clear', '清除', style.panel),
  ...wordButton('enter', '开始', SKINS.green),
});
