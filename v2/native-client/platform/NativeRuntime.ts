/*
 * Fills gaps in the runtime's globals: a structuredClone where there is none, and a
 * getRandomValues fed by the shell where the runtime's own doesn't work. The shell gives its bytes
 * as hex text, which is checked in full before it is written into the caller's view.
 */
import { fail, requireValue } from '../../src/primitives';
import { clone } from './clone';

type RandomBytes = (count: number) => unknown;
type Filler = <View extends ArrayBufferView>(view: View) => View;

interface Runtime {
  structuredClone?: unknown;
  crypto?: { getRandomValues?: unknown };
}

const MOST_BYTES = 65_536;

/** Adds what the shared code relies on and the shell's runtime may lack. Fails where there is no randomness at all. */
export function installNativeRoomGlobals(randomBytes: RandomBytes, runtime: Runtime = globalThis as Runtime): void {
  runtime.structuredClone ??= (value: unknown) => clone(value);
  if (isRandom(runtime)) return;
  const getRandomValues = shellFiller(randomBytes);
  // An existing crypto object keeps its other members; just this method is replaced.
  if (runtime.crypto) Object.defineProperty(runtime.crypto, 'getRandomValues', { value: getRandomValues });
  else Object.defineProperty(runtime, 'crypto', { value: { getRandomValues } });
  // A trial byte, so that a shell without randomness fails at installation and not at the first
  // real use.
  getRandomValues(new Uint8Array(1));
}

/**
 * Tries it out instead of looking for the method: a missing crypto, a missing method and one that
 * throws all count as no randomness.
 */
function isRandom({ crypto }: Runtime): boolean {
  try {
    (crypto as { getRandomValues: Filler }).getRandomValues(new Uint8Array(1));
    return true;
  } catch {
    return false;
  }
}

function shellFiller(randomBytes: RandomBytes): Filler {
  return (view) => {
    const isInteger = ArrayBuffer.isView(view) && !/^(?:DataView|Float)/.test(view.constructor.name);
    requireValue(isInteger && view.byteLength <= MOST_BYTES, 'TIDEWYN_NATIVE_RANDOM_TYPE');
    if (view.byteLength > 0) fill(view, randomBytes(view.byteLength));
    return view;
  };
}

function fill({ buffer, byteOffset, byteLength }: ArrayBufferView, digits: unknown): void {
  // Two lowercase digits for each byte: for 2 bytes "0aff" gives 10 and 255, while "0af" or "0AFF"
  // fails.
  const isWhole = typeof digits === 'string' && digits.length === 2 * byteLength && /^[0-9a-f]+$/.test(digits);
  const pairs = isWhole ? digits.match(/../g)! : fail('TIDEWYN_NATIVE_RANDOM_UNAVAILABLE');
  // Offset and length keep the write inside the view when it covers part of a larger buffer.
  new Uint8Array(buffer, byteOffset, byteLength).set(pairs.map((pair) => parseInt(pair, 16)));
}
