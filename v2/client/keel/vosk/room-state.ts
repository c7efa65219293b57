import type { Fields } from '../../../src/primitives';
import type {
  AuthorityFeatureGrant,
  AuthorityFish,
  AuthorityRewardPart,
  AuthorityRoomEvent,
  AuthorityRoomState,
  UnitText,
} from '../../../src/records/authority';
import type { Point } from '../../../src/records/geometry';

/** A feature that the authority pays from a budget, as the room lists it and as a capture brings it. */
export interface VoskGrant extends AuthorityFeatureGrant {
  budgetTotal?: UnitText;
  budgetRemaining?: UnitText;
  sourceFeature?: string;
  sourceSymbolId?: number;
  /** Set when it came from the backpack. */
  itemKind?: string;
  displayId?: string;
  /** The last stage that is settled. */
  stage?: number;
  capturedFish?: AuthorityFish[];
  awardParts?: { fishId?: unknown; position?: Point }[];
  direction?: Point;
  presentation?: Fields;
  /** A finished grant's whole payment. */
  paidUnits?: UnitText;
  vosk?: Fields;
}

export interface VoskRewardPart extends AuthorityRewardPart {
  displaySplit?: unknown;
  welfareUnits?: UnitText;
  totalUnits?: UnitText;
  captureUnits?: UnitText;
  bps?: unknown;
  vosk?: Fields;
}

export interface VoskEvent extends AuthorityRoomEvent {
  phase?: string;
  parts?: VoskRewardPart[];
  grant?: VoskGrant;
  presentation?: Fields;
  sourceFeature?: string;
  sourceSymbolId?: number;
  sourceFormationId?: number;
  growthLevel?: number;
  returnedFree?: boolean;
  rangeEmpty?: boolean;
  stage?: number;
  index?: number;
  final?: boolean;
  budgetTotal?: UnitText;
  budgetRemaining?: UnitText;
  reason?: string;
  props?: unknown;
  capturedFish?: AuthorityFish[];
  capturedFishIds?: string[];
  flightMs?: number;
  bombStartedAt?: number;
  tailReward?: UnitText;
  vosk?: Fields;
}

export interface VoskRoomState extends AuthorityRoomState {
  events: VoskEvent[];
  features: VoskGrant[];
  completedFeatures?: VoskGrant[];
  rulesVersion?: string;
  vosk?: unknown;
}

/** Whether news were lost, and with them those of the capture that has brought the grant. */
export const isCaptureUntold = ({ hasGap, isUnheard, events }: VoskRoomState, { grantId }: VoskGrant): boolean =>
  (hasGap === true || isUnheard === true) && !events.some(({ grant }) => grant?.grantId === grantId);

/** It is settled stage by stage. */
export const isStageGrant = ({ type, sourceFeature }: VoskGrant) => type === 'vosk-choice' || sourceFeature === 'Bomb';
