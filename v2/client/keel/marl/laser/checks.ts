/*
 * Readers that return a laser value in checked form or throw a laser code. The rows, the awards
 * and the player's own aim go through them, so a value is held to the same rule wherever it comes
 * from.
 */
import { WIDEST_LASER } from '../../../../src/mirror-marl/aim';
import { MARL_LASER5004_CONTRACT } from '../../../../src/mirror-marl/contracts';
import { fishNumber, readLabel, readUnits, readWireId } from '../../../../src/mirror-marl/values';
import { fail, isInteger, requireValue, type Fields } from '../../../../src/primitives';
import type { UnitText } from '../../../../src/records/authority';
import type { MarlLaser5004Rules } from './rules';

export const readId = (value: unknown) => readLabel(value, 'MARL_LASER_ID');
export const readUint = (value: unknown): number => (isInteger(value) ? value : fail('MARL_LASER_UINT'));
export const readUid = (value: unknown) => readWireId(String(value), 'MARL_LASER_U64');
export const readFish = (fishId: unknown) => fishNumber(fishId, 'MARL_LASER_FISH');

/**
 * Zero is allowed, because an empty bank is a valid amount.
 */
export const readMoney = (value: unknown): UnitText => readUnits(readWireId(value, 'MARL_LASER_U64', true));

/** Degrees; 0 points from the cannon straight into the sea. */
export function readAngle(value: unknown): number {
  // `Number.isFinite` converts nothing, so the text '5' fails just as NaN does, which makes the
  // casts sound. Both ends of the range are included.
  requireValue(Number.isFinite(value) && Math.abs(value as number) <= WIDEST_LASER, 'MARL_LASER_ANGLE');
  return value as number;
}

export function requireStamp({ ruleVersion }: MarlLaser5004Rules, record: Fields): void {
  const isOwn = record.contract === MARL_LASER5004_CONTRACT && record.ruleVersion === ruleVersion;
  requireValue(isOwn, 'MARL_LASER_CONTRACT');
}
