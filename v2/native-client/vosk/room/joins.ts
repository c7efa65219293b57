import type { Point } from '../../../../engine/index';
import type {
  VoskFeatureEvent,
  VoskImpactEvent,
  VoskRefundEvent,
  VoskRoomEvent,
  VoskScene,
  VoskSceneFeature,
  VoskSceneProjectile,
  VoskSceneSession,
} from '../../../src/vosk/records';
import type { RoomPart } from '../../room/RoomPart';
import type { Props } from '../features/props/Props';
import type { VoskFishActor } from './fish/FishActor';

/*
 * Where bonus games, captures, automatic fire and the backpack join a room. `README.md` says how.
 */

/** What has happened, by its kind. */
export interface EventKinds {
  launch: VoskSceneProjectile;
  /** In game 38003 also a shot that came back. */
  impact: VoskImpactEvent | VoskRefundEvent;
  refund: VoskRefundEvent;
  feature: VoskFeatureEvent;
  item: VoskFeatureEvent;
  'item-bomb': VoskRoomEvent;
  wave: VoskRoomEvent;
  'boss-warning': VoskRoomEvent;
  'boss-roar': VoskRoomEvent;
  prop: VoskRoomEvent;
  lucky: VoskRoomEvent;
  'lucky-progress': VoskRoomEvent;
}

/** Shows events. `resume`: it had happened before the player came in. */
export type EventTable = {
  readonly [Kind in keyof EventKinds]?: (event: EventKinds[Kind], resume: boolean) => void;
};

/** A part of a first-family room. It ticks only while the room doesn't rest. */
export interface VoskPart extends RoomPart {
  /** A state of the whole room, after fish, cannons and shots have followed it. */
  scene?(scene: VoskScene, resume: boolean): void;
  /** Players' bonus games, props and meters, with every state and event. */
  sessions?(rows: readonly VoskSceneSession[], resume: boolean): void;
  /** What the controls show has changed: weapon, players, lock, automatic fire, the game to be played. */
  paint?(): void;
}

/** Where automatic fire is switched on, and what it fires at. Whether it is on, the player's hand knows. */
export interface AutoFire {
  /** The player is choosing fish for it: nothing is fired meanwhile. */
  readonly isChoosing: boolean;
  /** The button of the controls. */
  press(): void;
  stop(): void;
  /** The fish that it wants most of those that can be hit. */
  next?(now: number): VoskFishActor | undefined;
  /** Whether it goes on with its fish; if not given, as long as a shot can be locked on it. */
  reaches?(fish: VoskFishActor, now: number): boolean;
}

/** What the room's own gun and controls need of what has joined. */
export interface RoomFeatures {
  readonly events: EventTable;
  readonly autoFire: AutoFire;
  /** Takes a shot in place of the cannon, while the player is in a bonus game. */
  step(state: VoskSceneFeature, op: 'aim' | 'shoot', aim: Point): Promise<void>;
  /** What the player uses besides his cannon, in game 38003. */
  readonly props?: Props;
  /** Opens the backpack, in games that have one. */
  readonly openInventory?: () => void;
}
