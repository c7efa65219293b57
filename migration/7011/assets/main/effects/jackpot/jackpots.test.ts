/*
 * Checks the counting of RollingAmount, and the throttle and date format of JackpotRankProxy, with
 * a mediator that records outgoing requests.
 */
import { expect, test, vi } from 'vitest';
import { Facade, Mediator } from '../../../../../shared/mvc';
import { ProtocolEvent } from '../../protocol/events';
import { RollingAmount } from './amounts';
import { JackpotRankProxy } from './JackpotRankProxy';

test('an amount counts up to its pool in the time that it has, and falls at once when the pool is won', () => {
  const amount = new RollingAmount({ initSubValue: 1000, defaultScoreTime: 1, scoreGap: 10, timeGap: 0.1 });
  // Starts at 5000 - 1000 = 4000 with a step of 1000 * 0.1 / 1 = 100, so ten ticks reach the goal
  // and the eleventh changes nothing.
  amount.set(5000);
  expect(amount.value).toBe(4000);
  for (let i = 0; i < 10; i++) amount.tick();
  expect([amount.value, amount.tick()]).toEqual([5000, false]);
  amount.set(300);
  expect(amount.value).toBe(300);
});

test('the ranking is asked for once in five seconds, and has dates without zeros', () => {
  const requests = vi.fn();
  class Listener extends Mediator {
    static override readonly NAME = 'Listener';
    listNotificationInterests = () => [ProtocolEvent.NEW_PROTOCOL];
    handleNotification = requests;
  }
  Facade.getInstance().registerMediator(new Listener());
  const ranks = new JackpotRankProxy();
  // The call at 0 passes, 4999 is too early, and 5000 passes again: two requests.
  for (const now of [0, 4999, 5000]) ranks.getList(now);
  expect(requests).toHaveBeenCalledTimes(2);
  // Month 2 is March.
  const winner = { uid: 'Mira', hitTime: new Date(2026, 2, 7).getTime(), hitAmount: 12.5, self: false };
  ranks.onSCJackpotRankListDone({ dateSortedRanks: [winner], winnerTop3: [winner] });
  // Has no list, so the one before must survive.
  ranks.onSCJackpotRankListDone({ dateSortedRanks: undefined, winnerTop3: [] });
  expect(ranks.getJackpotRankListData()?.dateSortedRanks).toEqual([{ ...winner, hitTime: '3/7' }]);
});
