/*
 * Checks single hits for game 14003: numbers that fit together pass, and the others throw the code
 * of the rule they break.
 */
import { expect, test } from 'vitest';
import { validateQvBnCaptureContracts } from './capture-contracts';

/**
 * The ring has eight multiples, so 7 is the last index that fits and 8 lies beside it.
 */
const ring = { m: [1, 2, 3, 4, 5, 6, 7, 8], i: 7 };

test.each([
  { why: 'a plain capture', hit: { r: 10 } },
  { why: 'a secret with one winning choice', hit: { b: 1, r: 9, d: { m: [5, 7, 7, 9, 11] } } },
  { why: 'a secret with two', hit: { b: 1, r: 7, d: { m: [5, 7, 7, 9, 11] } }, code: 'VOSK_SECRET_SCORE_CONTRACT' },
  { why: 'a roulette', hit: { b: 2, r: 9, d: { in: ring, out: ring } } },
  {
    why: 'a roulette that stops beside its ring',
    hit: { b: 2, r: 9, d: { in: ring, out: { ...ring, i: 8 } } },
    code: 'VOSK_ROULETTE_SCORE_CONTRACT',
  },
  { why: 'free bullets, which 14003 hasn’t', hit: { b: 7, r: 9 }, code: 'VOSK_QV_BN_BONUS_CODE' },
])('game 14003 takes or refuses $why', ({ hit, code }) => {
  // In [5, 7, 7, 9, 11] a win of 9 fits one choice, while 7 fits two.
  const check = () => validateQvBnCaptureContracts(14003, { hs: [hit] });
  if (code) expect(check).toThrow(code);
  else expect(check).not.toThrow();
});
