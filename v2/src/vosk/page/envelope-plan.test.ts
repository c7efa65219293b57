/*
 * Checks which amounts the five envelopes show, how many decimals that takes, and which inputs are
 * refused with which code.
 */
import { expect, test } from 'vitest';
import { planWdEnvelopeDisplay, wdEnvelopeRateCoins } from './envelope-plan';

/**
 * By default cost and total are one coin, so the rates read directly as coins.
 */
const plan = (openRates: number[], unopenedRates: number[], totalCoins = 1, costCoins = 1) => ({
  openRates,
  unopenedRates,
  totalCoins,
  costCoins,
});

// In the second case 0.0049 coins would round to 0.00 at two decimals, so three are used and it
// shows as 0.005.
test.each([
  {
    why: 'two decimals where they tell all',
    of: plan([0.5, 0.3, 0.2], [0.25, 0.125]),
    open: [0.5, 0.3, 0.2],
    unopened: [0.25, 0.13],
  },
  {
    why: 'a third one, lest a closed envelope looks empty',
    of: plan([0.3334, 0.3333, 0.3333], [0.5, 0.0049]),
    open: [0.334, 0.333, 0.333],
    unopened: [0.5, 0.005],
  },
  {
    why: 'what is lost to the first of equals',
    of: plan([0.015, 0.025, 0.96], [1, 1]),
    open: [0.02, 0.02, 0.96],
    unopened: [1, 1],
  },
  {
    why: 'all decimals of an odd total',
    of: plan([0.0001, 0, 0], [0, 2], 0.0001),
    open: [0.0001, 0, 0],
    unopened: [0, 2],
  },
  { why: 'nothing', of: plan([0, 0, 0], [1, 1], 0), open: [0, 0, 0], unopened: [1, 1] },
  {
    why: 'multiples that doubles blur',
    of: plan([0.1, 0.2, 0.4], [1.1, 3], 0.21, 0.3),
    open: [0.03, 0.06, 0.12],
    unopened: [0.33, 0.9],
  },
])('envelopes show $why', ({ of, open, unopened }) => {
  expect(planWdEnvelopeDisplay(of)).toMatchObject({ open, unopened });
});

test('amounts that differ can be kept apart', () => {
  // At two decimals 0.015 and 0.025 would both show 0.02, which keepsApart rules out.
  const input = plan([0.015, 0.025, 0.96], [1, 1]);
  expect(planWdEnvelopeDisplay(input, { keepsApart: true })).toMatchObject({
    precision: 3,
    open: [0.015, 0.025, 0.96],
  });
});

// A unit is a ten-thousandth of a coin: 1.23456 has one decimal too many, and 0.33333 of a coin is
// 3333.3 units.
test.each([
  { code: 'VOSK_WD_ENVELOPE_PARTS', of: plan([1, 0], [1, 1]) },
  { code: 'VOSK_WD_ENVELOPE_COST', of: plan([1, 0, 0], [1, 1], 1, 0) },
  { code: 'VOSK_WD_ENVELOPE_PRECISION', of: plan([1, 0, 0], [1, 1], 1.23456) },
  { code: 'VOSK_WD_ENVELOPE_RATE_PRECISION', of: plan([0.33333, 0.33333, 0.33334], [1, 1]) },
  { code: 'VOSK_WD_ENVELOPE_TOTAL', of: plan([0.5, 0.3, 0.1], [1, 1]) },
])('what can’t be shown to the unit is refused: $code', ({ code, of }) => {
  expect(() => planWdEnvelopeDisplay(of)).toThrow(code);
});

test('an award is a multiple of its cost', () => expect(wdEnvelopeRateCoins(2.5, 0.3)).toBe(0.75));
