/*
 * Sorts a client's decoded frame into acknowledgement, login or request by the first shape that
 * fits, and throws WIRE_REQUEST_INVALID when none does.
 */
import { isInteger, isRecord, requireValue, type Fields } from '../src/primitives';
import { WIRE_VERSION, type AckFrame, type AuthFrame, type RequestFrame } from './frames';

export type ClientFrame =
  | { kind: 'auth'; frame: AuthFrame }
  | { kind: 'ack'; frame: AckFrame }
  | { kind: 'request'; frame: RequestFrame & { body: Fields } };

/** A client's decoded frame, as the server reads it. The bodies' own fields are still unchecked. */
export function readClientFrame(value: unknown): ClientFrame {
  requireValue(isRecord(value), 'WIRE_REQUEST_INVALID');
  // Needs no id or method. An `ack` of 0 is not taken here and goes on to the checks below.
  if (value.v === WIRE_VERSION && isInteger(value.ack, 1)) return { kind: 'ack', frame: value as unknown as AckFrame };

  requireValue(isName(value.id) && isName(value.method), 'WIRE_REQUEST_INVALID');
  // Stands before the version check because an auth frame carries no `v`.
  if (value.method === 'auth') {
    requireValue(typeof value.token === 'string', 'WIRE_REQUEST_INVALID');
    return { kind: 'auth', frame: value as unknown as AuthFrame };
  }
  requireValue(value.v === WIRE_VERSION && isRecord(value.body), 'WIRE_REQUEST_INVALID');
  return { kind: 'request', frame: value as unknown as RequestFrame & { body: Fields } };
}

function isName(value: unknown): boolean {
  return typeof value === 'string' && value.length > 0 && value.length <= 100;
}
