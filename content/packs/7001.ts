import { picture, radial } from '../kit';
import * as hud from '../interface/battle-hud';
import { comingSoon, lobbyBoard, lobbyTitle } from '../interface/lobby';
import { cannonButton, modeButton, roomMenu } from '../interface/rigs';
import { SEA } from '../interface/theme';
import { art, type Rig } from '../rig/rig';
import { scene } from '../scenes/scene';
import { SCENES_7001 } from '../scenes/looks';
import { BONUS_SKELETONS_7001 } from './bonus-7001';
import { DIGITS, tinted } from './fonts';
import { HELP_7001 } from './help-7001';
import type { Pack } from './pack';
import { font, movie, particles, sheet, skeleton } from './piece';
import { ABYSS_SOUNDS, COMMON_SOUNDS, soundSet } from './sounds';
import { symbolPieces } from './symbols';
import { armatureRow, backgroundRows, labelRow, movieRow, scoreRow, scoreRows } from './tables';
import { bazookaWords, fishGun, FROST, frostGuns, SUPER_FROST } from './weapons-7001';

const sounds = soundSet([...COMMON_SOUNDS, ...ABYSS_SOUNDS]);
const backgrounds = SCENES_7001.map((_, i) => `Battle_BG_0${i + 1}@base`);

const signal = (): Rig => ({
  name: 'Signal',
  frameRate: 30,
  parts: [{ name: 'Bars', art: Object.fromEntries([0, 1, 2, 3].map((level) => [`${level}`, art(0, 0, 22, 18, (pen) => pen.drawImage(hud.signalBars(level), 0, 0))])) }],
  clips: { level: { frames: 4, moves: { Bars: (share) => ({ show: `${Math.round(share * 4)}` }) } } },
});

