/*
 * Checks how points become text at two scales: thousands get commas, zeros at the end go, and a
 * negative amount gives no text.
 */
import { expect, test } from 'vitest';
import { ConfigProxy } from './ConfigProxy';

test.each([
  { points: 200_100_680, scale: 10_000, text: '20,010.068' },
  { points: 60_000, scale: 10_000, text: '6' },
  { points: 50, scale: 100, text: '0.5' },
  { points: -1, scale: 100, text: '' },
])('$points points at $scale a coin are written "$text"', ({ points, scale, text }) => {
  expect(Object.assign(new ConfigProxy(), { moneyRatio: scale }).money(points)).toBe(text);
});
