import type { MirrorMarlMessage, MirrorMarlReply, MirrorMarlRequest } from '../../../../src/mirror-marl/records';
import type { Fields } from '../../../../src/primitives';
import { findScope } from '../../scope';
import type { MarlProjection } from '../projection';

/** Answers one command of the games' own protocol. */
export type Answer = (
  projection: MarlProjection,
  body: Fields,
  request: MirrorMarlRequest,
) => MirrorMarlReply | Promise<MirrorMarlReply>;

/** A reply out of the room: it names the admission that it belongs to, as long as there is one. */
export function inRoom({ gateway }: MarlProjection, ...messages: MirrorMarlMessage[]): MirrorMarlReply {
  const scope = findScope(gateway.scope);
  return scope ? { scope, messages } : { messages };
}
