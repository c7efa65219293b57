/*
 * Turns a room event into the record of what a closed magazine paid. The kind, rule version and
 * field types are checked first, then the sum of the two parts; either failure throws the same
 * code. The result is built from named fields, so the event's other data stays behind.
 */
import { requireValue } from '../primitives';
import type { AuthorityRoomEvent, UnitText } from '../records/authority';
import { MIRROR7011_OWNED_RULES } from './source-state';
import { isUnits } from './units';

/** What a magazine paid when it closed. */
export interface Mirror7011OwnedPayment {
  schema: 'm7011-owned-payment-v2';
  provenance: 'derived';
  ruleVersion: typeof MIRROR7011_OWNED_RULES;
  grantId: string;
  /** Both parts together. */
  rewardUnits: UnitText;
  unusedRefundUnits: UnitText;
  reserveReleaseUnits: UnitText;
}

export function projectMirror7011OwnedPayment(event: AuthorityRoomEvent): Mirror7011OwnedPayment {
  const { kind, ruleVersion, provenance, grantId, reward, unusedRefundUnits, reserveReleaseUnits } = event;
  const isOwned = kind === 'm7011-owned-paid' && ruleVersion === MIRROR7011_OWNED_RULES && provenance === 'derived';
  const isGranted = typeof grantId === 'string' && grantId !== '';
  const isPaid = isUnits(reward) && isUnits(unusedRefundUnits) && isUnits(reserveReleaseUnits);
  requireValue(isOwned && isGranted && isPaid, 'MIRROR7011_OWNED_PAYMENT');
  // Refunding 700 and releasing 300 has to match a reward of 1000. BigInt keeps large amounts
  // exact, but throws its own error on text it can't read, so `isUnits` must have passed before.
  const adds = BigInt(unusedRefundUnits) + BigInt(reserveReleaseUnits) === BigInt(reward);
  requireValue(adds, 'MIRROR7011_OWNED_PAYMENT');
  return {
    schema: 'm7011-owned-payment-v2',
    provenance,
    ruleVersion,
    grantId,
    rewardUnits: reward,
    unusedRefundUnits,
    reserveReleaseUnits,
  };
}
