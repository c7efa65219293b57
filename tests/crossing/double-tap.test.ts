/*
 * Drives the menu of a simulated table through taps on the fake screen. The first test taps twice
 * beside an open menu and reads from the seat's lastSeq whether a shot went out. The second puts a
 * DoubleTap before the screen and drops the presses it counts as second.
 */
import { expect, test, vi } from 'vitest';
import { DoubleTap } from '../../engine/DoubleTap';
import { touched } from '../../engine/hit-test';
import { appScreen } from '../../v2/native-client/page/app-screen';
import { Player } from './player';
import { screen } from './screen';
import { Table } from './table';
import { useVirtualPage } from './virtual-page';

vi.mock('../../engine/stage', async (original) => ({ ...(await original<object>()), stage: () => screen }));
useVirtualPage();

test('a double tap beside the open menu of 7001 closes it, and fires no shot; a quick tap elsewhere does', async () => {
  const table = await Table.open({ sourceId: 7001, seed: 3, oneWayMs: 60 });
  const player = new Player(table);
  const beside = { x: 640, y: 300 };
  const shots: number[] = [];
  for (const second of [
    { x: 642, y: 299 },
    { x: 400, y: 200 },
  ]) {
    await player.pressButton('展开游戏菜单');
    for (const at of [beside, second]) {
      screen.down(at);
      await table.frame();
      screen.up(at);
    }
    await player.rest();
    expect(appScreen().buttons.map(({ caption }) => caption)).toContain('展开游戏菜单');
    // lastSeq runs on over both rounds, so [0, 1] means no shot for taps two pixels apart and just
    // one when the second lands at 400,200.
    shots.push(table.seat.lastSeq);
  }
  expect(shots).toEqual([0, 1]);
});

test.each([38002, 5004])(
  'a double tap on the menu of %i opens it, also when no frame comes between',
  async (sourceId) => {
    const table = await Table.open({ sourceId, seed: 3, oneWayMs: 60 });
    await table.frame();
    const doubleTap = new DoubleTap((place) => touched(screen.root, place));
    const { x, y } = appScreen().buttons.find(({ caption }) => caption === '菜单')!;
    for (const timeStamp of [0, 200]) {
      const press = { pointerId: 1, timeStamp, clientX: x, clientY: y } as PointerEvent;
      // isSecond is asked about both presses, at 0 and 200 ms; one that it accepts never reaches
      // the screen, so it can't shut the menu again.
      if (doubleTap.isSecond(press)) continue;
      screen.down({ x, y });
      screen.up({ x, y });
    }
    await table.frame();
    expect(appScreen().buttons.map(({ caption }) => caption)).toContain('退出');
  },
);
