/*
 * Pins down how a tide carries a room from one sea to the next: which warnings start it, when the
 * new background is applied and what ends it. Fake callbacks write their steps into one shared
 * log, whose order the tests compare. The clock is passed in by hand, so no test waits for real
 * time.
 */
import { beforeEach, expect, test } from 'vitest';
import type { PymTideWarning } from '../../../../src/records/pym';
import { PymWorldTransition } from './PymWorldTransition';

const log: string[] = [];
let transition: PymWorldTransition;

beforeEach(() => {
  // Emptied before configure, so whatever that call applies is already in the log when a test
  // begins.
  log.length = 0;
  transition = new PymWorldTransition({
    applyBackground: (id) => void log.push(`sea ${id}`),
    create: ({ fromBackground, toBackground }) => ({
      draw: () => {},
      settle: () => void log.push('settle'),
      dispose: () => void log.push(`end ${fromBackground}-${toBackground}`),
    }),
  });
  transition.configure(7001, 'room', 1, 1000);
});

const warning = (more: Partial<Record<keyof PymTideWarning, unknown>> = {}) =>
  ({
    kind: 'tide-warning',
    sourceId: 7001,
    roomId: 'room',
    id: 'tide_1',
    at: 2000,
    endsAt: 5000,
    pathSpeed: 10,
    fromBackground: 1,
    background: 2,
    ...more,
  }) as PymTideWarning;

// The end is exclusive: 4999 starts and 5000 is stale. A warning 100 ms ahead of the clock is
// taken, one 150 ms ahead is not. Another room's, or one to a sea that does not follow, is refused
// without counting as stale.
test.each([
  { why: 'in time', now: 2000, starts: true },
  { why: 'at the last moment', now: 4999, starts: true },
  { why: 'over', now: 5000, stale: 1 },
  { why: 'a little ahead of the clock', now: 1900, starts: true },
  { why: 'far ahead of it', now: 1850, stale: 1 },
  { why: 'from before the player came', now: 2000, more: { at: 999 }, stale: 1 },
  { why: "another room's", now: 2000, more: { roomId: 'other' } },
  { why: 'to a sea that does not follow', now: 2000, more: { background: 4 } },
])('a tide that is $why', ({ now, more, starts = false, stale = 0 }) => {
  expect(transition.event(warning(more), now)).toEqual(starts ? { soundId: 1701, id: 'tide_1', at: 2000 } : undefined);
  expect([transition.started, transition.stale]).toEqual([starts ? 1 : 0, stale]);
});

test('the new sea comes with the tide and stays, though states still name the old one', () => {
  transition.event(warning(), 2000);
  transition.event(warning(), 2100);
  for (const now of [3000, 4999, 5000, 5040]) {
    transition.syncBackground(1);
    transition.tick(now);
  }
  expect(log).toEqual(['sea 1', 'sea 2', 'settle']);
  transition.syncBackground(2);
  transition.tick(5300);
  // What create returned is settled by 5040 but disposed only by 5300, after a state has named sea
  // 2.
  expect([transition.finished, transition.duplicate, log.slice(3)]).toEqual([1, 1, ['end 1-2']]);
  // A room that stays with its old sea is believed in the end.
  transition.tick(6100);
  transition.syncBackground(1);
  expect(log.at(-1)).toBe('sea 1');
});

test('a third sea ends the tide, a snapshot of the same room does not, and leaving ends all', () => {
  transition.event(warning(), 2000);
  transition.configure(7001, 'room', 1, 2500);
  expect(transition.activeTransition).toMatchObject({ fromBackground: 1, background: 2, endsAt: 5000 });
  transition.syncBackground(4);
  expect([log.at(-1), transition.activeTransition]).toEqual(['sea 4', undefined]);
  transition.clear();
  transition.syncBackground(2);
  // After clear even a new warning within its time is refused.
  expect(transition.event(warning({ id: 'tide_2' }), 2600)).toBeUndefined();
  expect(log.at(-1)).toBe('sea 4');
});
