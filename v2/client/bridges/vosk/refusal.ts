import { codeOf } from '../../../src/primitives';
import { rejectedLockTarget, VOSK_LOCK_UNAVAILABLE } from '../../../src/vosk/bridge';
import { hasCrossed } from '../../../src/vosk/features/crossed';
import { calls } from '../../main';
import { answer, type VoskRoom } from './room';

/** The authority and the room's own checks have a word each for a locked fish that is gone. */
const LOCK_GONE = new Set([VOSK_LOCK_UNAVAILABLE, 'VOSK_LOCK_UNAVAILABLE']);

/** Tells the page that nothing has come of an intent. Fire intents are known by their number. */
export function tellRefusal(room: VoskRoom, code: string, requestSequence?: unknown, target?: object): void {
  answer(room, {
    type: 'vosk.bridge.intent-error',
    code,
    ...(requestSequence !== undefined && { requestSequence }),
    ...(target && { target }),
  });
}

/** As `tellRefusal`, for a request that has failed. The page itself tells the player of a locked fish that is gone. */
export function refuse(room: VoskRoom, error: unknown, request: unknown, requestSequence?: unknown): void {
  if (!room.isCurrent()) return;
  if (hasCrossed(error)) return;
  const code = codeOf(error, 'REQUEST_FAILED');
  if (LOCK_GONE.has(code)) {
    tellRefusal(room, VOSK_LOCK_UNAVAILABLE, requestSequence, rejectedLockTarget(request));
    return;
  }
  tellRefusal(room, code, requestSequence);
  // Pages fire again by themselves.
  if (code !== 'FIRE_TOO_FAST') calls.fail(error);
}
