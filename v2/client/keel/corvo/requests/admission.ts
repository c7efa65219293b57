import type { JoinedRoom, LightningRow } from '../../../../src/mirror-corvo/messages';
import type { CorvoLightningState, CorvoRoomState } from '../../../../src/mirror-corvo/room-state';
import type { MirrorCorvoReply } from '../../../../src/mirror-corvo/records';
import { isInteger, KEEL_TIERS, requireValue, type Fields } from '../../../../src/primitives';
import type { AuthorityPlayer } from '../../../../src/records/authority';
import { gaussGrants, gaussState } from '../gauss';
import { lightning, lightningKey, liveLightningGrant } from '../../../../src/mirror-corvo/lightning';
import { bySeat, emptyMemory, type CorvoMemory } from '../memory';
import { inRoom, own, publicMessage, type CorvoProjection } from '../projection';
import { seats, world } from '../world';

/** The player takes a seat in the tier that he chose. */
export async function join(projection: CorvoProjection, { roomIndex }: Fields): Promise<MirrorCorvoReply> {
  const { gateway } = projection;
  requireValue(isInteger(roomIndex, 0, KEEL_TIERS.length - 1), 'MIRROR_CORVO_ROOM_INDEX');
  gateway.selectTier(KEEL_TIERS[roomIndex]!);
  await gateway.join();
  const room = (await gateway.snapshot()) as CorvoRoomState;
  const field = world(room);
  const gauss = gaussGrants(room).map((feature) => gaussState(feature, room));
  const { seat: location } = own(projection);

  // Nothing of an earlier stay means anything in a new one.
  const session = gateway.scope?.sessionId;
  if (session !== projection.memory.admission) projection.memory = emptyMemory(session);
  const { memory } = projection;
  memory.previousSeats = bySeat(room.players);
  const weapons = room.players.map((player) => lightningRow(memory, player, room));
  const joined: JoinedRoom = { location, seatInfo: seats(room), turnID: 1 };
  return inRoom(
    projection,
    { kind: 'extension', command: 'EV_SG_JOIN_FISHING', body: { ...joined } },
    field,
    publicMessage('V2_LIGHTNING_STATE', { weapons }),
    publicMessage('V2_GAUSS_STATE', { weapons: gauss }),
  );
}

/** The grant in it is shown by this very row, so its events are no news any more. */
function lightningRow(memory: CorvoMemory, { sessionId, seat }: AuthorityPlayer, room: CorvoRoomState): LightningRow {
  const state: CorvoLightningState = lightning(sessionId, room);
  const { grant } = state;
  const live = liveLightningGrant(grant, room.at);
  if (live) {
    memory.seen.take(lightningKey(sessionId, live.grantId, 'grant'));
    const isFired = Number.isFinite(live.firedAt) && typeof live.bulletID === 'string';
    if (isFired) memory.seen.take(lightningKey(sessionId, live.grantId, 'launch'));
  }
  return { location: seat, ...state, ...(grant?.active && !live && { grant: { ...grant, active: false } }) };
}

export async function leave({ gateway }: CorvoProjection): Promise<MirrorCorvoReply> {
  await gateway.leave();
  return { messages: [], leaveRequested: true };
}
