/*
 * Holds the values of pack 7001 in one constant, which the index of games hands out by number.
 * Most entries are plain data that the drawing code reads; the few functions written here answer
 * from their arguments alone, so they can be asked at any time and in any order. Of the three
 * games, this one alone brings a `bottomHud` and a `selection`.
 */
import { SELECTION_7001 } from '../art/selection-7001';
import { PLACE_BONES, menuButtons } from '../menu/PymOriginalMenuSource';
import { pym7001BottomHudLayout, pym7001MoneyPose } from '../Pym7001BottomHudLayout';
import type { PymGame } from './PymGame';

const WHEEL = 103;

export const pym7001: PymGame = {
  controls: {
    plus: 'Battle_UI_BetPlus_png',
    minus: 'Battle_UI_BetMinis_png',
    ownBoard: 'Battle_UI_Bet_Board02_png',
    peerBoard: 'UI_Bet_Board1_png',
    ownFont: 'Battle_UI_BetBoard_Big_FNT',
    peerFont: 'Battle_UI_BetBoard_Small_FNT',
    modeSkeleton: 'AimAutoBTN',
    modeBox: { x: -42, y: -42, width: 84, height: 84 },
    hangsWords: true,
  },
  menu: {
    positionX: 50,
    positionY: 270,
    areaWidth: 90,
    areaHeight: 90,
    // It has no other picture of a closed menu than the end of its closing.
    idleAnimationName: 'Off',
    idlesAtEnd: true,
    onSoundID: 201,
    offSoundID: 202,
    buttons: menuButtons(60),
    bones: PLACE_BONES,
    itemsCloseSilently: true,
    hidesInAttack: true,
  },
  bottomHud: {
    // The layout takes the viewport as its fourth argument. Handing over the function itself, as
    // for the wallet, would put the viewport in third place.
    modes: (safe, cannon, viewport) => pym7001BottomHudLayout(safe, cannon, undefined, viewport),
    wallet: pym7001MoneyPose,
  },
  title: { board: 'Game_Table_BG', hangs: true, signal: { x: -50, y: 18 } },
  money: {
    fonts: { own: 'Battle_WinCredit_Local_FNT', other: 'Battle_WinCredit_Other_FNT' },
    spacing: -2,
    plainScores: [1],
    seasonScores: [],
    othersAlpha: 0.5,
  },

  aim: {
    ground: { movie: 2, touch: 'AA', hold: 'BB', holdAfter: 1 / 30, marksAuto: true },
    hasLockLights: false,
    // Weapon type 3 still has a line, type 4 has none.
    hasLine: (type) => type <= 3,
    locksByWeapon: false,
    lockedOnce: 202,
  },
  forts: { linger: false },
  dock: { lower: 0, greysLocked: true },

  fish: {
    doublesOffsets: true,
    keepsSide: true,
    weapons: { fade: false, growing: 201 },
    deaths: 'none',
  },
  captures: {
    coins: { jump: false, endInPurse: false, flyLow: false },
    medals: {
      symbols: [100, 101, 102, 103, 104],
      medals: [2, 3, 4, 6],
      // A plain catch of symbol 103 gives 'SF_14'. A critical one gives undefined, and so the
      // usual column, like the other symbols.
      column: (symbol, { critical }) => (symbol === WHEEL && !critical ? 'SF_14' : undefined),
      x: 290,
      ribbon: { picture: 'Battle_Critical_Medal_MSG_{0}X_cn_png' },
    },
    criticalMedal: {
      skeleton: 'Critical_Medal',
      scale: 0.8,
      font: 'Battle_WinMedal_FNT',
      hasPortrait: false,
      sound: 1504,
    },
    hasCriticalEffects: true,
  },

  sounds: { modeOn: 201, modeOff: 202, boss: 104, freeze: true },

  selection: SELECTION_7001,
  olderRooms: { grantState: true, paidCannons: true },
};
