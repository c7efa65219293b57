/*
 * Builds the pack part for the wheel, the boss entrances, the medals and the criticals of 7001,
 * with the table rows that lead to them. Short lists at the top drive most rows: BOSSES yields the
 * title pictures and the rows of DragonBones, ImageData and Billboard, and FROST yields those of
 * the frost hits. Data numbers are made by adding 2000 to a symbol or effect, so the two lists
 * share one range in DragonBones and mustn't hold the same number. The medals and entrances
 * themselves are written out by hand.
 */
import { SKINS } from '../../kit';
import { closeButton } from '../../interface/battle-hud';
import { bossEntrance, bossTitle } from '../../specials/boss-entrance';
import { creditBoard, creditWords, softMask } from '../../specials/credit-board';
import { bossMedal, bossWord, criticalMedal, criticalWords, portraitArt } from '../../specials/medals';
import { rollMovies, treasureShip } from '../../specials/roll-movies';
import { SOUNDS_7001 } from '../../specials/sounds';
import { upgradeIcon, wheelField } from '../../specials/wheel/field';
import { wheelLogo, wheelScene } from '../../specials/wheel/scene';
import { DIGITS, tinted } from '../fonts';
import type { Row } from '../pack';
import type { PackPart } from '../part';
import { font, sheet, skeleton } from '../piece';
import { soundSet } from '../sounds';
import { armatureRow, movieRow } from '../tables';

/**
 * Worked out once, then split: the pieces join the other pieces and the rows fill the Sound table.
 */
const sounds = soundSet(SOUNDS_7001);

/**
 * For symbol 102 the number 2102 leads to the armature Enter_102 and to the texture
 * BossMSG_102_cn. A boss added here gets its title and rows by itself, but its Enter_ armature
 * must also be added to Symbol_104_Info, under exactly that name.
 */
const BOSSES = [
  { symbol: 102, billboard: 2, name: '深渊巨兽' },
  { symbol: 104, billboard: 3, name: '招财金蟾' },
] as const;
/**
 * Effect 128 lists DragonBonesFX row 128, which points to DragonBones row 2128, and that row names
 * FRZ_Hit. The armatures are looked for in Fish_GunSpecial@base, not in a skeleton of this part.
 */
const FROST = [
  { effect: 128, armature: 'FRZ_Hit' },
  { effect: 129, armature: 'FRZ_EX_Hit' },
] as const;
/**
 * Both bosses' billboards give this one number as their sound.
 */
const BOSS_SOUND = 3146;
/**
 * Spread into the Effect rows and the DragonBonesFX rows alike, so both steps of a frost hit carry
 * the same flags.
 */
const seen = { isShowByOther: true, isAlphaByOther: true } as const;

/**
 * The row's own id is the billboard number, 2 or 3, while resID and titleSpriteID are built from
 * the symbol. Those two are equal, yet they belong to different tables: for symbol 104, 2104 is
 * the entrance in DragonBones and the title picture in ImageData.
 */
const billboard = ({ symbol, billboard: id }: (typeof BOSSES)[number]): Row => ({
  id,
  componentName: 'BossFXBillboardComponent',
  resID: 2000 + symbol,
  titleSpriteID: 2000 + symbol,
  titleSlotName: 'MSG',
  soundID: BOSS_SOUND,
});

