import type { Fields } from '../../../src/primitives';
import type { AuthorityRoomEvent, AuthorityRoomState, ServerMs, UnitText } from '../../../src/records/authority';

/** The family's own fields of an event. What is `unknown` here is read by a validator. */
export interface MarlRoomEvent extends AuthorityRoomEvent {
  mechanic?: string;
  /** End of a freeze; missing when it ends. */
  until?: ServerMs;
  hp?: number;
  survives?: boolean;
  reason?: string;
  expiresAt?: ServerMs;
  phase?: string;
  contract?: string;
  ruleVersion?: string;
  marlGrowthLevel?: unknown;
  marlTanabataReservedUnits?: UnitText;
  tanabata?: MarlFestival;
  weaponInfo?: unknown;
}

/** The festival that all players share. */
export interface MarlFestival {
  totalScore: number;
  score: number;
  phase: 'collecting' | 'warning' | 'active';
  spawnAt: ServerMs;
  endAt: ServerMs;
}

export interface MarlRoomState extends AuthorityRoomState {
  events: MarlRoomEvent[];
  /** All fish stand still until then. */
  frozenUntil?: ServerMs;
  tanabata?: MarlFestival;
  marl5009Modes?: unknown;
  sourceFeatureState?: Fields;
}
