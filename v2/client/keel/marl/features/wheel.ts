/*
 * Turns the wheel rows of a room into checked grants in playing order, and checks the event that
 * pays a wheel. A grant passes through `readWheel` alone, then the list as a whole is tested for
 * duplicates and sorted. Nothing is kept between calls, and a value that breaks a rule throws its
 * code instead of being left out.
 */
import type { MarlSourceId } from '../../../../src/mirror-marl/sources';
import { MARL_TRAITS } from '../../../../src/mirror-marl/traits';
import { fishNumber, readUnits } from '../../../../src/mirror-marl/values';
import { isInteger, requireValue, type Fields } from '../../../../src/primitives';
import type { AuthorityRoomState, ServerMs, UnitText } from '../../../../src/records/authority';
import { byWinning } from '../grant-order';
import type { MarlRoomEvent } from '../room-state';
import { readId, readStamp, readTime, requireDistinct, rowsOf } from './checks';
import { isWheelFactor } from './fish-flags';

/** A wheel that a player has won; it is paid in one amount once it has been shown. */
export interface MarlWheelGrant {
  readonly type: 'marl-wheel';
  readonly contract: string;
  readonly ruleVersion: string;
  readonly grantId: string;
  readonly sessionId: string;
  readonly fishId: string;
  readonly shotSeq: number;
  readonly circleMultiplier: number;
  readonly createdAt: ServerMs;
  readonly expiresAt: ServerMs;
  readonly totalAwardUnits: UnitText;
  readonly pendingUnits: UnitText;
}

export function marlWheelGrants(sourceId: MarlSourceId, room: Pick<AuthorityRoomState, 'features'>): MarlWheelGrant[] {
  const grants = rowsOf('marl-wheel', room).map((row) => readWheel(sourceId, row));
  requireDistinct(grants, 'MARL_FEATURE_DUPLICATE');
  // `map` made a new array, so sorting in place leaves the room's own rows in their order.
  return grants.sort(byWinning);
}

function readWheel(sourceId: MarlSourceId, row: Fields): MarlWheelGrant {
  requireValue(MARL_TRAITS[sourceId].secondStage, 'MARL_WHEEL_SOURCE');
  const stamp = readStamp(row);
  const grantId = readId(row.grantId);
  // Called for its check alone: the number it gives is dropped and the grant keeps the row's full
  // id.
  fishNumber(row.fishId, 'MARL_WHEEL_FISH');
  const { shotSeq, circleMultiplier } = row;
  requireValue(isInteger(shotSeq, 1) && isWheelFactor(circleMultiplier), 'MARL_CIRCLE_RESULT');
  const createdAt = readTime(row.createdAt);
  const expiresAt = readTime(row.expiresAt);
  const totalAwardUnits = readUnits(row.totalAwardUnits);
  const pendingUnits = readUnits(row.pendingUnits);
  // Amounts are texts and must be compared as numbers, since '90' sorts after '500' as text. With
  // a total of '500', pending may be '0' to '500'; a total of '0' is refused.
  const total = Number(totalAwardUnits);
  requireValue(expiresAt > createdAt && total > 0 && Number(pendingUnits) <= total, 'MARL_WHEEL_BUDGET');
  return {
    type: 'marl-wheel',
    ...stamp,
    grantId,
    sessionId: readId(row.sessionId),
    fishId: row.fishId as string,
    shotSeq,
    circleMultiplier,
    createdAt,
    expiresAt,
    totalAwardUnits,
    pendingUnits,
  };
}

/**
 * Stamp and grant id are checked but not returned; only the two amounts come back.
 */
export function validateMarlWheelPaid(sourceId: MarlSourceId, event: MarlRoomEvent) {
  requireValue(MARL_TRAITS[sourceId].secondStage && event.kind === 'marl-wheel-paid', 'MARL_WHEEL_EVENT');
  readStamp(event);
  readId(event.grantId);
  return { reward: readUnits(event.reward), balanceUnits: readUnits(event.balanceUnits) };
}
