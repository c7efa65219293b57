import type { VoskMember } from '../../../../src/vosk/records';
import type { AdapterParts } from '../parts';

/** Shows what the authority says a player has. Nothing here ever counts money. */
export function showMember({ room, members, exchange }: AdapterParts, member: VoskMember): void {
  const { seat, weaponLevel } = member;
  const known = members.get(seat);
  if (known && known.weaponLevel !== weaponLevel) room.renderer.source(62, { s: seat, w: weaponLevel });
  room.renderer.balance(member);
  members.set(member);
  if (seat === room.ownSeat && exchange.isOffered) exchange.show('credit');
}

/** Clears the seat of another player who has left. */
export function clearSeat({ room, members, features }: AdapterParts, seat: number, revision: number): void {
  const { renderer } = room;
  const feature = features.lifecycle.owner(seat);
  if (feature?.kind === 'Lightning') renderer.lightningEnd(seat, feature.eventId);
  renderer.removeSeat(seat);
  renderer.featureReset(seat);
  // No player ever has this session: what still comes of the old one is foreign from now on.
  features.lifecycle.bind(seat, `vosk-vacant-${revision}-${seat}`);
  members.leave(seat);
}
