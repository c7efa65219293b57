/*
 * Holds the values of pack 7004 in one constant, which the index of games hands out by number. It
 * alone has lock lights and locks by weapon, and it has no `title`, so its rooms get the plain
 * plate.
 */
import { LATER_MENU } from '../menu/PymOriginalMenuSource';
import { lightSlots } from '../scene/ambience/background-slots';
import type { PymGame } from './PymGame';

/** Its player picks stones, and the others see a medal. */
const STONE_TURTLE = 103;

/**
 * `menu` takes over all of `LATER_MENU` and then sets three fields anew, so a change to that
 * shared base reaches this game and 7003 together.
 */
export const pym7004: PymGame = {
  controls: {
    plus: 'Battle_UI_BetPlus_png',
    minus: 'Battle_UI_BetMinis_png',
    ownBoard: 'Battle_UI_Bet_Board02_png',
    peerBoard: 'Battle_UI_Bet_Board01_png',
    ownFont: 'Battle_UI_BetBoard02_FNT',
    peerFont: 'Battle_UI_BetBoard01_FNT',
    modeSkeleton: 'Battle_AimAuto_BTN',
    modeBox: { x: -54.5, y: -57.5, width: 110, height: 110 },
    hangsWords: true,
  },
  menu: { ...LATER_MENU, positionX: 40, onSoundID: 203, offSoundID: 204 },
  money: {
    fonts: { own: 'Battle_CreditNum01_FNT', other: 'Battle_CreditNum02_FNT' },
    spacing: 0,
    plainScores: [1, 5],
    seasonScores: [108, 109],
    othersAlpha: 0.5,
  },

  aim: { hasLockLights: true, hasLine: () => true, locksByWeapon: true, lockedOnce: 201 },
  forts: { linger: true },
  dock: { lower: 0, greysLocked: false },

  fish: {
    doublesOffsets: false,
    keepsSide: false,
    deaths: 'all',
  },
  captures: {
    coins: { jump: true, endInPurse: false, flyLow: true },
    medals: {
      symbols: [100, 101, 102, 103, 900, 901, 902, 903],
      medals: [1, 2, 5, 14],
      // Symbol 103 gets 'SF_18' for a paid shot and 'SF_05' otherwise, whether critical or not.
      // Undefined leaves the other symbols at the usual column.
      column: (symbol, { paid }) => (symbol === STONE_TURTLE ? (paid ? 'SF_18' : 'SF_05') : undefined),
      forOthers: STONE_TURTLE,
      ribbon: { picture: 'Battle_Critical_Medal_MSG_{0}X_cn_png' },
    },
    criticalMedal: { skeleton: 'Medal', scale: 0.9, font: 'Battle_WinBoard_FNT', hasPortrait: true },
    hasCriticalEffects: false,
  },

  sounds: { modeOn: 1203, modeOff: 1204, freeze: false },
  ambience: lightSlots,

  olderRooms: { grantState: false, paidCannons: true },
};
