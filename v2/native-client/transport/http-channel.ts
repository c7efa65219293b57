/*
 * Carries a POST to the server through the shell. `postNative` writes a request file, starts the
 * exchange by its id, asks for the state until it is ready and reads the reply file; the release
 * comes last, whatever happened. `installNativeHttp` has to run first, since the channel is kept
 * in this module.
 */
import type { HttpOptions } from '../../client/keel/platform';
import { fail, hexOf, isInteger, requireValue } from '../../src/primitives';
import { encodeUtf8, parseRecord, wholeBuffer } from '../files/bytes';
import { nativeShell, shellClass, type ClassBridge, type ShellClass } from '../shell/native-shell';
import { LIMIT_MS } from './http-client';
import { reply, type NativeReply } from './reply';

const POLL_MS = 100;
/**
 * The states that reach the caller as they are. Any other unexpected state becomes REQUEST_FAILED.
 */
const TOLD: readonly unknown[] = ['NETWORK_ERROR', 'REQUEST_TIMEOUT'];

let http: ShellClass | undefined;

/** Called once at start. */
export function installNativeHttp(platform: ClassBridge): void {
  http = shellClass(platform, 'demo.TidewynHttp');
}

/**
 * Lets the shell send a request to the server. The two speak through files of its private directory: the request and the
 * reply, named by an id that only this exchange has.
 */
export async function postNative(path: string, { headers, body, signal }: HttpOptions): Promise<NativeReply> {
  const channel = http ?? fail('REQUEST_FAILED');
  requireValue(!signal?.aborted, 'REQUEST_CANCELLED');
  requireValue(typeof body === 'string', 'REQUEST_FAILED');
  const directory = await channel.call('directory');
  // Only an absolute path without a NUL character will do.
  requireValue(typeof directory === 'string' && /^\/[^\0]*$/.test(directory), 'REQUEST_FAILED');
  const id = exchangeId();
  // '/private/http/' and '/private/http' give the same file names.
  const file = `${directory.replace(/\/$/, '')}/${id}`;
  const deadline = performance.now() + LIMIT_MS;
  try {
    const authorization = new Headers(headers).get('Authorization') ?? undefined;
    const request = { path, body, authorization };
    // Only an explicit false counts as a failed write. The file has to be there before `start`,
    // which is told nothing but the id.
    const written = await nativeShell().writeFile(`${file}.req`, encodeUtf8(JSON.stringify(request)));
    requireValue(written !== false && (await channel.call('start', id)) === true, 'REQUEST_FAILED');
    await untilReady(channel, id, deadline, signal);
    // Awaited inside the try, so the file is read before the release.
    return readReply(await nativeShell().readFile(`${file}.res`));
  } finally {
    // The shell throws both files away.
    await channel.call('release', id);
  }
}

async function untilReady(channel: ShellClass, id: string, deadline: number, signal?: AbortSignal): Promise<void> {
  for (;;) {
    // Cancelling and the deadline are checked before each question, so after either the shell is
    // asked for no further state.
    requireValue(!signal?.aborted, 'REQUEST_CANCELLED');
    requireValue(performance.now() < deadline, 'REQUEST_TIMEOUT');
    const state = await channel.call('status', id);
    if (state === 'ready') return;
    if (state !== 'pending') fail(TOLD.includes(state) ? String(state) : 'REQUEST_FAILED');
    await new Promise((resolve) => setTimeout(resolve, POLL_MS));
  }
}

/**
 * A file that holds no record ends in REQUEST_FAILED, like a status outside 100 to 599. A 401 is a
 * valid reply and is returned.
 */
function readReply(file: unknown): NativeReply {
  const { status, body } = parseRecord(wholeBuffer(file)) ?? {};
  requireValue(isInteger(status, 100, 599) && typeof body === 'string', 'REQUEST_FAILED');
  return reply(status, body);
}

/**
 * 16 random bytes make 32 hex digits.
 */
const exchangeId = (): string => hexOf(crypto.getRandomValues(new Uint8Array(16)));
