import type { RoomScope } from '../../../src/records/authority';
import type { RoomPacket } from '../../../src/records/room-packet';

/** Tells the presentation that its player is leaving a room, or has left it. */
export function departure(event: 'room.departing' | 'room.left', { roomId, sessionId, epoch }: RoomScope): RoomPacket {
  const scope = { roomId, sessionId, epoch };
  return { event, body: { ...scope, reason: 'manual' }, scope };
}
