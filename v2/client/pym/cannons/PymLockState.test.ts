/*
 * Runs PymLockState through the life of a lock, starting from the fish 'b' chosen before each
 * test. The helper `locked` hands over the fish in the order in which they came and gives the id
 * that the lock settles on. As `current` also stores its choice, the order of calls within a test
 * matters.
 */
import { beforeEach, expect, test } from 'vitest';
import { pymLockFallbackAim, PymLockState, type PymLockCandidate } from './PymLockState';

const fish = (id: string, more: Partial<PymLockCandidate> = {}): PymLockCandidate => ({
  id,
  generation: 1,
  species: 'dragon7001_11',
  visible: true,
  canTouch: true,
  ...more,
});
const other = { species: 'dragon7001_12' };

let lock: PymLockState;
const locked = (pack: number, ...candidates: PymLockCandidate[]) => lock.current(pack, candidates)?.id;

beforeEach(() => {
  lock = new PymLockState();
  lock.choose(fish('b'));
});

test('the lock stays on its fish, then takes the next of its kind, and waits for one', () => {
  expect(locked(7001, fish('a'), fish('b'))).toBe('b');
  // 'a' is of another kind and 'c' can't be seen, so 'd' is the first that fits.
  expect(locked(7001, fish('a', other), fish('c', { visible: false }), fish('d'), fish('e'))).toBe('d');
  // 'c' shows again and comes earlier, but a fish that is still held goes before any search for
  // the next.
  expect(locked(7001, fish('c'), fish('d'))).toBe('d');
  // No fish is left to select, yet the species stays, which lets 'f' take the lock afterwards.
  expect(locked(7001, fish('a', other))).toBeUndefined();
  expect(locked(7001, fish('f'))).toBe('f');
  lock.clear();
  expect(locked(7001, fish('f'))).toBeUndefined();
});

test('a fish that is lost stays out, though it still shows', () => {
  lock.lose(fish('b'));
  expect(locked(7001, fish('b'), fish('c'))).toBe('c');
  // News of a shot at the one before.
  lock.lose(fish('b'));
  // The lock is on 'c' by now, and a loss ends the selection only when id and generation match it.
  expect(locked(7001, fish('b'), fish('c'))).toBe('c');
  // Choosing empties the set of lost fish, so 'b' can be locked afresh.
  lock.choose(fish('b'));
  expect(locked(7001, fish('b'), fish('c'))).toBe('b');
});

test.each([
  { why: 'has come back as another fish', now: fish('b', { generation: 2 }) },
  { why: 'can no longer be hit', now: fish('b', { canTouch: false }) },
])('a fish that $why loses the lock', ({ now }) => {
  expect(locked(7001, fish('a'), now)).toBe('a');
});

// A kind whose symbol is the game's `lockedOnce` has no successor: 202 in 7001, 201 in 7004.
test.each([
  { pack: 7001, symbol: 202, next: undefined },
  { pack: 7001, symbol: 201, next: 'b' },
  { pack: 7004, symbol: 201, next: undefined },
])('after fish $symbol of $pack comes $next', ({ pack, symbol, next }) => {
  const species = `dragon${pack}_${symbol}`;
  lock.choose(fish('a', { species }));
  expect(locked(pack, fish('b', { species }))).toBe(next);
});

// `choose` drops the old lock before it looks at the new fish, so 'b' isn't taken up either.
test('a fish that can not be hit is not locked, and ends the lock', () => {
  lock.choose(fish('a', { canTouch: false }));
  expect(locked(7001, fish('a'), fish('b'))).toBeUndefined();
});

test('an aim outside the field moves to its edge', () => {
  expect(pymLockFallbackAim({ x: 1500, y: 20 })).toEqual({ x: 1280, y: 90 });
  expect(pymLockFallbackAim({ x: -500, y: 700 }, { left: -40, right: 1320 })).toEqual({ x: -40, y: 605 });
  expect(() => pymLockFallbackAim({ x: Number.NaN, y: 0 })).toThrow('INVALID_WORLD_AIM');
});
