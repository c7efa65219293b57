/*
 * Checks each game's coin rules around their limits, and which amounts count as a win.
 */
import { expect, test } from 'vitest';
import type { VoskSourceId } from '../../../../src/vosk/products';
import { VOSK_GAMES } from '../../games';
import { coinPlan, isWin, type CoinCause } from './coin-plan';

test.each<[VoskSourceId, CoinCause, string]>([
  [14003, { rate: 19.99 }, 'number'],
  [14003, { rate: 20 }, 'big'],
  [14003, { rate: 50, special: true }, ''],
  [38001, { rate: 20 }, 'big 1333'],
  [38002, { rate: 39.99 }, 'number'],
  [38002, { rate: 40, wheel: true }, 'big'],
  [38003, { rate: 500 }, 'number'],
])('coins of game %i for %o: %s', (game, cause, plan) => {
  const { isBig, showsNumber, delayMs } = coinPlan(VOSK_GAMES[game].coins, cause);
  // Joins what applies into one text. False and a delay of 0 drop out, so '' means neither
  // celebration nor number.
  expect([isBig && 'big', showsNumber && 'number', delayMs].filter(Boolean).join(' ')).toBe(plan);
});

// Number('1e3') is above 0, so it is the pattern that refuses it.
test.each(['0', '1.23456', '', '-1', '1e3', 5, undefined])('%o is nothing to show', (amount) => {
  expect(isWin(amount)).toBe(false);
});
