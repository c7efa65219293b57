/*
 * Drives the app's room of 7003 through the test's one-finger screen. It picks another cannon,
 * presses the '自动开炮' button and then the open sea, and notes the seat's last shot number after
 * each press.
 */
import { expect, test, vi } from 'vitest';
import { appScreen } from '../../v2/native-client/page/app-screen';
import { Player } from './player';
import { screen } from './screen';
import { Table } from './table';
import { useVirtualPage } from './virtual-page';

vi.mock('../../engine/stage', async (original) => ({ ...(await original<object>()), stage: () => screen }));
useVirtualPage();

test('in the app a press on a button that is switched off fires no shot', async () => {
  const table = await Table.open({ sourceId: 7003, seed: 3, oneWayMs: 60 });
  const player = new Player(table);
  const automatic = appScreen().buttons.find(({ caption }) => caption === '自动开炮')!;
  await player.pressButton('白虎炮按鈕，每炮 0.6 金币');
  // The cannon turns into another one.
  await player.rest();
  const shots: number[] = [];
  for (const at of [automatic, { x: 640, y: 300 }]) {
    screen.down(at);
    await table.frame();
    screen.up(at);
    await player.rest();
    shots.push(table.seat.lastSeq);
  }
  // The button leaves the number at 0. The press on the sea brings it to 1, which shows that the
  // table does take presses.
  expect(shots).toEqual([0, 1]);
});
