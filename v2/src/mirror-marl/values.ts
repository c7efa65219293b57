import { sourceCredits } from '../numeric/money';
import { fail, requireValue } from '../primitives';
import type { UnitText } from '../records/authority';

const LABEL = /^[A-Za-z0-9_.:/-]{1,128}$/;
const FISH = /^fish_([1-9][0-9]*)$/;
const WIRE_ID = /^(?:0|[1-9][0-9]{0,19})$/;
const MAX_WIRE_ID = 2n ** 64n - 1n;

/** An id or version of the authority: grants, sessions, operations, rules. */
export function readLabel(value: unknown, code: string): string {
  requireValue(typeof value === 'string' && LABEL.test(value), code);
  return value;
}

/** The games know a fish by its number alone: "fish_12" is "12". */
export function fishNumber(fishId: unknown, code: string): string {
  const [, digits] = (typeof fishId === 'string' && FISH.exec(fishId)) || [];
  return digits ?? fail(code);
}

/** An amount that the games can count with, as its own text. */
export function readUnits(value: unknown): UnitText {
  sourceCredits(value);
  return value as UnitText;
}

/** A 64-bit number in decimal digits: players, bullets and orders on the games' wire. */
export function readWireId(value: unknown, code: string, allowZero = false): string {
  const isWireId = typeof value === 'string' && WIRE_ID.test(value) && BigInt(value) <= MAX_WIRE_ID;
  requireValue(isWireId && (allowZero || value !== '0'), code);
  return value;
}
