import { codeOf } from '../../../src/primitives';

const OUT: readonly unknown[] = ['NOT_IN_ROOM', 'STALE_ROUTE', 'STALE_EPOCH', 'SESSION_CLOSED', 'ROOM_NOT_FOUND'];
export const BUSY: readonly unknown[] = ['SERVER_BUSY', 'RATE_LIMITED', 'TOO_MANY_REQUESTS'];
const NOT_SAID: readonly unknown[] = ['REQUEST_TIMEOUT', 'REQUEST_FAILED', 'INTERNAL_ERROR', 'SERVER_DRAINING'];

/** Whether the authority refuses a request because the player isn't in that room any more. */
export const isOutOfRoom = (refusal: unknown): boolean => OUT.includes(codeOf(refusal));

/** Whether the authority may grant the same request in a moment. */
export const isBusy = (refusal: unknown): boolean => BUSY.includes(codeOf(refusal));

/** Whether a refusal tells how the authority is, and nothing of the player. */
export const saysNothing = (refusal: unknown): boolean => isBusy(refusal) || NOT_SAID.includes(codeOf(refusal));
