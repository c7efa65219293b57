import type { HttpOptions, SocketPort } from '../../client/keel/platform';
import { fail, requireValue } from '../../src/primitives';
import { belowServer, BUILD } from '../build';
import { readLocalText } from '../files/NativeAssetFiles';
import { readShellText, shellAssetPath } from '../files/NativeShellAssets';
import { postNative } from './http-channel';
import { askServer } from './http-client';
import { reply, type NativeReply } from './reply';

const API_ACTION = /^api\/v3\/[A-Za-z]+$/;

/** The app's one way to HTTP: files from the device, the API from the server, nothing from anywhere else. */
export async function requestJson(url: unknown, options: HttpOptions = {}): Promise<NativeReply> {
  requireValue(typeof url === 'string', 'TIDEWYN_NATIVE_ROUTE_INVALID');
  const method = (options.method ?? 'GET').toUpperCase();
  if (url.startsWith('file:') && method === 'GET') return readReply(() => readLocalText(url), options);
  if (shellAssetPath(url)) return readReply(() => readShellText(url), options);

  const path = belowServer(url) ?? fail('TIDEWYN_NATIVE_ROUTE_INVALID');
  if (method === 'POST' && !BUILD.isWindows) {
    requireValue(API_ACTION.test(path), 'TIDEWYN_NATIVE_ROUTE_INVALID');
    return postNative(`/${path}`, options);
  }
  // An app that holds all its files has only the catalogue to read.
  const isOpen = method === 'POST' || !BUILD.embeddedSubgames || path === 'api/catalog';
  requireValue(isOpen, 'TIDEWYN_NATIVE_ROUTE_INVALID');
  return askServer(url, options);
}

async function readReply(read: () => Promise<string>, { signal }: HttpOptions): Promise<NativeReply> {
  const text = await read();
  requireValue(!signal?.aborted, 'REQUEST_CANCELLED');
  return reply(200, text);
}

/** The runtime's socket. Some runtimes send the whole buffer that a view lies in: it gets a buffer of its own. */
export function nativeSocket(url: string): SocketPort {
  const socket = new WebSocket(url) as SocketPort;
  const send = socket.send.bind(socket);
  return Object.assign(socket, { send: (bytes: Uint8Array<ArrayBuffer>) => send(bytes.slice()) });
}
