import { codeOf } from '../../../src/primitives';

const CODES: readonly unknown[] = ['NOT_IN_ROOM', 'STALE_ROUTE', 'STALE_EPOCH', 'SESSION_CLOSED', 'ROOM_NOT_FOUND'];

/** Whether the authority refuses a request because the player isn't in that room any more. */
export const isOutOfRoom = (refusal: unknown): boolean => CODES.includes(codeOf(refusal));
