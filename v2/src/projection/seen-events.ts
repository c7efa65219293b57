import type { AuthorityRoomEvent } from '../records/authority';

type EventIdentity = Pick<AuthorityRoomEvent, 'kind' | 'sessionId' | 'shotSeq' | 'at'> & { eventSeq?: number };
type EventKey = number | string;

/** The authority repeats its recent events in every state; they are told apart by their number when they have one. */
export const eventKey = (event: EventIdentity): EventKey =>
  event.eventSeq ?? `${event.kind}:${event.sessionId}:${event.shotSeq}:${event.at}`;

/** Remembers what a projection has already turned into packets. */
export class SeenEvents {
  private readonly keys = new Set<EventKey>();

  constructor(private readonly limit = 4096) {}

  has(key: EventKey): boolean {
    return this.keys.has(key);
  }

  /** True the first time a key is given. */
  take(key: EventKey): boolean {
    if (this.keys.has(key)) return false;
    this.keys.add(key);
    if (this.keys.size > this.limit) this.keys.delete(this.keys.values().next().value!);
    return true;
  }
}
