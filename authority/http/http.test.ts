/*
 * Tests the HTTP side of a running authority against a small site in a temporary folder. One
 * server, started before the first test, answers them all, so accounts made in one test are still
 * there in the next; each test therefore registers names of its own. Files are fetched with raw
 * requests, while player actions go through the `act` helper.
 */
import { mkdir, mkdtemp, writeFile } from 'node:fs/promises';
import { request } from 'node:http';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startAuthority, type Authority } from '../server';
import { act, registration } from '../testing/player';

let authority: Authority;
beforeAll(async () => {
  const folder = await mkdtemp(path.join(tmpdir(), 'site-'));
  const staticFolder = path.join(folder, 'site');
  await mkdir(path.join(staticFolder, 'fishing'), { recursive: true });
  // Lies beside the served folder, so only a path that climbs out could reach it.
  await writeFile(path.join(folder, 'secret.txt'), 'secret');
  await writeFile(path.join(staticFolder, '.env'), 'secret');
  // About 2,500 bytes: over the 1000 from which text is compressed, and repetitive enough to
  // shrink more than tenfold.
  await writeFile(path.join(staticFolder, 'index.html'), `<!doctype html>${'page '.repeat(500)}`);
  await writeFile(path.join(staticFolder, 'fishing/大鱼.png'), 'png');
  // Port 0 lets the system pick a free one; `authority.url` tells which.
  authority = await startAuthority({ port: 0, staticFolder, buildId: 'build-7' });
});
afterAll(() => authority.close());

/** Sends the path as it stands; `fetch` would tidy it up first. */
function get(address: string, headers: Record<string, string> = {}) {
  const { hostname, port } = new URL(authority.url);
  return new Promise<{ status: number; headers: Record<string, unknown>; size: number }>((resolve, reject) => {
    request({ hostname, port, path: address, headers }, (reply) => {
      // Node's `request` doesn't decompress, so this counts the bytes that really travelled.
      let size = 0;
      reply.on('data', (part: Buffer) => (size += part.length));
      reply.on('end', () => resolve({ status: reply.statusCode!, headers: reply.headers, size }));
    })
      .on('error', reject)
      .end();
  });
}

// Rows without a type expect JSON, since refusals are sent as JSON even where a file was asked
// for. `/fishing` is a folder, `%2f` becomes a separator only once decoded, and `/%` can't be
// decoded at all.
test.each([
  { address: '/', status: 200, type: 'text/html; charset=utf-8' },
  { address: '/fishing/%E5%A4%A7%E9%B1%BC.png?v=2', status: 200, type: 'image/png' },
  { address: '/api/version', status: 200, type: 'application/json; charset=utf-8' },
  { address: '/fishing/missing.png', status: 404 },
  { address: '/fishing', status: 404 },
  { address: '/api/unknown', status: 404 },
  { address: '/../secret.txt', status: 404 },
  { address: '/fishing/%2e%2e/%2e%2e/secret.txt', status: 404 },
  { address: '/fishing/..%2f..%2fsecret.txt', status: 404 },
  { address: '/.env', status: 404 },
  { address: '/%00', status: 404 },
  { address: '/%', status: 404 },
])('$address answers $status', async ({ address, status, type = 'application/json; charset=utf-8' }) => {
  const reply = await get(address);
  expect([reply.status, reply.headers['content-type']]).toEqual([status, type]);
});

test('pages travel compressed, and only when they have changed', async () => {
  const plain = await get('/');
  const small = await get('/', { 'Accept-Encoding': 'gzip, br' });
  // The header names gzip first, yet br is chosen: the server's order decides.
  expect(small.headers['content-encoding']).toBe('br');
  expect(small.size).toBeLessThan(plain.size / 10);
  expect(await get('/', { 'If-None-Match': String(plain.headers.etag) })).toMatchObject({ status: 304, size: 0 });
});

test('a registration that is sent twice makes one account', async () => {
  const wanted = registration('double');
  // Both requests carry one operation id and are under way together, so they can overlap while the
  // password is hashed, when neither finds an account yet.
  const [first, second] = await Promise.all([
    act(authority.url, 'register', wanted),
    act(authority.url, 'register', wanted),
  ]);
  expect(first).toEqual(second);
  expect(first).toMatchObject({ account: 'double', nickname: 'double', displayId: expect.stringMatching(/^\d{6}$/) });
  // An operation id stays bound to the details it first came with.
  await expect(act(authority.url, 'register', { ...wanted, nickname: 'other' })).rejects.toThrow('OPERATION_REUSED');
  // A fresh operation id makes this a new registration, which then fails on the name.
  const { operationId } = registration('another');
  await expect(act(authority.url, 'register', { ...wanted, operationId })).rejects.toThrow('REGISTER_ACCOUNT_TAKEN');
});

test('wrong passwords are slowed down, many at once too', async () => {
  await act(authority.url, 'register', registration('guarded'));
  // All six start before any is judged. A brake that counted only after the password check would
  // let them all through.
  const tries = Array.from({ length: 6 }, (_, index) =>
    act(authority.url, 'login', { account: 'guarded', password: `guess ${index}` }).catch(
      (error: Error) => error.message,
    ),
  );
  const codes = await Promise.all(tries);
  expect(codes.filter((code) => code === 'LOGIN_FAILED')).toHaveLength(3);
  expect(codes.filter((code) => code === 'LOGIN_TOO_OFTEN')).toHaveLength(3);
});
