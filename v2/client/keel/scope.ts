import { fail, isInteger, isRecord } from '../../src/primitives';
import type { RoomScope } from '../../src/records/authority';

/** The room scope that a record names: a fresh one with nothing else in it. */
export function scopeOf(value: unknown): RoomScope {
  return findScope(value) ?? fail('KEEL_SCOPE_INVALID');
}

export function findScope(value: unknown): RoomScope | undefined {
  if (!isRecord(value)) return undefined;
  const { roomId, sessionId, epoch } = value;
  return isName(roomId) && isName(sessionId) && isInteger(epoch, 1) ? { roomId, sessionId, epoch } : undefined;
}

function isName(value: unknown): value is string {
  return typeof value === 'string' && value !== '';
}

interface ScopeLike {
  roomId?: unknown;
  sessionId?: unknown;
  epoch?: unknown;
}

/** The same admission: room, epoch and session. A request must pass this. */
export function sameRoom(a: ScopeLike | null | undefined, b: ScopeLike | null | undefined): boolean {
  return a != null && b != null && sameState(a, b) && a.sessionId === b.sessionId;
}

/** The same room and epoch. Room states must pass this: they name no session of their own. */
export function sameState(a: ScopeLike | null | undefined, b: ScopeLike | null | undefined): boolean {
  return a != null && b != null && a.roomId === b.roomId && a.epoch === b.epoch;
}
