import type { Point } from '../../../src/records/geometry';
import type {
  VoskFeaturePresentation,
  VoskHitSource,
  VoskLightningFlight,
  VoskSceneFish,
} from '../../../src/vosk/records';
import type { VoskBridgeInit, VoskMember, VoskSceneFeature, VoskSourceEvent } from '../../../src/vosk/records';
import type { WdExchangeView } from '../../../src/vosk/bridge';
import type { ExchangeMode } from '../hosted/exchange-panel';

/**
 * What the page knows of a fish or a shot besides its own number for it. Fish and shots are counted together, from 1 on, and
 * the hosted game knows them by these numbers alone.
 */
export interface LocalFish {
  readonly localId: number;
  readonly fish: VoskSceneFish;
}

export interface VoskProjectileView {
  readonly seat: number;
  readonly bulletId: number;
  readonly weaponLevel: number;
  /** Degrees. */
  readonly rotation: number;
  readonly free: boolean;
  /** It was on its way when the page came. */
  readonly resume?: true;
  readonly lockMode?: 'none' | 'first3-straight';
  readonly targetLocalId?: number;
  readonly position?: Point;
  /** A unit vector. */
  readonly direction?: Point;
  readonly speed?: number;
  readonly attackMode?: 'aim-rectangle';
  readonly aim?: Point;
}

export interface HitRow {
  readonly localId: number;
  readonly verifiedGeneration: true;
  readonly captured: boolean;
  readonly rate: number;
  /** In coins, as all amounts here. */
  readonly reward: number;
  readonly welfareReward?: number;
  readonly source?: VoskHitSource;
  readonly fish?: VoskSceneFish;
}

export interface HitRecord {
  readonly seat: number;
  readonly bulletId: number;
  readonly hits: readonly HitRow[];
  readonly totalReward: number;
  /** Laid over what the hosted game is told: the seat's credit, and a share with an animation of its own. */
  readonly source?: { readonly p?: number; readonly bp?: number };
}

export interface VoskLaserBeam {
  readonly seat: number;
  readonly eventId: number;
  readonly remainingMs: number;
  readonly elapsedMs: number;
}

export interface RangePayload {
  s: number;
  id: number;
  wt: number;
  w: number;
  p: number;
  r: number;
  x: number;
  y: number;
  hs: ({ id: number; r: number } & VoskHitSource)[];
  bp?: number;
}

/** An open feature that the player finds on entering. */
export type ResumeEvent = Omit<VoskSourceEvent, 'state'> & {
  readonly state: VoskSceneFeature;
  readonly seat: number;
  readonly weaponLevel?: number;
  readonly presentation?: VoskFeaturePresentation;
  readonly rotation?: number;
  readonly __voskLaser?: VoskLaserBeam;
  readonly freeRemainingMs?: number;
};

/** The one way in which the page changes what the hosted game shows. It decides nothing. */
export interface TolmoRenderer {
  transaction(work: () => void): void;
  clearSelection(localId: number): void;
  enter(init: VoskBridgeInit): void;
  seats(members: readonly VoskMember[]): void;
  removeSeat(seat: number): void;
  bossLifecycle(lifecycle: unknown): void;
  lightning(flights: readonly VoskLightningFlight[], replace?: boolean): void;
  lightningEnd(seat: number, eventId: number): void;
  specialTargets(targets: readonly LocalFish[]): void;
  fishState(fish: readonly LocalFish[]): void;
  fish(added: readonly LocalFish[], removed: readonly number[], retreatForWave?: ReadonlySet<number>): void;
  wave(fish: readonly LocalFish[], formationId: number): void;
  inventory(items: readonly Record<string, unknown>[]): void;
  inventoryError(text: string): void;
  recycleBullet(bulletId: number): void;
  freeShots(seat: number, count: number): void;
  launch(projectile: VoskProjectileView): void;
  projectiles(list: readonly VoskProjectileView[], replace?: boolean): void;
  settleProjectile(bulletId: number): void;
  rangeHit(payload: RangePayload, hits: readonly HitRow[]): void;
  hit(hit: HitRecord): void;
  featureOwner(state: VoskSceneFeature): void;
  featureReset(seat: number): void;
  freeTime(seat: number, remainingMs: number): void;
  /** Runs one of the hosted game's own message handlers. */
  source(code: number, payload: Record<string, unknown>): void;
  luckyProgress(seat: number, progress: number, threshold: number): void;
  resumeFeature(event: ResumeEvent): void;
  wdExchange(view: WdExchangeView, mode: ExchangeMode, pendingPoints?: string): void;
  canFire(): boolean;
  /** The player can't pay for a shot: the hosted game is to ask for no more until he wants one. */
  stopFire(): void;
  balance(member: VoskMember): void;
  dispose(): void;
}
