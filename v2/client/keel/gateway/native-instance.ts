import { fail } from '../../../src/primitives';
import type { NativePrefix } from './family-room';

/** The page or room instance that a command comes from, and the command's number in it. */
export interface NativeCommand {
  readonly instance: string;
  readonly serial: number;
}

const OPERATION_ID = /^(corvo|marl)_([0-9a-f]{32})_([1-9][0-9]*)$/;

export function readNativeCommand(operationId: unknown, prefix: NativePrefix): NativeCommand {
  const [, name, nonce, serial] = typeof operationId === 'string' ? (OPERATION_ID.exec(operationId) ?? []) : [];
  if (name !== prefix) fail('KEEL_NATIVE_INSTANCE_INVALID');
  return { instance: `${prefix}:${nonce}`, serial: Number(serial) };
}
