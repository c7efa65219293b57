import type { ServerMs, UnitText } from '../../src/records/authority';
import type { Point } from '../../src/records/geometry';
import type { OmbrelPoolStar, PymCapture, PymFrostEvent, PymMagazine, PymMode } from '../../src/records/pym';
import type { ViewFish } from '../../src/records/view-fish';
import type { RoomMember, RoomRecord, WorldRecord } from '../main/state';

/** A member's magazine as the battle holds it. Magazines from older grants name neither a unit nor a grant. */
export interface HeldMagazine extends Partial<Pick<PymMagazine, 'countUnit' | 'grantId' | 'inFlight' | 'closing'>> {
  type: number;
  remaining: number;
  power: number;
  cannonId: string;
}

/** What the battle view reads of a player at the table. */
export interface BattleMember {
  seat: number;
  userId: string;
  sessionId: string;
  nickname?: string;
  /** Money units as text in second-family rooms, coins in first-generation ones. */
  balance: string | number;
  cannonId?: string;
  /** The bet as the room counts it. */
  power?: number;
  pymMode?: PymMode;
  magazine?: HeldMagazine | null;
}

/** A player at the table, with what a battle knows of him besides. */
export type TableMember = RoomMember &
  BattleMember & {
    shotIntervalMs?: number;
    accumulator?: { revision: number; [field: string]: unknown };
    bonusGold?: UnitText;
    bonusFish?: UnitText;
  };

/** All that a battle needs to begin, or to go on after packets were lost. */
export interface Snapshot {
  at: ServerMs;
  room: RoomRecord;
  world: WorldRecord;
  fish: ViewFish[];
  rules: { speed: number };
  features?: { enabled?: boolean };
  paidBulletTypes?: number[];
  featureStates?: FeatureState[];
}

/** How far a bonus game has come. Those without a `packId` are the wheels of 7001. */
export interface FeatureState {
  packId?: number;
  [field: string]: unknown;
}

export interface ShotRecord {
  id: string;
  startDelayMs: number;
  /** From the muzzle through every bounce. */
  flight: Point[];
  /** World units per second. */
  speed: number;
  /** First generation: what the shot is doing. */
  phase?: string;
}

/** A special weapon's shot says what is left of its magazine; type 0 is the ordinary cannon. */
export type SpecialShot = Partial<PymMagazine> & { type: number; freezeMs?: number };

export interface ShotMechanic {
  pymMode?: PymMode;
  /** "wink": the shot is at its target at once. */
  pymMovement?: string;
  targetFishId?: string;
  targetGeneration?: number;
  pymViewportWidth?: number;
  arrivalDelayMs?: number;
  dragon7001?: SpecialShot;
}

export interface LaunchBody {
  sessionId: string;
  seq: number;
  seat: number;
  power: number;
  balance: UnitText | number;
  at: ServerMs;
  pymMode?: PymMode;
  shotIntervalMs?: number;
  combat: {
    weaponId: number;
    projectiles: ShotRecord[];
    mechanic: ShotMechanic;
    heat?: { progress: number; blockedUntil: ServerMs };
  };
}

export interface ImpactMechanic extends ShotMechanic {
  endedProjectileIds?: string[];
  /** A winking shot lost its target and flies on straight. */
  pymTargetLost?: { projectileId: string };
  frost?: PymFrostEvent[];
}

export interface ImpactBody {
  roomId: string;
  sessionId: string;
  shotSeq: number;
  /** Rises with every impact of the room. */
  roomSeq: number;
  balance: UnitText | number;
  at: ServerMs;
  combat: {
    weaponId: number;
    seat: number;
    projectiles: ShotRecord[];
    impacts: (Point & { fishId?: string; projectileId?: string })[];
    captures: PymCapture[];
    poolStar?: OmbrelPoolStar;
    bonus: { gold: UnitText; fish: UnitText };
    mechanic: ImpactMechanic;
  };
}

/** How far the sea is moved while something big shakes it. */
export interface BackgroundPose {
  x: number;
  y: number;
  scale: number;
  alpha: number;
  active: boolean;
}

/** Something that happens to the whole table. */
export interface WorldEvent {
  id: string;
  kind: string;
  at: ServerMs;
  name?: string;
  symbolId?: number;
  [familyField: string]: unknown;
}
