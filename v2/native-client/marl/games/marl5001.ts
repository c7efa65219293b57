/*
 * Describes game 5001 as data, with a few small functions for what numbers can't say. Its one
 * extra part is the weapons, which are built from the room and its coins. Its panel for choosing
 * fish has layouts for the selection, the candidates and the results.
 */
import { cellLayout } from '../features/auto-fish/cells';
import { popFar } from '../features/coins/amount-pop';
import { Weapons } from '../room/extras/Weapons';
import { findNode } from '../room/find-node';
import { CREAM } from '../room/seats/docks';
import { SETTINGS } from '../texts';
import type { MarlGame } from './MarlGame';

/** Game 5001. */
export const marl5001: MarlGame = {
  extras: async ({ room, coins }) => ({ weapons: await Weapons.build(room, coins) }),

  seats: {
    wallet: { left: 143, right: 1137, bottom: 20, top: 695, scale: 1 },
    bets: { left: [285, 437], right: [839, 993], y: 27, scale: 1 },
    fonts: { balance: 18, name: 18, bet: 17.6, betColor: CREAM },
  },
  station: {
    arrange({ bank, nameSlot }) {
      // Either node may be missing from the art, and is then passed over.
      for (const node of [nameSlot, findNode(bank, 'nameBgUp')]) node?.at(0, -36);
    },
  },

  fish: {
    scale: 1,
    // prettier-ignore
    groups: {
      three: [[48, 0], [-46, 50], [-39, -50]],
      four: [[0, 0], [57, 55], [57, -60], [-55, -56], [-55, 56]],
    },
  },
  freeze: { isHeard: true, word: { from: 5, to: 1 } },
  deaths: 'none',
  coins: {
    pop: popFar,
    popMs: 1100,
    flyingBurstMs: 500,
    // 50 is the last symbol that passes; the weapons, 51 to 53, don't.
    pays: (symbol) => symbol <= 50,
    hasCriticals: false,
    sprays: true,
    stack: { x: 80, y: 120, scale: 1 },
  },

  autoFish: {
    board: { width: 1240, height: 820, scale: 0.9 },
    selection: cellLayout([220, 120, 4, 42.5, 0, 275, 130, 220, 115, 0, -12, 0.85, 0.85, -4, 36, 25]),
    candidates: cellLayout([155, 115, 1, 3, 1, 160, 0, 150, 100, -0.9, -17, 0.7, 0.75, -4.9, 31, 22]),
    results: cellLayout([362, 150, 3, 15, 14, 372, 160, 365, 150, -78.2, -2, 1, 1, 67, -2.1, 20]),
    resultTexts: { x: 60, totalY: 32.6 },
    // Highest id first: fish 9 stands before fish 2.
    order: (one, other) => other.fishId - one.fishId,
  },

  seaKeepsSafe: false,
  lockLineGap: 150,
  menuScale: 1,
  hasTierSongs: false,
  closers: SETTINGS.backOrOut,
};
