/*
 * Tests both ways to HTTP and the socket from the outside, through `requestJson` and
 * `nativeSocket`. POSTs go through a FakeShell that plays the shell's part with files and states,
 * while the catalogue goes through a stubbed `fetch`. The clock is faked, so limits of many
 * seconds pass at once, and each test moves it by hand.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { FakeShell } from '../testing/FakeShell';
import { installNativeHttp } from './http-channel';
import { nativeSocket, requestJson } from './NativeTransport';

const SERVER = 'https://harbour.test';
const HTTP = 'demo.TidewynHttp';

let shell: FakeShell;
beforeEach(() => {
  // `performance` is faked with the timers because the channel measures its deadline by it.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] });
  // A new shell also puts the BUILD defaults back, among them `isWindows: false`, which sends
  // POSTs through the shell.
  shell = new FakeShell();
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/** The shell's side of the exchange: one state for each question, the last one for good. */
function http(states: string[], answer: unknown = { status: 200, body: '{"token":"t"}' }): void {
  // The reply file is there from `start` on, but the channel reads it only once a state says
  // ready. States are used up until one is left, so ['pending'] stays pending forever.
  shell.classes[HTTP] = (method, id = '') => {
    if (method === 'directory') return '/private/http/';
    if (method === 'start') shell.files[`/private/http/${id}.res`] = JSON.stringify(answer);
    return method === 'status' ? (states.length > 1 ? states.shift() : states[0]) : true;
  };
  // The channel keeps the class of the shell it was installed with, so a test that makes another
  // shell has to call this again.
  installNativeHttp(shell);
}

const post = (path: string, options: object = {}) =>
  requestJson(SERVER + path, { method: 'POST', body: '{"account":"ann"}', ...options });
const methods = () => shell.called.map(([, method]) => method);

test('the shell carries a request to the server, and both files are thrown away', async () => {
  http(['pending', 'pending', 'ready'], { status: 401, body: '{"ok":false}' });
  // The header is written in lower case on purpose: `Headers` finds it under any case.
  const asked = post('/api/v3/login', { headers: { authorization: 'Bearer secret' } });
  // The states are asked for at 0, 100 and 200 ms, so 250 ms covers all three.
  await vi.advanceTimersByTimeAsync(250);
  const reply = await asked;
  expect([reply.status, reply.ok, await reply.json()]).toEqual([401, false, { ok: false }]);
  expect(methods()).toEqual(['directory', 'start', 'status', 'status', 'status', 'release']);
  // This shell only records the release and deletes nothing, so the request can still be read
  // here.
  const request = Object.entries(shell.files).find(([name]) => name.endsWith('.req'));
  expect(request?.[0]).toMatch(/^\/private\/http\/[0-9a-f]{32}\.req$/);
  expect(JSON.parse(request![1])).toEqual({
    path: '/api/v3/login',
    body: '{"account":"ann"}',
    authorization: 'Bearer secret',
  });
});

test.each([
  { why: 'the shell says nothing', states: ['pending'], code: 'REQUEST_TIMEOUT' },
  { why: 'there is no network', states: ['pending', 'NETWORK_ERROR'], code: 'NETWORK_ERROR' },
  { why: 'the shell fails', states: ['disk full'], code: 'REQUEST_FAILED' },
  { why: 'the status is none', states: ['ready'], answer: { status: 99, body: '' }, code: 'REQUEST_FAILED' },
  { why: 'the body is no text', states: ['ready'], answer: { status: 200, body: 1 }, code: 'REQUEST_FAILED' },
])('when $why the request fails with $code and leaves nothing behind', async ({ states, answer, code }) => {
  http(states, answer);
  // The expectation is attached before the clock moves; otherwise the rejection would come with
  // nobody handling it.
  const outcome = expect(post('/api/v3/me')).rejects.toThrow(code);
  // Beyond the limit of 15 seconds, which only the shell that stays pending reaches.
  await vi.advanceTimersByTimeAsync(16_000);
  await outcome;
  expect(methods().at(-1)).toBe('release');
});

