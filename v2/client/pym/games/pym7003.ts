/*
 * Holds the values of pack 7003 in one constant, which the index of games hands out by number. It
 * shares the base of its menu with 7004 and the places of the menu's bones with 7001. Its
 * functions keep no state and answer from their arguments alone.
 */
import { LATER_MENU, PLACE_BONES } from '../menu/PymOriginalMenuSource';
import { bubbleSlots } from '../scene/ambience/background-slots';
import type { PymGame } from './PymGame';

/**
 * For this symbol a paid shot decides the medal: 'SF_15' for a plain catch, 'none' for a critical.
 * Without a paid shot the answer is undefined, which means the usual column.
 */
const FAIRY_SHIP = 101;

/**
 * In `menu` the spread of `LATER_MENU` has to come first, since later fields win: behind them it
 * could overwrite values such as the `positionX` of 35.
 */
export const pym7003: PymGame = {
  controls: {
    plus: 'Battle_UI_BetPlus_01_png',
    minus: 'Battle_UI_BetMinis_01_png',
    pressed: { plus: 'Battle_UI_BetPlus_02_png', minus: 'Battle_UI_BetMinis_02_png' },
    ownBoard: 'Battle_UI_Bet_Board02_png',
    peerBoard: 'Battle_UI_Bet_Board01_png',
    ownFont: 'Battle_UI_BetBoard_02_FNT',
    peerFont: 'Battle_UI_BetBoard_01_FNT',
    modeSkeleton: 'Battle_AimAuto_BTN',
    hangsWords: false,
    seatCorner: { x: -68, y: -122 },
  },
  menu: { ...LATER_MENU, positionX: 35, onSoundID: 201, offSoundID: 202, bones: PLACE_BONES },
  title: { board: 'Battle_UI_RoomFrame', hangs: false, signal: { x: -65, y: -5 } },
  money: {
    fonts: { own: 'Battle_Credit_01_FNT', other: 'Battle_Credit_02_FNT', shots: 'Battle_BazookaGun_FNT' },
    spacing: 0,
    plainScores: [1],
    seasonScores: [108, 109],
    othersAlpha: 0.6,
  },

  aim: {
    ground: { movie: 1, touch: 'Touch', hold: 'TouchLock', holdAfter: 14 / 30, marksAuto: false },
    hasLockLights: false,
    // Locking works without a line here, whatever the weapon.
    hasLine: () => false,
    locksByWeapon: false,
    lockedOnce: 201,
  },
  forts: { linger: true },
  // It offers one cannon more than the others. The first would lie over the money of the player at the upper right.
  dock: { lower: 36, greysLocked: false },

  fish: {
    doublesOffsets: false,
    keepsSide: false,
    weapons: { fade: true },
    deaths: 'fading',
  },
  captures: {
    coins: { jump: true, endInPurse: true, flyLow: false },
    medals: {
      symbols: [100, 101, 900, 901, 902],
      medals: [2],
      // The spray of coins from a critical ship has a medal of its own.
      column: (symbol, { paid, critical }) =>
        symbol === FAIRY_SHIP && paid ? (critical ? 'none' : 'SF_15') : undefined,
      othersSize: 0.7,
      ribbon: { picture: 'Battle_Medal_{0}X_MSG_cn', slot: 'MSG' },
    },
    hasCriticalEffects: false,
  },

  sounds: {
    modeOn: 1203,
    modeOff: 1204,
    boss: 101,
    freeze: false,
    calls: { messages: ['MN_043', 'MN_045', 'MN_046', 'MN_047', 'MN_048'], silentWithBonus: [108, 300] },
  },
  ambience: bubbleSlots,

  olderRooms: { grantState: false, paidCannons: false },
};
