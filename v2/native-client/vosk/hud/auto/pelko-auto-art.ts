import type { VoskSourceArt } from '../../art';
import type { DigitFrames } from '../../../kit/controls/FrameDigits';
import { inFolder, readFrames } from '../../../kit/package/frame-places';
import type { Insets } from '../../../kit/controls/pictures';
import { FISH_SLOTS } from './pelko-fish';
import type { FrameArt } from '../../../kit/picture/frame-art';

const FOLDER = 'prefab/textures/fishPelkoPopup/';

const POPUP = inFolder(FOLDER, {
  board: 'bg_backpack',
  propBoard: 'bg_AutoUse',
  card: 'icon_empty',
  cardOver: 'icon_over',
  cardChosen: 'icon_selet',
  tick: 'btn_selet_hook',
  exitUp: 'btn_exit_up',
  exitDown: 'btn_exit_down',
  startUp: 'btn_start_up',
  startDown: 'btn_start_down',
  call: 'icon_call',
  frozen: 'icon_frozen',
  crazy: 'icon_crazy',
});

const WORDS = inFolder(
  'fishPelko_cn/tx_',
  {
    title: 'AutoShot',
    propTitle: 'AutoUse',
    clear: 'clear',
    all: 'select_all',
    enter: 'enter',
    low: 'low_odd_fish_off',
    lowOn: 'low_odd_fish_on',
    mid: 'mid_odd_fish_off',
    midOn: 'mid_odd_fish_on',
    high: 'high_odd_fish_off',
    highOn: 'high_odd_fish_on',
    boss: 'boss_fish_off',
    bossOn: 'boss_fish_on',
  },
  'Language_cn',
);

const PICTURES = { ...POPUP, ...WORDS };

/** Borders that keep their width. */
export const BORDERS = {
  board: [40, 98, 40, 34],
  propBoard: [24, 89, 24, 18],
  card: [40, 40, 40, 40],
  button: [80, 46, 80, 36],
} satisfies Record<string, Insets>;

export interface VoskPelkoAutoArt extends Readonly<Record<keyof typeof PICTURES, FrameArt>> {
  /** By the fish's place in the grid. */
  readonly fish: readonly FrameArt[];
  readonly digits: DigitFrames;
}

export async function prepareVoskPelkoAutoSettings(source: VoskSourceArt): Promise<VoskPelkoAutoArt> {
  const characters = Object.fromEntries([...'0123456789~x'].map((character) => [character, character]));
  const [pictures, digits, ...fish] = await Promise.all([
    readFrames(source, PICTURES),
    readFrames(source, inFolder(`${FOLDER}num_auto_`, characters)),
    ...FISH_SLOTS.map(({ icon }) => source.frame(`${FOLDER}gui_fish_${String(icon).padStart(2, '0')}`)),
  ]);
  return { ...pictures, digits, fish };
}
