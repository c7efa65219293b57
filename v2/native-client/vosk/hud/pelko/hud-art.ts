import type { VoskPropType } from '../../../../src/vosk/props';
import type { VoskSourceArt } from '../../art';
import type { DigitFrames } from '../../../kit/controls/FrameDigits';
import { inFolder, readFrames } from '../../../kit/package/frame-places';
import type { ClipArt } from '../../../kit/picture/clip-art';
import type { FrameArt } from '../../../kit/picture/frame-art';

const GUI = 'prefab/textures/fishPelkoGui/';

const FRAMES = {
  ...inFolder(GUI, {
    playerBar: 'pic_uibtn_bg',
    scoreBox: '9show_bg',
    coin: 'pic_coin',
    cannonScore: 'cannon_score',
    // The plates under the cannons are the room's to draw.
    cannonDish: 'cannon_dish',
    cannonDishOwn: 'cannon_dish_yellow',
    auto: 'Props_auto_btn_up',
    autoDown: 'Props_auto_btn_down',
    autoActive: 'btn_auto_using',
    lock: 'Props_lock_btn_up',
    lockDown: 'Props_lock_btn_down',
    minus: 'btn_next_up',
    minusDown: 'btn_next_down',
    plus: 'btn_add_up',
    plusDown: 'btn_add_down',
    propCount: 'pic_icon_bg_1',
    propCountActive: 'pic_icon_bg_2',
    propHighlight: 'pic_times_light2',
    propCooldown: 'btnMask',
  }),
  ...inFolder('prefab/textures/fishPelkoSystemGUI/', {
    settings: 'btn_setting_up',
    settingsDown: 'btn_setting_down',
    settingsBackground: 'pic_setting_bg',
    settingsSound: 'btn_setting_mute_up',
    settingsExit: 'btn_setting_exit',
    settingsRules: 'btn_setting_gamerule_up',
    settingsClose: 'btn_collapse_up',
    settingsCloseDown: 'btn_collapse_down',
    bottomBar: 'pic_root_bg',
  }),
  ...inFolder('fishPelko_cn/', { wait: 'tx_wait' }, 'Language_cn'),
};

/** In the order of their types. */
const PROPS = ['call', 'frozen', 'crazy'] as const;

export interface PelkoPropArt {
  readonly up: FrameArt;
  readonly down: FrameArt;
  /** The prop on its way from a caught fish to its button. */
  readonly drop: FrameArt;
}

/** The light around the buttons of automatic fire and the lock. The package doesn't name it. */
const GLOW_CLIP = 'b0SQY0pvlG2LXYqZC8nGb4';

export interface VoskPelkoHudArt extends Readonly<Record<keyof typeof FRAMES, FrameArt>> {
  readonly props: readonly PelkoPropArt[];
  readonly glow: ClipArt;
  readonly balanceDigits: DigitFrames;
  readonly cannonDigits: DigitFrames;
  readonly propDigits: DigitFrames;
  readonly activePropDigits: DigitFrames;
}

export const propNumber = (index: number): VoskPropType => (index + 1) as VoskPropType;

export async function prepareVoskPelkoHud(source: VoskSourceArt): Promise<VoskPelkoHudArt> {
  const readDigits = (name: string) =>
    readFrames(
      source,
      inFolder(`${GUI}${name}_`, Object.fromEntries([...'0123456789'].map((digit) => [digit, digit]))),
    );
  const readProp = (name: string) =>
    readFrames(source, inFolder(`${GUI}Props_${name}_btn_`, { up: 'up', down: 'down', drop: 'over' }));
  const [frames, props, glow, score, signs, cannon, propDigits, activePropDigits] = await Promise.all([
    readFrames(source, FRAMES),
    Promise.all(PROPS.map(readProp)),
    source.clipUuid(GLOW_CLIP),
    readDigits('num_score'),
    readFrames(source, inFolder(`${GUI}num_score_`, { '.': 'point', ',': 'comma' })),
    readDigits('num_cannon'),
    readDigits('num_props1'),
    readDigits('num_props2'),
  ]);
  return {
    ...frames,
    props,
    glow,
    balanceDigits: { ...score, ...signs },
    cannonDigits: { ...cannon, ...signs },
    propDigits,
    activePropDigits,
  };
}
