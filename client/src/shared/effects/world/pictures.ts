/*
 * Holds the picture records for boss arrivals and tide captions. Boss pictures have a file each,
 * while the tide pictures are all cut from one atlas, so their records share a url and differ in
 * the cut. Both kinds end up in one table, from which sprites and announcements are taken.
 */
import { cutOf, type Cut, type Untrimmed } from '../../build/sprites';
import type { RecoveredSpriteFrame, SliceInsets } from '../../records/sprite';

const BOSS_UI = 'fishing/original/res/images/game/boss_ui';
const ACTORS = 'fishing/mode-actors/original/resources/game';
const TIDE_ATLAS = 'fishing/original/res/dragon_bone/game/yuchaolailin/yuchaolailin_tex.png';

/**
 * These keys are also file names, and `boss` accepts no others, so a new picture needs its id here
 * first.
 */
const BOSS_IDS = {
  hongkuang: 'a9f3c4e6-df8a-401a-ac9b-24b39e1b5684',
  bosscome: '48e4e864-7425-4b9b-b0c6-39c9e4f12721',
  bossbaozhayumove_01: '7e0392b7-6daa-49c8-94f1-f5f48b024463',
  bosshaimamove_01: '5ca2112a-fc04-478c-bbce-4f8159f0d916',
  bosszhangyumove_01: '6dc7c309-408f-4c79-9817-96a123945bfd',
  bosssjlgmove_01: '5c6bdc6e-be31-4991-bf6e-b62cecbd8976',
  mingyunyu03: '69a38f1e-1ec6-4a3a-b3b0-d1b2124ea1d0',
};

/**
 * The border matters for a picture cut into nine, such as `hongkuang`; the others keep zero
 * insets.
 */
const boss = (
  name: keyof typeof BOSS_IDS,
  folder: string,
  cut: Cut,
  untrimmed: Untrimmed,
  border: SliceInsets = [0, 0, 0, 0],
): RecoveredSpriteFrame => ({
  uuid: BOSS_IDS[name],
  name,
  url: `${folder}/${name}.png`,
  ...cutOf(cut, untrimmed),
  origin: 'exact-original-world-announcement',
  border,
});

/**
 * The cut's position is a place in the atlas, so the offset can't be worked out from it as it can
 * for a boss picture.
 */
const tide = (name: string, cut: Cut, untrimmed: Untrimmed): RecoveredSpriteFrame => ({
  uuid: `dragon-tide-${name}`,
  name,
  url: TIDE_ATLAS,
  ...cutOf(cut, untrimmed),
  origin: 'exact-original-dragonbones-tide',
});

/**
 * Six captions lie in a column 28 apart, 26 high with a gap of 2, and `yuchabeijing` sits beside
 * the lowest at 1 + 170 + 2 = 173.
 */
export const WORLD = {
  hongkuang: boss('hongkuang', BOSS_UI, [0, 0, 154, 141], [154, 141, 0, 0], [61, 61, 60, 57]),
  bosscome: boss('bosscome', BOSS_UI, [6, 10, 385, 160], [398, 182, -0.5, 1]),
  lantern: boss('bossbaozhayumove_01', `${ACTORS}/images/fish7`, [6, 11, 367, 434], [403, 445, -12, -5.5]),
  seahorse: boss('bosshaimamove_01', `${ACTORS}/images/fish8`, [53, 1, 303, 275], [370, 279, 19.5, 1]),
  octopus: boss('bosszhangyumove_01', `${ACTORS}/images/fish10`, [0, 41, 417, 291], [417, 352, 0, -10.5]),
  dragonTurtle: boss('bosssjlgmove_01', `${ACTORS}/images/fish9`, [0, 0, 394, 283], [394, 284, 0, 0.5]),
  fate: boss('mingyunyu03', `${ACTORS}/atlas`, [3, 2, 115, 122], [120, 126, 0.5, 0]),
  yuchabeijing: tide('yuchabeijing', [173, 141, 73, 27], [150, 50, 2.5, 1.5]),
  yuchaolailin: tide('yuchaolailin', [1, 141, 170, 26], [220, 50, 2, 0]),
  yingqing: tide('yingqing', [1, 85, 193, 26], [220, 50, 1.5, 0]),
  jiaoying: tide('jiaoying', [1, 57, 193, 26], [220, 50, 1.5, 0]),
  xiangqun: tide('xiangqun', [1, 29, 194, 26], [220, 50, 2, 0]),
  hudie: tide('hudie', [1, 1, 194, 26], [220, 50, 2, 0]),
  xianyu: tide('xianyu', [1, 113, 189, 26], [220, 50, 1.5, 0]),
};
