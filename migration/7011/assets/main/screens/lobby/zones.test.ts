/*
 * Checks that lists in the server's order can be read by room type.
 */
import { expect, test } from 'vitest';
import { playersOf, zonesOf } from './zones';

test('what the server lists is sorted by the type of room, and rooms that it leaves out are closed', () => {
  const offers = { iRoomType: [2, 0], iMinBet: [50, 1], iMaxBet: [900, 10], iDenom: [1, 1] };
  const [minBets, maxBets] = zonesOf(offers);
  expect([minBets[0], minBets[1], minBets[2], maxBets[2]]).toEqual([1, undefined, 50, 900]);
  // Type 2 is listed first, so the first count belongs to it.
  expect(playersOf(offers, [7, 3])[2]).toBe(7);
});
