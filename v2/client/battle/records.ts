import type { LaunchedProjectile } from '../../src/presentation/shot-heading';
import type { ServerMs } from '../../src/records/authority';
import type { PymMode } from '../../src/records/pym';
import type { BattleMember } from '../battle-base/records';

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

/** What the player asks for. The view does none of it. */
export interface BattleIntents {
  onLeave(): void;
  /** The new own bet, as the room counts it. Answered with `update` before this returns. */
  onPower(bet: number): void;
  /** Ends all firing. Comes before every other intent and with every change that a shot must not survive. */
  stop(): void;
  onWeapons?(): void;
  onPowers?(): void;
  /** A free weapon has ended automatic fire, or the lock: the player aims it himself. */
  onModeLost?(): void;
  /** The view has taken the mode already. */
  onMode?(mode: PymMode): void;
}
