/*
 * Describes game 5009, which has the most parts of its own: payouts, wheels, weapons and, if their
 * display was prepared, special modes. The scales near two thirds bring its larger art back to the
 * size of the others, as 1.5 × 2/3 = 1. Its modes are prepared before the extras and reach them
 * through `modes`.
 */
import { RARE_ICONS_5009 } from '../../../src/mirror-marl/art/auto-fish';
import { FISH_SKELETONS_5009 } from '../../../src/mirror-marl/art/fish';
import { cellLayout } from '../features/auto-fish/cells';
import { popLarge } from '../features/coins/amount-pop';
import { prepareMarl5009ModeHud } from '../features/modes/mode-hud';
import { prepareNotice } from '../room/extras/notice';
import { Payouts } from '../room/extras/Payouts';
import { SecondStage } from '../room/extras/SecondStage';
import { SpecialModes } from '../room/extras/SpecialModes';
import { Weapons } from '../room/extras/Weapons';
import { findNode } from '../room/find-node';
import { CREAM } from '../room/seats/docks';
import { seats5009 } from '../room/seats/seat-extras';
import { SETTINGS } from '../texts';
import type { MarlGame } from './MarlGame';

/** Game 5009. Its art is drawn for a screen half as large again. */
export const marl5009: MarlGame = {
  // Payouts come first because the second stage is built upon them. The weapons get a notice as
  // well, which 5001 does without, and it must be ready before they are built.
  async extras({ room, coins, buttons, modes }) {
    const payouts = await Payouts.build(room, coins);
    const weapons = await Weapons.build(room, coins, await prepareNotice(room));
    const wheels = await SecondStage.build(room, payouts);
    // The order in which the parts hear of events is that of these keys, not that in which they
    // were built: wheels come before payouts. Without `modes` the spread adds nothing, so the key
    // is absent rather than undefined.
    return { wheels, payouts, weapons, ...(modes && { modes: new SpecialModes(room, modes, buttons) }) };
  },
  prepareModes: prepareMarl5009ModeHud,

  seats: {
    wallet: { left: 143, right: 1137, bottom: 40, top: 680, scale: 0.67, isBesideCannon: true },
    bets: { left: [285, 437], right: [839, 993], y: 27, scale: 0.67 },
    fonts: { balance: 30, name: 30, bet: 17.6, betColor: CREAM },
  },
  station: {
    baseCoversGun: true,
    hasFlash: true,
    nameNode: 'name',
    turnsLevel: true,
    purse: { x: -169.5, y: -62.5, width: 339, height: 125 },
    // Moves the name and the bet within the bank. The status node is moved if the bank has one.
    arrange({ bank, nameSlot, betSlot }) {
      nameSlot.at(0, -26);
      betSlot.y = -19;
      const status = findNode(bank, 'playerStatus');
      if (status) status.y = -189;
    },
  },
  prepareSeatExtras: seats5009,

  fish: {
    scale: 0.67,
    // prettier-ignore
    groups: {
      three: [[139, 3], [-74, 123], [-80, -126]],
      four: [[0, 0], [-108, 98], [-115, -98], [110, -98], [110, 98]],
    },
    hasKings: true,
    looksLeft: true,
    turnsGroups: true,
    skeletons: FISH_SKELETONS_5009,
  },
  freeze: { isHeard: true, word: { from: 3, to: 0.67 } },
  deaths: 'fish',
  coins: {
    pop: popLarge,
    popMs: 870,
    // Leaves a gap: 50 passes, 51 to 100 don't, and from 101 on symbols pass again.
    pays: (symbol) => symbol <= 50 || symbol > 100,
    hasCriticals: true,
    sprays: false,
    stack: { x: 80, y: 140, scale: 2 / 3 },
  },

  autoFish: {
    board: { width: 1240, height: 870, scale: 1 },
    selection: cellLayout([210, 150, 5, 16.5, 5.5, 220, 160, 210, 140, 0, -25, 0.8, 0.8, -4, 28, 25]),
    candidates: cellLayout([200, 140, 1, 3, 6, 205, 0, 195, 135, 0, -25, 0.7, 0.7, -4, 28, 25]),
    results: cellLayout([365, 150, 3, 10, 18.6, 375, 160, 365, 150, -78.2, -2, 0.8, 0.8, 58, -0.9, 20]),
    resultTexts: { x: 51 },
    // What pays most comes first.
    order: (one, other) => other.rate - one.rate,
    huntsInOrder: true,
    rare: RARE_ICONS_5009,
  },

  seaKeepsSafe: true,
  lockLineGap: 170,
  menuScale: 2 / 3,
  hasTierSongs: true,
  closers: SETTINGS.backOrOut,
};