test('a cancelled request asks no more', async () => {
  http(['pending']);
  const life = new AbortController();
  const outcome = expect(post('/api/v3/me', { signal: life.signal })).rejects.toThrow('REQUEST_CANCELLED');
  // States were asked for at 0 and 100 ms, and the next is due at 200.
  await vi.advanceTimersByTimeAsync(150);
  const asked = methods().filter((method) => method === 'status').length;
  life.abort();
  // Takes the clock to 250 ms, past the end of the pause. The loop wakes, sees the abort and fails
  // before it asks again.
  await vi.advanceTimersByTimeAsync(100);
  await outcome;
  expect(methods().filter((method) => method === 'status')).toHaveLength(asked);
});

// The look-alike begins with the server's very text but has another host. 'log_in' fails because
// an action consists of letters only.
test.each([
  { to: 'another server', url: 'https://elsewhere.test/api/v3/me', method: 'POST' },
  { to: 'a look-alike of the server', url: `${SERVER}.elsewhere.test/api/v3/me`, method: 'POST' },
  { to: 'no action', url: `${SERVER}/api/v3/log_in`, method: 'POST' },
  { to: 'the catalogue, as a change', url: `${SERVER}/api/catalog`, method: 'POST' },
  { to: 'more than the catalogue', url: `${SERVER}/api/version`, method: 'GET', embeddedSubgames: true },
  { to: 'nowhere', url: 7, method: 'GET' },
])('a request to $to is not sent', async ({ url, method, embeddedSubgames = false }) => {
  // Made anew because `embeddedSubgames` is read from BUILD, which the constructor sets.
  shell = new FakeShell({ embeddedSubgames });
  http(['ready']);
  const fetch = vi.fn();
  vi.stubGlobal('fetch', fetch);
  await expect(requestJson(url, { method, body: '{}' })).rejects.toThrow('TIDEWYN_NATIVE_ROUTE_INVALID');
  // Not even the directory is asked for: the address is checked before the channel is touched.
  expect([fetch.mock.calls, methods()]).toEqual([[], []]);
});

// The 404 has a body and so counts as an answer; the 502 is empty and becomes an error.
test.each([
  { when: 'the server answers', answer: async () => new Response('{"a":1}', { status: 404 }), outcome: 404 },
  { when: 'a proxy says nothing', answer: async () => new Response('', { status: 502 }), outcome: 'NETWORK_ERROR' },
  { when: 'there is no network', answer: () => Promise.reject(new TypeError('failed')), outcome: 'NETWORK_ERROR' },
  {
    when: 'nobody answers',
    // Settles only when aborted, as a real `fetch` would, so nothing but the time limit can end
    // it.
    answer: (_: string, { signal }: RequestInit) =>
      new Promise<Response>((__, reject) => signal!.addEventListener('abort', () => reject(new Error('aborted')))),
    outcome: 'REQUEST_TIMEOUT',
  },
])('the catalogue is read by the runtime: when $when, $outcome', async ({ answer, outcome }) => {
  vi.stubGlobal('fetch', answer);
  // Success and failure both become plain values, so that one column of the table can hold a
  // status or a code.
  const asked = requestJson(`${SERVER}/api/catalog`).then(
    ({ status }) => status,
    ({ message }: Error) => message,
  );
  // Exactly the limit, which is enough for its timer to fire.
  await vi.advanceTimersByTimeAsync(15_000);
  expect(await asked).toBe(outcome);
});

test('the socket sends the bytes of a view, not the buffer around them', () => {
  const sent: ArrayBufferView[] = [];
  vi.stubGlobal(
    'WebSocket',
    class {
      send(bytes: ArrayBufferView) {
        sent.push(bytes);
      }
    },
  );
  // A view of two bytes within a buffer of four.
  nativeSocket('wss://harbour.test/ws').send(new Uint8Array([1, 2, 3, 4]).subarray(1, 3));
  // Looks at the buffer behind what was sent. Without the copy it would hold 1, 2, 3, 4.
  expect(new Uint8Array(sent[0]!.buffer)).toEqual(new Uint8Array([2, 3]));
});
