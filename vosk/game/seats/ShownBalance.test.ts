/*
 * Checks what a seat shows of a balance while prizes are kept back or a rise hasn't lasted yet. A
 * small seat passes each credit to its purse and notes the answer; the purse calls back when a
 * timer or the end of a prize may have changed it. Fake timers make the waits exact.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ShownBalance } from './ShownBalance';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

/** A seat whose player has so much, and what it shows. */
class Seat {
  shown = Number.NaN;
  readonly purse = new ShownBalance(() => this.has(this.credit));
  private credit = 0;

  has(credit: number): number {
    this.credit = credit;
    return (this.shown = this.purse.of(credit));
  }
}

test('who comes while a bonus game goes on has a balance, which rises when that is over', () => {
  const seat = new Seat();
  const end = seat.purse.keep();
  expect([seat.has(100), seat.has(150)]).toEqual([100, 100]);
  vi.advanceTimersByTime(5000);
  expect(seat.shown).toBe(100);
  end();
  // At once, without another wait: the rise to 150 has lasted long since, and only the unseen
  // prize held it back.
  expect(seat.shown).toBe(150);
});

test.each([
  { why: 'known', amount: 50 },
  { why: 'unknown', amount: undefined },
])('a prize that is $why waits for its end, though its show is heard of after the balance', ({ amount }) => {
  const seat = new Seat();
  seat.has(100);
  vi.advanceTimersByTime(5000);
  expect(seat.has(150)).toBe(100);
  // A slow phone draws a frame between the two: no timer runs meanwhile.
  vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 160);
  const end = seat.purse.keep(amount);
  expect(seat.has(150)).toBe(100);
  vi.advanceTimersByTime(5000);
  expect(seat.shown).toBe(100);
  end();
  // A known prize was taken off the credit, so its rise begins only at the end and needs its 100
  // ms.
  vi.advanceTimersByTime(200);
  expect(seat.shown).toBe(150);
});

test('what a player wins shows though he fires all the while, and what he pays shows at once', () => {
  const seat = new Seat();
  const shown = [100, 99, 118, 117, 116, 115].map((credit) => {
    vi.advanceTimersByTime(60);
    return seat.has(credit);
  });
  // The rise to 118 starts a timer at 180 ms. It ends at 280 with 117, the least seen since, so
  // the next credit, 116, shows at 300.
  expect(shown).toEqual([100, 99, 99, 99, 116, 115]);
});

test('players who win all the time don’t have their balances drawn ever more often', () => {
  let [credit, shows] = [100, 0];
  const purses: ShownBalance[] = [0, 1].map(() => new ShownBalance(() => show()));
  const show = () => {
    shows += 1;
    for (const purse of purses) purse.of(credit);
  };
  for (let i = 0; i < 12; i++) {
    credit += 5;
    show();
    vi.advanceTimersByTime(90);
  }
  // Each purse has one timer at a time, so about ten each fit into 1080 ms, besides the 12 direct
  // calls.
  expect(shows).toBeLessThan(50);
});
