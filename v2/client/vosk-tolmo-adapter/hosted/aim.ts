import type { Point } from '../../../src/records/geometry';
import type { AutoShootManager, FishManager, GameMain, ShootManager } from './game';

/*
 * How game 38001 aims at a fish that the player has locked.
 */

export interface LockedFish {
  readonly isFishFreeze?: boolean;
  getPosition(): Point | undefined;
  /** Where it will be so many milliseconds later. */
  getNextMovePosition(ms: number): Point | undefined;
  getIsCanAttack(): boolean;
}

export interface AimingShootManager extends ShootManager {
  readonly customerRealPositions: readonly Point[];
  /** Degrees. */
  autoShootRotation: number;
  /** A bonus game has the cannon. */
  readonly isBonusLock?: boolean;
  calculateTolmoRotation(seat: number, point: Point): number;
  getLockTargetRotation(seat: number, speed: number, fish: LockedFish, own: boolean): number;
}

export interface LockingShootManager extends AutoShootManager {
  /** The player locks fish himself. In the other mode the game picks them. */
  readonly isLockMode: boolean;
  readonly isAutoMode: boolean;
  getLockFish(): LockedFish | undefined;
  setLockFish(fish: LockedFish): void;
}

export interface LockingFishManager extends FishManager {
  getLockedFishScript(): LockedFish | undefined;
}

export interface AimingMain extends GameMain {
  readonly cannonUI: NonNullable<GameMain['cannonUI']> & {
    getCannonBySeat(seat: number): { setRotation(degrees: number): void } | undefined;
  };
}
