/*
 * Takes the game's aiming messages and turns them into requests for one of two lasers. The older
 * beam is a grant in memory.grants, kept by session, and useBeam updates it after each request
 * that succeeds; the funded laser is run by laser5004, and its state is read from the gateway when
 * the two disagree. A session that still holds a grant uses that one first.
 */
import { aimPoint, WIDEST_LASER } from '../../../../src/mirror-marl/aim';
import type { MirrorMarlReply, MirrorMarlRequest } from '../../../../src/mirror-marl/records';
import { MARL_TRAITS } from '../../../../src/mirror-marl/traits';
import { codeOf, fail, isInteger, isRecord, requireValue } from '../../../../src/primitives';
import { message } from '../../../../src/mirror-marl/messages';
import { ownPlayer, ownSession, roomOf, type MarlProjection } from '../projection';
import { inRoom, type Answer } from '../requests/answer';
import { laser5004States } from './state';

/** Aims that come closer together, or turn the beam by less, aren't worth a request. */
const AIM_EVERY_MS = 100;
const AIM_STEP = 0.5;

/** Turns the older beam, or starts it. */
export async function useBeam(
  projection: MarlProjection,
  { operationId }: MirrorMarlRequest,
  angle: number,
): Promise<MirrorMarlReply> {
  const { gateway, memory, sourceId, world } = projection;
  const { at } = roomOf(projection);
  const beam = memory.grants.get(ownSession(projection) ?? '');
  // The grant ends at expiresAt itself: at that very millisecond it can no longer be used.
  if (!beam || at >= beam.expiresAt) fail('BEAM_NOT_GRANTED');
  // An angle that isn't a number fails here too, because a comparison with NaN is false.
  requireValue(Math.abs(angle) <= WIDEST_LASER, 'MARL5004_LASER_ANGLE');
  // The comparison is with the last angle kept, not the last one asked for, so small turns add up:
  // from 10, a turn to 10.3 is skipped and one to 10.6 is sent, if 100 ms have passed. Starting
  // the beam is never skipped, as that needs an active one.
  const isSmallStep = at - beam.lastAt < AIM_EVERY_MS || Math.abs(angle - (beam.angle ?? angle)) < AIM_STEP;
  if (beam.active && isSmallStep) return inRoom(projection);

  const { seat } = ownPlayer(projection) ?? fail('NOT_IN_ROOM');
  const aim = aimPoint(world, seat, angle);
  const reply = await gateway.feature({ operationId, kind: 'beam', aimX: aim.x, aimY: aim.y });
  // Reached only when the request succeeds, so a refused one leaves the beam as it was. The room
  // is read again because time may have passed during the wait.
  Object.assign(beam, { active: true, angle, lastAt: roomOf(projection).at });
  if (isInteger(reply.expiresAt)) beam.expiresAt = reply.expiresAt;
  return MARL_TRAITS[sourceId].laser ? inRoom(projection) : inRoom(projection, message('weaponAnswer', { code: 1 }));
}

/** 37/1: the funded laser, unless an older beam is still to be used. */
export const aimLaser: Answer = (projection, body, request) => {
  const { laser5004, memory } = projection;
  const holdsBeam = memory.grants.has(ownSession(projection) ?? '');
  return laser5004.enabled && !holdsBeam
    ? useFundedLaser5004(projection, body, request)
    : useBeam(projection, request, Number(body.angel));
};

/** The authority's laser isn't as the game thinks: it is shown again. */
const STALE_LASER = ['MARL5004_LASER_NOT_READY', 'MARL5004_LASER_BUSY', 'MARL5004_LASER_NOT_ACTIVE'];

const useFundedLaser5004: Answer = async (projection, body, { operationId }) => {
  const { gateway, laser5004 } = projection;
  // A stale laser is answered with its state from a fresh snapshot, forced out even if nothing
  // seems changed; other errors go to the caller.
  try {
    await gateway.feature(laser5004.intent(body, operationId));
    return inRoom(projection);
  } catch (error) {
    if (!STALE_LASER.includes(codeOf(error, ''))) throw error;
    return inRoom(projection, ...laser5004States(projection, await gateway.snapshot(), true));
  }
};

/** 38/3 for the older beam: the game must name the bullet that won it. */
export const useBeamWeapon: Answer = (projection, body, request) => {
  const { weapon, weapon_type: wireType } = body;
  const shot = memoryShot(projection);
  // Without a grant the shot is undefined, which no string equals, so the message is refused.
  // String() lets a bullet id match whether it comes as a number or as text.
  const isOwn =
    Number(wireType) === 18 && isRecord(weapon) && Number(weapon.lifeTime) === 3 && String(weapon.bulletid) === shot;
  requireValue(isOwn, 'MIRROR_MARL_WEAPON_GRANT');
  return useBeam(projection, request, Number(weapon.angel));
};

const memoryShot = (projection: MarlProjection) =>
  projection.memory.grants.get(ownSession(projection) ?? '')?.shot.bulletid;
