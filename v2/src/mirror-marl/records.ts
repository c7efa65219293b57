import type { Fields } from '../primitives';
import type { RoomScope } from '../records/authority';
import type { RoomCommand } from '../records/commands/room';
import type { Point } from '../records/geometry';
import type { MarlSourceId } from './sources';

/** One message of the hosted games' own protocol. Field names in bodies are the games' own, with their spellings. */
export interface MirrorMarlMessage {
  service: number;
  cmd: number;
  body: Fields;
}

/** Names the world that a caller draws. */
export interface MirrorMarlWorldStamp {
  version: string;
  pathCatalogHash: string;
}

/** The world contract without its paths, as the catalogue publishes it. */
export interface MirrorMarlWorldDescriptor extends MirrorMarlWorldStamp {
  schema: 'mirror-marl-world-v1';
  sourceId: MarlSourceId;
  coordinate: 'x-right-y-up';
  bounds: MarlBounds;
  cannon: { muzzleLength?: number; seats: Point[] };
  [field: string]: unknown;
}

export interface MarlBounds {
  minX: number;
  maxX: number;
  minY: number;
  maxY: number;
}

export type MirrorMarlRequest = RoomCommand<'room.mirrorMarl.request'>;

export type MirrorMarlReply = {
  messages: MirrorMarlMessage[];
  scope?: RoomScope;
  world?: MirrorMarlWorldDescriptor;
  leaveRequested?: boolean;
};

/** A request as the game's frame sends it to its parent page. */
export interface MirrorMarlIntent extends MirrorMarlMessage {
  /** "marl:", the frame's 32 hexadecimal digits, ":" and a rising serial. */
  operationId: string;
  /** The game's own connection inside the frame. */
  socketId: number;
  clientWorld?: MirrorMarlWorldStamp;
}
