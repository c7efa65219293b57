import type {
  AuthorityFeatureGrant,
  AuthorityRoomEvent,
  AuthorityRoomState,
  ServerMs,
  UnitText,
} from '../records/authority';
import type { Point } from '../records/geometry';
import type { ExtraBetMode } from './extra-bets';

export const GAUSS_CONTRACT = 'corvo-gauss-owned-budget-v3';
export const LIGHTNING_CONTRACT = 'corvo-lightning-original-v2';
export const SCOPE_CONTRACT = 'corvo-scope-original-v2';
export const BOSS_CONTRACT = 'corvo-boss-original-v2';

/** A won weapon's stake: the bet times its mode. */
export interface CorvoWager {
  power: number;
  basisPower: number;
  extraBetMode: ExtraBetMode;
}

/** Free shots that share one budget. All of it is paid in the end, whatever they hit. */
export interface CorvoGaussBudget extends CorvoWager {
  contract: typeof GAUSS_CONTRACT;
  grantId: string;
  totalBudget: UnitText;
  budgetRemaining: UnitText;
  /** What a shot brings that is never fired. */
  unusedRefundPerShot: UnitText;
  /** Shots that are left. */
  freeCount: number;
  baseFreeCount: number;
  /** How often another gauss fish has added shots. */
  triggerCount: number;
  maxRetriggers: number;
  expiresAt: ServerMs;
}

export type CorvoGaussGrant = AuthorityFeatureGrant & CorvoGaussBudget & { type: 'free-magazine'; sessionId: string };

/** What an impact says of the gauss cannon. */
export interface CorvoGaussNews extends CorvoGaussBudget {
  phase: 'grant' | 'shot' | 'finish';
  effectId: string;
  addedFreeCount?: number;
  extraOdds?: number;
  hitRewardUnits: UnitText;
  /** The part of the budget that no fish brought. */
  unmatchedRewardUnits: UnitText;
}

export interface CorvoLightningGrant extends CorvoWager {
  active: boolean;
  grantId: string;
  totalBudget: UnitText;
  budgetRemaining: UnitText;
  expiresAt: ServerMs;
  /** Set once the beam is on. */
  firedAt?: ServerMs;
  bulletID?: string;
  angle?: number;
}

/** The lightning cannon as everybody may see it. */
export interface CorvoLightningState {
  enabled: boolean;
  bankUnits: UnitText;
  bonusCumulativeRate: number;
  bonusRateBase: number;
  grant?: CorvoLightningGrant;
}

export interface CorvoLightningNews extends CorvoWager {
  contract: string;
  grantId: string;
  effectId: string;
  phase: 'grant' | 'launch' | 'hit' | 'finish' | 'meter-close';
  totalBudget: UnitText;
  budgetRemaining: UnitText;
  angle?: number;
  bulletId?: string;
  firedAt?: ServerMs;
}

export interface CorvoScopePart {
  fishId: string;
  symbolId: number;
  reward: UnitText;
  stage?: number;
}

/** A fish that took others with it; it comes first among the parts. */
export interface CorvoScopeNews {
  contract: string;
  effectId: string;
  symbolId: number;
  totalMultiple: number;
  extraOdds?: number;
  parts: CorvoScopePart[];
  stageCount?: number;
  /** One blast after the other. */
  stages?: { index: number; center: Point; fishIds: string[] }[];
}

/** A boss that pays for a hit. It goes only when it evolves, and then pays its multiple `evoOdds` times. */
export interface CorvoBossNews {
  contract: string;
  numericProvenance?: string;
  symbolId: number;
  baseMultiple: number;
  extraOdds: number;
  evoOdds: number;
  totalMultiple: number;
  rewardUnits: UnitText;
  captured: boolean;
  phase: 'hit' | 'evolution';
  removeFish: boolean;
}

/** What a boss on its way may be told to do. */
export const CORVO_ACTS: readonly unknown[] = [
  'fly',
  'idle',
  'switch',
  'switchaim',
  'switchleft',
  'idleaim',
  'switchright_b',
  'idle_fly',
];

/** One thing that the scene has to show. */
export interface CorvoSceneEvent {
  sequence: number;
  at: ServerMs;
  kind: 'background' | 'getaway' | 'boss-coming' | 'wormhole' | 'animation';
  background?: number;
  /** How the background changes: 10 with a transition, 12 behind a boss's warning. */
  sourceControl?: 0 | 10 | 12;
  eventId?: string;
  controllerId?: string;
  name?: string;
}

/** The scene that all players see. Whatever changes in it takes the next sequence number. */
export interface CorvoScenePresentation {
  sequence: number;
  backgroundId: number;
  extraBetEnabled: boolean;
  gaussRulesVersion: string;
  backgroundSequence?: number;
  wormhole?: boolean;
  wormholeCenter?: boolean;
  wormholeSequence?: number;
  /** The boss that is on its way, or 0. */
  warningSymbol?: number;
  warningSequence?: number;
  getawaySequence?: number;
  events?: CorvoSceneEvent[];
}

export interface CorvoRoomEvent extends AuthorityRoomEvent {
  /** Fish that leave uncaught. */
  removedFishIds?: string[];
  basisPower?: number;
  extraBetMode?: number;
  corvoExtraBetMode?: number;
  bulletType?: number | string;
  freeCount?: number;
  extraOdds?: number;
  gauss?: CorvoGaussNews;
  lightning?: CorvoLightningNews;
  special?: CorvoScopeNews;
  boss?: CorvoBossNews;
}

export interface CorvoRoomState extends AuthorityRoomState {
  events: CorvoRoomEvent[];
  corvoPresentation?: CorvoScenePresentation;
  lightningStates?: (CorvoLightningState & { sessionId: string; seat: number })[];
}
