/*
 * Checks in a browser that the plain list of rooms holds its buttons back for a moment after it
 * opens, while the way back can be pressed from the first frame.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { frames, startStage, type Stage } from '../../../engine/index';
import type { HallRoom } from '../../src/records/hall';
import { appScreen } from '../page/app-screen';
import { openNativeTierSelector } from './NativeTierSelector';
import { BACK } from './texts';

let stage: Stage;
beforeAll(async () => {
  // Without a loop of its own the stage moves only by `frames.run`, so the test decides what time
  // it is.
  stage = await startStage({ autoStart: false });
});
afterAll(() => stage.destroy());

test('the second press of a double click on the game takes no room, and the way back is there at once', () => {
  const room = { name: '初级场', productId: 'fishing_01', powers: [1000], minimumCoins: '0' } as unknown as HallRoom;
  const calls = { onBack: vi.fn(), onSelect: vi.fn(), onShown: vi.fn(), onError: vi.fn() };
  // A game without a scene of its own.
  openNativeTierSelector({ parent: stage.root, sourceId: 7003, rooms: [room], player: {} as never, ...calls });
  const pressable = () => appScreen().buttons.map(({ caption }) => caption);
  const now = performance.now();
  frames.run(now);
  expect(pressable()).toEqual([BACK]);
  // At the first frame the room is missing among the buttons; 350 ms later it is there.
  frames.run(now + 350);
  expect(pressable()).toEqual([room.name, BACK]);
});
