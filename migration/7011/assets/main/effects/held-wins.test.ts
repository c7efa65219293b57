/*
 * Checks on a registered seat that a hit's win leaves the visible credit once, however many shows
 * hold it, and returns with the last release.
 */
import { expect, test } from 'vitest';
import { Facade } from '../../../../shared/mvc';
import { RoomBetProxy } from '../battle/seats/RoomBetProxy';
import { SeatData } from '../battle/seats/SeatData';
import { SeatMediator, SeatProxy } from '../battle/seats/SeatProxy';
import type { SCSyncProtocolData } from '../protocol/sync';
import { holdWin, releaseWin } from './held-wins';

test('a win is kept back once, until the last show that tells of its hit is over', () => {
  const [PLAYER, WIN] = [7, 500];
  const facade = Facade.getInstance();
  for (const proxy of [new RoomBetProxy(), new SeatProxy()]) facade.registerProxy(proxy);
  facade.registerMediator(new SeatMediator());
  const seat = new SeatData(false, 0, PLAYER);
  SeatProxy.getInstance().setSeatData(0, seat);
  seat.serverCreditCent = 1000;
  // Each call makes a new object, since holds are told apart by object and not by content.
  const hit = () =>
    ({ playerId: PLAYER, spinResult: { mechanismResult: { totalWin: WIN } } }) as unknown as SCSyncProtocolData;
  const [first, second] = [hit(), hit()];
  const credits = [holdWin, holdWin, releaseWin, releaseWin, releaseWin].map((act) => {
    act(first);
    return seat.getClientCreditCent();
  });
  // 1000 - 500 stays 500 through the second hold and the first release. The second release gives
  // 1000, and one too many changes nothing.
  expect(credits).toEqual([500, 500, 500, 1000, 1000]);
  holdWin(first);
  holdWin(second);
  expect(seat.getClientCreditCent()).toBe(0);
});
