import type { CorvoNews } from '../../../src/mirror-corvo/messages';
import type { MirrorCorvoMessage, MirrorCorvoReply } from '../../../src/mirror-corvo/records';
import type { CorvoRoomState } from '../../../src/mirror-corvo/room-state';
import { fail, type Fields } from '../../../src/primitives';
import type { AuthorityPlayer } from '../../../src/records/authority';
import type { ProjectionGateway } from '../gateway/projection-port';
import type { NewsFaults } from '../gateway/NewsFaults';
import { findScope } from '../scope';
import type { CorvoMemory } from './memory';

/** All that the parts of one projection share. */
export interface CorvoProjection {
  readonly gateway: ProjectionGateway;
  readonly faults: NewsFaults;
  memory: CorvoMemory;
}

export const roomOf = ({ gateway }: CorvoProjection): CorvoRoomState =>
  (gateway.room as CorvoRoomState | undefined) ?? fail('NOT_IN_ROOM');

export function own(projection: CorvoProjection): AuthorityPlayer {
  const { userId } = projection.gateway.identity;
  return roomOf(projection).players.find((player) => player.userId === userId) ?? fail('NOT_IN_ROOM');
}

/** A message that everybody in the room gets. */
export const publicMessage = <Command extends keyof CorvoNews>(
  command: Command,
  body: CorvoNews[Command],
): MirrorCorvoMessage => ({ kind: 'public', command, body: body as object as Fields });

/** A reply out of the room: it names the admission that it belongs to, as long as there is one. */
export function inRoom({ gateway }: CorvoProjection, ...messages: MirrorCorvoMessage[]): MirrorCorvoReply {
  const scope = findScope(gateway.scope);
  return scope ? { scope, messages } : { messages };
}
