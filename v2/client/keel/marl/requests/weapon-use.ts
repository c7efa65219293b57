/*
 * Finds out which weapon a use means and sends it once for each grant. useWeapon separates the
 * beams from the other weapons by the bullet id of the grant; useOriginalWeapon prepares the
 * command and joins a request already made for that grant; send reports the outcome to the
 * projection's weapons. The stored promise stays after a success and goes after a failure, so that
 * the player can try again.
 */
import type { MirrorMarlReply, MirrorMarlRequest } from '../../../../src/mirror-marl/records';
import { codeOf, fail, isRecord, type Fields } from '../../../../src/primitives';
import { isRefusedForGood } from '../../../../src/records/operation';
import { useBeamWeapon } from '../beams/aim';
import { beamSessions, isBeamWeapon } from '../beams/state';
import { message } from '../../../../src/mirror-marl/messages';
import { ownPlayer, ownSession, roomOf, type MarlProjection } from '../projection';
import { inRoom, type Answer } from './answer';

const TARGET_GONE = 'MARL_WEAPON_TARGET_UNAVAILABLE';

/** 38/3: the player uses the weapon that he has caught. */
export const useWeapon: Answer = (projection, body, request) => {
  const { weapons, memory } = projection;
  const session = ownSession(projection) ?? '';
  const bullet = isRecord(body.weapon) ? body.weapon.bulletid : undefined;
  const beam = memory.grants.get(session);
  const knowsBeam = isBeamWeapon(projection);
  // A bullet may match both kinds of grant. The beam wins only if the body also says type 18 and
  // the remembered beam came from this very bullet.
  const isBeam = knowsBeam && Number(body.weapon_type) === 18 && beam?.shot.bulletid === String(bullet);
  if (weapons.matches(session, bullet) && !isBeam) return useOriginalWeapon(projection, body, request);
  return knowsBeam ? useBeamWeapon(projection, body, request) : fail('MIRROR_MARL_WEAPON_GRANT');
};

function useOriginalWeapon(
  projection: MarlProjection,
  body: Fields,
  { operationId }: MirrorMarlRequest,
): Promise<MirrorMarlReply> {
  const { weapons, world, memory } = projection;
  const { sessionId, seat } = ownPlayer(projection) ?? fail('NOT_IN_ROOM');
  const command = weapons.prepareUse(sessionId, { body, operationId, world, seat }, roomOf(projection).at);
  // The command is prepared first because it names the grant. No await lies between this lookup
  // and the set below, so two requests can't both send.
  const known = memory.weaponRequests.get(command.grantId);
  if (known) return known;
  const use = send(projection, command, sessionId);
  memory.weaponRequests.set(command.grantId, use);
  return use;
}

async function send(
  projection: MarlProjection,
  command: ReturnType<MarlProjection['weapons']['prepareUse']>,
  sessionId: string,
): Promise<MirrorMarlReply> {
  const { gateway, weapons, memory } = projection;
  const { grantId } = command;
  // Asked anew each time, since the session may change while the gateway answers.
  const isCurrent = () => gateway.scope?.sessionId === sessionId;
  try {
    await gateway.feature(command);
    // The use succeeded for a session that is over, so the present weapons are not told.
    if (!isCurrent()) return { messages: [] };
    weapons.submitted(grantId);
    return inRoom(projection, message('weaponAnswer', { code: 1 }));
  } catch (error) {
    memory.weaponRequests.delete(grantId);
    const isGone = codeOf(error) === TARGET_GONE;
    // A refusal is final: the next use, whatever its aim, is an operation of its own. A use whose outcome nobody
    // knows keeps its name, so that it can't happen twice.
    if (isCurrent() && (isGone || isRefusedForGood(error))) weapons.definitiveRejection(grantId);
    // Only a lost target in the same session is answered, with code 2 and the weapon shown again;
    // other errors go to the caller.
    if (!isGone || !isCurrent()) throw error;
    return inRoom(projection, message('weaponAnswer', { code: 2 }), ...retryStates(projection));
  }
}

/** Shows the own player that his weapon is ready again. */
function retryStates(projection: MarlProjection) {
  const room = roomOf(projection);
  const own = ownPlayer(projection);
  const { at } = room;
  // The room is cut down to the own player, so nobody else's weapon is shown again; without a
  // player the list is empty.
  const states = projection.weapons.states({ at, players: own ? [own] : [] }, beamSessions(projection), true);
  return states.map(({ body, ...rest }) => ({
    ...rest,
    body: { ...body, _marlWeapon: { ...(body._marlWeapon as Fields), kind: 'retry' } },
  }));
}
