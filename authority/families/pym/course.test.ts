import { expect, test } from 'vitest';
import { dragonPosition, DRAGON_SPEED } from '../../../v2/src/combat/dragon-geometry';
import type { FishCourse } from '../../../v2/src/records/view-fish';
import { allGames } from '../../games';
import { seededRandom } from '../../random';
import { openRoom } from '../../rooms/open-room';

test('clients find every fish of a shoal beside its path, where shots hit it', () => {
  const { rules, published } = allGames().find(({ published: { sourceId } }) => sourceId === 7003)!;
  const now = 1_000_000;
  const { fish } = openRoom({ id: 'room', rules, tier: published.tiers[0]!, random: seededRandom(1) }, now);
  const shoals = [...fish.values()].filter(({ offsetX }) => offsetX);
  expect(shoals.length).toBeGreaterThan(10);
  for (const each of shoals) {
    const { symbolId, pathId, ...row } = rules.fishRow(each, now);
    const names = { species: `dragon7003_${symbolId}`, pathKey: `dragon7003_p${pathId}` };
    expect(dragonPosition({ ...row, ...names } as FishCourse, DRAGON_SPEED, now)).toEqual(each.place);
  }
});
