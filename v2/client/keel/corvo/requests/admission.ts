/*
 * Seats the player in the room of a chosen tier and takes him out again. Joining selects the tier,
 * waits for admission, then builds both the seat list and the starting memory from one fresh
 * snapshot, so the two agree. Leaving passes the wish to the gateway and answers with a flag and
 * no messages.
 */
import type { JoinedRoom } from '../../../../src/mirror-corvo/messages';
import type { CorvoRoomState } from '../../../../src/mirror-corvo/room-state';
import type { MirrorCorvoReply } from '../../../../src/mirror-corvo/records';
import { CORVO_SOURCE_ID } from '../../../../src/mirror-corvo/geometry';
import { isInteger, requireValue, type Fields } from '../../../../src/primitives';
import { tiersOf } from '../../../../src/primitives/tiers';
import { bySeat, emptyMemory } from '../memory';
import { wonCannons } from '../news/untold';
import { inRoom, own, type CorvoProjection } from '../projection';
import { wonWeapons } from '../won-weapons';
import { seats, world } from '../world';

/** The player takes a seat in the tier that he chose. */
export async function join(projection: CorvoProjection, { roomIndex }: Fields): Promise<MirrorCorvoReply> {
  const { gateway } = projection;
  const tiers = tiersOf(CORVO_SOURCE_ID);
  // Checked before the gateway is touched, so a bad index leaves the selected tier alone; with
  // three tiers only 0, 1 and 2 pass.
  requireValue(isInteger(roomIndex, 0, tiers.length - 1), 'MIRROR_CORVO_ROOM_INDEX');
  gateway.selectTier(tiers[roomIndex]!);
  await gateway.join();
  const room = (await gateway.snapshot()) as CorvoRoomState;
  const field = world(room);
  const { seat: location } = own(projection);

  // Nothing of an earlier stay means anything in a new one.
  const session = gateway.scope?.sessionId;
  if (session !== projection.memory.admission) projection.memory = emptyMemory(session);
  // Taken after the possible replacement, as an earlier reference would fill the discarded memory.
  const { memory } = projection;
  memory.previousSeats = bySeat(room.players);
  memory.cannons = wonCannons(room);
  for (const { id, expiresAt } of room.fish) memory.fish.set(id, expiresAt);
  const joined: JoinedRoom = { location, seatInfo: seats(room), turnID: 1 };
  return inRoom(
    projection,
    { kind: 'extension', command: 'EV_SG_JOIN_FISHING', body: { ...joined } },
    field,
    ...wonWeapons(projection, room),
  );
}

export async function leave({ gateway }: CorvoProjection): Promise<MirrorCorvoReply> {
  await gateway.leave();
  return { messages: [], leaveRequested: true };
}
