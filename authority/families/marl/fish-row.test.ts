/*
 * Checks that the radius published for a fish goes well beyond the one that the rules use for
 * hits.
 */
import { expect, test } from 'vitest';
import { seededRandom } from '../../random';
import { openRoom, stepRoom } from '../../rooms/open-room';
import { allGames } from '../../games';
import { fishRow } from './fish-row';
import { SEA_SCALE } from './sea';

/** Its arms reach far beyond the body that shots have to hit. */
const OCTOPUS = 13;

test('a player may touch a fish as far as it is seen, though shots have to come nearer', () => {
  let now = 1_000_000;
  const { rules, published } = allGames().find((game) => game.published.sourceId === 5009)!;
  const room = openRoom({ id: 'room', rules, tier: published.tiers[0]!, random: seededRandom(1) }, now);
  // Steps the room by 50 ms until a fish appears. Which one doesn't matter, because its species is
  // replaced below.
  while (room.fish.size === 0) stepRoom(room, (now += 50));
  const [fish] = room.fish.values();
  const species = rules.species.find(({ symbolId }) => symbolId === OCTOPUS)!;
  const { radius } = fishRow(5009, { ...fish!, species });
  // The rules' radius is divided by the scale to compare both in the same units: 20 at a scale of
  // 0.5 becomes 40, and the row would have to exceed 60.
  expect(radius).toBeGreaterThan((1.5 * species.radius) / SEA_SCALE);
});
