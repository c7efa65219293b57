/*
 * Runs a seeded room for two minutes of its own time in steps of 50 ms and checks that no plain
 * fish moves 40 field units or more in one step. A fish that has just appeared is compared with
 * itself and counts as 0.
 */
import { expect, test } from 'vitest';
import { allGames } from '../../games';
import { seededRandom } from '../../random';
import { distance } from '../../rooms/flight';
import { openRoom, stepRoom } from '../../rooms/open-room';

test('small fish of 21008 swim beside each other without a leap', () => {
  let now = 1_000_000;
  const { rules, published } = allGames().find((game) => game.published.sourceId === 21008)!;
  const room = openRoom({ id: 'room', rules, tier: published.tiers[0]!, random: seededRandom(1) }, now);
  let longest = 0;
  for (const end = now + 120_000; now < end;) {
    const before = new Map([...room.fish.values()].map(({ id, place }) => [id, place]));
    stepRoom(room, (now += 50));
    for (const { id, place, species } of room.fish.values()) {
      if (species.kind === 'fish') longest = Math.max(longest, distance(place, before.get(id) ?? place));
    }
  }
  expect(longest).toBeLessThan(40);
});
