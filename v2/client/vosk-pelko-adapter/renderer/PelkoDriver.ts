import type { Fields } from '../../../src/primitives';
import type { Point } from '../../../src/records/geometry';
import type { WdExchangeView } from '../../../src/vosk/bridge';
import type { PelkoSource } from '../../../src/vosk/bridge/pelko-source';
import type { VoskProp } from '../../../src/vosk/props';
import type { VoskBridgeInit, VoskSceneFish } from '../../../src/vosk/records';
import type { FishId } from '../hosted/fish';
import type { RoarAward } from '../syncs/roar/award';
import type { ProjectilePose } from '../syncs/shots/projectile-pose';

/** The fish of a capture, and where the authority has them. */
export interface Capture {
  /** Tells the capture from all others of the room. */
  readonly key: string;
  readonly fish: readonly {
    readonly id: FishId;
    readonly generation: number;
    readonly fishType: number;
    readonly position: Point;
  }[];
}

/** A message as the game's own server would push it. */
export interface PelkoPush extends PelkoSource {
  readonly opcode: number;
  readonly payload: Fields;
  readonly capture?: Capture;
  /** When a prop was used, and until when it works, by the authority's clock. */
  readonly authority?: { readonly at: number; readonly activeUntil?: number };
}

/** What a player has of each prop. */
export interface SessionProps {
  readonly seat: number;
  readonly props: readonly VoskProp[];
}

export type ExchangeMode = 'open' | 'credit' | 'sync' | 'pending' | 'complete' | 'error';

/** All that is done to the hosted game, and all that it is asked. Times are the authority's. */
export interface PelkoDriver {
  enter(init: VoskBridgeInit): void;
  source(push: PelkoPush): void;
  removeFish(ids: readonly FishId[]): void;
  syncSessions(sessions: readonly SessionProps[], at: number): void;
  /** With `isAll`, the list holds every shot that flies. */
  projectiles(poses: readonly ProjectilePose[], isAll: boolean): void;
  settleProjectiles(ids: readonly FishId[]): void;
  syncBossPoses(bosses: readonly VoskSceneFish[]): void;
  syncBombPoses(bombs: readonly VoskSceneFish[]): void;
  roarReward(award: RoarAward): void;
  wdExchange(view: WdExchangeView, mode: ExchangeMode, pendingPoints?: string): void;
  /** Tells the player what has become of something that he did. */
  intentError(code: string): void;
  /** Takes the player's lock off a fish. */
  clearSelection(fishId: FishId): void;
  canFire(): boolean;
  /** The game chooses the fish that it fires at, not the player. */
  isAutomatic?(): boolean;
  /** From the paths' space to the pointer's, and back. */
  toMouse?(point: Point): Point;
  toPath?(point: Point): Point;
  /** From the stage to the paths. The game aims locked shots there. */
  toLockPath?(point: Point): Point;
  dispose(): void;
}
