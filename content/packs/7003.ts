/*
 * Describes game 7003 as one `Pack`, with festive-themed pieces, a lobby of three boards and the
 * tables that tie them together. Sounds and backgrounds each come from one call that gives both
 * pieces and rows. `scorePlan` chooses for each symbol which Score row shows its win, and the ids
 * it returns must exist in the Score table of `BASE`. `withParts` finally joins `BASE` with the
 * symbol tables and the game's scene, captures, times, chains, pot and bonus parts.
 */
import * as hud from '../interface/battle-hud';
import { cannonButton, modeButton, roomMenu } from '../interface/rigs';
import { fullPot } from '../pot/jar';
import { FESTIVE } from '../interface/theme';
import { SCENES_7003 } from '../scenes/looks';
import { BONUS_7003 } from './parts/bonus-7003';
import { CAPTURES_7003 } from './parts/captures-7003';
import { CHAINS_7003 } from './parts/chains-7003';
import { backgrounds, lobby, seasonScore, signalMovie } from './common';
import { DIGITS } from './fonts';
import { helpPictures } from './help';
import type { Pack } from './pack';
import { withParts } from './part';
import { font, sheet, skeleton } from './piece';
import { POT_7003 } from './parts/pot-7003';
import { SCENE_7003 } from './parts/scene-7003';
import { COMMON_SOUNDS, FESTIVE_SOUNDS, SEASON_SOUNDS, soundSet } from './sounds';
import { symbolPieces, symbolTables } from './symbols';
import { armatureRow, labelRow, movieRow, scoreRow, scoreRows } from './tables';
import { TIMES_7003 } from './parts/times-7003';
import { battleGuns, DRAGON, FIREWORK, paidGuns, TIGER } from './parts/weapons-7003';

/**
 * Three lists make up this game's set; the same result supplies the sound pieces and the Sound
 * rows, so neither can hold a sound the other was not built from.
 */
const sounds = soundSet([...COMMON_SOUNDS, ...FESTIVE_SOUNDS, ...SEASON_SOUNDS]);
/**
 * The lobby boards take their seas from this list out of order: Newbie uses entry 1, Exper entry 2
 * and Royal entry 0, which is also the lobby's own scene. Reordering `SCENES_7003` therefore
 * changes the lobby as well.
 */
const scenes = backgrounds(SCENES_7003);
/**
 * Goes to `helpPictures` as the game's cannons. The cannon buttons and the first three features
 * name the same constants one by one, so a fourth cannon would have to be added there too.
 */
const paid = [FIREWORK, TIGER, DRAGON];
/**
 * Most values are names, but the eighth is `fullPot` itself, handed over without being called, so
 * `helpPictures` has to accept both kinds.
 */
const features = {
  Battle_Help_GameFeature1_png: FIREWORK,
  Battle_Help_GameFeature2_png: TIGER,
  Battle_Help_GameFeature3_png: DRAGON,
  Battle_Help_GameFeature4_png: '聚宝盆',
  Battle_Help_GameFeature5_png: '幸运轮盘',
  Battle_Help_GameFeature6_png: '火炮蟹',
  Battle_Help_GameFeature7_png: '鞭炮鱼',
  Battle_Help_GameFeature8_png: fullPot,
  Battle_Help_GameFeature9_png: '年兽',
};

/** A grant of free shots shows their number; a season's guest brings a banner. */
const scorePlan = (symbol: number, code: string) => {
  // This test comes first, so the code decides whatever the symbol's number is. Score 2 uses label
  // 103 for both `own` and `other`, which leads to Battle_BazookaGun_FNT, so the number looks the
  // same whoever won it.
  if (code === 'MN_045') return { id: 2, strategy: 'Bullet' };
  // The border is inclusive: symbol 899 gets Score 1, the plain number, while 900 gets Score 108.
  // That row adds armature 108, Season_Score, and puts the number into its `FNT` slot.
  return { id: symbol >= 900 ? 108 : 1, strategy: 'General' };
};

/**
 * Where a font needs another size, the shared `DIGITS` style is spread into a new object first, so
 * setting `size` to 58 or 52 leaves the style unchanged for its other users. Label ids 101 to 103
 * link these fonts to the Score rows.
 */
