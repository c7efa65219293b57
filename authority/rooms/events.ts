/*
 * Keeps a room's numbered log of events and trims it by age and count, sparing events that a
 * feature still wants.
 */
import type { AuthorityRoomEvent, ServerMs } from '../../v2/src/records/authority';
import type { Room, Seat } from './room';

/** A player whose connection stalls for longer misses what happened in between; the books don't. */
const KEPT_MS = 10_000;
const MOST_EVENTS = 4000;

export function tell(room: Room, event: Omit<AuthorityRoomEvent, 'eventSeq'>): void {
  room.events.push({ eventSeq: ++room.lastEvent, ...event } as AuthorityRoomEvent);
}

export const ofSeat = (seat: Seat) => ({ sessionId: seat.sessionId, seat: seat.number });

export const isKept = ({ features }: Room, event: AuthorityRoomEvent): boolean =>
  features.some((feature) => feature.keeps?.(event));

export function forgetEvents(room: Room, now: ServerMs): void {
  const { events } = room;
  const first = events.findIndex(({ at }) => at > now - KEPT_MS);
  // The larger cut wins: of 5000 events with 300 too old, 1000 go. With none recent, all go.
  const old = events.splice(0, Math.max(first < 0 ? events.length : first, events.length - MOST_EVENTS));
  // Spared events return to the front, so the log stays in order of `eventSeq`.
  events.unshift(...old.filter((event) => isKept(room, event)));
}
