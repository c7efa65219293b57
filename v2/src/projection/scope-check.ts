/*
 * Validates identifiers and room scopes that arrive as unknown values, with the caller choosing
 * the error code.
 */
import { isInteger, isRecord, requireValue } from '../primitives';
import type { RoomScope } from '../records/authority';

const ID = /^[A-Za-z0-9_-]{1,80}$/;

export const isBridgeId = (value: unknown): value is string => typeof value === 'string' && ID.test(value);

/** A copy of a room scope that holds nothing else. */
export function checkScope(value: unknown, code: string): RoomScope {
  // Comes before the destructuring, which would throw its own TypeError on null or undefined.
  requireValue(isRecord(value), code);
  const { roomId, sessionId, epoch } = value;
  requireValue(isBridgeId(roomId) && isBridgeId(sessionId) && isInteger(epoch, 1), code);
  return { roomId, sessionId, epoch };
}