const BASE: Pack = {
  id: 7003,
  pieces: [
    ...symbolPieces(7003),
    skeleton('Battle_FishGun', battleGuns),
    skeleton('Fish_GunSpecial@base', paidGuns),
    skeleton('Battle_UI', () => [roomMenu('Menu', FESTIVE, { button: 72, item: 58, first: 80, gap: 66 })]),
    skeleton('Battle_UI_ExGun_BTN', () => [
      cannonButton('Extragun_Firework', FESTIVE, FIREWORK),
      cannonButton('Extragun_Tiger', FESTIVE, TIGER),
      cannonButton('Extragun_Dragon', FESTIVE, DRAGON),
    ]),
    skeleton('Battle_AimAuto_BTN', () => [
      modeButton('AimBTN', FESTIVE, 'lock', []),
      modeButton('AutoBTN', FESTIVE, 'auto', []),
    ]),
    seasonScore(FESTIVE),

    signalMovie(),

    sheet('hud', {
      Battle_UI_BetPlus_01_png: () => hud.betButton(FESTIVE, '+'),
      // Differs from the 01 picture only in the third argument; the minus pair below follows the
      // same pattern, so both buttons change their look alike.
      Battle_UI_BetPlus_02_png: () => hud.betButton(FESTIVE, '+', true),
      Battle_UI_BetMinis_01_png: () => hud.betButton(FESTIVE, '-'),
      Battle_UI_BetMinis_02_png: () => hud.betButton(FESTIVE, '-', true),
      Battle_UI_Bet_Board02_png: () => hud.betBoard(FESTIVE, true),
      Battle_UI_Bet_Board01_png: () => hud.betBoard(FESTIVE, false),
      // The client stands this picture's corner at a fixed place, whatever its size.
      Battle_UI_GunSeat_png: () => hud.gunSeat(FESTIVE, 136, 157),
      Battle_UI_Credit_Board_png: () => hud.creditBoard(FESTIVE),
      Battle_UI_BoardCoin_png: hud.boardCoin,
      Battle_Aim_Off_cn_png: () => hud.modeWord('锁定', false),
      Battle_Aim_On_cn_png: () => hud.modeWord('锁定', true),
      Battle_Auto_Off_cn_png: () => hud.modeWord('自动', false),
      Battle_Auto_On_cn_png: () => hud.modeWord('自动', true),
      Battle_Aim_png: hud.reticle,
      Battle_UI_RoomFrame_png: () => hud.roomFrame(FESTIVE),
      // The same three words stand in the lobby's `tiers`; keep the two lists equal, or a room is
      // called one thing in the lobby and another in the game.
      Battle_UI_Room01_FNT_cn_png: () => hud.roomWord('欢乐厅'),
      Battle_UI_Room02_FNT_cn_png: () => hud.roomWord('富豪厅'),
      Battle_UI_Room03_FNT_cn_png: () => hud.roomWord('仙宫厅'),
    }),
    ...scenes.pieces,
    sheet('help', helpPictures(7003, FESTIVE, features, paid), { whole: true, apart: true }),

    font('Battle_UI_Credit_Board_FNT', DIGITS.wallet),
    font('Battle_Credit_01_FNT', { ...DIGITS.gold, size: 58 }),
    font('Battle_Credit_02_FNT', { ...DIGITS.silver, size: 52 }),
    font('Battle_UI_BetBoard_02_FNT', DIGITS.white),
    font('Battle_UI_BetBoard_01_FNT', DIGITS.silver),
    font('Battle_BazookaGun_FNT', DIGITS.count),
    font('Battle_UI_Extragun_FNT', DIGITS.price),
    font('Bonus_Symbol_103_CreditEnd_FNT', DIGITS.banner),

    ...sounds.pieces,
  ],

  placed: lobby({
    theme: FESTIVE,
    boards: [
      { name: 'Newbie', star: ['金鱼', 150], sea: SCENES_7003[1]! },
      { name: 'Exper', star: ['锦鲤', 190], sea: SCENES_7003[2]! },
      { name: 'Royal', star: ['金龙鱼', 200], treasure: true, sea: SCENES_7003[0]! },
    ],
    size: [276, 320],
    drop: 6,
    tiers: ['欢乐厅', '富豪厅', '仙宫厅'],
    scene: SCENES_7003[0]!,
    background: ['preload@base', 'Loading_BG@base_png'],
  }),

  tables: {
    ...scenes.rows,
    Sound: sounds.rows,
    DragonBones: [
      armatureRow(108, '节日得分', 'Season_Score', 'Season_Score'),
      armatureRow(602, '房间菜单', 'Battle_UI', 'Menu'),
    ],
    // The client's place for it lies above the board's corner.
    MovieClipData: [movieRow(901, '信号', 'PreloadMC_mc', 'Signal', { offsetX: -4, offsetY: -14 })],
    BitmapLabelData: [
      labelRow(101, 'Battle_Credit_01_FNT', 190, 50),
      labelRow(102, 'Battle_Credit_02_FNT', 150, 42),
      labelRow(103, 'Battle_BazookaGun_FNT', 120, 50),
    ],
    ScoreSet: scoreRows(7003, (symbol, code) => [{ ...scorePlan(symbol, code), elapsedTime: 0 }]),
    Score: [
      scoreRow({ id: 1, own: 101, other: 102 }),
      scoreRow({ id: 2, own: 103, other: 103 }),
      scoreRow({ id: 108, own: 101, other: 102, skeletons: [108], slot: 'FNT' }),
    ],
  },
};

/** To add to the game, put a part into a file of its own and name it here. */
export const PACK_7003 = withParts(BASE, [
  { tables: symbolTables(7003) },
  ...SCENE_7003,
  ...CAPTURES_7003,
  TIMES_7003,
  CHAINS_7003,
  POT_7003,
  BONUS_7003,
]);
