/*
 * Loads the pictures and clips of the panel and turns the two menu clips into plain tracks.
 * `prepareVoskQuillPanel` reads everything side by side, then `settingTrack` picks out of each
 * clip the curves that the side menu samples. A clip that lacks one of them fails here, while
 * loading, and not later in a frame.
 */
import { fail } from '../../../../src/primitives';
import type { VoskChannel, VoskCurveKey } from '../../../../src/packages';
import type { VoskSourceArt } from '../../art';
import { inFolder, readFrames } from '../../../kit/package/frame-places';
import { channelOf, type ClipArt } from '../../../kit/picture/clip-art';
import type { FrameArt } from '../../../kit/picture/frame-art';

/**
 * The keys become those of the finished art. `rules`, `history`, `settings` and `exit` must stay
 * equal to the menu's action names, since the side menu looks its pictures up by action.
 */
const FRAMES = {
  ...inFolder(
    'texture/publicUI/OrskLobbyUI/',
    { arrow: 'btn_arrow', rules: 'btn_help', history: 'btn_history', settings: 'btn_voice', exit: 'btn_exit' },
    'common',
  ),
  ...inFolder(
    'texture/gameUI/FishingBtn/',
    {
      speed: 'btn_speedUp_up',
      speedDown: 'btn_speedUp_down',
      speedDisabled: 'btn_speedUp_no',
      glow: 'btn_stop_lock_light',
    },
    'common',
  ),
  ...inFolder('texture/publicUI/BottomBar/', { info: 'bg_settingBg' }, 'common'),
};

/** How the side menu and its arrow move. */
export interface VoskSettingTrack {
  /** Seconds. */
  readonly duration: number;
  /** Of the menu, from the middle of the stage. */
  readonly position: readonly VoskCurveKey[];
  /** Where the arrow stands in the menu. */
  readonly arrowX: number;
  /** Turns the arrow round. */
  readonly scale: readonly VoskCurveKey[];
}

export interface VoskQuillPanelArt extends Readonly<Record<keyof typeof FRAMES, FrameArt>> {
  readonly open: VoskSettingTrack;
  readonly close: VoskSettingTrack;
  readonly glowClip: ClipArt;
}

export function settingTrack({ channels, duration }: ClipArt): VoskSettingTrack {
  // The empty path is the menu itself, `Arrow` the node inside it.
  const acrossOf = (path: string, property: VoskChannel['property']) => {
    // An empty list fails just like a missing channel, so the first key can be read below without
    // a check.
    const keys = channelOf(channels?.get(path), property)?.keys;
    return keys?.length ? keys : fail('VOSK_QUILL_SETTING_TRACK');
  };
  const position = acrossOf('', 'position');
  // Only the first key of the arrow's position is used: within one track the arrow keeps its place
  // in the menu, and only its scale changes.
  return { duration, position, arrowX: acrossOf('Arrow', 'position')[0]!.value, scale: acrossOf('Arrow', 'scale') };
}

export async function prepareVoskQuillPanel(source: VoskSourceArt): Promise<VoskQuillPanelArt> {
  // If one of these fails, the whole panel fails.
  const [frames, open, close, glowClip] = await Promise.all([
    readFrames(source, FRAMES),
    source.clip('animation/fishSetting/fishSettingOpen'),
    source.clip('animation/fishSetting/fishSettingClose'),
    source.clip('animation/light'),
  ]);
  return { ...frames, open: settingTrack(open), close: settingTrack(close), glowClip };
}
