import { requireValue } from '../../v2/src/primitives';
import type { ServerMs } from '../../v2/src/records/authority';
import type { Purse } from '../accounts/purse';
import { attemptAll } from './attempt-all';
import { FIELD } from './flight';
import { miss } from './hits';
import type { Player, Room, Seat } from './room';

/** How long a player who has left stays listed, so that everybody sees his shots end. */
const GONE_MS = 400;

export const seated = (room: Room) => room.seats.filter(({ goneAt }) => goneAt === undefined);

const freeNumber = (room: Room) =>
  Array.from({ length: room.rules.seats }, (_, number) => number).find((number) =>
    room.seats.every((seat) => seat.number !== number),
  );

export const hasFreeSeat = (room: Room) => freeNumber(room) !== undefined;

export function takeSeat(room: Room, player: Player, sessionId: string, purse: Purse): Seat {
  // Nobody may be listed twice, not even while he is on his way out.
  const old = room.seats.findIndex((seat) => seat.player.userId === player.userId);
  if (old >= 0) room.seats.splice(old, 1);
  const number = freeNumber(room);
  requireValue(number !== undefined, 'ROOM_FULL');
  const seat: Seat = { player, sessionId, number, purse, lastSeq: 0, readyAt: 0, view: FIELD.width };
  room.seats.push(seat);
  return seat;
}

/** What a player would be paid if he left now, beside the stakes of his shots. */
export const owedTo = ({ features }: Room, seat: Seat): number =>
  features.reduce((sum, feature) => sum + (feature.owes?.(seat) ?? 0), 0);

/**
 * Settles all that a player has in the room: afterwards nothing is held in his purse. What one shot or feature fails to
 * settle doesn't cost him the rest.
 */
export function leaveSeat(room: Room, seat: Seat, now: ServerMs): void {
  if (seat.goneAt !== undefined) return;
  const flying = [...room.shots].filter((shot) => shot.seat === seat);
  const endings = [
    ...flying.map((shot) => () => miss(room, shot, now)),
    ...room.features.map((feature) => () => feature.leave?.(seat, now)),
  ];
  try {
    attemptAll(endings, (end) => end());
  } finally {
    seat.goneAt = now;
  }
}

export function forgetGone(room: Room, now: ServerMs): void {
  const staying = room.seats.filter(({ goneAt }) => goneAt === undefined || now - goneAt < GONE_MS);
  if (staying.length < room.seats.length) room.seats.splice(0, room.seats.length, ...staying);
}
