/*
 * Reads JSON bodies and writes JSON replies, failures included. A body is gathered part by part
 * under a size limit and must be a record. Failures go through the same sender as other replies,
 * after their code has been turned into a status.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { gzipSync } from 'node:zlib';
import { DomainError, isRecord, requireValue, type Fields } from '../../v2/src/primitives';

const MAX_BODY_BYTES = 16 * 1024;

export async function readJson(request: IncomingMessage): Promise<Fields> {
  const parts: Buffer[] = [];
  let size = 0;
  for await (const part of request as AsyncIterable<Buffer>) {
    // Counted before the part is kept, so at most 16 KiB pile up however much is sent.
    size += part.length;
    requireValue(size <= MAX_BODY_BYTES, 'BODY_TOO_LARGE');
    parts.push(part);
  }
  let body: unknown;
  try {
    // An empty body counts as `{}`, so actions without fields can be called without one.
    body = JSON.parse(Buffer.concat(parts).toString('utf8') || '{}');
  } catch {
    body = undefined;
  }
  requireValue(isRecord(body), 'BODY_INVALID');
  return body;
}

export function sendJson(response: ServerResponse, status: number, body: unknown): void {
  let bytes = Buffer.from(JSON.stringify(body));
  if (bytes.length > 1000 && /\bgzip\b/.test(String(response.req.headers['accept-encoding']))) {
    bytes = gzipSync(bytes);
    response.setHeader('Content-Encoding', 'gzip');
  }
  response.writeHead(status, {
    'Content-Type': 'application/json; charset=utf-8',
    Vary: 'Accept-Encoding',
    'Content-Length': bytes.length,
    'Cache-Control': 'no-store',
  });
  response.end(bytes);
}

const STATUS: Record<string, number> = {
  AUTH_REQUIRED: 401,
  LOGIN_FAILED: 401,
  NOT_FOUND: 404,
  METHOD_NOT_ALLOWED: 405,
  BODY_TOO_LARGE: 413,
  LOGIN_TOO_OFTEN: 429,
};

/** A failure with a code is the caller's; any other is ours and stays in our log. */
export function sendFailure(response: ServerResponse, error: unknown): void {
  const code = error instanceof DomainError ? error.code : undefined;
  if (!code) console.error(error);
  // A code that isn't in STATUS, such as BODY_INVALID, goes out as 400.
  sendJson(response, code ? (STATUS[code] ?? 400) : 500, { ok: false, error: code ?? 'INTERNAL_ERROR' });
}
