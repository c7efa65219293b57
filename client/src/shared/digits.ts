/*
 * Gives the rectangle of each character in three digit pictures, looked up by the character
 * itself. Two are even grids worked out from the character's index, with a gap of one between
 * cells; the power digits are listed singly because their sizes differ.
 */
import type { Rect } from '../../../v2/src/records/geometry';

export type DigitCells = Readonly<Record<string, Rect>>;

const cell = (x: number, y: number, width: number, height: number): Rect => ({ x, y, width, height });

/** Where the characters lie in the pictures that amounts are written with. */
export const MONEY_DIGITS: DigitCells = Object.fromEntries(
  [...'0123456789'].map((digit, i) => [digit, cell((i % 6) * 19, i < 6 ? 0 : 25, 18, 24)]),
);

export const POWER_DIGITS: DigitCells = {
  '+': cell(0, 58, 21, 21),
  '-': cell(113, 29, 14, 8),
  '/': cell(16, 29, 13, 28),
  '0': cell(23, 0, 20, 28),
  '1': cell(0, 29, 15, 28),
  '2': cell(30, 29, 20, 27),
  '3': cell(44, 0, 20, 28),
  '4': cell(0, 0, 22, 28),
  '5': cell(51, 29, 20, 27),
  '6': cell(65, 0, 20, 28),
  '7': cell(72, 29, 20, 27),
  '8': cell(86, 0, 20, 28),
  '9': cell(107, 0, 20, 28),
  x: cell(93, 29, 19, 22),
};

/**
 * The plus sign takes index 0, so each digit sits one further on: 7 has index 8 and x 440, and 8
 * has index 9 and opens the second row at x 0, y 64.
 */
export const REWARD_DIGITS: DigitCells = Object.fromEntries(
  [...'+0123456789'].map((sign, i) => [sign, cell((i % 9) * 55, Math.floor(i / 9) * 64, 54, 63)]),
);
