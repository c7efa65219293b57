/*
 * Describes game 7004 as one `Pack`: ice-themed pieces, a lobby and the tables that refer to both
 * by name and id. The frost cannons come from the weapons part of 7001, so a change there shows in
 * both games, while the ordinary guns and their tables are this game's own. `withParts` adds the
 * symbol and gun tables as parts that hold nothing but tables, followed by the scene, specials,
 * captures and bonus.
 */
import * as hud from '../interface/battle-hud';
import { cannonButton, modeButton, roomMenu } from '../interface/rigs';
import { ICE } from '../interface/theme';
import { SCENES_7004 } from '../scenes/looks';
import { BONUS_7004 } from './parts/bonus-7004';
import { CAPTURES_7004 } from './parts/captures-7004';
import { backgrounds, lobby, seasonScore, signalMovie } from './common';
import { DIGITS } from './fonts';
import { helpPictures } from './help';
import type { Pack } from './pack';
import { withParts } from './part';
import { font, sheet, skeleton } from './piece';
import { SCENE_7004 } from './parts/scene-7004';
import { SPECIALS_7004 } from './parts/specials-7004';
import { COMMON_SOUNDS, SEASON_SOUNDS, soundSet } from './sounds';
import { symbolPieces, symbolTables } from './symbols';
import { armatureRow, labelRow, movieRow, scoreRow, scoreRows } from './tables';
import { FROST, frostGuns, SUPER_FROST } from './parts/weapons-7001';
import { battleGuns, GUN_TABLES } from './parts/weapons-7004';

/**
 * Built once and used twice, for the sound pieces and for the Sound rows, which keeps the files
 * and the table in agreement.
 */
const sounds = soundSet([...COMMON_SOUNDS, ...SEASON_SOUNDS]);
/**
 * The lobby picks from the same list by position: entries 0, 2 and 4 for the boards and entry 1
 * behind them. `SCENES_7004` must therefore hold at least five scenes, and putting a new one in
 * front would shift all four choices.
 */
const scenes = backgrounds(SCENES_7004);
/**
 * The first two values are the constants that the cannon buttons and the last list given to
 * `helpPictures` also use; the others are written out as names.
 */
const features = {
  Battle_Help_GameFeature1_png: FROST,
  Battle_Help_GameFeature2_png: SUPER_FROST,
  Battle_Help_GameFeature3_png: '金龙',
  Battle_Help_GameFeature4_png: '宝石神龟',
  Battle_Help_GameFeature5_png: '灯笼水母',
  Battle_Help_GameFeature6_png: '连珠炮蟹',
  Battle_Help_GameFeature7_png: '圣诞麋鹿',
};

/**
 * ScoreSet splits the symbols by number: 899 and below use Score 1, and 900 and above use Score
 * 108. Both show labels 101 and 102, but 108 also brings in the Season_Score armature, listed
 * under that same id in DragonBones and supplied by `seasonScore`. The three places have to agree
 * for the banner to appear with its number.
 */
