/*
 * Names the pictures of two seat arrangements and loads the one that belongs to the game.
 * `prepareVoskSeatHud` chooses by the source's id and returns the art together with a `quill`
 * flag, by which the users of the art tell the two shapes apart. Game 14003 also gets its panel,
 * loaded alongside the seats.
 */
import { fail } from '../../../../src/primitives';
import type { VoskSourceArt } from '../../art';
import { inFolder, readFrames } from '../../../kit/package/frame-places';
import { prepareVoskQuillPanel, type VoskQuillPanelArt } from '../quill/panel-art';
import type { FrameArt } from '../../../kit/picture/frame-art';

/**
 * Every key here is also in `WEND`, though the pictures differ. Code that takes either art, such
 * as `Station` with `plate`, `coin`, `wait` and `bet`, relies on that, so a key renamed here must
 * be renamed there too.
 */
const QUILL = {
  ...inFolder('texture/QuillvaneMainUI/', { plate: 'pic_infoBase', coin: 'pic_infoBase_coin', wait: 'pic_waitBase' }),
  ...inFolder('texture/QuillvaneTowerUI/', { bet: 'pic_infoBase' }),
  ...inFolder('texture/QuillvaneButton/', {
    minus: 'btn_minus_up',
    minusDown: 'btn_minus_down',
    plus: 'btn_plus_up',
    plusDown: 'btn_plus_down',
  }),
  ...inFolder(
    'texture/gameUI/FishingBtn/',
    {
      auto: 'btn_auto_up',
      autoDown: 'btn_auto_down',
      autoActive: 'btn_stop_auto_light',
      lock: 'btn_lock_up',
      lockDown: 'btn_lock_down',
      lockActive: 'btn_stop_lock_light',
    },
    'common',
  ),
};

/**
 * Has more than the shared keys: the drawer with its buttons, the name plate, the waiting title
 * and the bag. `settings` and `exit` are named like the actions, because the menu of this game
 * looks its pictures up by them.
 */
const WEND = {
  ...inFolder('texture/WendlowMainUI2/', { plate: 'pic_infoBoard', bet: 'pic_betBoard', drawer: 'bg_main' }),
  ...inFolder('texture/WendlowMainUI1/', {
    coin: 'pic_coin',
    wait: 'bg_wait',
    name: 'pic_userid',
    minus: 'btn_minus_up',
    minusDown: 'btn_minus_down',
    plus: 'btn_plus_up',
    plusDown: 'btn_plus_down',
    auto: 'btn_Auto_up',
    autoDown: 'btn_Auto_down',
    autoActive: 'btn_Auto_over',
    lock: 'btn_Lock_up',
    lockDown: 'btn_Lock_down',
    lockActive: 'btn_Lock_over',
    menu: 'btn_menu_up',
    menuClose: 'btn_menuClose_up',
    settings: 'btn_setting_up',
    exit: 'btn_Exit_up',
  }),
  ...inFolder('Wendlow_language_cn/', { waitTitle: 'pic_wait' }, 'Wendlow_Lang_cn'),
  ...inFolder('texture/AchievementUI/', { bag: 'btn_bag_1_up', bagIcon: 'btn_bag_icon1' }, 'achievement'),
  ...inFolder('texture/language/Achievement_cn/', { bagTitle: 'tx_backpack' }, 'achievement'),
};

/**
 * Derived from the tables, so a new picture is in the type as soon as it has its line above.
 */
export type SharedSeatArt = Readonly<Record<keyof typeof QUILL, FrameArt>>;
export type WendSeatArt = Readonly<Record<keyof typeof WEND, FrameArt>>;

/** The seats of game 14003 with its panel, or those of game 38002. */
export type VoskSeatHudArt =
  | { readonly quill: true; readonly art: SharedSeatArt; readonly panel: VoskQuillPanelArt }
  | { readonly quill: false; readonly art: WendSeatArt };

export async function prepareVoskSeatHud(source: VoskSourceArt): Promise<VoskSeatHudArt> {
  // The flag and the art are set together. A check of `quill` then narrows `art`, and `panel` can
  // be reached only where it exists.
  if (source.sourceId === 38002) return { quill: false, art: await readFrames(source, WEND) };
  // Any other game is refused before anything is read for it.
  if (source.sourceId !== 14003) return fail('VOSK_SEAT_HUD_SOURCE');
  // Both are needed, so a failure of either fails the whole.
  const [art, panel] = await Promise.all([readFrames(source, QUILL), prepareVoskQuillPanel(source)]);
  return { quill: true, art, panel };
}
