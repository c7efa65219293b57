/*
 * Tests a star record in two separate steps, one for its markers, ids and numbers and one for its
 * amounts, which are decimal text.
 */
import { isInteger } from '../../../src/primitives';
import type { OmbrelPoolStar } from '../../../src/records/pym-capture';

const LONGEST_ID = 200;
const UNITS = /^[0-9]{1,16}$/;

export function hasStarShape(star: OmbrelPoolStar): boolean {
  const { schema, adaptation, eventId, fishId, generation, symbolId, revision, shotSeq, at, originX, originY } = star;
  return (
    schema === 'ombrel-pool-star-v1' &&
    adaptation === 'committed-paid-accrual-first-contact-v1' &&
    Boolean(eventId) &&
    eventId.length <= LONGEST_ID &&
    Boolean(fishId) &&
    isInteger(generation) &&
    isInteger(symbolId) &&
    isInteger(revision, 1) &&
    isInteger(shotSeq) &&
    [at, originX, originY].every(Number.isFinite)
  );
}

/** The pot has grown by exactly what the star stands for. */
export function addsUp({ before, delta, after }: OmbrelPoolStar): boolean {
  // The pattern has to come first, since BigInt throws on text like "1.5" and reads empty text as
  // 0. With 100 before and a delta of 25, only 125 passes.
  if (![before, delta, after].every((units) => UNITS.test(units))) return false;
  return BigInt(delta) > 0n && BigInt(before) + BigInt(delta) === BigInt(after);
}
