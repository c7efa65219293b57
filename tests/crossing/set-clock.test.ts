/*
 * Sets the player's clock back by an hour in the middle of play, through setBackBy, and checks
 * that shots still reach the seat. One test does so in the app's room of 7001 after a wheel is
 * won, the other in the page of 38002 while the finger stays down.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { PageRoom } from './PageRoom';
import { Player } from './player';
import { screen } from './screen';
import { Table } from './table';
import { trueTime } from './true-time';
import { useVirtualPage } from './virtual-page';
import { win } from './win';

vi.mock('../../engine/stage', async (original) => ({
  ...(await original<object>()),
  stage: () => screen,
  startStage: async () => screen,
}));
vi.mock('../../v2/client/hosts/whole-page', () => ({ showWhole: async () => {} }));
useVirtualPage();

const HOUR_MS = 3_600_000;
const PLAY_MS = 10_000;

let setBackBy = 0;
beforeEach(() => {
  setBackBy = 0;
  // Only the device's clock heeds the shift. trueTime counts from performance.now, so the
  // authority, the line and the loops below run on undisturbed.
  vi.spyOn(Date, 'now').mockImplementation(() => trueTime() - setBackBy);
});

test('who sets his clock back while he wins a wheel of 7001 gets it, and fires on', async () => {
  const table = await Table.open({ sourceId: 7001, seed: 3, seatNumber: 1, oneWayMs: 60 });
  table.neighbours.areIdle = true;
  const player = new Player(table);
  await win(table, player, 'wheel', 103);
  setBackBy = HOUR_MS;
  const { seat } = table;
  for (const end = trueTime() + PLAY_MS; trueTime() < end;) await player.rest();
  expect(table.view.units()).toBe(seat.purse.balance);
  const before = seat.lastSeq;
  await player.tap(PLAY_MS);
  expect(seat.lastSeq).toBeGreaterThan(before + 20);
});

test('who sets his clock back in the page of 38002 fires on', async () => {
  const page = new PageRoom(1000);
  const table = await Table.open({ sourceId: 38002, seed: 3, oneWayMs: 60, page });
  const { seat } = table;
  screen.down({ x: 640, y: 300 });
  const play = async () => {
    const before = seat.lastSeq;
    for (const end = trueTime() + PLAY_MS; trueTime() < end;) await table.frame();
    return seat.lastSeq - before;
  };
  const usual = await play();
  setBackBy = HOUR_MS;
  // If 40 shots went out in the first stretch, more than 36 must go out in the second.
  expect(await play()).toBeGreaterThan(0.9 * usual);
  // With hardly any shots in the first stretch, the comparison above would say little.
  expect(usual).toBeGreaterThan(20);
  expect([table.told, page.failures]).toEqual([[], []]);
});
