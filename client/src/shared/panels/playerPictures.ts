/*
 * Collects the pictures that the player's panels and menus use, some taken from the shared UI set
 * and the rest made from folder, name and size. Where a picture was trimmed, at is the corner of
 * the cut, raw the full size, and offset how far the cut's centre lies from the full centre, with
 * y upwards. For lingqu_bg, 9 + 237 / 2 - 250 / 2 gives 2.5 across, and 250 / 2 - 7 - 237 / 2
 * gives -0.5 upwards.
 */
import { panelPicture, UI } from '../uiPictures';

/**
 * Folders that several pictures share; the others are spelled out where they are used.
 */
const COMMON = 'res/images/common/ui';
const HOME = 'res/images/home/home';
const GAME = 'res/images/game/ui';

/** The pictures of the player's panels and of the room's menu entries. */
export const PLAYER = {
  close3: UI.close3,
  shangchenggrounding: UI.shangchenggrounding,
  btdk_2: UI.btdk_2,
  grxxfront: panelPicture(HOME, 'grxxfront', [170, 45]),
  phbbiaoqian1: panelPicture(COMMON, 'phbbiaoqian1', [44, 36]),
  dwicon: panelPicture('res/images/home/haoyou', 'dwicon', [22, 30]),
  grounding43: UI.grounding43,
  yu0: UI.yu0,
  boy: panelPicture('resources/common/images/icons', 'boy', [35, 35]),
  jindu3: panelPicture(COMMON, 'jindu3', [56, 29]),
  gerenxinxi1: panelPicture(COMMON, 'gerenxinxi1', [190, 22]),
  rcrwjingdutiao_3: panelPicture(COMMON, 'rcrwjingdutiao_3', [48, 34]),
  cjjingyantiao: panelPicture(COMMON, 'cjjingyantiao', [255, 26]),
  ylicon: panelPicture(HOME, 'ylicon', [75, 60], { at: [3, 0], raw: [79, 60], offset: [1, 0] }),
  grounding29: UI.grounding29,
  meilixqicon: panelPicture('res/images/common', 'meilixqicon', [28, 30], { at: [1, 0], raw: [30, 30] }),
  tydk1: UI.tydk1,
  lingqu_bg: panelPicture(COMMON, 'lingqu_bg', [237, 237], { at: [9, 7], raw: [250, 250], offset: [2.5, -0.5] }),
  hdjlgrounding: panelPicture(COMMON, 'hdjlgrounding', [216, 135]),
  jianglifront: panelPicture(COMMON, 'jianglifront', [240, 69], { at: [1, 0], raw: [241, 70], offset: [0.5, 0.5] }),
  zdjmicongrounding: panelPicture(GAME, 'zdjmicongrounding', [88, 88]),
  renwu: panelPicture(GAME, 'renwu', [96, 100], { at: [1, 4], raw: [98, 104], offset: [0, -2] }),
  tishidian: panelPicture(GAME, 'tishidian', [30, 30]),
  jjjindutiao_4: panelPicture('resources/game/atlas', 'jjjindutiao_4', [80, 80]),
  wuqi: panelPicture(GAME, 'wuqi', [96, 100], { at: [1, 4], raw: [98, 104], offset: [0, -2] }),
};
