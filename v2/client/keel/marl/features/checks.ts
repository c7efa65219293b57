/*
 * Shared checks for the family's feature records. Each throws a code of its own on bad input, so
 * readers can use what comes back without testing it again.
 */
import { MARL_CONTRACT } from '../../../../src/mirror-marl/contracts';
import { readLabel } from '../../../../src/mirror-marl/values';
import { fail, isInteger, isRecord, requireValue, type Fields } from '../../../../src/primitives';
import type { AuthorityRoomState, ServerMs } from '../../../../src/records/authority';

const MAX_ROWS = 512;

export const readId = (value: unknown) => readLabel(value, 'MARL_FEATURE_ID');

export const readTime = (value: unknown): ServerMs => (isInteger(value) ? value : fail('MARL_FEATURE_TIME'));

/** The stamp that all feature records carry. */
export function readStamp(record: unknown): { contract: string; ruleVersion: string } {
  // The contract must match exactly, while any rule version that passes as a label is accepted and
  // handed back.
  requireValue(isRecord(record) && record.contract === MARL_CONTRACT, 'MARL_FEATURE_CONTRACT');
  return { contract: MARL_CONTRACT, ruleVersion: readId(record.ruleVersion) };
}

/** The state's feature rows of one type. */
export function rowsOf(type: string, { features = [] }: Pick<AuthorityRoomState, 'features'>): Fields[] {
  // The limit counts rows of all types, before the filter: 512 pass, 513 throw. A missing list
  // counts as empty, but null is refused.
  requireValue(Array.isArray(features) && features.length <= MAX_ROWS, 'MARL_FEATURE_LIMIT');
  return features.filter((row) => row.type === type);
}

/** Two rows may not be the same grant. */
export function requireDistinct(grants: readonly { readonly grantId: string }[], code: string): void {
  // A set drops repeats: ids a, a, b leave two of three, which is refused.
  requireValue(new Set(grants.map(({ grantId }) => grantId)).size === grants.length, code);
}
