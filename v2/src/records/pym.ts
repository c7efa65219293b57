import type { AuthorityFish, AuthorityPlayer, ServerMs, UnitText } from './authority';
import type { Point } from './geometry';
import type { HallRoom } from './hall';
import type { PymSourcePresentation, PymViewState } from './pym-bonus';
import type { OmbrelPoolStar, PymCapture } from './pym-capture';
import type { RoomPacket } from './room-packet';
import type { FishFrost } from './view-fish';

export type * from './pym-bonus';
export type * from './pym-capture';

export type PymMode = 'normal' | 'auto' | 'lock';

/** What one count of a free weapon is: a shot, a contact of its one projectile, or that projectile itself. */
export type PymCountUnit = 'launches' | 'contacts' | 'projectiles';

/** A seat's free weapon. */
export interface PymMagazine {
  type: number;
  countUnit: PymCountUnit;
  inFlight: boolean;
  remaining: number;
  closing: boolean;
  grantId: string;
  power: number;
  cannonId: '1';
}

/** The 7003 pot of one session, as the authority sends it. */
export interface PymAccumulator {
  sessionId: string;
  enabled: boolean;
  available: UnitText | number;
  minimum: UnitText | number;
  maximum: UnitText | number;
  progressBps: number;
  revision: number;
}

/** The reply to "room.accumulator": the new balance, and the treasure bowl that shows what was collected. */
export interface PymCollection {
  balance: UnitText;
  accumulator: PymAccumulator;
  sourceBonus?: PymViewState;
  pymPresentation?: PymSourcePresentation;
}

export interface PymMemberRecord extends AuthorityPlayer {
  balance: UnitText;
  cannonId: string;
  /** Stake of the seat's last launch, in money units. */
  power: number;
  shotIntervalMs: number;
  pymMode: PymMode;
  magazine: PymMagazine | null;
  accumulator?: PymAccumulator;
  bonusGold: UnitText;
  bonusFish: UnitText;
}

export interface PymRoomRecord {
  roomId: string;
  epoch: number;
  productId: string;
  roomTypeId: string;
  members: PymMemberRecord[];
  currency: HallRoom['currency'];
}

export interface PymFishFrost extends FishFrost {
  cooldownUntil: ServerMs;
}

export interface PymFishRecord extends AuthorityFish {
  generation: number;
  /** "dragon7003_105" */
  species: string;
  /** "dragon7003_p12" */
  pathKey: string;
  travelMs: number;
  position: Point;
  rewardValue?: number;
  expectedMultiple?: number;
  visualScale: number;
  /** Present once the fish has been frozen. */
  dragonFrost?: PymFishFrost;
  /** Where the fish is 30 ms after the record's time. */
  next: Point;
}

/** A running tide of 7001: every fish rushes along its path, and the background changes. */
export interface PymTideWarning {
  kind: 'tide-warning';
  sourceId: 7001;
  roomId: string;
  id: string;
  at: ServerMs;
  endsAt: ServerMs;
  pathSpeed: number;
  fromBackground: number;
  background: number;
}

export interface PymWorldRecord {
  /** "dragon7001-v1" */
  gamePack: string;
  /** Counted from 1. */
  background: number;
  sourceGeometry: true;
  paused: boolean;
  tideEndsAt?: ServerMs;
}

/** The reply to "room.snapshot". */
export interface PymEntrySnapshot {
  at: ServerMs;
  room: PymRoomRecord;
  fish: PymFishRecord[];
  rules: { speed: number };
  features: { enabled: false };
  paidBulletTypes: number[];
  featureStates: PymViewState[];
  pymFeatureStates?: PymSourcePresentation[];
  world: PymWorldRecord;
}

export interface PymProjectile {
  id: string;
  startDelayMs: number;
  /** From the muzzle through every bounce. */
  flight: Point[];
  /** Per second. */
  speed: number;
}

export interface PymLaunchBody {
  roomId: string;
  epoch: number;
  sessionId: string;
  /** The authority's number of the shot. */
  seq: number;
  seat: number;
  power: number;
  balance: UnitText;
  at: ServerMs;
  pymMode: PymMode;
  shotIntervalMs: number;
  combat: { weaponId: 1; projectiles: PymProjectile[]; mechanic: PymLaunchMechanic };
}

export interface PymLaunchMechanic {
  pymMode: PymMode;
  targetFishId?: string;
  targetGeneration?: number;
  pymMovement?: 'wink';
  /** Width of the shooter's own view; known for the player's own shots only. */
  pymViewportWidth?: number;
  /** The shot's bullet type, 0 for an ordinary one, with the seat's magazine when it has one. */
  dragon7001: Partial<PymMagazine> & { type: number };
}

export interface PymImpactBody {
  roomId: string;
  epoch: number;
  sessionId: string;
  shotSeq: number;
  /** Rises with every impact of the room. */
  roomSeq: number;
  balance: UnitText;
  at: ServerMs;
  combat: {
    weaponId: 1;
    seat: number;
    projectiles: PymProjectile[];
    impacts: PymHitPoint[];
    captures: PymCapture[];
    poolStar?: OmbrelPoolStar;
    bonus: { gold: UnitText; fish: UnitText };
    mechanic: PymImpactMechanic;
  };
}

export interface PymHitPoint extends Point {
  /** 7004 only. */
  projectileId?: string;
  fishId?: string;
}

export interface PymImpactMechanic {
  endedProjectileIds: string[];
  frost?: PymFrostEvent[];
  /** A winking shot of 7004 lost its target and flies on straight. */
  pymMovement?: 'normal';
  pymTargetLost?: { projectileId: string };
  dragon7001: { type: number };
}

export type PymFrostEvent = FishFrost & { fishId: string };

export interface PymSpawnBody {
  roomId: string;
  epoch: number;
  at: ServerMs;
  fish: PymFishRecord[];
}

export interface PymPosesBody {
  at: ServerMs;
  room: PymRoomRecord;
  world: PymWorldRecord;
  fish: PymFishRecord[];
  /** The same list; a fish that the view doesn't know yet appears with it. */
  added: PymFishRecord[];
}

interface Packet<Event extends string, Body> extends RoomPacket<Body> {
  event: Event;
}

export type PymRoomPacket =
  | Packet<'world', PymTideWarning>
  | Packet<'source.spawn', PymSpawnBody>
  | Packet<'feature', PymViewState>
  | Packet<'source.pymFeature', { roomId: string; epoch: number; at: ServerMs; pymPresentation: PymSourcePresentation }>
  | Packet<'launch', PymLaunchBody>
  | Packet<'impact', PymImpactBody>
  | Packet<'poses', PymPosesBody>;
