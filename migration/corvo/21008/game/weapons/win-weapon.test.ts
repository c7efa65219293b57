/*
 * Checks that `winGauss` passes on a bet of 100 both when the wager names it and when it has to be
 * worked out as 300 / 3.
 */
import { expect, test, vi } from 'vitest';
import { winGauss } from './win-weapon';

test.each([
  { why: 'names it', basisPower: 100 },
  { why: 'leaves it out', basisPower: undefined },
])('a cannon keeps the bet that it was won with, also where the authority $why', ({ basisPower }) => {
  const setOtherTotalBet = vi.fn();
  const player = {
    freeCount: 0,
    openAccMedal() {},
    setExtraBetMode() {},
    fortComponent: { setType() {} },
    betGroupComponent: { setOtherTotalBet, setType() {} },
  };
  // Without a place to fly from, the weapon is armed within this call, so the results can be read
  // right after it.
  winGauss(player as never, { triggerCount: 0, power: 300, extraBetMode: 3, basisPower } as never, 30, 0);
  expect([player.freeCount, setOtherTotalBet.mock.calls]).toEqual([30, [[100]]]);
});
