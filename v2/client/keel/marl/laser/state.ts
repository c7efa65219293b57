/*
 * Checks a laser row and rebuilds it as a typed state, beam included. The fields are read one by
 * one first, then against each other: the state must fit the presence of a beam, and the bank and
 * the beam must together make up the pending amount.
 */
import { MARL_LASER5004_CONTRACT } from '../../../../src/mirror-marl/contracts';
import { isRecord, requireValue, type Fields } from '../../../../src/primitives';
import type { ServerMs, UnitText } from '../../../../src/records/authority';
import { readAngle, readId, readMoney, readUint, requireStamp } from './checks';
import type { MarlLaser5004Rules } from './rules';

/** A player's laser: ready (1), firing (2), none (3) or charging (4). */
export interface MarlLaser5004State {
  readonly type: 'marl-laser5004';
  readonly contract: string;
  readonly ruleVersion: string;
  readonly sessionId: string;
  readonly revision: number;
  readonly state: 1 | 2 | 3 | 4;
  readonly powerUnits: UnitText;
  /** The charge at which it is ready. */
  readonly criticalUnits: UnitText;
  /** What the next beam may pay. */
  readonly bankUnits: UnitText;
  /**
   * All that is still owed: the bank plus what a running beam has left.
   */
  readonly pendingUnits: UnitText;
  readonly active?: MarlLaserBeam;
}

export interface MarlLaserBeam {
  readonly grantId: string;
  readonly angle: number;
  readonly startedAt: ServerMs;
  readonly expiresAt: ServerMs;
  readonly pendingUnits: UnitText;
}

/**
 * Typed as unknown so that an unchecked value can be looked up; the text '2' is not among them.
 */
const STATES: readonly unknown[] = [1, 2, 3, 4];
const FIRING = 2;

export function validateMarlLaser5004State(rules: MarlLaser5004Rules, row: Fields): MarlLaser5004State {
  requireStamp(rules, row);
  const sessionId = readId(row.sessionId);
  const revision = readUint(row.revision);
  const { state } = row;
  requireValue(STATES.includes(state), 'MARL_LASER_STATE');
  const powerUnits = readMoney(row.powerUnits);
  const criticalUnits = readMoney(row.criticalUnits);
  const bankUnits = readMoney(row.bankUnits);
  const pendingUnits = readMoney(row.pendingUnits);
  const [bank, pending] = [Number(bankUnits), Number(pendingUnits)];
  // A critical charge of zero is refused.
  requireValue(criticalUnits !== '0' && bank <= pending, 'MARL_LASER_BUDGET');
  const active = row.active == null ? undefined : readBeam(rules, row.active);
  // Works both ways: a firing laser needs a beam, and any other state must not have one.
  requireValue((state === FIRING) === (active !== undefined), 'MARL_LASER_ACTIVE');
  // With 9 pending and a bank of 0, the beam must hold 9. Without a beam the two must be equal.
  if (active) requireValue(pending - bank === Number(active.pendingUnits), 'MARL_LASER_ACTIVE');
  else requireValue(bank === pending, 'MARL_LASER_BUDGET');
  // Built anew with a fixed order of keys. The projection compares states by their JSON, so
  // neither unknown fields nor the row's own key order may get into it.
  return {
    type: 'marl-laser5004',
    contract: MARL_LASER5004_CONTRACT,
    ruleVersion: rules.ruleVersion,
    sessionId,
    revision,
    state: state as MarlLaser5004State['state'],
    powerUnits,
    criticalUnits,
    bankUnits,
    pendingUnits,
    ...(active && { active }),
  };
}

function readBeam({ durationMs }: MarlLaser5004Rules, beam: unknown): MarlLaserBeam {
  requireValue(isRecord(beam), 'MARL_LASER_ACTIVE');
  const startedAt = readUint(beam.startedAt);
  const expiresAt = readUint(beam.expiresAt);
  const lasts = expiresAt - startedAt;
  // From 100 to 3100 is 3000 ms and just passes where that is the limit; a beam that ends when it
  // starts, or before, is refused.
  requireValue(lasts > 0 && lasts <= durationMs, 'MARL_LASER_ACTIVE');
  const pendingUnits = readMoney(beam.pendingUnits);
  return { grantId: readId(beam.grantId), angle: readAngle(beam.angle), startedAt, expiresAt, pendingUnits };
}
