/*
 * Adds rows under the names this game asks for, each pointing to a path that exists under another
 * name. In every pair the new name stands left and the shared path right. The tables for clips and
 * sounds are built once, at load, and merged with the numbered pictures when the function is
 * called.
 */
import { also, type Row } from '../bundle/rows';

/**
 * Pads to two digits, so 3 becomes 03, as the names on the left need it. The shared paths use the
 * bare number.
 */
const two = (n: number) => String(n).padStart(2, '0');
/**
 * Counts from 1 up to and including last: upTo(3) gives 1, 2, 3.
 */
const upTo = (last: number) => Array.from({ length: last }, (_, i) => i + 1);

/**
 * These two are asked for by name but their shared clips are filed by number, so Fish_Boss_swim
 * leads to Fish_22_swim.
 */
const FISH_WITH_NAMES = { RedEnvelope: 18, Boss: 22 };

/**
 * Both motions for 17 numbered fish and 2 named ones make 38 pairs.
 */
const CLIPS = ['swim', 'hurt'].flatMap((motion) => [
  ...upTo(17).map((n) => [`animation/anim/fish/Fish_${n}_${motion}`, `animation/fish/Fish_${n}_${motion}`]),
  ...Object.entries(FISH_WITH_NAMES).map(([name, number]) => [
    `animation/anim/fish/Fish_${name}_${motion}`,
    `animation/fish/Fish_${number}_${motion}`,
  ]),
]);

/**
 * Both sides are relative to the audio folder, which is put in front when the pairs are merged.
 */
const SOUNDS: Readonly<Record<string, string>> = {
  BGM_Main: 'bgm/Main1',
  BGM_Coming_01: 'bgm/FishComing1',
  Shoot: 'sound/Shoot',
  BigWin: 'sound/BigWin',
  FishComingWave: 'sound/SecretStart',
  ButtonClick: 'sound/Button',
  GoldJump: 'sound/CoinJump',
  GoldMove: 'sound/CoinFly',
  BonusFish: 'sound/RouletteTurn',
  Bomb_LV1: 'sound/Bomb',
  RedEnv: 'sound/EffectFly',
  RedEnvClick: 'sound/SecretSelect',
};

/** The names by which this game's views ask for what it shares with its sisters. */
export const wendlowNames = (rows: readonly Row[]): Row[] =>
  also(rows, {
    'texture/bg/Wendlow_bg_mainRoom_1': 'texture/bg/bg_mg_01',
    'texture/bg/Wendlow_bg_bossRoom_1': 'texture/bg/bg_mg_04',
    ...Object.fromEntries([
      ...upTo(8).map((n) => [`texture/WendlowUI/pic_fort_lv${two(n)}`, `texture/QuillvaneTowerUI/pic_fort${n}_3`]),
      ...upTo(5).map((n) => [`texture/WendlowUI/pic_bullet_${two(n)}`, `texture/QuillvaneTowerFx/pic_bullet_${n}`]),
      ...upTo(4).map((n) => [`texture/WendlowUI/pic_fishing_net_${two(n)}`, `texture/QuillvaneTowerFx/pic_net_${n}`]),
      ...CLIPS,
      ...Object.entries(SOUNDS).map(([name, shared]) => [`audio/${name}`, `audio/${shared}`]),
    ]),
    'animation/anim/coin/CoinGolden': 'animation/coin/normalWinGoldCoin',
    'animation/anim/coin/CoinNum': 'animation/coin/gold_num',
    'prefab/coin/GoldNum': 'prefab/coin/Gold_Num',
  });
