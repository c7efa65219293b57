import { coins } from '../../../../src/numeric/money';
import type { ServerMs, UnitText } from '../../../../src/records/authority';
import type { Point } from '../../../../src/records/geometry';
import { isPoint, toDegrees } from '../../../../src/vosk/numbers';
import type { VoskSourceId } from '../../../../src/vosk/products';
import type { VoskFeatureEvent, VoskHit, VoskSceneFeature } from '../../../../src/vosk/records';
import { seatSide } from '../../../../src/vosk/weapons';
import type { VoskGrant } from '../room-state';
import { budgetBonusCode, type VoskBudgetKind } from './kinds';

/** A feature that the authority pays from a budget, as the presentations follow it. */
export interface VoskBudget {
  readonly id: number;
  readonly sourceId: VoskSourceId;
  readonly grantId: string;
  /** The owner's session at the authority, and the one that presentations know. */
  readonly keelSession: string;
  readonly session: string;
  readonly seat: number;
  readonly weapon: number;
  readonly kind: VoskBudgetKind;
  /** In units. */
  total: number;
  /** An authority may tell only what is left. Then the whole is what that was at first, until the end tells better. */
  readonly isWholeTold: boolean;
  paid: number;
  /** The bet of one free shot. */
  readonly powerUnits: UnitText;
  readonly costUnits: number;
  readonly ruleVersion: string;
  readonly itemKind?: string;
  readonly displayId?: string;
  readonly isCaptureUntold: boolean;
  /** All fish that it has caught, by id and generation. */
  readonly hits: Map<string, VoskHit>;
  /** Payments that are counted. */
  readonly seen: Set<string>;
  state: VoskSceneFeature;
  /** What the last event told. */
  lastKey: string;
  /** When the authority took a free shot that no event has told of; never, where there is none. */
  untoldShotAt: ServerMs;
  active: boolean;
  /** When a laser's beam ends, as far as it has begun by the last state that lists it, or right after. */
  shinesUntil?: ServerMs;
  /** Where the laser points, in degrees. */
  beamRotation?: number;
  aim?: Point;
}

type Changes = Pick<VoskSceneFeature, 'phase' | 'remainingShots' | 'pendingShots'> & Partial<VoskSceneFeature>;

export const firstState = (budget: Omit<VoskBudget, 'state'>, expiresAt: ServerMs): VoskSceneFeature => ({
  sourceId: budget.sourceId,
  eventId: budget.id,
  stage: 0,
  kind: budget.kind,
  phase: 'resolving',
  bonusCode: budgetBonusCode(budget.sourceId, budget.kind),
  sessionId: budget.session,
  seat: budget.seat,
  weaponId: budget.weapon,
  rewardTiming: budget.kind === 'Laser' ? 'end' : 'per-shot',
  rewardBudget: coins(String(budget.total)),
  paidReward: '0',
  remainingShots: 0,
  pendingShots: 0,
  lastIssuedShot: 0,
  roundsLeft: 1,
  selected: [],
  growthLevel: 1,
  expiresAt,
  ruleVersion: budget.ruleVersion,
});

export function nextStage(budget: VoskBudget, changes: Changes): void {
  const { state, paid } = budget;
  budget.state = { ...state, ...changes, stage: state.stage + 1, paidReward: coins(String(paid)) };
}

export const presentationOf = ({ total, costUnits, weapon, state }: VoskBudget) => ({
  multiple: total / costUnits,
  weapon,
  count: state.remainingShots,
});

export function budgetEvent(budget: VoskBudget, at: ServerMs, rewardUnits = 0): VoskFeatureEvent {
  const { sourceId, session, seat, weapon, state, hits, displayId, ruleVersion, beamRotation, itemKind } = budget;
  return {
    sourceId,
    kind: itemKind !== undefined && state.stage === 1 ? 'item' : 'feature',
    at,
    sessionId: session,
    seat,
    weaponLevel: weapon,
    state,
    reward: coins(String(rewardUnits)),
    hits: [...hits.values()],
    presentation: { ...presentationOf(budget), ...(displayId !== undefined && { displayId }) },
    ...(state.phase === 'aimed' &&
      beamRotation !== undefined && { rotation: beamRotation, beamExpiresAt: state.expiresAt }),
    presentationOnly: true,
    ...(budget.isCaptureUntold && state.stage === 1 && { isCaptureUntold: true }),
    contract: { schema: 1, ruleVersion, accounting: 'native-earned-budget', rewardDelta: '0' },
  };
}

/** The laser's heading as the cannon's degrees; nothing while it isn't aimed. */
export function headingOf({ active, direction }: VoskGrant, seat: number): number | undefined {
  if (!active || !isPoint(direction) || (direction.x === 0 && direction.y === 0)) return undefined;
  const side = seatSide(seat);
  return toDegrees(Math.atan2(side * direction.y, -side * direction.x));
}
