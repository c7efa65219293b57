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

export interface AutoFire {
  readonly isOn: boolean;
  /** The player is choosing fish for it: nothing is fired meanwhile. */
  readonly isChoosing: boolean;
  /** It looks for its fish itself, so touches don't fire while it is on. */
  readonly aimsItself: boolean;
  /** The button of the controls. */
  press(): void;
  stop(): void;
  /** Keeps the fish that is locked, or finds another one. Asked in every frame. */
  target?(locked: VoskFishActor | undefined, now: number): VoskFishActor | undefined;
  /** Whether it wants to fire now; `locked` may be hit. */
  fires(locked: VoskFishActor | undefined): boolean;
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
