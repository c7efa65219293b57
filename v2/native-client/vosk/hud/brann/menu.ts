/*
 * Loads the pictures of a settings menu and builds it as a sheet over a darkened, press-catching
 * screen. The caller prepares the art first, creates the menu once, and then only shows, hides and
 * lays it out. A press beside the sheet, the close button and each entry that has an action all
 * end in the same hide function, which leaves the nodes in place for the next time.
 */
import { SceneNode, type Rect } from '../../../../../engine/index';
import type { VoskSourceArt } from '../../art';
import { inFolder, readFrames } from '../../../kit/package/frame-places';
import { PictureButton } from '../../../kit/controls/PictureButton';
import { drawSliced, picture, type Size } from '../../../kit/controls/pictures';
import { onClickBeside, shield } from '../../../kit/controls/presses';
import { STAGE, type VoskHudActions } from '../room-controls';
import type { FrameArt } from '../../../kit/picture/frame-art';
import { TEXTS } from './texts';

/**
 * The keys become the keys of the art record, so a picture added here is at once required and
 * typed there.
 */
const FRAMES = {
  ...inFolder('texture/FishingBrannPhoneSettingUI/30102_phone_', {
    background: 'tool_bar_bg',
    titleBase: 'title_bg2',
    separator: 'pic_line3',
    settings: 'btn_control_up',
    settingsDown: 'btn_control_down',
    history: 'btn_history_up',
    historyDown: 'btn_history_down',
    rules: 'btn_rule_up',
    rulesDown: 'btn_rule_down',
    exit: 'btn_exit02_up',
    exitDown: 'btn_exit02_down',
  }),
  ...inFolder('texture/FishingBrannFishSetting/30102_tool_bar_', { close: 'close_up', closeDown: 'close_down' }),
  ...inFolder('FishingBrann_cn/', { title: '30102_phone_tx_title_setting' }, 'Brannock_Lang_cn'),
};

export type VoskBrannMenuArt = Readonly<Record<keyof typeof FRAMES, FrameArt>>;

export const prepareVoskBrannMenu = (source: VoskSourceArt): Promise<VoskBrannMenuArt> => readFrames(source, FRAMES);

/**
 * Each action name is used three times: to find the callback, the raised picture and, with Down
 * added, the pressed one. A new entry therefore needs both pictures in FRAMES. The y counts from
 * the sheet's middle at 540, so settings stands at 243.
 */
const ENTRIES: readonly {
  readonly action: 'settings' | 'history' | 'rules' | 'exit';
  readonly caption: string;
  readonly y: number;
  readonly size: Size;
}[] = [
  { action: 'settings', caption: TEXTS.gameSettings, y: -297, size: [134, 146] },
  { action: 'history', caption: TEXTS.history, y: -95, size: [138, 148] },
  { action: 'rules', caption: TEXTS.rules, y: 106, size: [142, 140] },
  { action: 'exit', caption: TEXTS.exit, y: 312, size: [142, 132] },
];

/** How far the sheet reaches over the edge of the screen. */
const BEYOND_EDGE = 25;

export interface VoskBrannMenu {
  /** The left edge of the safe area, and the whole screen. */
  layout(left: number, visible: Rect): void;
  show(): void;
  hide(): void;
}

/** The menu of game 38001, at the left edge of the darkened screen. */
export function createVoskBrannMenu(parent: SceneNode, art: VoskBrannMenuArt, actions: VoskHudActions): VoskBrannMenu {
  const root = parent.add(new SceneNode('settings-menu'));
  const hide = () => void (root.visible = false);
  shield(root, { x: 0, y: 0, ...STAGE });
  onClickBeside(root, hide);
  const sheet = root.add(new SceneNode()).at(-BEYOND_EDGE, 540);
  shield(sheet, { x: -5, y: -545, width: 570, height: 1090 });
  const ground = sheet.add(new SceneNode()).at(280, 0);
  drawSliced(ground, art.background, [66, 246, 100, 246], { x: -285, y: -545, width: 570, height: 1090 });
  picture(sheet, art.titleBase, [520, 81], 266, -494);
  picture(sheet, art.title, [294, 68], 268, -505);
  // The line picture is drawn upright and turned by 90 degrees, so its second measure, about 503,
  // becomes the width on screen.
  for (const y of [-202, 0, 206]) picture(sheet, art.separator, [36, 949 * 0.53], 278, y).rotation = 90;
  for (const { action, caption, y, size } of ENTRIES) {
    const run = actions[action];
    const press = () => {
      // The menu is gone before the action runs, so whatever the action opens doesn't start
      // beneath it.
      hide();
      run?.();
    };
    new PictureButton(sheet, {
      caption,
      title: { at: [228, -6], box: [350, 80], size: 46 },
      at: [143, y],
      size,
      faces: { up: art[action], down: art[`${action}Down`] },
      area: { x: -80, y: -60, width: 400, height: 120 },
      press: run && press,
    });
  }
  new PictureButton(sheet, {
    caption: TEXTS.close,
    at: [601, 0],
    size: [104, 215],
    faces: { up: art.close, down: art.closeDown },
    press: hide,
  });

  const menu: VoskBrannMenu = {
    layout(left, visible) {
      root.hitArea = visible;
      sheet.x = left - BEYOND_EDGE;
      const { x, y, width, height } = visible;
      // The old rectangle has to go first, or each layout would lay another translucent black over
      // the last and darken the screen further.
      root.draw.clear().rect(x, y, width, height, { fill: '#00000050' });
    },
    show() {
      parent.add(root);
      root.visible = true;
    },
    hide,
  };
  // Gives the menu a press area and a dark ground for the whole stage, so it works even if it is
  // shown before the first real layout. It then begins hidden.
  menu.layout(0, { x: 0, y: 0, ...STAGE });
  hide();
  return menu;
}
