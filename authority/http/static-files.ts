/*
 * Serves files from disk with caching and compression. `serve` turns the address into a path under
 * the root, makes sure a file is there, sets the headers and answers in one of three ways: 304
 * when the client has the current version, compressed where the type allows and the client accepts
 * it, or streamed as it is. Refusals of a method or path are thrown before the first header is
 * set, so the caller can still send a different reply.
 */
import { createReadStream, type Stats } from 'node:fs';
import { readFile, stat } from 'node:fs/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import path from 'node:path';
import { pipeline } from 'node:stream/promises';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import { fail } from '../../v2/src/primitives';
import { RecentMap } from '../../v2/src/projection/recent';

/**
 * Being listed here also decides delivery: these types go through `sendShrunk` when they are
 * larger than 1000 bytes.
 */
const TEXT: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.mjs': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.map': 'application/json; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.xml': 'text/xml; charset=utf-8',
  '.txt': 'text/plain; charset=utf-8',
  '.fnt': 'text/plain; charset=utf-8',
  '.wasm': 'application/wasm',
  // Clips and meshes of game packages shrink as well as text does.
  '.cconb': 'application/octet-stream',
  '.bin': 'application/octet-stream',
};

const BINARY: Record<string, string> = {
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.jpeg': 'image/jpeg',
  '.webp': 'image/webp',
  '.gif': 'image/gif',
  '.ico': 'image/x-icon',
  '.mp3': 'audio/mpeg',
  '.wav': 'audio/wav',
  '.ogg': 'audio/ogg',
  '.m4a': 'audio/mp4',
  '.woff': 'font/woff',
  '.woff2': 'font/woff2',
  '.ttf': 'font/ttf',
};

/** Meshes and motions in game packages: numbers, of which a quarter is left. */
const NUMBERS: readonly string[] = ['.bin', '.cconb'];

/** Addresses that carry a digest of their content never change: game releases, loading art, bundled scripts. */
const LASTING = /^\/(?:__games\/\d+\/[a-f0-9]{64}\/|entry-loading\/[a-f0-9]{64}\.|(?:app\/)?assets\/.+-[\w-]{8}\.\w+$)/;

/**
 * Brotli runs at quality 5 because a request waits for the result; Node's default of 11 is far
 * slower.
 */
const shrink = {
  br: (bytes: Buffer) =>
    promisify(brotliCompress)(bytes, { params: { [constants.BROTLI_PARAM_QUALITY]: 5 } } as never) as Promise<Buffer>,
  gzip: promisify<Buffer, Buffer>(gzip),
};

/** Serves the files of one folder. What isn't there is a 404, never another page. */
export class StaticFiles {
  /**
   * Holds promises, not bytes, so requests that arrive during a compression share it instead of
   * starting their own.
   */
  private readonly shrunk = new RecentMap<string, Promise<Buffer>>(500);

  constructor(private readonly root: string) {}

  async serve(request: IncomingMessage, response: ServerResponse, pathname: string): Promise<void> {
    if (request.method !== 'GET' && request.method !== 'HEAD') fail('METHOD_NOT_ALLOWED');
    const file = this.fileOf(pathname);
    const info = await stat(file).catch(() => undefined);
    // A folder isn't a file, so `/fishing` ends here, while `/fishing/` looks for its index.html.
    if (!info?.isFile()) return fail('NOT_FOUND');

    const extension = path.extname(file).toLowerCase();
    // Size and modification time stand in for a digest, so the file needn't be read. A size of
    // 2515 begins the tag with "1xv".
    const tag = `"${info.size.toString(36)}-${info.mtimeMs.toString(36)}"`;
    response.setHeader('Content-Type', TEXT[extension] ?? BINARY[extension] ?? 'application/octet-stream');
    response.setHeader('X-Content-Type-Options', 'nosniff');
    // `no-cache` allows a copy but has the client ask again with its tag each time. Only addresses
    // that match LASTING are kept for a year unasked.
    response.setHeader('Cache-Control', LASTING.test(pathname) ? 'public, max-age=31536000, immutable' : 'no-cache');
    response.setHeader('ETag', tag);
    if (request.headers['if-none-match'] === tag) {
      response.writeHead(304).end();
    } else if ((extension in TEXT || NUMBERS.includes(extension)) && info.size > 1000) {
      await this.sendShrunk(request, response, file, tag);
    } else {
      await sendWhole(request, response, file, info);
    }
  }

  private fileOf(pathname: string): string {
    let name = '';
    try {
      // Decoding comes before the split, so `..%2f` falls into parts as `../` does and meets the
      // check below.
      name = decodeURIComponent(pathname);
    } catch {
      fail('NOT_FOUND');
    }
    const parts = name.slice(1).split('/');
    // No part may lead elsewhere: up, to a hidden file, or through another system's separators.
    if (parts.some((part) => part.startsWith('.') || /[\\:\0]/.test(part))) fail('NOT_FOUND');
    // For `/` the only part is empty, which `path.join` skips, leaving index.html in the root.
    return path.join(this.root, ...parts, name.endsWith('/') ? 'index.html' : '');
  }

  private async sendShrunk(request: IncomingMessage, response: ServerResponse, file: string, tag: string) {
    const accepted = String(request.headers['accept-encoding'] ?? '');
    const encoding = (['br', 'gzip'] as const).find((name) => accepted.includes(name));
    // Set on the uncompressed reply too, so that a shared cache keeps the variants apart.
    response.setHeader('Vary', 'Accept-Encoding');
    let bytes: Buffer;
    if (encoding) {
      // The tag is part of the key, so a changed file is compressed anew.
      const key = `${encoding} ${tag} ${file}`;
      const known = this.shrunk.get(key) ?? readFile(file).then(shrink[encoding]);
      this.shrunk.set(key, known);
      // A failure mustn't stay in the map, or later requests for this file would be handed the
      // same rejected promise.
      known.catch(() => this.shrunk.delete(key));
      bytes = await known;
      response.setHeader('Content-Encoding', encoding);
    } else {
      bytes = await readFile(file);
    }
    response.setHeader('Content-Length', bytes.length);
    // HEAD gets the headers of a GET, the compressed length included, but no body.
    response.end(request.method === 'HEAD' ? undefined : bytes);
  }
}

async function sendWhole(request: IncomingMessage, response: ServerResponse, file: string, info: Stats) {
  response.setHeader('Content-Length', info.size);
  if (request.method === 'HEAD') response.end();
  else await pipeline(createReadStream(file), response);
}
