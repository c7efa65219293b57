/*
 * Steps a room of game 7001 with one seated player up to its first tide and through it, comparing
 * the fish in reach before and during.
 */
import { expect, test } from 'vitest';
import { openPurse } from '../../accounts/purse';
import { allGames } from '../../games';
import { seededRandom } from '../../random';
import { inReach } from '../../rooms/hits';
import { openRoom, stepRoom } from '../../rooms/open-room';
import { takeSeat } from '../../rooms/seating';

test('a tide carries along the fish that players see, and brings no others', () => {
  const { rules, published } = allGames().find((game) => game.published.sourceId === 7001)!;
  let now = 1_000_000;
  const room = openRoom({ id: 'room', rules, tier: published.tiers[0]!, random: seededRandom(1), show: 'tide' }, now);
  takeSeat(room, { userId: 'anna', displayId: '100001', nickname: 'anna' }, 'of_anna', openPurse(0));
  const fish = () => [...room.fish.values()];
  const seen = () => fish().filter((each) => inReach(room, each));
  const isRising = () => fish().some(({ rushedSince }) => rushedSince);
  let before = seen();
  // Taken ahead of each 10 ms step, `before` ends as the view from just before the tide rose.
  for (; !isRising(); stepRoom(room, (now += 10))) before = seen();
  expect(fish()).toEqual(expect.arrayContaining(before));
  // Now the check is reversed: whatever is in reach must already be in `before`.
  for (; isRising(); stepRoom(room, (now += 100))) expect(before).toEqual(expect.arrayContaining(seen()));
});