/** The fortune wheel, the bosses' entrances and rewards, and criticals. */
export const SPECIALS_7001: PackPart = {
  pieces: [
    skeleton('Bonus_Symbol_103', () => wheelScene(creditBoard())),
    skeleton('Bonus_Symbol_103_Wheel_Board', () => [wheelField()]),
    skeleton('Bonus_Medal', () => [
      bossMedal({ name: 'Symbol_100', star: '龙珠蚌', deep: '#0f8a8a', light: '#b8ffe8' }),
      bossMedal({ name: 'Symbol_101', star: '幽灵宝船', deep: '#0f7a6a', light: '#9affd8' }),
      bossMedal({ name: 'Symbol_102', star: '深渊巨兽', deep: '#1f4fc0', light: '#8fd8ff' }),
    ]),
    skeleton('Critical_Medal', () => [
      criticalMedal('Critical_Medal', SKINS.blue),
      criticalMedal('Critical_Bonus_02', SKINS.red, [
        { name: 'Boss', at: [-124, 26], scale: 1.2, art: portraitArt('招财金蟾') },
      ]),
    ]),
    skeleton('Symbol_104_Info', () => [
      bossEntrance({ name: 'Enter_102', star: '深渊巨兽', width: 380, colour: '#2a1f8a', light: '#7fc8ff' }),
      bossEntrance({
        name: 'Enter_104',
        star: '招财金蟾',
        width: 300,
        colour: '#b3301a',
        light: '#ffd24a',
        cry: '财神驾到',
      }),
    ]),
    // Their names bring the sheet along with the room.
    sheet('specials', {
      Bonus_Symbol_103_Logo_cn_png: wheelLogo,
      Bonus_Symbol_103_UPIcon_png: upgradeIcon,
      CreditEnd_MSG_cn_png: creditWords,
      GP_Mask_png: softMask,
      UI_PromoteBoard_Close_BTN_png: closeButton,
      // The star's name is written here and again in its medal above, as are the digits of
      // Symbol_100 to Symbol_102; change both together.
      Medals_Symbol_100_cn_png: () => bossWord('龙珠蚌'),
      Medals_Symbol_101_cn_png: () => bossWord('幽灵宝船'),
      Medals_Symbol_102_cn_png: () => bossWord('深渊巨兽'),
      ...criticalWords(),
      ...Object.fromEntries(BOSSES.map(({ symbol, name }) => [`BossMSG_${symbol}_cn_png`, () => bossTitle(name)])),
    }),
    sheet(
      'treasure_ship',
      { Battle_Symbol_101_Net_png: () => treasureShip(0), Battle_Symbol_101_sails_png: () => treasureShip(1) },
      { whole: true },
    ),
    font('Bonus_Symbol_103_WheelBoard_01_FNT', { ...DIGITS.white, size: 78, outlineWidth: 6 }),
    font('Bonus_Symbol_103_WheelBoard_02_FNT', tinted(['#fff6c0', '#ffb52a'], '#5a2600', 86)),
    font('Bonus_Symbol_103_Add_FNT', tinted(['#e8ffc0', '#4fd83a'], '#0a4a10')),
    font('Bonus_Symbol_103_Xer_L1_FNT', tinted(['#d0f4ff', '#3a9ae8'], '#06264d')),
    font('Bonus_Symbol_103_Xer_L2_FNT', tinted(['#ffe0f4', '#e83a90'], '#4d0630')),
    ...sounds.pieces,
  ],
  movies: { BattleMC_mc: rollMovies },
  tables: {
    Sound: sounds.rows,
    Effect: FROST.map(({ effect: id }) => ({ id, dragonBonesFXIDArray: [id], ...seen })),
    DragonBonesFX: FROST.map(({ effect: id }) => ({ id, dragonBonesDataID: 2000 + id, scale: 1, ...seen })),
    DragonBones: [
      ...FROST.map(({ effect, armature }) => armatureRow(2000 + effect, armature, 'Fish_GunSpecial@base', armature)),
      ...BOSSES.map(({ symbol, name }) => armatureRow(2000 + symbol, name, 'Symbol_104_Info', `Enter_${symbol}`)),
    ],
    ImageData: BOSSES.map(({ symbol }) => ({
      id: 2000 + symbol,
      enumName: `BossMSG_${symbol}`,
      textureName: `BossMSG_${symbol}_cn`,
    })),
    Billboard: BOSSES.map(billboard),
    MovieClipData: [
      movieRow(1201, '金币', 'BattleMC_mc', 'Roll_Coin'),
      movieRow(1202, '元宝', 'BattleMC_mc', 'Roll_Ingot'),
      movieRow(1301, '龙珠', 'BattleMC_mc', 'Dragon_Pearl'),
      movieRow(1302, '闪电', 'BattleMC_mc', 'Dragon_Bolt'),
    ],
    // Where a rolling score rests on its way: multiples, the largest of a level last.
    RollScore: [
      { id: 1, level1: [20, 30, 40], level2: [60, 80, 100] },
      { id: 2, level1: [50, 80, 100], level2: [150, 200, 250] },
    ],
  },
};
