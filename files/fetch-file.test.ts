/*
 * Checks how `fetchFile` and `fetchJson` ask again, give up, report progress and share a slow
 * line. A stubbed `fetch` takes its replies from `answers` and notes the options of each request
 * in `asked`, whose length is the number of tries. The clock is a fake one, so pauses and silent
 * seconds pass only when a test moves it on.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { fetchFile, fetchJson } from './fetch-file';
import { hear } from './silence';

const ADDRESS = '/a.json';
const WHOLE = '{"fish":"carp"}';

/** What the server and the line do with each request. */
let answers: (() => Response | Promise<Response>)[];
let asked: RequestInit[];

const whole = () => new Response(WHOLE);
const broken = () =>
  new Response(
    new ReadableStream<Uint8Array>({
      // The first seven characters, `{"fish"`, are read before the next pull breaks the stream, so
      // some bytes have already been counted when the error comes.
      start: (body) => body.enqueue(new TextEncoder().encode(WHOLE.slice(0, 7))),
      pull: (body) => body.error(new TypeError('network error')),
    }),
  );
const silent = () =>
  new Promise<Response>((_, reject) => {
    // The stub notes the options before it calls the answer, so the last entry belongs to this
    // very request. Without an abort the promise would never settle.
    const { signal } = asked.at(-1)!;
    signal!.addEventListener('abort', () => reject(signal!.reason as Error));
  });
const status = (code: number) => () => new Response(null, { status: code });

beforeEach(() => {
  vi.useFakeTimers();
  asked = [];
  vi.stubGlobal('fetch', async (_: string, options: RequestInit) => {
    asked.push(options);
    // The last answer is never taken away: `[broken]` serves all six tries.
    return (answers.length > 1 ? answers.shift()! : answers[0]!)();
  });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

async function ask<Type>(request: () => Promise<Type>): Promise<Type | string> {
  // The catch has to be in place before the clock moves, or a rejection on the way would count as
  // unhandled.
  const asking = request().catch((error: Error & { code?: string }) => error.code ?? error.name);
  // Far more than the five pauses need, which add up to 15.3 seconds.
  await vi.advanceTimersByTimeAsync(120_000);
  return asking;
}

test.each([
  { why: 'breaks off', answers: [broken, broken, whole] },
  { why: 'falls silent', answers: [silent, whole] },
  { why: 'meets a busy server', answers: [status(503), whole] },
  { why: 'comes with half its content', answers: [() => new Response(WHOLE.slice(0, 7)), whole] },
])('a file that $why is asked for again', async (each) => {
  answers = each.answers;
  expect(await ask(() => fetchJson(ADDRESS))).toEqual({ fish: 'carp' });
});

// Six tries are the first one and one after each of the five pauses. After a 404 the `whole` that
// stands ready must stay unused.
test.each([
  { why: 'that there is none is told at once', answers: [status(404), whole], code: 'FILE_REFUSED', tries: 1 },
  { why: 'a line that stays away ends the tries', answers: [broken], code: 'FILE_LOST', tries: 6 },
  { why: 'so does a file that stays broken', answers: [() => new Response('{')], code: 'FILE_BROKEN', tries: 6 },
])('$why', async ({ code, tries, ...each }) => {
  answers = each.answers;
  expect(await ask(() => fetchJson(ADDRESS))).toBe(code);
  expect(asked).toHaveLength(tries);
});

test('progress takes back what broke off, and a player who gives up waits for nothing', async () => {
  answers = [broken, whole];
  let bytes = 0;
  // The count goes up by 7, back by 7 when the stream breaks, then up by 15, which is the whole
  // length.
  await ask(() => fetchFile(ADDRESS, { onBytes: (count) => void (bytes += count) }));
  expect(bytes).toBe(WHOLE.length);

  answers = [silent];
  const life = new AbortController();
  const given = fetchFile(ADDRESS, { signal: life.signal }).catch(() => 'over');
  life.abort();
  expect(await given).toBe('over');
});

test('a file that hangs is given up though the socket speaks, and one that waits its turn on a slow line isn’t', async () => {
  answers = [silent, whole];
  const speaks = setInterval(hear, 100);
  const hung = fetchFile(ADDRESS);
  // Ten silent seconds end the first request and a pause of 300 ms follows, so the second is sent
  // at about 10.3 seconds, although `hear` was called all the while.
  await vi.advanceTimersByTimeAsync(12_000);
  clearInterval(speaks);
  expect(asked).toHaveLength(2);
  await hung;

  asked = [];
  // Another script of the page reads the file whose turn it is.
  vi.resetModules();
  // A fresh copy of the module shares no variables with the first one, only the count of pieces at
  // the window.
  const other = await import('./fetch-file');
  const trickling = () => new Response(new ReadableStream({ start: trickle }));
  const trickle = async (body: ReadableStreamDefaultController<Uint8Array>) => {
    // Twelve bytes, one every five seconds, so the silence never reaches ten.
    for (let second = 0; second < 60; second += 5) {
      await new Promise((resolve) => setTimeout(resolve, 5000));
      body.enqueue(new Uint8Array(1));
    }
    body.close();
  };
  // Fifty seconds without a byte of its own would end this request, were it not for the other
  // file's pieces.
  const late = () => new Promise<Response>((resolve) => setTimeout(() => resolve(whole()), 50_000));
  answers = [trickling, late];
  // This one has to be called first, since the answers are given out in the order of the requests.
  const first = other.fetchFile('/b.json');
  expect(await ask(() => fetchFile(ADDRESS))).toHaveLength(WHOLE.length);
  await first;
  expect(asked).toHaveLength(2);
});

test('a file that is fetched ahead keeps nobody waiting', () => {
  answers = [silent];
  const awaited = () => (globalThis as unknown as Window).tidewynWaiting?.awaited ?? 0;
  const before = awaited();
  const life = new AbortController();
  for (const priority of ['low', 'auto'] as const) {
    fetchFile(ADDRESS, { priority, signal: life.signal }).catch(() => {});
  }
  // Both requests hang, but only the `auto` one passes through `awaitServer`.
  expect(awaited() - before).toBe(1);
  life.abort();
});
