import type { SceneNode } from '../../../engine/index';
import { isOutOfRoom } from '../../client/keel/connection/refusals';
import { fetchOnce } from '../../client/keel/fetch-once';
import type { KeelGameGateway } from '../../client/keel/KeelGameGateway';
import { codeOf } from '../../src/primitives';
import { familyOf, type Family } from '../../src/primitives/sources';
import type { HallRoom } from '../../src/records/hall';
import type { RoomPacket } from '../../src/records/room-packet';

/** What the app hands a room that it opens. */
export interface NativeRoomOptions {
  /** The design root: the room lies over whatever else is on it. */
  readonly root: SceneNode;
  readonly gateway: KeelGameGateway;
  readonly room: HallRoom;
  /** The room is over: "manual", "idle", "room_closed", or words for the player. */
  closed(reason: string): void;
  /** A line of text over the game; an empty one goes away. */
  status(text: string): void;
  openRules(onClose: () => void): void;
}

/** A family's room, drawn by the app. */
export interface NativeRoom {
  /** Takes the player's seat and shows the room. */
  enter(): Promise<void>;
  receive(packet: RoomPacket): void;
  dispose(): void;
}

/** Whether a refused leave means that there is nothing to leave any more: the seat has gone, or the login. */
export const isOut = (refusal: unknown): boolean => isOutOfRoom(refusal) || codeOf(refusal) === 'AUTH_REQUIRED';

export type CreateNativeRoom = (options: NativeRoomOptions) => NativeRoom;

/** Loads a room's art. */
export type PrepareNativeRoom = (room: HallRoom) => Promise<CreateNativeRoom>;

/** Fetches the family's part of the app. */
export type FetchNativeRoom = () => Promise<PrepareNativeRoom>;

/** The families whose rooms the app draws. The second family's rooms are the web client's battle. */
export const nativePreparers: Partial<Record<Family, FetchNativeRoom>> = {
  vosk: fetchOnce(
    () => import('../vosk/room'),
    ({ openVoskRoom }) => openVoskRoom,
  ),
  marl: fetchOnce(
    () => import('../marl/room'),
    ({ prepareMarlNativeRoom }) => prepareMarlNativeRoom,
  ),
  m7011: fetchOnce(
    () => import('../m7011/room'),
    ({ prepareM7011Room }) => prepareM7011Room,
  ),
  corvo: fetchOnce(
    () => import('../corvo/room'),
    ({ prepareNativeCorvo }) => prepareNativeCorvo,
  ),
};

export function preparerOf(sourceId: number): FetchNativeRoom | undefined {
  const family = familyOf(sourceId);
  return family && nativePreparers[family];
}
