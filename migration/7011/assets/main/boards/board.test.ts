/*
 * Drives a Board through a small phase script on fake timers. The elements note each call they
 * hear as text in told, "readyDraw 1" being the second round, so a test checks order by comparing
 * lists. The board takes its clock from host and its view of the player from the shared features
 * object, both replaced before each test. A phase moves on by a signal or by passing time, and
 * done tells that the script has run out.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Component } from '../../../../../hosted/engine';
import { FeatureProxy } from '../battle/feature/FeatureProxy';
import { Board, type Phase } from './board';

interface Game {
  readonly picks: number;
  readonly grows: boolean;
}

const PHASES: readonly Phase<Game>[] = [
  { tell: ['in'], until: 'gameInDone' },
  { tell: ['readyNextClick', 'readyDraw'], until: 'onPocketClickDone', times: ({ picks }) => picks, byHand: true },
  { tell: ['readyMultiplierGrowth'], until: 'onMultiplierGrowthDone', when: ({ grows }) => grows },
  { tell: ['out'] },
  { tell: ['end'], until: 'blackEnd' },
];

/** Its timers are the test's. */
function host(): Component {
  // Keyed by the callback itself, as the board unschedules by passing the same function again.
  const timers = new Map<() => void, NodeJS.Timeout>();
  return {
    scheduleOnce: (run: () => void, seconds = 0) => timers.set(run, setTimeout(run, seconds * 1000)),
    unschedule: (run: () => void) => clearTimeout(timers.get(run)),
  } as unknown as Component;
}

/**
 * The board reads enableAI when its timer fires, so a test can switch it after the board is built.
 */
const features = { enableAI: false };
let told: unknown[] = [];
const done = vi.fn<() => void>();
let board: Board<Game>;

beforeEach(() => {
  vi.useFakeTimers();
  features.enableAI = false;
  vi.spyOn(FeatureProxy, 'getInstance').mockReturnValue(features as FeatureProxy);
  told = [];
  done.mockClear();
  board = new Board(host(), PHASES, done);
  const note =
    (call: string) =>
    (...values: unknown[]) =>
      void told.push([call, ...values].join(' '));
  board.add({ in: note('in'), out: note('out'), end: note('end'), onComplete: note('onComplete') });
  board.add({ readyDraw: note('readyDraw'), readyMultiplierGrowth: note('grow') });
});
afterEach(() => vi.useRealTimers());

const signal = (name: Parameters<typeof board.signal>[0]) => {
  // The next phase is scheduled with a delay of 0 and not run inside the signal, so the clock has
  // to move before it begins.
  board.signal(name);
  vi.advanceTimersByTime(1);
};

test('each phase waits for its own signal', () => {
  board.start({ picks: 2, grows: false });
  signal('onPocketClickDone');
  expect(told).toEqual(['in 0']);
  signal('gameInDone');
  // A late one of the phase before changes nothing, nor does a second one.
  signal('gameInDone');
  // The clock stands still here: this signal clears what is awaited, so the one after it is
  // dropped and round 1 is not skipped.
  board.signal('onPocketClickDone');
  signal('onPocketClickDone');
  expect(told).toEqual(['in 0', 'readyDraw 0', 'readyDraw 1']);
  signal('onPocketClickDone');
  expect(told.slice(3)).toEqual(['out 0', 'end 0']);
  signal('blackEnd');
  expect(done).toHaveBeenCalledTimes(1);
});

test('a show that never ends holds nobody, but the player may think as long as he likes', () => {
  const error = vi.spyOn(console, 'error').mockReturnValue();
  board.add({
    readyMultiplierGrowth() {
      throw new Error('no such clip');
    },
  });
  board.start({ picks: 1, grows: true });
  vi.advanceTimersByTime(60_000);
  expect(told).toEqual(['in 0', 'readyDraw 0']);
  signal('onPocketClickDone');
  // Growth and end are each given up after 20 seconds, so done comes at about 40 of these 60.
  vi.advanceTimersByTime(60_000);
  expect(told.slice(2)).toEqual(['grow 0', 'out 0', 'end 0']);
  expect(done).toHaveBeenCalledTimes(1);
  error.mockRestore();
});

test('a board that is stopped in the middle plays no further, and can begin again', () => {
  board.start({ picks: 1, grows: false });
  // The next phase is now scheduled but has not begun. If stop left that timer standing, next
  // would find no steps and call done.
  board.signal('gameInDone');
  board.stop();
  vi.advanceTimersByTime(60_000);
  expect(told).toEqual(['in 0', 'onComplete']);
  expect(done).not.toHaveBeenCalled();
  board.start({ picks: 1, grows: false });
  signal('gameInDone');
  expect(told.slice(2)).toEqual(['in 0', 'readyDraw 0']);
});

test('while the cannon fires by itself, the board plays on for a player who is away', () => {
  features.enableAI = true;
  board.add({ playAlone: () => signal('onPocketClickDone') });
  board.start({ picks: 3, grows: false });
  signal('gameInDone');
  // 5 seconds is short of the 12 that the board waits the first time. After that it waits 1, so
  // the three rounds end at about 12, 13 and 14 seconds.
  vi.advanceTimersByTime(5000);
  expect(told).toEqual(['in 0', 'readyDraw 0']);
  vi.advanceTimersByTime(15_000);
  expect(told.slice(2)).toEqual(['readyDraw 1', 'readyDraw 2', 'out 0', 'end 0']);
});
