import { isRecord, type Fields } from '../../../src/primitives';
import type { RoomScope } from '../../../src/records/authority';
import { sameState } from '../scope';

/** A state may cross the player's entry on its way. More than one without him means something. */
const SHORT_MS = 1000;
/** The authority may have a bad moment. Who isn't shown at his table for longer has no seat there. */
const LONG_MS = 8000;
/** The most that counts between two signs: machine or line may have slept, and then the next one is an old one. */
const MOST_BETWEEN_MS = 1000;

/** For how long the authority has gone on without showing the player at his table. */
export class Absence {
  private lastMs = 0;
  private signAt: number | undefined;

  /** He isn't there now, though that may still be a bad moment. */
  get isLikely(): boolean {
    return this.lastMs >= SHORT_MS;
  }

  get isCertain(): boolean {
    return this.lastMs >= LONG_MS;
  }

  end(): void {
    this.lastMs = 0;
    this.signAt = undefined;
  }

  /** Takes one more sign of it: a state without him, or a refusal to show any. */
  goOn(now: number): void {
    this.lastMs += Math.min(now - (this.signAt ?? now), MOST_BETWEEN_MS);
    this.signAt = now;
  }
}

/** Whether a room's state shows the player at his table: the room may go on without him, or have begun anew. */
export function isSeated(body: unknown, scope: RoomScope): boolean {
  const state = (body ?? {}) as Fields;
  const isOwn = (row: unknown) => isRecord(row) && row.sessionId === scope.sessionId;
  return sameState(state, scope) && Array.isArray(state.players) && state.players.some(isOwn);
}
