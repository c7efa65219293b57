/*
 * Binds the table, the coins and the prizes once, and gives a function that builds the reward
 * display of one special. The display reaches layers, sounds, jobs and coins through what is
 * handed over here.
 */
import { moneyText } from '../../../../src/numeric/money';
import type { Mirror7011Special } from '../../../../src/mirror7011/records';
import { fail } from '../../../../src/primitives';
import { M7011FeatureReward } from '../../art';
import type { Coins } from '../catches/Coins';
import type { Prizes } from '../catches/Prizes';
import type { M7011Table } from '../M7011Table';

/** Makes what shows the prizes of a bonus game, stage by stage. */
export const rewardMaker =
  (table: M7011Table, coins: Coins, prizes: Prizes) =>
  (special: Mirror7011Special): M7011FeatureReward => {
    const { layers, art, sounds, job } = table;
    const self = special.ownerSeat === table.ownSeat;
    // The options are worked out first, so a seat without a fort fails before any display is made.
    return new M7011FeatureReward({
      art,
      special,
      self,
      parent: layers.effect,
      bagParent: self ? layers.reward : layers.effect,
      boards: table.boards,
      fort: table.fort(special.ownerSeat) ?? fail('M7011_SEAT_PROJECT'),
      // Wrapped so that `fling` runs on `coins`. `job`, `sounds.effect` and `prizes.animate` are
      // passed on bare.
      coin: (point, style, seconds, born, route) => coins.fling(point, style, seconds, born, route),
      format: (units) => moneyText(units),
      sound: sounds.effect,
      job,
      animate: prizes.animate,
    });
  };

export type RewardMaker = ReturnType<typeof rewardMaker>;
