/*
 * Plays a choice through the real panel in a room with a fake clock, then looks at which fish the
 * first shot names.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { hitTest } from '../../../../../engine/index';
import { prepareVoskPelkoAutoSettings } from '../../hud';
import { fullPackage } from '../../hud/testing/hand';
import { enterRoom } from '../../room/testing/openRoom';

beforeEach(() => {
  vi.useFakeTimers({ now: 1_000_000 });
  vi.spyOn(console, 'log').mockImplementation(() => {});
});
afterEach(() => vi.useRealTimers());

test('once the player has chosen, game 38003 fires at the first fish of the kind that he wants most', async () => {
  // Whoever chose among equals would take the last one.
  vi.spyOn(Math, 'random').mockReturnValue(0);
  const pelkoAutoSettings = await prepareVoskPelkoAutoSettings(fullPackage(38003));
  const played = await enterRoom(38003, { pelkoAutoSettings });
  const { battle } = played;
  played.addFish(3, 900, 600);
  played.addFish(9, 600, 500);
  played.addFish(9, 700, 500);
  // The most wanted kind, but at x = 2000 it lies beyond the stage's 1920, so reaches() refuses it
  // and kind 9 is next.
  played.addFish(12, 2000, 500);
  played.pass(100);
  const { dialogs } = battle.layers;
  const press = (x: number, y: number) => hitTest(dialogs, { x, y })!.click();
  battle.features.autoFire.press();
  // The kinds 12, 9 and 3, in the order in which he wants them.
  press(397.5, 424);
  press(1072.5, 424);
  press(622.5, 606);
  played.pass(500);
  await played.settle();
  // Nothing is fired while the choice is still unconfirmed.
  expect(played.count('room.fire')).toBe(0);
  press(1670, 960);
  played.pass(100);
  await played.settle();
  // The second fish added is the first of the two 9s, which firstWanted keeps because an equal
  // rank doesn't replace it.
  expect(played.last('room.fire')).toMatchObject({ targetFishId: 'fish_2' });
});
