/*
 * Wins one feature at a table that draws six frames a second, plays on for 20 s, and holds the
 * longest win that the player noted against a limit. A show that counted frames instead of time
 * would take five times as long here as at Table's usual 30.
 */
import { expect, test, vi } from 'vitest';
import type { PymWheelView } from '../../v2/src/records/pym';
import { Player } from './player';
import { screen } from './screen';
import { Table } from './table';
import { trueTime } from './true-time';
import { useVirtualPage } from './virtual-page';
import { win } from './win';

vi.mock('../../engine/stage', async (original) => ({ ...(await original<object>()), stage: () => screen }));
useVirtualPage();

/** Six pictures a second. */
const FRAME_MS = 1000 / 6;
const PLAY_MS = 20_000;

test.each([
  { sourceId: 7001, show: 'wheel', symbolId: 103, goesOnBy: '启动财富转轮', longestMs: 12_000 },
  { sourceId: 21008, show: 'evolution', symbolId: 104, longestMs: 9000 },
])('on a slow phone the $show of $sourceId takes no longer than on others', async (play) => {
  const { sourceId, show, symbolId, goesOnBy, longestMs } = play;
  const table = await Table.open({ sourceId, seed: 1, seatNumber: 1, oneWayMs: 60, frameMs: FRAME_MS });
  table.neighbours.areIdle = true;
  const player = new Player(table);
  const { pymViewState } = await win(table, player, show, symbolId);
  // A plan with three stops allows 3 times 12 s, so 36 s. Without a view state one stage is
  // counted.
  const stages = (pymViewState as PymWheelView | undefined)?.plan.stops.length ?? 1;
  for (const end = trueTime() + PLAY_MS; trueTime() < end;) {
    await (goesOnBy ? player.pressButton(goesOnBy) : player.tap(200));
  }
  expect(player.wins.longestMs).toBeLessThan(stages * longestMs);
});
