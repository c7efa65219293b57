/*
 * Checks on a small cannon that around() lets a replacement change a call, keeps the game going
 * when the replacement breaks, and lets refusals and the game's own errors through.
 */
import { expect, test } from 'vitest';
import { fail } from '../../../../v2/src/primitives';
import { around, type Instead } from './around';
import { noFaults } from './steps';

interface Cannon {
  shots: number;
  fire(count: number): string;
}

const cannon = (): Cannon => ({
  shots: 0,
  fire(count) {
    if (count > 9) throw new Error('jammed');
    // The sum shows how often the original ran: a fallback that fired again after a late failure
    // would give 4 instead of 2.
    this.shots += count;
    return `fired ${count}`;
  },
});
/**
 * Calling aim() on undefined throws a TypeError, which stands for a fault in the replacement
 * rather than a refusal.
 */
const missing = undefined as unknown as { aim(): void };

test.each<[string, Instead<Cannon, 'fire'>, number, string, number]>([
  ['changes what the game does', (_, original, count) => `${original(count + 1)}!`, 3, 'fired 3!', 0],
  ['lacks something before that', (_, original) => (missing.aim(), original()), 2, 'fired 2', 1],
  ['lacks something after that', (_, original) => (original(), missing.aim(), ''), 2, 'fired 2', 1],
  ['refuses it', () => fail('ROOM_CLOSED'), 0, 'ROOM_CLOSED', 0],
])('ours %s', (_, instead, shots, outcome, failed) => {
  const game = cannon();
  const faults = noFaults();
  const restore = around(game, 'fire', instead, faults)!;
  const fired = () => {
    try {
      return game.fire(2);
    } catch (error) {
      return (error as Error).message;
    }
  };
  expect([fired(), game.shots, faults.unsupported]).toEqual([outcome, shots, failed]);
  restore();
  // Without restore() the first row would still answer 'fired 2!' here.
  expect(game.fire(1)).toBe('fired 1');
});

test('the game’s own errors stay its own, and a method that it lacks is left alone', () => {
  const game = cannon();
  const faults = noFaults();
  around(game, 'fire', (_, original) => original(), faults);
  // Ten is above the cannon's limit of nine, so the original itself throws, and this must not
  // count as a fault.
  expect(() => game.fire(10)).toThrow('jammed');
  expect([faults.unsupported, around({} as Cannon, 'fire', () => '', faults)]).toEqual([0, undefined]);
});
