import type { ServerMs, UnitText } from '../../src/records/authority';
import type {
  PymImpactBody,
  PymImpactMechanic,
  PymLaunchBody,
  PymLaunchMechanic,
  PymMagazine,
  PymMode,
  PymProjectile,
} from '../../src/records/pym';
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

/** A type whose named fields may be missing, as they are in packets of the first generation. */
type Lacking<Record, Field extends keyof Record> = Omit<Record, Field> & Partial<Pick<Record, Field>>;

/** In the first generation a shot also says what it is doing. */
export type ShotRecord = PymProjectile & { phase?: string };

/** A special weapon's shot says what is left of its magazine; type 0 is the ordinary cannon. */
export type SpecialShot = PymLaunchMechanic['dragon7001'] & { freezeMs?: number };

export interface ShotMechanic extends Partial<Omit<PymLaunchMechanic, 'dragon7001' | 'pymMovement'>> {
  /** "wink": the shot is at its target at once. */
  pymMovement?: string;
  arrivalDelayMs?: number;
  dragon7001?: SpecialShot;
}

export type LaunchBody = Lacking<
  Omit<PymLaunchBody, 'balance' | 'combat'>,
  'roomId' | 'epoch' | 'pymMode' | 'shotIntervalMs'
> & {
  balance: UnitText | number;
  combat: {
    weaponId: number;
    projectiles: ShotRecord[];
    mechanic: ShotMechanic;
    heat?: { progress: number; blockedUntil: ServerMs };
  };
};

export type ImpactMechanic = ShotMechanic & Partial<Omit<PymImpactMechanic, 'dragon7001' | 'pymMovement'>>;

export type ImpactBody = Lacking<Omit<PymImpactBody, 'balance' | 'combat'>, 'epoch'> & {
  balance: UnitText | number;
  combat: Omit<PymImpactBody['combat'], 'weaponId' | 'projectiles' | 'mechanic'> & {
    weaponId: number;
    projectiles: ShotRecord[];
    mechanic: ImpactMechanic;
  };
};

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
