import type { Point } from '../../../src/records/geometry';
import type { StageNode } from './engine';
import type { FishId } from './fish';

export interface HostedBullet {
  readonly id: FishId;
  position: Point;
  vx: number;
  vy: number;
  isDead: boolean;
  isHitFlag: boolean;
  /** -1 for none. */
  lockFishTarget: FishId;
  unLockFishTarget: boolean;
  useFishingNets: boolean;
  readonly bulletShell: StageNode;
  readonly collisions: readonly { readonly impl: { update(): void } }[];
}

/** What a launch tells the bullet system. */
export interface LaunchRecord {
  /** The bullet's id. */
  readonly sn: FishId;
  readonly info: { readonly actionId: unknown; readonly isCrazy: boolean; readonly [field: string]: unknown };
  readonly [field: string]: unknown;
}

export interface NewBullet {
  actionId: unknown;
  bulletId: FishId;
  isPlayer: boolean;
  prop: number;
  lockTarget: FishId;
  isCrazy: boolean;
  isFree: boolean;
  tableID: number;
  /** From where to where it flies, in the bullets' own space. */
  emitter2D: Point;
  mouse2D: Point;
}

export interface BulletSystem {
  _aryBullets: HostedBullet[];
  readonly node: StageNode;
  /** The player's own seat. */
  readonly _playerTableIndex: number;
  /** The cannon's present action, and what a shot of it costs. */
  readonly _strNowAction: string;
  getGunScore?(action: string): number;
  getBulletByID(id: FishId): HostedBullet | null | undefined;
  addBullet(bullets: NewBullet[]): void;
  beforeaddBullets(launch: LaunchRecord): unknown;
  /** Once a frame: moves the bullets of the list. */
  updateAction(...parameters: unknown[]): unknown;
  /** Takes the dead ones out. */
  removeBullets(...parameters: unknown[]): unknown;
  removeSingleBullet(id: FishId): void;
  init(): void;
  cleanTable?(): void;
}
