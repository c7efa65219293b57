import { report } from '../../client/battle-base/attempt';
import { fail } from '../../src/primitives';

/** An object of the shell. Arguments go over as text. An answer may come as a promise, and its taker checks it. */
export interface ShellClass {
  call(method: string, ...details: string[]): unknown;
}

export interface ClassBridge {
  createClass(name: string): ShellClass;
}

/** What the native shell offers the app. It stands in the global scope as `HarnelNative`. */
export interface NativeShell extends ClassBridge {
  /** A text packed in the app; nothing where it is missing. */
  readText(asset: string): string | undefined;
  /** The bytes of a file packed in the app. */
  readAsset(asset: string): unknown;
  /** The bytes of a file of the device, by its absolute path. A shell that still has to fetch it heeds the signal. */
  readFile(path: string, signal?: AbortSignal): unknown;
  /** False when the file could not be written. */
  writeFile(path: string, bytes: Uint8Array): unknown;
}

const runtime = globalThis as { HarnelNative?: NativeShell };

export const nativeShell = (): NativeShell => runtime.HarnelNative ?? fail('TIDEWYN_NATIVE_SHELL_MISSING');

export function useNativeShell(shell: NativeShell | undefined): void {
  runtime.HarnelNative = shell;
}

/** A class of the shell. One that is missing or fails answers nothing: whoever asks it can do without, or says so. */
export function shellClass(platform: ClassBridge, name: string): ShellClass {
  const own = ask(name, () => platform.createClass(name)) as ShellClass | undefined;
  return {
    call: (method, ...details) => (own ? ask(`${name}.${method}`, () => own.call(method, ...details)) : undefined),
  };
}

/** A text packed in the app. Shells have several words for a missing one. */
export function packedText(asset: string): string | undefined {
  const shell = nativeShell();
  const text = ask(asset, () => shell.readText(asset));
  return typeof text === 'string' && text !== '' ? text : undefined;
}

/** Where the shell fails, the answer is absent. Its own words stay out of the report: they may repeat a password. */
function ask(what: string, question: () => unknown): unknown {
  const tell = () => report(new Error(`TIDEWYN_NATIVE_SHELL_FAILED:${what}`));
  try {
    const answer = question();
    // A shell's promises may be of a make of their own.
    const isLater = typeof (answer as PromiseLike<unknown> | null | undefined)?.then === 'function';
    return isLater ? Promise.resolve(answer).catch(tell) : answer;
  } catch {
    return tell();
  }
}
