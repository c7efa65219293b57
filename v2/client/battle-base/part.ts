import type { RoomScope, ServerMs } from '../../src/records/authority';
import type { Point } from '../../src/records/geometry';
import type { RoomRecord } from '../main/state';
import type { BattleFish } from './fish';
import type { ImpactBody, LaunchBody, Snapshot, TableMember } from './records';

/**
 * A presentation that lives in the battle: effects, bonus games, sounds. It takes from this what it needs; the driver
 * calls every hook of every part, guards each call, and runs without any part.
 */
export interface BattlePart {
  /** A snapshot has set the room up: at the entry, and again when packets were lost. */
  configure?(entry: RoomEntry): void;
  /** Balances, magazines, bets or players have changed. */
  members?(table: TableView): void;
  /** Another background shows. */
  seaChanged?(sea: { id: number; pack: number; server: ServerMs }): void;
  launch?(launch: LaunchBody, shooter: Shooter): void;
  impact?(impact: ImpactBody, shooter: Shooter): void;
  /** Once a frame, at the part's moment. `now` is the local clock, as in all other hooks. */
  tick?(now: number, frame: Frame): void;
  /** The room is over: nothing of it may stay. */
  clear?(): void;
  /** What it shows now, for diagnostics. */
  evidence?(): unknown;
}

/** A part that takes the stage at times. */
export interface Performer extends BattlePart {
  /** It has the player's attention: no aim, no shot, no other bet or mode. */
  readonly blocking: boolean;
  /** It plays above the sea, whose sounds step back. */
  readonly presenting: boolean;
  /** It covers the layer of the won amounts, which wait meanwhile. */
  readonly obscuring: boolean;
  /** Money units that the player has won in it and will yet see: his balance rises when he has. */
  readonly unseen: number;
}

export interface RoomEntry {
  readonly scope: RoomScope;
  /** 0 in a first-generation room. */
  readonly pack: number;
  readonly snapshot: Snapshot;
  readonly own: TableMember | undefined;
}

export interface TableView {
  readonly room: RoomRecord;
  readonly own: TableMember | undefined;
  readonly ownSeat: number;
  readonly pack: number;
  readonly power: number;
  /** The player has free shots, or one that is still on its way. */
  readonly freeAmmo: boolean;
  readonly blocked: boolean;
}

/** Whose shot a packet tells of, and where his cannon stands. */
export interface Shooter {
  readonly own: boolean;
  readonly now: number;
  readonly cannon: Point;
  readonly muzzle: Point;
  /** From the world to where this player sees it. */
  shown(point: Point): Point;
}

export interface Frame {
  readonly server: ServerMs;
  readonly pack: number;
  readonly fish: ReadonlyMap<string, BattleFish>;
  readonly presenting: boolean;
  /** From the moment "aim" on. */
  aim: AimView;
}

/**
 * What shows beside the reticle of a locked fish, in the game whose locks have lights: a line to the fish with
 * a ball at each end, a beam of frost, or nothing.
 */
export type LockLights = 'line' | 'frost' | 'none';

/** What the marks of the player's own aim show. */
export interface AimView {
  readonly target?: AimTarget;
  /** Where the line to the target begins. */
  readonly muzzle?: Point;
  /** Of the cannon in use. */
  readonly lights?: LockLights;
}

export interface AimTarget {
  /** Another key is another lock. */
  readonly key: string;
  /** As the player sees it. */
  readonly point: Point;
  readonly world: Point;
  readonly symbol: number;
}
