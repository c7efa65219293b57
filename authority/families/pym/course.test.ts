/*
 * Checks that the places the server gives its fish are those that clients compute from the rows
 * they receive, and how frozen fish and newborn bosses behave. Tables are opened from the games'
 * own rules, with a fixed seed and a fixed clock, so that a failure can be repeated.
 */
import { expect, test } from 'vitest';
import { dragonPosition, DRAGON_SPEED } from '../../../v2/src/combat/dragon-geometry';
import type { FishCourse } from '../../../v2/src/records/view-fish';
import { allGames } from '../../games';
import { seededRandom } from '../../random';
import { openRoom } from '../../rooms/open-room';
import type { Fish } from '../../rooms/room';
import { stepFish } from '../../rooms/shoals';

const now = 1_000_000;
const games = new Map(allGames().map((game) => [game.published.sourceId, game]));

const openTable = (sourceId: number, show?: string) => {
  const { rules, published } = games.get(sourceId)!;
  return openRoom({ id: 'room', rules, tier: published.tiers[0]!, random: seededRandom(1), show }, now);
};

test.each([
  { why: 'a shoal beside its path', show: undefined, isMeant: ({ offsetX }: Fish) => Boolean(offsetX) },
  { why: 'a ring around its middle', show: 'ring', isMeant: ({ ring }: Fish) => ring !== undefined },
])('clients find every fish of $why, where shots hit it', ({ show, isMeant }) => {
  const { rules, fish } = openTable(7003, show);
  const meant = [...fish.values()].filter(isMeant);
  // Without enough matching fish the loop below would check little or nothing and still pass.
  expect(meant.length).toBeGreaterThan(7);
  for (const each of meant) {
    // The row carries bare ids, while dragonPosition looks up species and paths by key, so the
    // keys are built in the form that the server's course uses.
    const { symbolId, pathId, ...row } = rules.fishRow(each, now);
    const names = { species: `dragon7003_${symbolId}`, pathKey: `dragon7003_p${pathId}` };
    expect(dragonPosition({ ...row, ...names } as FishCourse, DRAGON_SPEED, now)).toEqual(each.place);
  }
  // Fish stacked on one spot would make the set smaller than the list.
  expect(new Set(meant.map(({ place }) => `${place.x}:${place.y}`)).size).toBe(meant.length);
});

test.each([
  { sourceId: 7001, kept: 0 },
  { sourceId: 7004, kept: 0.3 },
])('a frozen fish of $sourceId keeps $kept of its speed', ({ sourceId, kept }) => {
  const { rules, fish } = openTable(sourceId);
  const swimmer = [...fish.values()].find(({ species }) => species.kind === 'fish')!;
  const frozen = { ...swimmer, freezeSpans: [[now, now + 1000]] as [number, number][] };
  const thawed = rules.placeOf(frozen, now + 1000);
  // At 0.3 of its speed, a fish frozen for 1000 ms gets as far as a free one does in 300 ms. At 0
  // it stays where it was when the frost began.
  const free = rules.placeOf(swimmer, now + kept * 1000);
  expect([thawed.x, thawed.y]).toEqual([expect.closeTo(free.x), expect.closeTo(free.y)]);
});

test('a boss is told of as he is born, so that clients announce him', () => {
  const room = openTable(7001, 'boss');
  room.fish.clear();
  // Makes the next shoal due at this very step, so that its birth can be compared with the clock.
  room.nextShoalAt = now;
  stepFish(room, now);
  expect([...room.fish.values()]).toMatchObject([{ bornAt: now, species: { kind: 'boss' } }]);
});
