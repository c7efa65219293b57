import type { Mirror7011BattleEvent } from '../../../src/mirror7011/records';
import type { Mirror7011SpecialChange } from '../../../src/mirror7011/specials/Mirror7011SpecialModel';

/** What hit: a shot of some type, which may have flown here. */
export interface ImpactShot {
  readonly bulletType: number;
  readonly power?: number;
  readonly rotationY?: number;
}

/** A battle event that the room's model has taken. */
export interface M7011News {
  readonly event: Mirror7011BattleEvent;
  /** It tells of a time before what is shown: it is heard of, but moves nothing. */
  readonly isLate: boolean;
  /** The player's own shot or bonus game. */
  readonly isOwn: boolean;
  readonly shot: ImpactShot | undefined;
}

/** A part of the room. Each hook is optional. */
export interface M7011Part {
  /** Follows an event. */
  meet?(news: M7011News): void;
  /** The room's model has taken a whole state. */
  follow?(): void;
  /** A bonus game has begun or moved on. */
  special?(change: Mirror7011SpecialChange): void;
  /** Once in a frame, on the device's steady clock. */
  tick?(frame: number): void;
  /** Play stops: nothing fires by itself any more. */
  stop?(): void;
  /** Nodes on the room's layers and its timers go by themselves. */
  dispose?(): void;
}
