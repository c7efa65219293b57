import type { ServerMs, UnitText } from './authority';
import type { Point } from './geometry';
import type { PymCountUnit, PymFishRecord } from './pym';
import type { PymSourcePresentation, PymWheelView, SourceBonusState } from './pym-bonus';
import type { SourcePackId } from './source-pack';

/** A free-weapon magazine that a capture brings. */
export interface PymMagazineGrant {
  type: number;
  count: number;
  remaining: number;
  countUnit: PymCountUnit;
  grantId: string;
  power: number;
  cannonId: '1';
  /** Present when the grant refills a running magazine. */
  refillId?: string;
  /** Present while the magazine waits for another one to end. */
  queued?: true;
}

/** A fish of a special capture's stages. It is only shown; live results also name the real fish behind it. */
export interface PymStageFish {
  displayId: string;
  symbolId: number;
  displayOnly: true;
  reward: number;
  worldFishId?: string;
  generation?: number;
  x?: number;
  y?: number;
}

export interface PymStage {
  index: number;
  reward: number;
  fish: PymStageFish[];
}

export interface PymLantern {
  flag: true;
  flagPurple: boolean;
  flagBang: false;
  awardFinalWin: number[][];
  awardBeginWin: number[][];
  awardFinalOdds: number[][];
  awardBeginOdds: number[][];
  rewardAlreadyIncluded: true;
}

export interface FirecrackerCriticalPlacement {
  multiplierPlace: 1 | 2;
  collectionPoint: Point;
}

export type PymSpecialProvenance =
  | 'total-preserving-migration-presentation'
  | 'authoritative-live-chain-total-preserving'
  | 'authoritative-live-firecracker-total-preserving';

/** How a special capture's settled reward is spread over the fish that its presentation shows. */
export interface PymSourceSpecialResult {
  schema: 1;
  eventId: string;
  sourceId: SourcePackId;
  symbolId: number;
  code: string;
  totalReward: number;
  rewardAlreadyIncluded: true;
  provenance: PymSpecialProvenance;
  stages: PymStage[];
  lantern?: PymLantern;
  firecrackerCritical?: FirecrackerCriticalPlacement;
}

/** The boss bonus of 7001. */
export interface PymDragonBonus {
  id: number;
  code: string;
  name: string;
  hideFish: false;
  rewardAlreadyIncluded: true;
  multiple: number;
  reward: number;
}

export interface PymCritical {
  multiple: number;
  baseReward: number;
}

export interface PymPayout {
  multiple: number;
  mechanism?: string;
  wager: {
    baseBetUnits: UnitText;
    /** Present when the shot's cost was recorded. */
    costUnits?: UnitText;
    rewardUnits: UnitText;
    selectedMultiple: number;
    amountScale: 10000;
    authority: 'keel';
  };
  pymPresentation?: PymSourcePresentation;
  wheel?: PymWheelView;
  sourceBonus?: SourceBonusState;
  bonus?: PymDragonBonus[];
  critical?: PymCritical;
  sourceSpecialResult?: PymSourceSpecialResult;
  magazineGrant?: PymMagazineGrant;
}

/** One captured fish. Its reward is already in the shooter's balance. */
export interface PymCapture {
  fishId: string;
  /** "dragon7003_105" */
  species: string;
  generation: number;
  x: number;
  y: number;
  /** Money units; 0 for a chain's victim, whose share its source carries. */
  reward: number;
  payout: PymPayout;
  cause: 'shot' | 'lightning' | 'bomb';
  projectileId: string;
  /** Where a full-screen dragon of 7004 was in its motion. */
  deathMotion?: PymDeathMotion;
  /** Present when the fish swims on. */
  survives?: true;
  sourceChainVictim?: true;
  /** Event id of the special result that shows this victim. */
  sourceResultId?: string;
}

export type PymDeathMotion = { position: Point } & Pick<
  PymFishRecord,
  'species' | 'pathKey' | 'bornAt' | 'expiresAt' | 'visualScale' | 'dragonFrost' | 'next'
>;

/** A paid shot's share of the 7003 pot, shown as a star that flies to the gauge. */
export interface OmbrelPoolStar {
  schema: 'ombrel-pool-star-v1';
  adaptation: 'committed-paid-accrual-first-contact-v1';
  eventId: string;
  sourceId: SourcePackId;
  roomId: string;
  epoch: number;
  sessionId: string;
  shotSeq: number;
  revision: number;
  before: UnitText;
  after: UnitText;
  delta: UnitText;
  fishId: string;
  generation: number;
  symbolId: number;
  originX: number;
  originY: number;
  at: ServerMs;
  messageKind: string;
  showStar: boolean;
}
