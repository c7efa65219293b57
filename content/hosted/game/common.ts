import { bottomBar } from '../art/boards';
import { arrowTab, menuButton, modeButton, modeLight, speedButton } from '../art/buttons';
import type { GameLook } from './look';
import { pictures, sound, type Row } from '../bundle/rows';
import { SOUNDS } from '../../kit';
import { treasureOpens } from '../art/sounds';

const BUTTONS = 'common';

/** What the game shares with others of its house: buttons, the menu, and two sounds. */
export const common = ({ style }: GameLook): Row[] => [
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
