import type { Point } from '../../../src/records/geometry';
import type { PelkoBombPose } from '../../../src/vosk/boss/bomb-clock';
import type { PelkoBossPose } from '../../../src/vosk/boss/boss-clock';
import type { AnimationComponent, Emitter, Point3, SolidNode, StageNode } from './engine';

/** Fish are known to the game by the authority's ids. */
export type FishId = string | number;

interface Particles {
  readonly particle?: { readonly particleCoin?: Emitter; readonly particleIngot?: Emitter };
  readonly activeNode?: SolidNode;
}

/** Chooses the boss's clips when nobody else does. */
export interface SequencePlayer {
  play(...parameters: unknown[]): unknown;
  stop(): void;
  onComplete(...parameters: unknown[]): void;
  onLoopLast(...parameters: unknown[]): void;
  /** "roar" starts the particles. */
  onAniTriggerEvt(name: string): void;
  _particleIsPlay: boolean;
  _status: 'start' | 'end' | 'standby' | 'sequence';
  readonly _otherData?: Particles;
  readonly _sequenceData?: { readonly sequence: { index: number } };
}

export interface HostedFish {
  readonly id: FishId;
  readonly fishType: number;
  isDead: boolean;
  isHit?: boolean;
  fishIsFlash?: boolean;
  /** Seconds that a hit still shows. */
  countHitAni?: number;
  /** One of `FishRotationState`. */
  rotationState?: number;
  readonly fishFlockUnit: { isAway: boolean; readonly position: Point };
  readonly fishMesh: SolidNode;
  readonly animation?: AnimationComponent;
  readonly animationSequencePlayer?: SequencePlayer;
  readonly particle?: Particles;
  /** Whether the player's own lock is on it. */
  readonly fishAimLock?: boolean;
  /** That of special fish has a seventh box, around their middle. */
  readonly collisionArea?: readonly { readonly shape: { readonly worldObb: { readonly center?: Point3 } } }[];
  /** Set by this page: what it shows of a fish that moves by a clock. */
  voskBossPose?: PelkoBossPose;
  voskBombPose?: PelkoBombPose;
}

/** Shows the fish. */
export interface FishView {
  _aryFishData: HostedFish[];
  readonly node: StageNode;
  readonly _aimLockNode?: StageNode;
  /** What the lock's sign lies in. */
  readonly _fishAimContainer?: StageNode;
  /** Both once a frame. */
  renderFish(seconds: number): unknown;
  updateFish(...parameters: unknown[]): unknown;
  removeFishById(id: FishId): unknown;
  getFishById(id: FishId): HostedFish | null | undefined;
  hitFishAniComplete(fish: HostedFish): void;
  removeFishAimLockByLockId(id: FishId): void;
  cleanTable?(): void;
}
