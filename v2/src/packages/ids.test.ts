/*
 * Checks that ids turn from short to full and back, and that what fits neither form passes
 * unchanged.
 */
import { expect, test } from 'vitest';
import { compressId, expandId } from './ids';

test.each([
  { why: 'a whole asset', short: '377als4WxKNLxSCqvg+C2M', full: '37eda96c-e16c-4a34-bc52-0aabe0f82d8c' },
  { why: 'a part of one', short: '377als4WxKNLxSCqvg+C2M@6c48a', full: '37eda96c-e16c-4a34-bc52-0aabe0f82d8c@6c48a' },
  { why: 'a pack', short: '092452bc5', full: '092452bc5' },
  { why: 'no hex at the front', short: 'A77als4WxKNLxSCqvg+C2M', full: 'A77als4WxKNLxSCqvg+C2M' },
])('the id of $why is read and written', ({ short, full }) => {
  // After the two leading digits, two letters make three: "7a" is 59 * 64 + 26 = 3802, hex "eda".
  expect(expandId(short)).toBe(full);
  expect(expandId(full)).toBe(full);
  expect(compressId(full)).toBe(short);
});
