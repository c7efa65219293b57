/*
 * Checks which untellable news ends the connection and which is merely reported. Each case puts
 * the faulty row on both sides of a sound one, so it shows at once that the rest is still told and
 * that the same fault is reported once.
 */
import { afterEach, beforeEach, expect, test, vi, type MockInstance } from 'vitest';
import { fail } from '../../../src/primitives';
import { FakeRoom } from '../testing/FakeRoom';
import { NewsFaults } from './NewsFaults';

let reports: MockInstance;
beforeEach(() => {
  // Keeps the expected reports out of the test output and counts them.
  reports = vi.spyOn(console, 'error').mockReturnValue();
});
afterEach(() => reports.mockRestore());

test.each([
  { why: 'the player’s own', news: { sessionId: 'session_0' }, code: 'KEEL_PYM_AWARD_BINDING', ends: true },
  { why: 'another’s', news: { sessionId: 'session_1' }, code: 'KEEL_PYM_AWARD_BINDING', ends: false },
  { why: 'the room’s', news: {}, code: 'KEEL_PYM_AWARD_BINDING', ends: false },
  { why: 'no record at all', news: null, code: 'KEEL_PYM_VIEW_INVALID', ends: false },
  {
    why: 'of a fish that came and went unseen',
    news: { sessionId: 'session_0' },
    code: 'KEEL_PYM_CAPTURE_UNKNOWN_FISH',
    ends: false,
  },
])('news that can’t be told, $why: ends the connection $ends', ({ news, code, ends }) => {
  const faults = new NewsFaults(new FakeRoom());
  const sound = { sessionId: 'session_1' };
  const tell = () => faults.spareEach([news, sound, news], (row) => (row === news ? fail(code) : 'told'));
  if (ends) expect(tell).toThrow(code);
  else expect(tell()).toEqual(['told']);
  // Two faulty rows make one report, as their text is equal. A fault that ends the connection is
  // thrown at the first row, unreported.
  expect(reports).toHaveBeenCalledTimes(ends ? 0 : 1);
});
