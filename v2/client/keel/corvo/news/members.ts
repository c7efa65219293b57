import type { MirrorCorvoMessage } from '../../../../src/mirror-corvo/records';
import type { CorvoRoomState } from '../../../../src/mirror-corvo/room-state';
import { bySeat } from '../memory';
import { publicMessage, type CorvoProjection } from '../projection';
import { seatEntry } from '../world';

const left = (location: number) => publicMessage('EV_SG_OTHERS_LOGOUT', { location });

/** Who came and who went. The own player isn't told of himself. After a gap all others come anew, with their balances. */
export function memberNews(projection: CorvoProjection, room: CorvoRoomState): MirrorCorvoMessage[] {
  const { gateway, memory } = projection;
  const { players, hasGap: isAnew } = room;
  const before = memory.previousSeats;
  const now = bySeat(players);
  memory.previousSeats = now;
  const messages: MirrorCorvoMessage[] = [];
  for (const player of players) {
    const { seat: location, sessionId, userId } = player;
    const previous = before.get(location);
    if (userId === gateway.identity.userId || (previous?.sessionId === sessionId && !isAnew)) continue;
    // A seat may change hands between two states; the game takes a second login for the first player.
    if (previous) messages.push(left(location));
    messages.push(publicMessage('EV_SG_OTHERS_LOGIN', { location, ...seatEntry(player) }));
  }
  for (const location of before.keys()) if (!now.has(location)) messages.push(left(location));
  return messages;
}
