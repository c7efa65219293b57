/*
 * Turns a wheel message into the rings to draw, the sector each one stops at, and the prize.
 * Whatever doesn't add up fails with one code, so a layout that is returned agrees with itself.
 */
import { fieldsOf, list } from '../../../../src/packages/model/records';
import { fail, isInteger, requireValue, type Fields } from '../../../../src/primitives';
import type { UnitText } from '../../../../src/records/authority';
import { isPaid } from '../amounts';

interface Ring {
  /** By sector. In the outer of two rings 0, -1 and -2 are words. */
  readonly values: readonly number[];
  /** The sector that it stops at. */
  readonly landing: number;
}

export interface WheelLayout {
  readonly outer: Ring;
  readonly inner?: Ring;
  readonly multiple: number;
  readonly amount: UnitText;
}

const CODE = 'MARL_NATIVE_WHEEL_LAYOUT';

/** What a message 21/51 says of a wheel. */
export function readWheel(body: Fields): WheelLayout {
  if (body.type === 1) {
    const { cfg, multi, amount } = fieldsOf(body.single_info);
    // A single wheel brings its amount as a number of at least 1 and it becomes text here; that of
    // a double wheel is passed on as it came.
    requireValue(isInteger(amount, 1), CODE);
    const outer = readRing(cfg, 6, 0, multi);
    return { outer, multiple: outer.values[outer.landing]!, amount: String(amount) };
  }
  requireValue(body.type === 2, CODE);
  const { cfg, info_1: innerInfo, info_2: outerInfo, multi, amount } = fieldsOf(body.double_info);
  const { cfg_1: innerValues, cfg_2: outerValues } = fieldsOf(cfg);
  const { times, multi: innerResult } = fieldsOf(innerInfo);
  requireValue(times === 0 && list(outerInfo).length === 1 && isPaid(amount), CODE);
  const outer = readRing(outerValues, 8, -2, list(outerInfo)[0]);
  const inner = readRing(innerValues, 8, 0, innerResult);
  const multiple = outer.values[outer.landing]! * inner.values[inner.landing]!;
  // The rings must make the multiple that the message claims: 20 outside and 8 inside only pass
  // with 160.
  requireValue(isInteger(multiple, 1) && multiple === multi, CODE);
  return { outer, inner, multiple, amount };
}

function readRing(values: unknown, sectors: number, least: number, result: unknown): Ring {
  // Dropping a bad value would shift the sectors behind it, so the length is compared again below.
  // A result under 1 is never looked up, which keeps the words 0, -1 and -2 from being landed on.
  const numbers = list(values).filter((value): value is number => isInteger(value, least));
  const landing = isInteger(result, 1) ? numbers.indexOf(result) : -1;
  const isSound = list(values).length === sectors && numbers.length === sectors && landing >= 0;
  return isSound ? { values: numbers, landing } : fail(CODE);
}
