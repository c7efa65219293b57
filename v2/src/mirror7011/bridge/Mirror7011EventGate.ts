import { requireValue } from '../../primitives';
import { RecentMap } from '../../projection/recent';
import type { Mirror7011AuthorityEvent } from './authority-event';

const REMEMBERED_EVENTS = 4096;

/** Lets the authority's events through in their order, each once. */
export class Mirror7011EventGate {
  private last = 0;
  private readonly seen = new RecentMap<string, true>(REMEMBERED_EVENTS);

  /** Sequence of the last event that was let through. */
  get revision(): number {
    return this.last;
  }

  /** False for a repeat. Fails when an event is missing before this one. */
  accept({ sequence, eventId }: Pick<Mirror7011AuthorityEvent, 'sequence' | 'eventId'>): boolean {
    if (sequence <= this.last || this.seen.has(eventId)) return false;
    requireValue(sequence === this.last + 1, 'MIRROR7011_AUTHORITY_GAP');
    this.last = sequence;
    this.seen.set(eventId, true);
    return true;
  }
}
