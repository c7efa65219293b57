import { fail } from '../../../src/primitives';
import type { NativeMethod } from './family-room';

/** The page or room instance that a command comes from, and the command's number in it. */
export interface NativeCommand {
  readonly instance: string;
  readonly serial: number;
}

const OPERATION_ID = /^(corvo|marl)_([0-9a-f]{32})_([1-9][0-9]*)$/;
const PREFIXES: Readonly<Record<NativeMethod, string>> = {
  'room.mirrorCorvo.request': 'corvo',
  'room.mirrorMarl.request': 'marl',
};

export function readNativeCommand(operationId: string, method: NativeMethod): NativeCommand {
  const [, prefix, nonce, serial] = OPERATION_ID.exec(operationId) ?? [];
  if (prefix !== PREFIXES[method]) fail('KEEL_NATIVE_INSTANCE_INVALID');
  return { instance: `${prefix}:${nonce}`, serial: Number(serial) };
}