export const PACK_7001: Pack = {
  id: 7001,
  pieces: [
    ...symbolPieces(7001),
    skeleton('FishGun', fishGun),
    skeleton('Fish_GunSpecial@base', frostGuns),
    skeleton('Battle_UI', () => [roomMenu('Menu', SEA, { button: 90, item: 60, first: 92, gap: 68 })]),
    skeleton('Battle_UI_ExGun_BTN', () => [cannonButton('Extragun_01', SEA, FROST), cannonButton('Extragun_02', SEA, SUPER_FROST)]),
    skeleton('AimAutoBTN', () => [
      modeButton('AimBTN', SEA, 'lock', ['Aim_01_FNT', 'Aim_02_FNT']),
      modeButton('AutoBTN', SEA, 'auto', ['Auto_01_FNT', 'Auto_02_FNT']),
    ]),
    ...Object.entries(BONUS_SKELETONS_7001).map(([name, rigs]) => skeleton(name, rigs)),

    movie('PreloadMC_mc', () => [{ name: 'Signal', rig: signal(), labels: ['level'], frameRate: 30, room: 60, shift: [0, 0] }]),

    sheet('hud', {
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
      Battle_UI_Room01_FNT_cn_png: () => hud.roomWord('欢乐区'),
      Battle_UI_Room02_FNT_cn_png: () => hud.roomWord('富豪区'),
      Battle_UI_Room03_FNT_cn_png: () => hud.roomWord('龙宫区'),
      Battle_UI_Extragun_01_MSG_cn_png: () => hud.cannonWord('冰霜炮'),
      Battle_UI_Extragun_01_MSG_Disable_cn_png: () => hud.cannonWord('冰霜炮', true),
      Battle_UI_Extragun_02_MSG_cn_png: () => hud.cannonWord('超级冰霜炮'),
      Battle_UI_Extragun_02_MSG_Disable_cn_png: () => hud.cannonWord('超级冰霜炮', true),
      UI_PromoteBoard_Close_BTN_png: hud.closeButton,
    }),
    ...SCENES_7001.map((look, i) => sheet(`scene_${i + 1}`, { [`${backgrounds[i]}_png`]: () => scene(look) }, { whole: true })),
    sheet('help', HELP_7001, { whole: true, apart: true }),

    font('Battle_UI_Credit_Board_FNT', { ...DIGITS.gold, gap: -2 }),
    font('Battle_WinCredit_Local_FNT', DIGITS.gold),
    font('Battle_WinCredit_Other_FNT', DIGITS.silver),
    font('Battle_UI_BetBoard_Big_FNT', DIGITS.white),
    font('Battle_UI_BetBoard_Small_FNT', DIGITS.silver),
    font('Battle_UI_Room_BetRange_FNT', DIGITS.range),
    font('Battle_UI_Extragun_FNT', DIGITS.price),
    font('Battle_Symbol_200_FreeBullet_FNT', DIGITS.gold),
    font('Battle_BigWinMedal_FNT', DIGITS.banner),
    font('Battle_WinMedal_FNT', { ...DIGITS.banner, size: 60, outlineWidth: 5, gap: -5 }),
    font('Bonus_Symbol_103_CreditEnd_FNT', DIGITS.banner),
    font('Bonus_Symbol_103_WheelBoard_01_FNT', { ...DIGITS.white, characters: '0123456789.+-X' }),
    font('Bonus_Symbol_103_WheelBoard_02_FNT', tinted(['#fff6c0', '#ffb52a'], '#5a2600', 40)),
    font('Bonus_Symbol_103_Add_FNT', tinted(['#d8ffb0', '#3fc83a'], '#0a4a10', 44)),
    font('Bonus_Symbol_103_Xer_L1_FNT', tinted(['#d0f4ff', '#3a9ae8'], '#06264d')),
    font('Bonus_Symbol_103_Xer_L2_FNT', tinted(['#ffe0f4', '#e83a90'], '#4d0630')),
    font('Battle_Critical_FNT_3X', tinted(['#d0f4ff', '#3a9ae8'], '#06264d')),
    font('Battle_Critical_FNT_7X', tinted(['#fff6c0', '#f5a623'], '#5a2600')),
    font('Battle_Critical_FNT_10X', tinted(['#ffd0c0', '#e8301a'], '#4d0606')),

    particles(
      'Partical_Smoke_03',
      { maxParticles: 40, lifespan: 900, speed: 130, radialAcceleration: -40, startSize: 14, startSizeVariance: 8, endSize: 74, endSizeVariance: 20, emitAngle: 180, emitAngleVariance: 26 },
      () => picture(64, 64, (pen) => {
        pen.fillStyle = radial(pen, 32, 32, 31, ['#ffffffd0', [0.4, '#d8f8ff90'], '#a8e8ff00']);
        pen.fillRect(0, 0, 64, 64);
      }),
    ),
    ...sounds.pieces,
  ],

  placed: [
    skeleton(
      'Lobby',
      () => [
        lobbyBoard({ name: 'Lobby_Symbol_01', theme: SEA, star: ['小丑鱼', 150], size: [280, 360] }),
        lobbyBoard({ name: 'Lobby_Symbol_02', theme: SEA, star: ['大白鲨', 200], size: [280, 360] }),
        lobbyBoard({ name: 'Lobby_Symbol_03', theme: SEA, star: ['黄金鲨', 200], treasure: true, size: [280, 360] }),
      ],
      'assets/lobby',
    ),
    font('Lobby_Bet_Board_FNT', { ...DIGITS.gold, characters: '0123456789.+-/' }, 'assets/lobby'),
    sheet('campaign', { UI_PromoteBoard_Close_BTN_png: hud.closeButton }, { folder: 'assets/lobby', type: 'png' }),
    sheet(
      'lobby_cn',
      {
        Lobby_Newbie_Board_FNT_cn_png: () => lobbyTitle('欢乐区'),
        Lobby_Expert_Board_FNT_cn_png: () => lobbyTitle('富豪区'),
        Lobby_Royal_Board_FNT_cn_png: () => lobbyTitle('龙宫区'),
        Lobby_Coming_cn_png: comingSoon,
      },
      { folder: 'assets/lobby_cn', type: 'png' },
    ),
    sheet('lobby@base', { 'Lobby_BG@base_png': () => scene(SCENES_7001[2]!) }, { folder: 'assets/lobby@base', type: 'png', whole: true }),
  ],

  tables: {
    ...backgroundRows(backgrounds),
    Sound: sounds.rows,
    DragonBones: [armatureRow(602, '房间菜单', 'Battle_UI', 'Menu')],
    MovieClipData: [movieRow(901, '信号', 'PreloadMC_mc', 'Signal')],
    ParticleData: [{ id: 1, jsonName: 'Partical_Smoke_03', filterDataID: 0, scale: 1 }],
    ParticleFX: [{ id: 1, enumName: 'AbyssBreath', particleDataID: 1, emitterDuration: 900, lifeTime: 2200, scale: 1, alpha: 0.85, fadeOutTime: 700 }],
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
