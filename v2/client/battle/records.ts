import type { ServerMs } from '../../src/records/authority';
import type { PymMode } from '../../src/records/pym';
import type { LaunchedProjectile } from '../../src/presentation/shot-heading';
import type { HeldMagazine } from '../pym/magazines/PymMagazineState';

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

export interface BattleRoom {
  members: readonly BattleMember[];
}

/** What the battle view reads of a "launch" event. */
export interface BattleLaunch {
  seat: number;
  seq: number;
  power: number;
  pymMode?: PymMode;
  at: ServerMs;
  combat: {
    weaponId: number;
    projectiles: readonly LaunchedProjectile[];
    /** First-generation cannons only; progress from 0 to 100. */
    heat?: { progress: number; blockedUntil: ServerMs };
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

/** What the player asks for. The view does none of it. */
export interface BattleIntents {
  onLeave(): void;
  /** The new own bet, as the room counts it. Answered with `update` before this returns. */
  onPower(bet: number): void;
  /** Ends all firing. Comes before every other intent and with every change that a shot must not survive. */
  stop(): void;
  onWeapons?(): void;
  onPowers?(): void;
  /** The view has taken the mode already. */
  onMode?(mode: PymMode): void;
}
