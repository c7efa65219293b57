/*
 * Guards for values of unknown type: the `is` functions answer with a boolean, while the others
 * throw a DomainError with a code and otherwise narrow the type or return the amount. The throwing
 * ones all go through `requireValue`.
 */
import { fail } from './domain-error';

/** The largest amount that the shared domain logic counts with. */
export const MAX_COINS = 2n ** 63n - 1n;

const ID = /^[A-Za-z0-9_-]{1,80}$/;
/**
 * No sign, space or leading zero, so each amount has one spelling. Nineteen digits can still
 * exceed MAX_COINS, which `requireCoins` catches.
 */
const COIN_DIGITS = /^(?:0|[1-9][0-9]{0,18})$/;

export type Fields = Record<string, unknown>;

export function requireValue(condition: unknown, code: string): asserts condition {
  if (!condition) fail(code);
}

export function identity(value: unknown): asserts value is string {
  requireValue(typeof value === 'string' && ID.test(value), 'INVALID_ID');
}

/**
 * Without a minimum, negative numbers are refused.
 */
export function isInteger(value: unknown, minimum = 0, maximum = Number.MAX_SAFE_INTEGER): value is number {
  return Number.isSafeInteger(value) && (value as number) >= minimum && (value as number) <= maximum;
}

export function integer(value: unknown, minimum?: number, maximum?: number): asserts value is number {
  requireValue(isInteger(value, minimum, maximum), 'INVALID_INTEGER');
}

/** A text that says something. */
export function isText(value: unknown, longest = Infinity): value is string {
  return typeof value === 'string' && value !== '' && value.length <= longest;
}

export function requireCoins(value: unknown): bigint {
  requireValue(typeof value === 'bigint' && value >= 0n && value <= MAX_COINS, 'COIN_RANGE');
  return value;
}

export function parseCoins(text: unknown): bigint {
  // Must come before BigInt, which would read an empty text as 0n and throw its own error on other
  // texts.
  requireValue(typeof text === 'string' && COIN_DIGITS.test(text), 'INVALID_COINS');
  return requireCoins(BigInt(text));
}

/** A record with named fields: neither null nor a list. */
export function isRecord(value: unknown): value is Fields {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}
