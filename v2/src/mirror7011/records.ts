import type { Fields } from '../primitives';
import type { AuthorityPlayer, RoomScope, ServerMs, UnitText } from '../records/authority';
import type { Mirror7011Magazine } from './magazine';
import type { Mirror7011OwnedPayment } from './owned-payment';
import type { Mirror7011SourceState } from './source-state';
import type { Mirror7011SpecialKind } from './specials/kinds';

/** A place in the game's sea: x and z lie on the ground, y is the height. */
export interface Mirror7011Point {
  x: number;
  y: number;
  z: number;
}

export interface Mirror7011Fish {
  id: string;
  generation: number;
  symbolId: number;
  pathId: number;
  bornAt: ServerMs;
  expiresAt: ServerMs;
  position: Mirror7011Point;
  /** Degrees. */
  rotationY: number;
  multiple: number;
}

export interface Mirror7011Projectile {
  id: string;
  shotSeq: number;
  seat: number;
  bornAt: ServerMs;
  position: Mirror7011Point;
  direction: Pick<Mirror7011Point, 'x' | 'z'>;
  speed: number;
  power: number;
  /** Degrees. */
  rotationY: number;
  bulletType?: number;
}

export interface Mirror7011Hit {
  fishId: string;
  generation: number;
  symbolId: number;
  captured: boolean;
  /** A captured fish that stays in the room. */
  survives?: boolean;
  reward: UnitText;
  position: Mirror7011Point;
}

/** One part of a bonus game's total, which some bonus games let the player uncover. */
export interface Mirror7011Stage {
  index: number;
  reward: UnitText;
  /** How many choices there are; 0 for none. */
  options: number;
  /** Taken when the time runs out. */
  defaultChoice: number;
  choice?: number;
}

/** A bonus game that a capture has opened. Its total is paid already. */
export interface Mirror7011Special {
  schema: 'mirror7011-special-v1';
  adaptation: 'migration-preserve-total-v1';
  id: string;
  roomId: string;
  epoch: number;
  sourceId: 7011;
  ownerSeat: number;
  sourceFishId: string;
  sourceGeneration: number;
  symbolId: number;
  featureId: string;
  kind: Mirror7011SpecialKind;
  at: ServerMs;
  expiresAt: ServerMs;
  totalReward: UnitText;
  rewardTiming: 'included';
  criticalMultiplier: number;
  phase: 'choice' | 'ended';
  revision: number;
  /** The stage that waits for a choice. */
  stage: number;
  stages: Mirror7011Stage[];
  /** What the hosted game's presentation reads, by its own names. */
  sourceResult: Fields;
}

/** The whole battle as the room's presentations see it. */
export interface Mirror7011Battle {
  schema: 'mirror7011-battle-v1';
  sourceId: 7011;
  at: ServerMs;
  roomId: string;
  epoch: number;
  background: number;
  fireIntervalMs: number;
  enabledBulletTypes: number[];
  fish: Mirror7011Fish[];
  projectiles: Mirror7011Projectile[];
  /** Symbols of the bonus fish that are switched off. */
  disabledSpecials: number[];
  contract: string;
  targetRtpBps: number;
  /** Least milliseconds between two shots, by bullet type. */
  bulletIntervals?: Record<string, number>;
  specials?: Mirror7011Special[];
  magazines?: Mirror7011Magazine[];
  sourceStates?: Mirror7011SourceState[];
}

export interface Mirror7011RangeTarget {
  fishId: string;
  generation: number;
  symbolId: number;
  rangeHitOrder?: number;
}

/** An attack on all fish around a point. */
export interface Mirror7011RangeAttack {
  schema: 'm7011-range-v2';
  provenance: 'derived';
  center: Mirror7011Point;
  radius: 200;
  maxTargets: 9;
  maxOrder: 17;
  /** The most that its hits may pay together. */
  budgetUnits: UnitText;
  targetRefs: Mirror7011RangeTarget[];
  rawNativeWeaponType: 9;
}

export interface Mirror7011BattleEvent {
  schema: 'mirror7011-event-v1';
  eventId: string;
  roomId: string;
  epoch: number;
  sourceId: 7011;
  kind: string;
  at: ServerMs;
  fish?: Mirror7011Fish[];
  projectile?: Mirror7011Projectile;
  shotSeq?: number;
  seat?: number;
  impactShot?: { bulletType: number; power?: number };
  hits?: Mirror7011Hit[];
  removedFishIds?: string[];
  removedProjectileIds?: string[];
  reason?: string;
  refundCost?: UnitText;
  range?: Mirror7011RangeAttack;
  ownedPayment?: Mirror7011OwnedPayment;
  specials?: Mirror7011Special[];
  magazines?: Mirror7011Magazine[];
}

/** A player at the table, with all that the authority tells of him. */
export interface Mirror7011Member extends AuthorityPlayer {
  balance: UnitText;
  cannonId: string;
  /** Stake of the last shot. */
  power: number;
  /** Number of the last shot. */
  shots: number;
  bonusGold: UnitText;
  bonusFish: UnitText;
}

/** The body of a "snapshot" packet, and what "room.enter" answers as `mirror7011`. */
export interface Mirror7011BattleSnapshot {
  at: ServerMs;
  room: Pick<RoomScope, 'roomId' | 'epoch'> & {
    productId: string;
    roomTypeId: string;
    currency: unknown;
    members: Mirror7011Member[];
  };
  mirror7011: Mirror7011Battle;
}
