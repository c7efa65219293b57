/*
 * Tests the bubbles' timing and events, the switching of decoration by mode and frame rate, and
 * the order in which seas follow each other. Time is faked for each test, so seconds pass only
 * when a test advances them. The facade is shared by all tests, so those that need a proxy there
 * register a fresh one first.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Vec3 } from '../../../../../../hosted/engine';
import { Facade } from '../../../../../shared/mvc';
import { TableProxy } from '../../tables/TableProxy';
import { BubbleEffectEventEmitter, BubbleEffectLooper } from './bubbles';
import { ExCtrlProxy } from './extras';
import { FPSModeEnum, FPSProxy, type FPSMode } from './frame-rate';
import { seaAfter, SeaProxy } from './SeaProxy';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** Seconds at which a bubble rises, of a group that has three places. */
function rises(isImmediate: boolean): { times: number[]; places: number[]; looper: BubbleEffectLooper } {
  // Date is faked too, so start and the later times come from the same clock that the test
  // advances.
  const [times, places, start]: [number[], number[], number] = [[], [], Date.now()];
  let next = 0;
  const group = {
    // Each group counts for itself and gives x 0, 1, 2 and then 0 again.
    getNextPos: () => ({ x: next++ % 3 }) as Vec3,
    getInitialDelay: () => (isImmediate ? 0 : 2),
    getPostPlayDelay: () => 2,
    resetStartFlag() {},
  };
  const looper = new BubbleEffectLooper(group, ({ x }) => {
    times.push((Date.now() - start) / 1000);
    places.push(x);
    // Thrown after time and place are noted, so the failed bubble is in the lists too. That others
    // follow it shows that the loop goes on.
    if (x === 1) throw new Error('One bubble fails, the others rise.');
  });
  looper.start();
  return { times, places, looper };
}

test('bubbles rise at one place after the other until they are stopped', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const [calm, eager] = [rises(false), rises(true)];
  vi.advanceTimersByTime(8000);
  expect(calm.times).toEqual([2, 4, 6, 8]);
  expect(calm.places).toEqual([0, 1, 2, 0]);
  // With no initial delay there is one bubble more in the same 8 seconds: five instead of four.
  expect(eager.times).toEqual([0, 2, 4, 6, 8]);
  calm.looper.stop();
  vi.advanceTimersByTime(8000);
  expect(calm.times).toHaveLength(4);
});

test('a listener that fails costs the others nothing', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const emitter = new BubbleEffectEventEmitter();
  const heard = vi.fn();
  emitter.on('loop_started', () => {
    throw new Error('broken');
  });
  // Added after the broken one, so it hears the event only if emitting goes on past the error.
  emitter.on('loop_started', heard);
  emitter.emit('loop_started', 1);
  expect(heard).toHaveBeenCalledWith(expect.objectContaining({ event: 'loop_started', data: 1 }));
  expect(warn).toHaveBeenCalledOnce();
});

test.each<{ mode: FPSMode; fps?: number; shown: boolean; again: boolean }>([
  { mode: FPSModeEnum.NORMAL, shown: false, again: false },
  { mode: FPSModeEnum.NORMAL, fps: 29, shown: false, again: false },
  { mode: FPSModeEnum.NORMAL, fps: 30, shown: true, again: true },
  { mode: FPSModeEnum.LOW, fps: 60, shown: false, again: false },
  { mode: FPSModeEnum.HIGH, fps: 5, shown: true, again: true },
])('in mode $mode with $fps frames a second, decoration is shown: $shown', ({ mode, fps, shown, again }) => {
  const rate = new FPSProxy();
  rate.setMode(mode);
  // Registered before the extras are made, because nothing hands them the rate directly.
  Facade.getInstance().registerProxy(rate);
  const extras = new ExCtrlProxy();
  const changeExImage = vi.fn();
  extras.setExLayer({ changeExImage });
  if (fps !== undefined) extras.modifyAverageFPSComplete(fps);
  expect(extras.canPerformEx()).toBe(shown);
  // A device that is too slow has switched it off without a sound, and keeps it off.
  if (fps !== undefined && !shown) expect(changeExImage).toHaveBeenLastCalledWith(false, true);
  // Brings the switch to off first where it is on, so that the last call is an attempt to switch
  // on.
  if (extras.isSwitchedOn) extras.onSwitchEx();
  extras.onSwitchEx();
  expect(extras.isSwitchedOn).toBe(again);
});

test.each([
  { why: 'in the order of their rows', next: [2, 3, 1] },
  { why: 'in another order', next: [3, 1, 2] },
  { why: 'with a first one that never comes again', next: [2, 3, 2] },
  { why: 'that stay with the second', next: [2, 2, 1] },
  { why: 'of which the last has no next', next: [2, 3, 0] },
])('whoever comes later finds the sea of those who have seen all changes: seas $why', ({ next }) => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const tables = new TableProxy();
  // Ids count from 1, so [3, 1, 2] leads from sea 1 to 3, then to 2 and back to 1.
  tables.obj = { BattleBG: next.map((nextID, i) => ({ id: i + 1, nextID })) };
  tables.injectData();
  Facade.getInstance().registerProxy(tables);
  const sea = new (class extends SeaProxy {})();
  sea.syncBackground(seaAfter(0));
  // Eight changes are more than two rounds of three rows, so repeats and dead ends are reached as
  // well.
  for (let changes = 1; changes < 9; changes++) {
    sea.changeBackground();
    // The count of changes alone has to give the same sea as going there step by step.
    expect(seaAfter(changes)?.id).toBe(sea.getCurrentTableId());
  }
});
