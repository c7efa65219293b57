import type { Room, Seat } from '../room';
import { stateFor } from '../state';

/** The won weapon that a player's next shot has to ask for. */
export const loadedWeapon = (room: Room, seat: Seat): number | undefined =>
  stateFor(room, seat, room.lastEvent).features.find(
    ({ type, sessionId }) => type === 'free-magazine' && sessionId === seat.sessionId,
  )?.nativeWeaponType as number | undefined;
