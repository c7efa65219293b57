/*
 * Checks rows that should be weapon grants and rebuilds them as typed records, refusing a bad one
 * with an error code. The game's source is checked first, then the stamp, ids, times, origin and
 * amounts, and the first failure ends the reading. The smaller readers each return the value they
 * checked, and the result is built from those. A separate comparison tells whether two checked
 * grants are the same weapon.
 */
import { MARL_CONTRACT } from '../../../../src/mirror-marl/contracts';
import type { MarlSourceId } from '../../../../src/mirror-marl/sources';
import { readLabel, readUnits } from '../../../../src/mirror-marl/values';
import {
  isWeaponSymbol,
  mirrorMarlHasWeapons,
  WEAPON_USE_MS,
  type WeaponSymbol,
} from '../../../../src/mirror-marl/weapons';
import { fail, isInteger, isRecord, requireValue, type Fields } from '../../../../src/primitives';
import type { ServerMs, UnitText } from '../../../../src/records/authority';

/** A weapon that a player has caught and may use once. */
export interface MarlWeaponGrant {
  readonly type: 'marl-weapon';
  readonly contract: string;
  readonly ruleVersion: string;
  readonly grantId: string;
  readonly sessionId: string;
  readonly symbolId: WeaponSymbol;
  /** The bet of the shot that caught it. */
  readonly power: number;
  readonly shotSeq: number;
  readonly createdAt: ServerMs;
  readonly useDeadlineAt: ServerMs;
  readonly expiresAt: ServerMs;
  readonly totalAwardUnits: UnitText;
  readonly pendingUnits: UnitText;
  readonly active?: boolean;
}

/**
 * Accepts "0" and "100" but neither "0100" nor an empty text, so an amount has a single spelling.
 */
const CANONICAL = /^(?:0|[1-9][0-9]*)$/;

export const readId = (value: unknown) => readLabel(value, 'MARL_WEAPON_ID');
const readTime = (value: unknown): ServerMs => (isInteger(value) ? value : fail('MARL_WEAPON_TIME'));

export function readAmount(value: unknown): UnitText {
  const units = readUnits(value);
  requireValue(CANONICAL.test(units), 'MARL_WEAPON_AMOUNT');
  return units;
}

/** Checks the stamp that all weapon records carry, and gives its rule version. */
export function readStamp(record: unknown): { contract: string; ruleVersion: string } {
  requireValue(isRecord(record) && record.contract === MARL_CONTRACT, 'MARL_WEAPON_CONTRACT');
  return { contract: MARL_CONTRACT, ruleVersion: readId(record.ruleVersion) };
}

export function validateMarlWeaponGrant(sourceId: MarlSourceId, row: unknown): MarlWeaponGrant {
  requireValue(mirrorMarlHasWeapons(sourceId), 'MARL_WEAPON_SOURCE');
  const stamp = readStamp(row);
  // The cast relies on readStamp having proved that the row is a record.
  const { type, symbolId, shotSeq, power, active, ...fields } = row as Fields;
  requireValue(type === 'marl-weapon' && isWeaponSymbol(symbolId), 'MARL_WEAPON_SYMBOL');
  const grantId = readId(fields.grantId);
  const sessionId = readId(fields.sessionId);
  const createdAt = readTime(fields.createdAt);
  const useDeadlineAt = readTime(fields.useDeadlineAt);
  const expiresAt = readTime(fields.expiresAt);
  requireValue(isInteger(shotSeq, 1) && isInteger(power, 1), 'MARL_WEAPON_ORIGIN');
  const useMs = useDeadlineAt - createdAt;
  // A window of 20_000 ms passes and one of 20_001 ms is refused, as the tests show. The expiry
  // must lie strictly after the deadline.
  requireValue(useMs > 0 && useMs <= WEAPON_USE_MS && expiresAt > useDeadlineAt, 'MARL_WEAPON_WINDOW');
  const totalAwardUnits = readAmount(fields.totalAwardUnits);
  const pendingUnits = readAmount(fields.pendingUnits);
  const total = Number(totalAwardUnits);
  // An award of zero is refused, but a fully paid one isn't: with a total of 100, pending may run
  // from 0 to 100.
  requireValue(total > 0 && Number(pendingUnits) <= total, 'MARL_WEAPON_BUDGET');
  requireValue(active === undefined || typeof active === 'boolean', 'MARL_WEAPON_STATE');
  // Rebuilding drops any other field of the row, and an absent active stays absent.
  return {
    type,
    ...stamp,
    grantId,
    sessionId,
    symbolId,
    power,
    shotSeq,
    createdAt,
    useDeadlineAt,
    expiresAt,
    totalAwardUnits,
    pendingUnits,
    ...(active !== undefined && { active }),
  };
}

/** Only what is still to be paid, and whether it is in use, may change. */
export function isSameGrant(known: MarlWeaponGrant, next: MarlWeaponGrant): boolean {
  // Both changeable fields are overwritten with 0, so a grant without active equals one that has
  // it. The text comparison depends on key order, which validateMarlWeaponGrant keeps the same for
  // its results.
  const identity = (grant: MarlWeaponGrant) => JSON.stringify({ ...grant, pendingUnits: 0, active: 0 });
  return identity(known) === identity(next);
}
