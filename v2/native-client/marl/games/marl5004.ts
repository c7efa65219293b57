/*
 * Describes game 5004 as data for the shared room. Its extras are a festival, a laser and health
 * bars, and its seats load cannons of their own. A caught fish is replaced by a clip, and the
 * panel for choosing fish has no layout for candidates.
 */
import { cellLayout } from '../features/auto-fish/cells';
import { popUp } from '../features/coins/amount-pop';
import { Festival } from '../room/extras/Festival';
import { Laser } from '../room/extras/Laser';
import { HealthBars } from '../room/sea/HealthBars';
import { cannons5004 } from '../room/seats/seat-extras';
import { SETTINGS } from '../texts';
import type { MarlGame } from './MarlGame';

/** Game 5004. */
export const marl5004: MarlGame = {
  async extras({ room }) {
    // None of the three needs another, so they are built at the same time; if one fails, `extras`
    // rejects as a whole.
    const [festival, laser, health] = await Promise.all([
      Festival.build(room, true),
      Laser.build(room),
      HealthBars.build(room),
    ]);
    // The order of these keys matters by the rule at `Extras`: it is the order in which the parts
    // hear of events.
    return { festival, laser, health };
  },

  seats: {
    wallet: { left: 141, right: 1139, bottom: 20, top: 695, scale: 1 },
    bets: { left: [276, 486], right: [785, 999], y: 30, scale: 1 },
    fonts: { balance: 25, name: 20, bet: 26, betColor: '#41d5ff' },
  },
  station: { mirrors: true, hasFlash: true, hasPlate: true },
  prepareSeatExtras: cannons5004,

  fish: {
    scale: 1,
    // prettier-ignore
    groups: {
      three: [[57, -37], [-1, 42], [-47, -43]],
      four: [[0, 0], [74, 59], [74, -59], [-41, -59], [-41, 59]],
    },
    hasFestival: true,
    turned: 25,
  },
  freeze: { isHeard: false, word: { from: 5, to: 1 } },
  deaths: 'clip',
  coins: {
    pop: popUp,
    popMs: 870,
    // Symbol 50 is already refused here, whereas 5001 lets it pass.
    pays: (symbol) => symbol <= 49,
    hasCriticals: false,
    sprays: true,
    stack: { x: 70, y: 90, scale: 1 },
  },

  autoFish: {
    board: { width: 1240, height: 720, scale: 1 },
    selection: cellLayout([240, 110, 4, 5, 4, 245, 120, 240, 110, -20, -15, 1, 1, -4, 28, 25]),
    results: cellLayout([320, 110, 3, 5, 5, 325, 120, 320, 110, -86.4, -2, 1, 1, 42, -33, 20]),
    resultTexts: { x: 35, totalY: 32 },
    // Lowest id first, the reverse of 5001.
    order: (one, other) => one.fishId - other.fishId,
  },

  seaKeepsSafe: false,
  lockLineGap: 150,
  menuScale: 1,
  hasTierSongs: false,
  closers: SETTINGS.onOrHome,
};
