/*
 * Checks the pure functions of the table on small hand-made rooms: which bet lies next, what a
 * seat fires with, and whose magazine counts. Each table starts from `emptyTable` with the player
 * 'u1' on seat 1.
 */
import { expect, test } from 'vitest';
import { cannonState, emptyTable, neighbourBet, ownMagazine, type Table } from './table';

const member = (seat: number, more = {}) => ({
  seat,
  userId: `u${seat}`,
  sessionId: `s${seat}`,
  balance: '0',
  ...more,
});

const table = (more: Partial<Table> = {}): Table => ({ ...emptyTable(), ownId: 'u1', ownSeat: 1, ...more });

// For a pack, a step down from index 0 gives -1 % 3 = -1, and `at(-1)` is 9; up from index 2 gives
// 3 % 3 = 0, so 1. Bet 7 isn't in the list and has no neighbours.
test.each([
  { pack: 0, selected: 1, down: undefined, up: 5 },
  { pack: 0, selected: 9, down: 5, up: undefined },
  { pack: 7001, selected: 1, down: 9, up: 5 },
  { pack: 7001, selected: 9, down: 5, up: 1 },
  { pack: 7001, selected: 7, down: undefined, up: undefined },
])('in pack $pack, next to bet $selected lie $down and $up', ({ pack, selected, down, up }) => {
  const bets = table({ pack, selected, powers: [1, 5, 9] });
  expect([neighbourBet(bets, -1), neighbourBet(bets, 1)]).toEqual([down, up]);
  expect(neighbourBet({ ...bets, powers: [selected] }, 1)).toBeUndefined();
});

test('a seat fires with its own bet and mode, or with what its launch says', () => {
  const members = [member(0, { power: 5000, pymMode: 'auto' }), member(1, { power: 9000, pymMode: 'auto' }), member(2)];
  const room = table({
    pack: 7001,
    creditScale: 1000,
    powers: [1000, 5000],
    selected: 5000,
    mode: 'lock',
    room: { members },
  });
  const powers = [1, 5];
  expect(cannonState(room, 0)).toEqual({ power: 5, powers, mode: 'auto' });
  // The own seat follows the table, 5000 / 1000 = 5 and 'lock', not its member's 9000 and 'auto'.
  expect(cannonState(room, 1)).toEqual({ power: 5, powers, mode: 'lock' });
  // A member without a bet gets the first of the list.
  expect(cannonState(room, 2)).toEqual({ power: 1, powers, mode: 'normal' });
  expect(cannonState(room, 0, 1000, 'normal')).toEqual({ power: 1, powers, mode: 'normal' });
  // With no list, the given bet becomes the only entry.
  expect(cannonState({ ...room, powers: [] }, 1, 7000)).toMatchObject({ power: 7, powers: [7] });
});

test("only the player's own magazine counts, and only while it is in force", () => {
  const magazine = { type: 3, remaining: 2, power: 1, cannonId: '1' };
  const held = (...members: ReturnType<typeof member>[]) => ownMagazine(table({ room: { members } }));
  expect(held(member(0, { magazine }), member(1))).toBeUndefined();
  expect(held(member(1, { magazine }))).toBe(magazine);
  expect(held(member(1, { magazine: { ...magazine, remaining: 0 } }))).toBeUndefined();
});
