/*
 * Lists the pictures and sounds that don't belong to one game alone, in the colours of the look's
 * style. `panels` makes the pieces that are stretched, with the borders that keep their corners
 * whole, and `common` puts them before the buttons, the menu, the bottom bar and the sounds.
 * Nothing is kept between calls: the style goes in and a new list comes out.
 */
import { barFill, bottomBar, titledBoard } from '../art/boards';
import { arrowTab, closeButton, menuButton, modeButton, modeLight, speedButton } from '../art/buttons';
import type { Style } from '../art/style';
import type { GameLook } from './look';
import { frame, pictures, sound, type Paint, type Row } from '../bundle/rows';
import { button, inset, panel, SOUNDS, type ButtonState } from '../../kit';
import { treasureOpens } from '../art/sounds';

/**
 * Goes as the last argument with both sets of buttons, whose folders differ. It is no part of
 * their paths.
 */
const BUTTONS = 'common';
const PANEL = 'texture/publicUI/Panel';

/** What panels are made of, stretched to their sizes. */
const panels = (style: Style): Row[] => {
  // Up and down differ by `state` alone, so both fit the same borders. The inset of 3 and the
  // radius of 36 end the corner at 39, inside the border of 44, and 32 of the 120 are left to
  // stretch.
  const wide =
    (state?: ButtonState): Paint =>
    (pen, box) =>
      button(pen, inset(box, 3), { skin: style.panel, radius: 36, rim: 5, state });
  // The deep skin with its top colour taken from the lower end of the panel's. `top` must come
  // after the spread to win, and `style.deep` itself stays as it was.
  const line: Paint = (pen, box) =>
    panel(pen, inset(box, 1), { skin: { ...style.deep, top: style.panel.bottom }, radius: 20, rim: 3 });
  // The board's second border is the same 98 that `titledBoard` gets, so change both together.
  return [
    frame(`${PANEL}/board`, [220, 220, titledBoard(style, 98)], [40, 98, 40, 34]),
    frame(`${PANEL}/line`, [90, 90, line], [24, 24, 24, 24]),
    frame(`${PANEL}/btn_up`, [120, 80, wide()], [44, 0, 44, 0]),
    frame(`${PANEL}/btn_down`, [120, 80, wide('down')], [44, 0, 44, 0]),
    frame(`${PANEL}/fill`, [60, 38, barFill], [20, 0, 20, 0]),
    ...pictures(PANEL, { btn_close: [104, 104, closeButton()] }),
  ];
};

/** What the game shares with others of its house: buttons, the menu, and two sounds. */
export const common = ({ style }: GameLook): Row[] => [
  ...panels(style),
  ...pictures(
    'texture/gameUI/FishingBtn',
    {
      btn_auto_up: [152, 152, modeButton(style, 'auto')],
      btn_auto_down: [152, 152, modeButton(style, 'auto', 'down')],
      btn_stop_auto_light: [152, 152, modeLight],
      btn_lock_up: [152, 152, modeButton(style, 'lock')],
      btn_lock_down: [152, 152, modeButton(style, 'lock', 'down')],
      btn_stop_lock_light: [152, 152, modeLight],
      btn_speedUp_up: [152, 152, speedButton(style)],
      btn_speedUp_down: [152, 152, speedButton(style, 'down')],
      btn_speedUp_no: [152, 152, speedButton(style, 'off')],
    },
    BUTTONS,
  ),
  ...pictures(
    'texture/publicUI/OrskLobbyUI',
    {
      btn_arrow: [60, 134, arrowTab(style, { isRound: true })],
      btn_help: [120, 120, menuButton(style, 'help')],
      btn_history: [120, 120, menuButton(style, 'menu')],
      btn_voice: [120, 120, menuButton(style, 'sound')],
      btn_exit: [120, 120, menuButton(style, 'home')],
    },
    BUTTONS,
  ),
  ...pictures('texture/publicUI/BottomBar', { bg_settingBg: [1920, 60, bottomBar(style)] }),
  sound('audio/sound/FishGame/SwitchWeapon', SOUNDS.open),
  sound('audio/sound/FishGame/TreasureOpen', treasureOpens),
];
