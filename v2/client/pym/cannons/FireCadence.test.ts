/*
 * Drives FireCadence with a clock set by hand, so that a gate can be met to a fraction of a
 * millisecond. Each test makes its own cadence. The shot's interval is 200 ms and the guard after
 * sending adds 12, so a shot sent at 100 leaves the way free at 312, unless an acceptance moves
 * that later.
 */
import { expect, test } from 'vitest';
import { FireCadence } from './FireCadence';

const shot = { packId: 7001, bulletType: 0, seq: 1, intervalMs: 200 };

function cadence() {
  const clock = { now: 100 };
  const fire = new FireCadence(() => clock.now);
  const startAt = (now: number) => {
    clock.now = now;
    return fire.tryStart(shot);
  };
  return { clock, fire, startAt };
}

test('a shot waits for the last one sent, and then for the last one accepted', () => {
  const { clock, fire, startAt } = cadence();
  const first = startAt(100)!;
  expect(startAt(311.9)).toBeUndefined();
  clock.now = 180;
  expect(fire.accept(first, { acceptedAt: 900, shotIntervalMs: 200 }, { serverNow: 930, receivedMonoMs: 180 })).toBe(
    true,
  );
  // The server stamped its reply 930 - 900 = 30 ms after the acceptance, which puts that at 180 -
  // 30 = 150 locally at the latest. The next shot waits until 150 + 200 = 350.
  expect(startAt(349.9)).toBeUndefined();
  expect(startAt(350)).toMatchObject({ id: 2 });
  expect(fire.snapshot().entries[0]).toMatchObject({
    outcome: 'accepted',
    acceptedLocalUpperMs: 150,
    intervalMatches: true,
  });
});

// The attempt still ends as accepted; only the carry-over to the local clock is skipped, so the
// sent gate alone decides. Without the check, the first case would give 180 + 1 = 181 and hold
// shots until 381.
test.each([
  { why: 'an envelope from before the acceptance', reply: { acceptedAt: 900 }, receipt: [899, 180] },
  { why: 'a receipt from before the shot', reply: { acceptedAt: 900 }, receipt: [930, 99] },
  { why: 'a receipt from the future', reply: { acceptedAt: 900 }, receipt: [930, 181] },
  { why: 'a fractional acceptance', reply: { acceptedAt: 1.5 }, receipt: [930, 180] },
])('$why moves no gate', ({ reply, receipt }) => {
  const { clock, fire, startAt } = cadence();
  const first = startAt(100)!;
  clock.now = 180;
  expect(fire.accept(first, reply, { serverNow: receipt[0]!, receivedMonoMs: receipt[1]! })).toBe(true);
  expect(startAt(312)).toBeDefined();
});

test('an attempt ends once, and never after a reset', () => {
  const { fire, startAt } = cadence();
  const first = startAt(100)!;
  expect([fire.accept(first), fire.accept(first), fire.reject(first, 'LATE')]).toEqual([true, false, false]);
  const second = startAt(400)!;
  fire.reset();
  // Only 1 ms after the second shot: the reset opened both gates. Ids start over, so the
  // generation is what tells old tokens from new ones.
  expect(startAt(401)).toEqual({ generation: 1, id: 1 });
  expect(fire.reject(second, 'LATE')).toBe(false);
});

test('only the last attempts are kept', () => {
  const { fire, startAt } = cadence();
  const first = startAt(0)!;
  // Makes 65 attempts in all: the first record is dropped, and its late acceptance finds nothing
  // to complete.
  for (let i = 1; i <= 64; i++) startAt(i * 1000);
  expect(fire.snapshot().entries).toHaveLength(64);
  expect(fire.accept(first, { acceptedAt: 1 }, { serverNow: 1, receivedMonoMs: 64_000 })).toBe(false);
});

// The third code has 81 characters, one more than the pattern takes.
test.each([
  ['FIRE_TOO_FAST', 'FIRE_TOO_FAST'],
  ['too fast', 'REQUEST_FAILED'],
  [`A${'B'.repeat(80)}`, 'REQUEST_FAILED'],
  [undefined, 'REQUEST_FAILED'],
])('a refusal "%s" is kept as %s', (error, kept) => {
  const { fire, startAt } = cadence();
  fire.reject(startAt(100)!, error);
  expect(fire.snapshot().entries[0]!.error).toBe(kept);
});

test.each([0, -1, Infinity, Number.NaN])('an interval of %d is refused', (intervalMs) => {
  expect(() => cadence().fire.tryStart({ ...shot, intervalMs })).toThrow('FIRE_TIMING_INVALID');
});
