import type { ServerMs, UnitText } from '../../records/authority';
import type { VoskFeatureRule, VoskRewardTiming } from './config';

export type VoskFeaturePhase =
  | 'select'
  | 'wheel-ready'
  | 'wheel-spinning'
  | 'shooting'
  | 'resolving'
  | 'aim-ready'
  | 'aimed'
  | 'bomb-ready'
  | 'bombing'
  | 'growing'
  | 'ready'
  | 'ended';

/** One feature event of a player, as it stands. Every step makes a new record. */
export interface VoskFeatureState {
  readonly sourceId: number;
  readonly sessionId: string;
  readonly eventId: number;
  readonly kind: string;
  /** 1 after the grant, and 1 more with every step. */
  readonly stage: number;
  readonly phase: VoskFeaturePhase;
  readonly rewardTiming: VoskRewardTiming;
  readonly bonusCode?: number;
  readonly weaponId?: number;
  readonly rewardBudget: UnitText;
  /** Never above the budget. */
  readonly paidReward: UnitText;
  readonly remainingShots: number;
  /** Tickets of free shots that are out. */
  readonly pendingShots: number;
  readonly lastIssuedShot: number;
  /** Picks, spins or waves to come. */
  readonly roundsLeft: number;
  readonly selected: readonly number[];
  readonly growthLevel: number;
  readonly expiresAt: ServerMs;
  readonly endedBy?: 'finish' | 'timeout' | 'close';
}

export interface VoskFeatureTicket {
  readonly shotId: number;
  readonly status: 'issued' | 'settled' | 'returned';
}

const OPERATIONS = [
  'choose',
  'spin',
  'reveal',
  'shoot',
  'issue',
  'settle',
  'return',
  'aim',
  'resolve',
  'grow',
  'finish',
] as const;

export type VoskFeatureOp = (typeof OPERATIONS)[number];

export const isFeatureOp = (value: unknown): value is VoskFeatureOp =>
  (OPERATIONS as readonly unknown[]).includes(value);

export interface VoskFeatureGrantRequest {
  readonly sourceId: number;
  readonly eventId: number;
  readonly kind: string;
  readonly rewardBudget: UnitText;
  readonly now: ServerMs;
  readonly shots?: number;
  readonly weaponId?: number;
}

export interface VoskFeatureAction {
  readonly sourceId: number;
  readonly eventId: number;
  readonly stage: number;
  readonly op: VoskFeatureOp;
  readonly choice?: number;
  readonly shotId?: number;
}

/** A step that has been checked and can be committed. */
export interface VoskFeaturePlan {
  readonly sourceId: number;
  readonly sessionId: string;
  readonly eventId: number;
  /** 0 for a grant. */
  readonly stage: number;
  readonly op: 'grant' | 'timeout' | 'close' | VoskFeatureOp;
  /** What the step settles within the event's budget. No step moves money. */
  readonly rewardDelta: UnitText;
  readonly cost: '0';
  readonly state: VoskFeatureState;
  readonly targets: readonly string[];
  readonly ticket?: VoskFeatureTicket;
}

interface CommitTotals {
  /** The step was committed before; its amount is not told again. */
  readonly replayed: boolean;
  readonly rewardDelta: UnitText;
  readonly cost: '0';
}

export interface VoskFeatureCommit extends CommitTotals {
  readonly state: VoskFeatureState;
}

export interface VoskFeatureBatch {
  readonly plans: readonly VoskFeaturePlan[];
  readonly rewardDelta: UnitText;
  readonly cost: '0';
}

export interface VoskFeatureBatchCommit extends CommitTotals {
  readonly states: readonly VoskFeatureState[];
}

const FIRST_PHASES: Readonly<Record<VoskFeatureRule['flow'], VoskFeaturePhase>> = {
  choice: 'select',
  wheel: 'wheel-ready',
  'free-shots': 'shooting',
  aimed: 'aim-ready',
  'bomb-waves': 'bomb-ready',
  growth: 'growing',
  display: 'ready',
};

export const firstPhase = ({ flow }: VoskFeatureRule) => FIRST_PHASES[flow];
