import type { Fields } from '../primitives';
import type { RoomScope } from '../records/authority';

/** One message of the hosted game's own protocol. Field names in bodies are the game's own. */
export interface MirrorCorvoMessage {
  kind: 'login' | 'loginError' | 'extension' | 'public' | 'ping' | 'lost';
  /** The game's name for it. */
  command?: string;
  body?: Fields;
}

/** The body of "room.mirrorCorvo.request". */
export interface MirrorCorvoRequest {
  /** Release id of the room that the caller was opened for. */
  templateId: string;
  /** "corvo_", the caller's 32 hexadecimal digits, "_" and a rising serial. */
  operationId: string;
  kind: 'login' | 'extension';
  command: string;
  body: Fields;
  scope?: RoomScope;
}

export type MirrorCorvoReply = {
  messages: MirrorCorvoMessage[];
  /** The room that the request has entered or belongs to. */
  scope?: RoomScope;
  leaveRequested?: boolean;
};
