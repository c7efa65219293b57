import type { ServerMs } from '../records/authority';
import type { Point } from '../records/geometry';
import type { RoomPacket } from '../records/room-packet';
import type { PelkoBombPose } from './boss/bomb-clock';
import type { PelkoBossPose } from './boss/boss-clock';
import type { VoskBossContract, VoskBossPoint } from './boss/boss-display';
import type { VoskFeatureState } from './features/state';
import type { VoskFishSettings } from './fish-settings';
import type { VoskFishTraits } from './fish-traits';
import type { VoskSourceId } from './products';
import type { VoskProp } from './props';
import type { VoskRoomStateFields } from './room-state';

/**
 * What the first family's presentations are told of a room. They know players by public session ids, fish by id and
 * generation, cannons by level and amounts as coin text.
 */
export interface VoskMember {
  seat: number;
  playerId: string;
  visualId: number;
  displayName: string;
  balance: string;
  weaponLevel: number;
}

export interface VoskFishBlock extends VoskFishTraits {
  fishType: number;
  pathId: number;
  /** Time on its path; frozen time doesn't count. */
  elapsedMs: number;
  reverse: false;
  bonusType: 0;
  position?: Point;
  /** How far its picture is turned (`facing.ts`). Degrees, anticlockwise. */
  rotation: number;
  startsAt: ServerMs;
  startsInMs: number;
  visibleInMs: number;
  bossPose?: PelkoBossPose;
  bombPose?: PelkoBombPose;
  pathIDs?: { id: number; isReverse: boolean }[];
}

export interface VoskSceneFish {
  id: string;
  generation: number;
  vosk: VoskFishBlock;
}

export interface VoskSceneProjectile {
  sourceId: VoskSourceId;
  roomId: string;
  kind: 'launch';
  at: ServerMs;
  bornAt?: ServerMs;
  sessionId: string;
  /** The presentation's own number of the shot, when it was fired there. */
  shotSeq: number;
  /** The authority's. */
  bulletId: number;
  seat: number;
  weaponLevel: number;
  position: Point;
  /** A unit vector. */
  direction: Point;
  speed: number;
  aim: Point;
  /** Degrees. */
  rotation: number;
  free: boolean;
  lockMode: 'none' | 'pelko-homing';
  targetFishId?: string;
  targetGeneration?: number;
  attackMode?: 'aim-rectangle';
}

/** The hosted game's own record of what a hit shows. */
export interface VoskHitSource {
  /** The feature's number. */
  b?: number;
  d?: VoskFeaturePresentation;
  /** The growing fish: its level, and what it pays. */
  l?: number;
  lr?: number;
  rr?: number;
  /** A share with an animation of its own, in coins, and where it falls. */
  bp?: number;
  bps?: VoskBossPoint[];
}

export interface VoskHit {
  fishId: string;
  generation: number;
  fishType: number;
  captured: boolean;
  reward: string;
  /** The reward as a multiple of the shot's cost. */
  rate: number;
  level?: number;
  source?: VoskHitSource;
  fish: VoskSceneFish;
  feature?: string;
  deferredReward?: true;
  welfareReward?: string;
  displaySplit?: VoskBossContract;
}

/** A feature event as presentations see it. */
export interface VoskSceneFeature extends Omit<VoskFeatureState, 'rewardBudget' | 'paidReward'> {
  seat: number;
  /** 0 where the authority doesn't tell it. */
  readonly expiresAt: ServerMs;
  /** Coin texts. */
  rewardBudget: string;
  paidReward: string;
  ruleVersion?: string;
  completion?: 'native-credit-observed' | 'awaiting-authority';
}

/** A ring of the roulette: its multipliers, and the one that it stops at. */
export interface VoskRevealRing {
  m: number[];
  i: number;
  r: 0;
}

export interface VoskBombFlight {
  start: Point;
  end: Point;
}

/** The numbers on a feature's screen, by the names that the hosted games read. Amounts are multiples of the shot's cost. */
export interface VoskFeaturePresentation {
  multiple: number;
  weapon: number;
  count: number;
  /** The amount that a game started from the backpack shows. */
  r?: number;
  m?: number[];
  in?: VoskRevealRing;
  out?: VoskRevealRing;
  open?: number[];
  noOpen?: number[];
  p?: VoskBombFlight[];
  e?: Point[];
  displayId?: string;
}