const BASE: Pack = {
  id: 7004,
  pieces: [
    ...symbolPieces(7004),
    skeleton('Battle_FishGun', battleGuns),
    skeleton('Fish_GunSpecial@base', frostGuns),
    skeleton('Battle_UI', () => [roomMenu('Menu', ICE, { button: 72, item: 58, first: 80, gap: 66 })]),
    skeleton('Battle_UI_ExGun_BTN', () => [
      cannonButton('Extragun_01', ICE, FROST),
      cannonButton('Extragun_02', ICE, SUPER_FROST),
    ]),
    skeleton('Battle_AimAuto_BTN', () => [
      modeButton('AimBTN', ICE, 'lock', ['Aim_01_FNT', 'Aim_02_FNT'], 106),
      modeButton('AutoBTN', ICE, 'auto', ['Auto_01_FNT', 'Auto_02_FNT'], 106),
    ]),
    seasonScore(ICE),

    signalMovie(),

    sheet('hud', {
      // The theme is passed inside an arrow function, so listing a picture here draws nothing yet.
      Battle_UI_BetPlus_png: () => hud.betButton(ICE, '+'),
      Battle_UI_BetMinis_png: () => hud.betButton(ICE, '-'),
      Battle_UI_Bet_Board02_png: () => hud.betBoard(ICE, true),
      Battle_UI_Bet_Board01_png: () => hud.betBoard(ICE, false),
      Battle_UI_GunSeat_png: () => hud.gunSeat(ICE),
      Battle_UI_Credit_Board_png: () => hud.creditBoard(ICE),
      Battle_UI_BoardCoin_png: hud.boardCoin,
      // All four words pass the same 20. Change it in one and the word would no longer match its
      // partner when the mode is switched on or off.
      Battle_Aim_Off_cn_png: () => hud.modeWord('锁定', false, 20),
      Battle_Aim_On_cn_png: () => hud.modeWord('锁定', true, 20),
      Battle_Auto_Off_cn_png: () => hud.modeWord('自动', false, 20),
      Battle_Auto_On_cn_png: () => hud.modeWord('自动', true, 20),
      Battle_Aim_png: hud.reticle,
    }),
    ...scenes.pieces,
    sheet('help', helpPictures(7004, ICE, features, [FROST, SUPER_FROST]), { whole: true, apart: true }),

    font('Battle_UI_Credit_Board_FNT', DIGITS.wallet),
    font('Battle_CreditNum01_FNT', DIGITS.gold),
    font('Battle_CreditNum02_FNT', DIGITS.silver),
    font('Battle_UI_BetBoard02_FNT', DIGITS.white),
    font('Battle_UI_BetBoard01_FNT', DIGITS.silver),
    font('Battle_BazookaGun_FNT', DIGITS.count),
    font('Battle_Symbol_201_FNT', DIGITS.count),
    font('Battle_UI_Extragun_FNT', DIGITS.price),
    font('Bonus_Symbol_103_CreditEnd_FNT', DIGITS.banner),

    ...sounds.pieces,
  ],

  placed: lobby({
    theme: ICE,
    boards: [
      { name: 'Newbie', star: ['冰灯鱼', 130], sea: SCENES_7004[0]! },
      { name: 'Exper', star: ['独角鲸', 126], sea: SCENES_7004[2]! },
      { name: 'Royal', star: ['黄金鲸', 160], treasure: true, sea: SCENES_7004[4]! },
    ],
    size: [226, 350],
    tiers: ['欢乐厅', '富豪厅', '龙神厅'],
    // Dark enough for the white words at its upper left.
    scene: SCENES_7004[1]!,
    background: ['lobby@base', 'Lobby_BG@base_png'],
    emblem: ['金鳞夜巡', '金龙'],
  }),

  tables: {
    ...scenes.rows,
    Sound: sounds.rows,
    DragonBones: [
      armatureRow(108, '节日得分', 'Season_Score', 'Season_Score'),
      armatureRow(602, '房间菜单', 'Battle_UI', 'Menu'),
    ],
    MovieClipData: [movieRow(901, '信号', 'PreloadMC_mc', 'Signal')],
    BitmapLabelData: [
      labelRow(101, 'Battle_CreditNum01_FNT', 190, 60),
      labelRow(102, 'Battle_CreditNum02_FNT', 150, 50),
    ],
    ScoreSet: scoreRows(7004, (symbol) => [{ id: symbol >= 900 ? 108 : 1, strategy: 'General', elapsedTime: 0 }]),
    Score: [
      scoreRow({ id: 1, own: 101, other: 102 }),
      scoreRow({ id: 108, own: 101, other: 102, skeletons: [108], slot: 'FNT' }),
    ],
  },
};

/** To add to the game, put a part into a file of its own and name it here. */
export const PACK_7004 = withParts(BASE, [
  { tables: symbolTables(7004) },
  { tables: GUN_TABLES },
  ...SCENE_7004,
  SPECIALS_7004,
  ...CAPTURES_7004,
  BONUS_7004,
]);
