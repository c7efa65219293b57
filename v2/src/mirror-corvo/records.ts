import type { Fields } from '../primitives';
import type { RoomScope } from '../records/authority';
import type { RoomCommand } from '../records/commands/room';

/** One message of the hosted game's own protocol. Field names in bodies are the game's own. */
export interface MirrorCorvoMessage {
  kind: 'login' | 'loginError' | 'extension' | 'public' | 'ping' | 'lost';
  /** The game's name for it. */
  command?: string;
  body?: Fields;
}

export type MirrorCorvoRequest = RoomCommand<'room.mirrorCorvo.request'>;

export type MirrorCorvoReply = {
  messages: MirrorCorvoMessage[];
  /** The room that the request has entered or belongs to. */
  scope?: RoomScope;
  leaveRequested?: boolean;
};
