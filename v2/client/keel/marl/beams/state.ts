import { directionAngle } from '../../../../src/mirror-marl/aim';
import type { MirrorMarlMessage } from '../../../../src/mirror-marl/records';
import { MARL_TRAITS } from '../../../../src/mirror-marl/traits';
import { mirrorMarlWeaponWire } from '../../../../src/mirror-marl/weapons';
import type { AuthorityFeatureGrant } from '../../../../src/records/authority';
import type { Point } from '../../../../src/records/geometry';
import type { MarlBeamGrant, MarlShotRecord } from '../memory';
import { message } from '../../../../src/mirror-marl/messages';
import { epochOf, ownSession, type MarlProjection } from '../projection';
import type { MarlRoomState } from '../room-state';

export const newBeam = (id: string, shot: MarlShotRecord, expiresAt: number): MarlBeamGrant => ({
  id,
  shot,
  expiresAt,
  active: false,
  lastAt: -Infinity,
  stage: 0,
});

/** Games that call weapons by numbers know the older beam as one of them. */
export const isBeamWeapon = ({ sourceId }: MarlProjection): boolean => MARL_TRAITS[sourceId].weapons === 'by-number';

/** A player's beam, shown as the game's laser where it has one, else as a weapon. */
export function grantState({ sourceId }: MarlProjection, uid: string, beam: MarlBeamGrant): MirrorMarlMessage {
  const { id, shot, expiresAt, active, angle = 0 } = beam;
  if (MARL_TRAITS[sourceId].laser) {
    const power = String(shot.multi);
    return message('laser', {
      uid,
      state: active ? 2 : 1,
      power,
      critical: power,
      ...(active && { angel: angle }),
      laser_id: id,
      laser_end_time: String(expiresAt),
    });
  }
  return message('weaponState', {
    uid,
    weapon_type: mirrorMarlWeaponWire(sourceId, 53),
    grant_bulletid: shot.bulletid,
    grant_multi: shot.multi,
    grant_end_time: String(expiresAt),
    grant_phase: active ? 2 : 1,
  });
}

/** Takes the beams that a room lists, for a game that starts anew. */
export function restoreBeams(projection: MarlProjection, room: MarlRoomState): MirrorMarlMessage[] {
  return projection.faults.spareEach(room.features, (row) => {
    const player = row.type === 'beam' && room.players.find(({ sessionId }) => sessionId === row.sessionId);
    if (!player) return undefined;
    const { grants } = projection.memory;
    const known = grants.get(player.sessionId);
    const beam = known?.id === row.grantId ? known : newBeam(row.grantId, winningShot(row, player.displayId), 0);
    beam.active = row.active === true;
    beam.expiresAt = row.expiresAt ?? 0;
    if (row.direction) beam.angle = directionAngle(player.seat, row.direction as Point);
    grants.set(player.sessionId, beam);
    return grantState(projection, player.displayId, beam);
  });
}

const winningShot = ({ shotSeq = 0, power = 0 }: AuthorityFeatureGrant, uid: string): MarlShotRecord => ({
  uid,
  bulletid: String(shotSeq),
  multi: power,
  angel: 0,
  fishid: '0',
  seq: shotSeq,
});

/** The sessions whose beam goes before their other weapons. */
export const beamSessions = ({ memory }: MarlProjection): ReadonlySet<string> => new Set(memory.grants.keys());

/** The funded lasers, but for those who still have an older beam to use up. */
export function laser5004States(projection: MarlProjection, room: MarlRoomState, force = false): MirrorMarlMessage[] {
  const { laser5004 } = projection;
  if (!laser5004.enabled) return [];
  const blocked = new Set(beamSessions(projection));
  for (const { type, sessionId, budgetRemaining = '0' } of room.features) {
    if (type === 'beam' && sessionId !== undefined && Number(budgetRemaining) > 0) blocked.add(sessionId);
  }
  return laser5004.snapshot(room, epochOf(projection, room), ownSession(projection), force, blocked);
}
