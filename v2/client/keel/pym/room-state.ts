import type {
  AuthorityFeatureGrant,
  AuthorityProjectile,
  AuthorityRewardPart,
  AuthorityRoomEvent,
  AuthorityRoomState,
} from '../../../src/records/authority';
import type { PymAccumulator, PymFrostEvent, PymMode } from '../../../src/records/pym';

/** The family's own fields of a room state. What is `unknown` here is read by a validator. */
export interface PymRoomState extends AuthorityRoomState {
  features: PymMagazineRow[];
  projectiles: AuthorityProjectile[];
  bounds?: { minX: number; maxX: number; minY: number; maxY: number };
  accumulators?: PymAccumulator[];
  pym?: { world?: { background?: number; transition?: unknown } };
  pymFeatureStates?: unknown;
  pymViewStates?: unknown;
}

/** A seat's free weapon, as the authority lists it and as a capture brings it. */
export interface PymMagazineRow extends AuthorityFeatureGrant {
  power: number;
  count?: number;
  refillId?: string;
  refillPolicy?: string;
}

export interface PymRewardPart extends AuthorityRewardPart {
  multiple?: number;
}

export interface PymRoomEvent extends AuthorityRoomEvent {
  id?: string;
  mode?: PymMode;
  shotIntervalMs?: number;
  pymMovement?: string;
  mechanic?: string;
  multiple?: number;
  parts?: PymRewardPart[];
  survives?: boolean;
  frost?: PymFrostEvent;
  grant?: PymMagazineRow;
  poolAccrual?: unknown;
  removedProjectileIds?: unknown;
  pymPresentation?: unknown;
  pymViewState?: unknown;
  pymAward?: unknown;
}
