/*
 * Checks that `readWheel` finds the landing sectors and refuses messages that contradict
 * themselves, and that `spinAngle` comes to rest on the sector without a jump. `single` and
 * `double` build sound messages, and each case changes just what it is about.
 */
import { expect, test } from 'vitest';
import { spinAngle, SPIN_SECONDS } from './spin';
import { readWheel } from './wheel-layout';

const single = (change = {}) => ({
  type: 1,
  single_info: { cfg: [2, 5, 10, 20, 50, 20], multi: 20, amount: 9, ...change },
});
const double = (change = {}) => ({
  type: 2,
  double_info: {
    cfg: { cfg_1: [2, 3, 4, 0, 5, 6, 8, 10], cfg_2: [5, 0, 10, -1, 15, -2, 20, 30] },
    info_1: { times: 0, multi: 8 },
    info_2: [20],
    multi: 160,
    amount: '9',
    ...change,
  },
});

test('a wheel stops at the first sector that shows its result', () => {
  // 20 stands in sectors 3 and 5, and the first one wins. The double wheel lands on 20 outside and
  // 8 inside, which makes 160.
  expect(readWheel(single())).toMatchObject({ outer: { landing: 3 }, multiple: 20, amount: '9' });
  expect(readWheel(double())).toMatchObject({ outer: { landing: 6 }, inner: { landing: 6 }, multiple: 160 });
});

test.each([
  { why: 'a result that no sector shows', body: single({ multi: 7 }) },
  { why: 'a ring with a sector missing', body: single({ cfg: [2, 5, 10, 20, 50] }) },
  { why: 'no prize', body: single({ amount: 0 }) },
  { why: 'rings that make another multiple', body: double({ multi: 100 }) },
  { why: 'a word as the result', body: double({ info_2: [-1], multi: -8 }) },
  { why: 'an unknown kind', body: { ...single(), type: 3 } },
])('$why is refused', ({ body }) => {
  expect(() => readWheel(body)).toThrow('MARL_NATIVE_WHEEL_LAYOUT');
});

test.each([0, 1, 5])('the wheel rolls without a jump to sector %i', (sector) => {
  const at = (seconds: number) => spinAngle(seconds, sector, 6);
  expect(at(SPIN_SECONDS)).toBe(sector * 60);
  // Just before it stops at sector 0 the angle is close to 360, not 0, hence the fallback.
  expect(at(SPIN_SECONDS - 1e-6) % 360).toBeCloseTo(sector * 60 || 360, 1);
  expect(at(2 + 1e-9)).toBeCloseTo(at(2), 3);
});
