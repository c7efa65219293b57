/*
 * Runs the wave sync against a small game whose timer stores callbacks instead of waiting. The
 * tests read the delays that were asked for and run the callbacks themselves, even those that
 * should have become void.
 */
import { expect, test, vi } from 'vitest';
import { FakeNode } from '../../vosk-page/testing/FakeNode';
import type { FishManager, GameMain, TimerManager } from '../hosted/game';
import { installTolmoWaveSync } from './wave-sync';

class Animation {
  readonly stop = vi.fn();
}

/** A game that plays a title of 3 s and then shows the formation. */
function openGame() {
  const title = new FakeNode('title', () => [new Animation()]);
  const timeouts: { run: () => void; seconds: number }[] = [];
  const shown: unknown[] = [];
  const timer = { setTimeout: (run: () => void, seconds: number) => void timeouts.push({ run, seconds }) };
  const fishManager = {
    fishComingWave: title,
    // Looks setTimeout up on the timer at the call, so the sync's temporary replacement is the one
    // that runs.
    playFishComingWave: (done: () => void) => timer.setTimeout(done, 3),
  };
  const main = { _onGetFishComing: ({ id }: { id: number }) => fishManager.playFishComingWave(() => shown.push(id)) };
  const sync = installTolmoWaveSync(
    main as unknown as GameMain,
    fishManager as unknown as FishManager,
    timer as TimerManager,
    Animation as never,
  );
  return { sync, title, timeouts, shown, timer };
}

test('a formation shows when the authority has it visible', () => {
  const { sync, timeouts, shown, title, timer } = openGame();
  const { setTimeout } = timer;
  sync.start({ id: 1 }, 2500);
  sync.start({ id: 2 }, 1000);
  // The title's own 3 s give way to the time that remains.
  expect(timeouts.map(({ seconds }) => seconds)).toEqual([2.5, 1]);
  for (const { run } of timeouts) run();
  // Both timers ran, but the second start had voided the first.
  expect(shown).toEqual([2]);
  expect(timer.setTimeout).toBe(setTimeout);

  // With no time left the formation shows at once, without a timer.
  sync.start({ id: 3 }, 0);
  expect(shown).toEqual([2, 3]);
  expect(title.active).toBe(false);
});

test('nothing comes after the room', () => {
  const { sync, timeouts, shown } = openGame();
  // One millisecond over the limit is refused.
  expect(() => sync.start({ id: 1 }, 4001)).toThrow('VOSK_INVALID_NUMBER');
  sync.start({ id: 1 }, 100);
  sync.dispose();
  // The timer still fires after disposal; its callback must do nothing.
  timeouts[0]!.run();
  expect(shown).toEqual([]);
  expect(() => sync.start({ id: 1 }, 0)).toThrow('VOSK_RENDERER_DISPOSED');
});
