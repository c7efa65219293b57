/*
 * Routes each request of the game to the function that answers it. Login, lobby and join are
 * matched first, for they work without a current room; any other command must carry the scope of
 * the present room before its handler is looked up. The handlers share one signature, so the
 * lookup needn't know which arguments they use.
 */
import { LIGHTNING_BULLET } from '../../../../src/mirror-corvo/messages';
import type { MirrorCorvoReply, MirrorCorvoRequest } from '../../../../src/mirror-corvo/records';
import { fail, requireValue, type Fields } from '../../../../src/primitives';
import { sameRoom } from '../../scope';
import { inRoom, type CorvoProjection } from '../projection';
import { join, leave } from './admission';
import { fire } from './fire';
import { finishGauss } from './gauss';
import { activateLightning, isActivation, launchLightning } from './lightning';
import { lobby, login } from './lobby';

export type Answer = (
  projection: CorvoProjection,
  body: Fields,
  request: MirrorCorvoRequest,
) => MirrorCorvoReply | Promise<MirrorCorvoReply>;

/** Answers one command of the game, or refuses it with a code. */
export function answerCommand(
  projection: CorvoProjection,
  request: MirrorCorvoRequest,
): MirrorCorvoReply | Promise<MirrorCorvoReply> {
  const { kind, command, scope, body } = request;
  if (kind === 'login') return login(projection, body);
  if (command === 'LobbyInfo') return lobby(projection);
  if (command === 'EV_GS_JOIN_FISHING') return join(projection, body);

  // Joining can't be checked this way, since it is what brings a new scope; a command from a room
  // left since stops here.
  requireValue(sameRoom(scope, projection.gateway.scope), 'STALE_ROUTE');
  return answerTo(command, body)(projection, body, request);
}

function answerTo(command: string, body: Fields): Answer {
  switch (command) {
    case 'EV_GS_LOGOUT':
      return leave;
    case 'EV_GS_HIT':
      // The authority alone decides what is hit.
      return isActivation(body) ? activateLightning : (projection) => inRoom(projection);
    case 'EV_GS_FIRE':
      // String makes 99 and '99' the same key; types not in the map go to fire, which refuses
      // unknown ones itself.
      return WEAPONS.get(String(body.bulletType)) ?? fire;
    default:
      return fail('MIRROR_CORVO_COMMAND_UNSUPPORTED');
  }
}

/** What the game fires that isn't a shot of the cannon, by its bullet type. */
const WEAPONS: ReadonlyMap<string, Answer> = new Map([
  [LIGHTNING_BULLET, launchLightning],
  ['99', finishGauss],
]);
