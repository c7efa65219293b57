import { fail, integer, isRecord, requireValue, type Fields } from '../../primitives';

/** A plan shows a total that is already settled: it fixes every number on the screen and draws nothing at random. */
export type BonusMultiplier = 1 | 3 | 7 | 10;

export const isBonusMultiplier = (value: unknown): value is BonusMultiplier =>
  value === 1 || value === 3 || value === 7 || value === 10;

/** A critical multiplies an award before the player's eyes; a multiple of 1 shows nothing. */
export const isCriticalMultiple = (value: unknown): boolean => isBonusMultiplier(value) && value > 1;

/** The fields of a plan that may come from outside. */
export const planFields = (plan: unknown, code: string): Fields => (isRecord(plan) ? plan : fail(code));

/** A whole number of the plan, once it is known to be one. */
export function whole(value: unknown, minimum?: number, maximum?: number): number {
  integer(value, minimum, maximum);
  return value;
}

/** Accepts a list only when it equals the one that follows from the rest of the plan. */
export function requireSame(given: unknown, derived: readonly unknown[], code: string): void {
  const same = Array.isArray(given) && given.length === derived.length && derived.every((item, i) => item === given[i]);
  requireValue(same, code);
}

/** For lists whose sum may leave the range in which numbers are exact. */
export const exactSum = (amounts: readonly number[]): bigint =>
  amounts.reduce((total, amount) => total + BigInt(amount), 0n);