/** The ball that a lightning feature throws. */
export interface VoskLightningFlight {
  eventId: number;
  sessionId: string;
  stage: number;
  seat: number;
  weaponLevel: number;
  position: Point;
  direction: Point;
  speed: number;
  at: ServerMs;
  bornAt: ServerMs;
  expiresAt: ServerMs;
}

export interface VoskFeatureEvent {
  sourceId: VoskSourceId;
  kind: 'feature' | 'item';
  at: ServerMs;
  sessionId: string;
  seat: number;
  weaponLevel: number;
  state: VoskSceneFeature;
  reward: string;
  hits: VoskHit[];
  presentation: VoskFeaturePresentation;
  presentationOnly: true;
  contract: object;
  /** It has just been won, and the news of that are lost. */
  isCaptureUntold?: true;
  /** Degrees. */
  rotation?: number;
  beamExpiresAt?: ServerMs;
  lightning?: object;
}

interface ShotEnd extends Omit<VoskSceneProjectile, 'kind'> {
  hits: VoskHit[];
}

export interface VoskImpactEvent extends ShotEnd {
  kind: 'impact';
  reward: string;
  presentation?: { propType: unknown };
}

export interface VoskRefundEvent extends ShotEnd {
  /** 38003 knows no refunds: there it is an impact without hits. */
  kind: 'refund' | 'impact';
  refundCost: string;
  returnedFree: boolean;
  rangeEmpty?: true;
  freeEventId?: number;
  remainingShots?: number;
}

/** What happened to the whole room, or to a player besides his shots. */
export interface VoskRoomEvent {
  kind: string;
  sourceId: VoskSourceId;
  roomId: string;
  [field: string]: unknown;
}

export type VoskSourceEvent =
  | VoskSceneProjectile
  | VoskImpactEvent
  | VoskRefundEvent
  | (VoskFeatureEvent & { roomId: string })
  | VoskRoomEvent;

export interface VoskSceneSession {
  sessionId: string;
  seat: number;
  weaponLevel: number;
  lastShotSeq: number;
  propSequence: number;
  featureStates: VoskSceneFeature[];
  /** Play these to catch up with the open features. */
  resumeEvents: VoskFeatureEvent[];
  props: VoskProp[];
  lucky?: unknown;
}

export interface VoskEnvelopeHeader {
  protocol: 1;
  gameType: VoskSourceId;
  gamePack: string;
  roomId: string;
  epoch: number;
  /** One more than that of the envelope before. */
  revision: number;
  members: VoskMember[];
}

export interface VoskScene extends VoskEnvelopeHeader, VoskRoomStateFields {
  type: 'vosk.authority.state';
  fish: VoskSceneFish[];
  projectiles: VoskSceneProjectile[];
  sessions: VoskSceneSession[];
  specialProjectiles: VoskLightningFlight[];
  /** The own player's props by type; 38003 only. */
  props?: Record<string, number>;
  at: ServerMs;
}

export interface VoskSourceEnvelope extends VoskEnvelopeHeader {
  type: 'vosk.authority.source';
  event: VoskSourceEvent;
  sessions?: VoskSceneSession[];
  at: ServerMs;
}

export type VoskAuthorityEnvelope = VoskScene | VoskSourceEnvelope;

export type VoskAuthorityPacket = RoomPacket<VoskAuthorityEnvelope> & { event: 'vosk.authority' };

export interface VoskWeaponSetting {
  level: number;
  /** In coins. */
  cost: number;
  intervalMs: number;
  basePoint: 0;
  [field: string]: unknown;
}

export interface VoskSettings {
  weapons: VoskWeaponSetting[];
  fish: VoskFishSettings;
  luckyProgress: number;
  allowedPathIds: readonly number[];
  cannonPositions: readonly Point[];
}

/** The record that a presentation starts from. */
export interface VoskBridgeInit extends Omit<VoskScene, 'type'> {
  type: 'vosk.bridge.init';
  ownSeat: number;
  settings: VoskSettings;
  amountScale: 10000;
  resumeSequences: { shotSeq: number; propSequence: number };
  snapshot: VoskScene & { launchEvents: VoskSceneProjectile[] };
  wdExchange?: unknown;
}
