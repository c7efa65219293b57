import { wdRatioNumber } from '../../../v2/src/vosk/bridge';
import { coinText } from '../room/amounts';
import { EXCHANGE_TEXTS } from '../texts';

/** What each button makes of the points that the player has put together, and of the most that he can pay. */
export const EXCHANGE_STEPS: readonly (readonly [word: string, next: (points: number, most: number) => number])[] = [
  ...[10, 100, 1000, 10_000].map((more) => [`+${coinText(more)}`, (points: number) => points + more] as const),
  [EXCHANGE_TEXTS.all, (_, most) => most],
  [EXCHANGE_TEXTS.none, () => 0],
];

/** The points that a bank pays for at a ratio of coins to points. It has tenths of coins at the finest. */
export const mostPoints = (bank: number, ratio: string): number =>
  Math.floor((Math.round(bank * 10) * wdRatioNumber(ratio)) / 10);

/** What is left in the bank then. */
export const restOfBank = (bank: number, points: number, ratio: string): number => bank - points / wdRatioNumber(ratio);
