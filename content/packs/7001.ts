/*
 * Describes game 7001 as one `Pack`: the pieces to be made, the lobby placed beside them and the
 * table rows that refer to them. The sound set and the backgrounds are built once, and each gives
 * both its pieces and its rows, so that the two stay in step. `BASE` holds what belongs to the
 * game as a whole; `withParts` then joins it with the symbol tables, scene, specials and captures.
 * Pieces and rows meet only through names and ids written as literals, so both ends of such a link
 * must change together.
 */
import * as hud from '../interface/battle-hud';
import { cannonButton, modeButton, roomMenu } from '../interface/rigs';
import { SEA } from '../interface/theme';
import { SCENES_7001 } from '../scenes/looks';
import { CAPTURES_7001 } from './parts/captures-7001';
import { backgrounds, lobby, signalMovie, smoke } from './common';
import { DIGITS, tinted } from './fonts';
import { helpPictures } from './help';
import type { Pack } from './pack';
import { withParts } from './part';
import { font, sheet, skeleton } from './piece';
import { SCENE_7001 } from './parts/scene-7001';
import { SPECIALS_7001 } from './parts/specials-7001';
import { ABYSS_SOUNDS, COMMON_SOUNDS, soundSet } from './sounds';
import { symbolPieces, symbolTables } from './symbols';
import { armatureRow, labelRow, movieRow, scoreRow, scoreRows } from './tables';
import { bazookaWords, fishGun, FROST, frostGuns, SUPER_FROST } from './parts/weapons-7001';

/**
 * The two lists become one set, whose `pieces` go into the pack and whose `rows` fill the Sound
 * table. A sound added to either list therefore reaches both places.
 */
const sounds = soundSet([...COMMON_SOUNDS, ...ABYSS_SOUNDS]);
/**
 * The lobby reads entries 0, 1 and 2 of the same `SCENES_7001` list for its boards, and entry 2
 * again for its own scene. The `!` there is only a promise to the type checker: with fewer than
 * three scenes an entry would be `undefined` at run time.
 */
const scenes = backgrounds(SCENES_7001);
/**
 * Pairs each help picture's name with its subject. Three pictures share the wheel, so their keys
 * differ while the value repeats. The cannons use the constants from the weapons part, which keeps
 * them equal to those given to the cannon buttons.
 */
const features = {
  Battle_Help_GameFeature7_01_png: FROST,
  Battle_Help_GameFeature7_02_png: SUPER_FROST,
  Battle_Help_GameFeature1_01_7001_png: '火炮蟹',
  Battle_Help_GameFeature1_02_7001_png: '钻头蟹',
  Battle_Help_GameFeature4_01_png: '深渊巨兽',
  Battle_Help_GameFeature3_01_png: '幸运转盘',
  Battle_Help_GameFeature3_02_png: '幸运转盘',
  Battle_Help_GameFeature3_03_png: '幸运转盘',
};

/**
 * The tables form chains of ids. Score 1 points to labels 101 and 102, and these name the fonts
 * Battle_WinCredit_Local_FNT and Battle_WinCredit_Other_FNT among the pieces. In the same way room
 * 1 leads through label 111 to Battle_UI_Room_BetRange_FNT. A font renamed in `pieces` alone
 * leaves its label row pointing at nothing.
 */
