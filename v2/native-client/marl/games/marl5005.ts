/*
 * Describes game 5005, the plainest of the family: a festival is its one extra part, and its
 * station changes nothing. It has no `autoFish`, so the button for it fires at once instead of
 * opening a panel.
 */
import { popUp } from '../features/coins/amount-pop';
import { Festival } from '../room/extras/Festival';
import { CREAM } from '../room/seats/docks';
import { SETTINGS } from '../texts';
import type { MarlGame } from './MarlGame';

/** Game 5005. */
export const marl5005: MarlGame = {
  // `Festival.build` gets false here, where 5004 passes true.
  extras: async ({ room }) => ({ festival: await Festival.build(room, false) }),

  seats: {
    wallet: { left: 145, right: 1112, bottom: 20, top: 699, scale: 1 },
    bets: { left: [309, 455], right: [822, 970], y: 26, scale: 1 },
    fonts: { balance: 20, name: 23, bet: 17.6, betColor: CREAM },
  },
  station: {},

  fish: {
    scale: 1,
    // prettier-ignore
    groups: {
      three: [[67, -12], [-22, 38], [-27, -65]],
      four: [[0, 0], [58, 54], [58, -54], [-49, 54], [-49, -54]],
    },
    hasFestival: true,
  },
  freeze: { isHeard: false, word: { from: 5, to: 1 } },
  deaths: 'clip',
  coins: {
    pop: popUp,
    popMs: 870,
    // 49 passes, 50 and above don't.
    pays: (symbol) => symbol <= 49,
    hasCriticals: false,
    sprays: true,
    stack: { x: 70, y: 110, scale: 1 },
  },

  seaKeepsSafe: false,
  lockLineGap: 150,
  menuScale: 1,
  hasTierSongs: false,
  closers: SETTINGS.backOrOut,
};
