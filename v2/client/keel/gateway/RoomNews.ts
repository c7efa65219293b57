import type { AuthorityRoomState, RoomScope } from '../../../src/records/authority';
import { sameRoom } from '../scope';

/** An authority may number events that only others are shown. After such a silence a missing number is a lost event. */
const SILENCE_MS = 3000;

/**
 * Leaves out what can't be understood any more. The authority remembers its events for some seconds: when the line or
 * the page has stood still for longer, the next ones speak of shots and fish that were never told of here. The state
 * itself shows the room as it is by then.
 */
export class RoomNews {
  private scope: RoomScope | undefined;
  private at = 0;
  /** The last event that was told, or left out. */
  private last = 0;
  private lost = 0;

  /** Takes a state on its way to the projection. */
  take(state: AuthorityRoomState, scope: RoomScope | undefined): void {
    const isFirst = !sameRoom(scope, this.scope);
    if (isFirst) Object.assign(this, { scope, lost: 0, last: 0 });
    const next = state.events.find(({ eventSeq }) => eventSeq > this.last)?.eventSeq;
    const newest = state.events.at(-1)?.eventSeq ?? 0;
    const isSilenceOver = !isFirst && state.at - this.at > SILENCE_MS;
    if (isSilenceOver && next !== undefined && next > this.last + 1) this.lost = newest;
    this.at = state.at;
    this.last = Math.max(this.last, newest);
    if (this.lost > 0) state.events = state.events.filter(({ eventSeq }) => !(eventSeq <= this.lost));
  }
}
