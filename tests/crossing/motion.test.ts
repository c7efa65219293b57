import { expect, test, vi } from 'vitest';
import { festivalFish } from '../../authority/families/marl/festival';
import { watchFish } from './motion';
import { screen } from './screen';
import { Table } from './table';
import { useVirtualPage } from './virtual-page';

vi.mock('../../engine/stage', async (original) => ({ ...(await original<object>()), stage: () => screen }));
useVirtualPage();

test.each([
  { sourceId: 38001, show: 'wave', seconds: 15 },
  { sourceId: 38003, show: 'boss', seconds: 15 },
  // It ends before the tide does, whose wave hides the last fish.
  { sourceId: 7001, show: 'tide', seconds: 10 },
  { sourceId: 5004, seconds: 30 },
  // All flee when its boss comes, also those that nobody has seen yet.
  { sourceId: 21008, seconds: 50 },
  { sourceId: 7011, show: 'boss', seconds: 15 },
])('in $sourceId fish swim as fish do', async ({ seconds, ...play }) => {
  const table = await Table.open({ ...play, seed: 5, oneWayMs: 40 });
  const { played } = table;
  if (play.sourceId === 5004) festivalFish(played, played.now);
  expect(await watchFish(table, seconds * 1000)).toEqual([]);
});