const BASE: Pack = {
  id: 7001,
  pieces: [
    ...symbolPieces(7001),
    skeleton('FishGun', fishGun),
    skeleton('Fish_GunSpecial@base', frostGuns),
    skeleton('Battle_UI', () => [roomMenu('Menu', SEA, { button: 90, item: 60, first: 92, gap: 68 })]),
    skeleton('Battle_UI_ExGun_BTN', () => [
      cannonButton('Extragun_01', SEA, FROST),
      cannonButton('Extragun_02', SEA, SUPER_FROST),
    ]),
    skeleton('AimAutoBTN', () => [
      modeButton('AimBTN', SEA, 'lock', ['Aim_01_FNT', 'Aim_02_FNT']),
      modeButton('AutoBTN', SEA, 'auto', ['Auto_01_FNT', 'Auto_02_FNT']),
    ]),

    signalMovie(),

    // Room entry loads a sheet when one of its frames has a known name: all of these come along with the room title.
    sheet('hud', {
      // Entries that need a theme, a word or a flag are wrapped in arrow functions, so the `hud`
      // call waits until the picture is asked for. Those that need no arguments from here, such as
      // `hud.boardCoin`, are passed as they are.
      Battle_UI_BetPlus_png: () => hud.betButton(SEA, '+'),
      Battle_UI_BetMinis_png: () => hud.betButton(SEA, '-'),
      Battle_UI_Bet_Board02_png: () => hud.betBoard(SEA, true),
      UI_Bet_Board1_png: () => hud.betBoard(SEA, false),
      Battle_UI_GunSeat_png: () => hud.gunSeat(SEA),
      Battle_UI_Credit_Board_png: () => hud.creditBoard(SEA),
      Battle_UI_BoardCoin_png: hud.boardCoin,
      Battle_Aim_Off_cn_png: () => hud.modeWord('锁定', false),
      Battle_Aim_On_cn_png: () => hud.modeWord('锁定', true),
      Battle_Auto_Off_cn_png: () => hud.modeWord('自动', false),
      Battle_Auto_On_cn_png: () => hud.modeWord('自动', true),
      Battle_Aim_png: hud.reticle,
      BazookaBoard_cn_png: bazookaWords,
      Game_Table_BG_png: () => hud.tableBoard(SEA),
      // These three words appear again as the lobby's `tiers`, in the same order, so a room's name
      // has to be changed in both places.
      Battle_UI_Room01_FNT_cn_png: () => hud.roomWord('欢乐区'),
      Battle_UI_Room02_FNT_cn_png: () => hud.roomWord('富豪区'),
      Battle_UI_Room03_FNT_cn_png: () => hud.roomWord('龙宫区'),
      Battle_UI_Extragun_01_MSG_cn_png: () => hud.cannonWord('冰霜炮'),
      Battle_UI_Extragun_01_MSG_Disable_cn_png: () => hud.cannonWord('冰霜炮', true),
      Battle_UI_Extragun_02_MSG_cn_png: () => hud.cannonWord('超级冰霜炮'),
      Battle_UI_Extragun_02_MSG_Disable_cn_png: () => hud.cannonWord('超级冰霜炮', true),
    }),
    ...scenes.pieces,
    sheet('help', helpPictures(7001, SEA, features, [FROST, SUPER_FROST]), { whole: true, apart: true }),

    font('Battle_UI_Credit_Board_FNT', DIGITS.wallet),
    font('Battle_WinCredit_Local_FNT', DIGITS.gold),
    font('Battle_WinCredit_Other_FNT', DIGITS.silver),
    font('Battle_UI_BetBoard_Big_FNT', DIGITS.white),
    font('Battle_UI_BetBoard_Small_FNT', DIGITS.silver),
    font('Battle_UI_Room_BetRange_FNT', DIGITS.range),
    font('Battle_UI_Extragun_FNT', DIGITS.price),
    font('Battle_Symbol_200_FreeBullet_FNT', DIGITS.count),
    font('Battle_BigWinMedal_FNT', DIGITS.banner),
    font('Battle_WinMedal_FNT', { ...DIGITS.banner, size: 60, outlineWidth: 5 }),
    font('Bonus_Symbol_103_CreditEnd_FNT', DIGITS.banner),
    font('Battle_Critical_FNT_3X', tinted(['#d0f4ff', '#3a9ae8'], '#06264d')),
    font('Battle_Critical_FNT_7X', tinted(['#fff6c0', '#f5a623'], '#5a2600')),
    font('Battle_Critical_FNT_10X', tinted(['#ffd0c0', '#e8301a'], '#4d0606')),

    smoke(),
    ...sounds.pieces,
  ],

  placed: lobby({
    theme: SEA,
    boards: [
      { name: 'Lobby_Symbol_01', star: ['小丑鱼', 150], sea: SCENES_7001[0]! },
      { name: 'Lobby_Symbol_02', star: ['大白鲨', 200], sea: SCENES_7001[1]! },
      { name: 'Lobby_Symbol_03', star: ['黄金鲨', 200], treasure: true, sea: SCENES_7001[2]! },
    ],
    size: [280, 330],
    drop: 27,
    tiers: ['欢乐区', '富豪区', '龙宫区'],
    scene: SCENES_7001[2]!,
    background: ['lobby@base', 'Lobby_BG@base_png'],
  }),

  tables: {
    ...scenes.rows,
    Sound: sounds.rows,
    DragonBones: [armatureRow(602, '房间菜单', 'Battle_UI', 'Menu')],
    MovieClipData: [movieRow(901, '信号', 'PreloadMC_mc', 'Signal')],
    ParticleData: [{ id: 1, jsonName: 'Partical_Smoke_03', filterDataID: 0, scale: 1 }],
    ParticleFX: [
      {
        id: 1,
        enumName: 'AbyssBreath',
        particleDataID: 1,
        emitterDuration: 900,
        lifeTime: 2200,
        scale: 1,
        alpha: 0.85,
        fadeOutTime: 700,
      },
    ],
    BitmapLabelData: [
      labelRow(101, 'Battle_WinCredit_Local_FNT', 190, 60, -2),
      labelRow(102, 'Battle_WinCredit_Other_FNT', 150, 50, -2),
      labelRow(111, 'Battle_UI_Room_BetRange_FNT', 96, 16),
    ],
    RoomInfoConfig: [{ id: 1, bgTexture: 'Game_Table_BG', betRangeLabelResID: 111 }],
    ScoreSet: scoreRows(7001, () => [{ id: 1, strategy: 'General', elapsedTime: 0 }]),
    Score: [scoreRow({ id: 1, own: 101, other: 102 })],
  },
};

/** To add to the game, put a part into a file of its own and name it here. */
export const PACK_7001 = withParts(BASE, [
  { tables: symbolTables(7001) },
  ...SCENE_7001,
  SPECIALS_7001,
  ...CAPTURES_7001,
]);
