/*
 * Names the pictures of this game's controls and reads them together with the light's clip and the
 * menu's art. FRAMES is both the list to read and the source of the interface's keys, so a picture
 * added there turns up in the type by itself. The result is handed over only when all three reads
 * are done and the clip has proved to hold a turn.
 */
import { requireValue } from '../../../../src/primitives';
import type { VoskSourceArt } from '../../art';
import { inFolder, readFrames } from '../../../kit/package/frame-places';
import { turnOf } from '../parts/Spin';
import { prepareVoskBrannMenu, type VoskBrannMenuArt } from './menu';
import type { ClipArt } from '../../../kit/picture/clip-art';
import type { FrameArt } from '../../../kit/picture/frame-art';

/**
 * The first argument is a prefix for the names and may end in the middle of one, as with 'btn_'.
 * Where a third is given, it names another package to read from. The drawer looks its pressed
 * faces up as the name plus 'Down', so those pairs of keys have to stay in step.
 */
const FRAMES = {
  ...inFolder('texture/FishingBrannMainUI/30102_pic_', {
    playerPlate: 'player_bg',
    playerIcon: 'player',
    coinIcon: 'credit',
  }),
  ...inFolder('texture/FishingBrannTowerUI/', { betPlate: 'pic_infoBase' }),
  ...inFolder('texture/FishingBrannButton/btn_', {
    minus: 'minus_up',
    minusDown: 'minus_down',
    plus: 'plus_up',
    plusDown: 'plus_down',
  }),
  ...inFolder('texture/FishingBrannFishSetting/30102_', {
    drawer: 'tool_bar_bg',
    open: 'tool_bar_open_up',
    openDown: 'tool_bar_open_down',
    close: 'tool_bar_close_up',
    closeDown: 'tool_bar_close_down',
    settings: 'btn_setting_up',
    settingsDown: 'btn_setting_down',
    exchange: 'btn_creditexchange_up',
    exchangeDown: 'btn_creditexchange_down',
    auto: 'btn_auto_up',
    autoDown: 'btn_auto_down',
    autoLight: 'btn_stop_auto_light',
    lock: 'btn_lock_up',
    lockDown: 'btn_lock_down',
    lockLight: 'btn_stop_lock_light',
  }),
  ...inFolder(
    'FishingBrann_cn/30102_tx_',
    {
      settingsTitle: 'setting',
      exchangeTitle: 'creditexchange',
      autoTitle: 'auto',
      stopAutoTitle: 'stop_auto',
      lockTitle: 'lock',
      stopLockTitle: 'stop_lock',
    },
    'Brannock_Lang_cn',
  ),
  ...inFolder(
    'texture/AchievementUI/',
    { bag: 'btn_bag_1_up', bagDown: 'btn_bag_1_down', bagIcon: 'btn_bag_icon1' },
    'achievement',
  ),
  ...inFolder('texture/language/Achievement_cn/', { bagTitle: 'tx_backpack' }, 'achievement'),
};

/** The clip that turns the lights around what is switched on. The package doesn't name it. */
const LIGHT_CLIP = '47ECOKcshDf7pjPWT8eE8P';

/**
 * No picture is optional here, unlike in the backpack's art, so the controls draw them without a
 * plain shape to fall back on.
 */
export interface VoskBrannHudArt extends Readonly<Record<keyof typeof FRAMES, FrameArt>> {
  /**
   * One clip for both modes; each turns its own light by it.
   */
  readonly light: ClipArt;
  readonly menu: VoskBrannMenuArt;
}

/**
 * The reads run side by side, and if one of them fails the whole preparation fails.
 */
export async function prepareVoskBrannHud(source: VoskSourceArt): Promise<VoskBrannHudArt> {
  const [frames, light, menu] = await Promise.all([
    readFrames(source, FRAMES),
    source.clipUuid(LIGHT_CLIP),
    prepareVoskBrannMenu(source),
  ]);
  // A clip without a turn is refused here, under a name that can be searched for, rather than when
  // a mode is first switched on.
  requireValue(turnOf(light)?.length, 'VOSK_BRANN_CONTROL_LIGHT');
  return { ...frames, light, menu };
}
