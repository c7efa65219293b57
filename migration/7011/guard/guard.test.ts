/*
 * Runs the guard scripts as text in a fresh context that holds a small page, and checks what they
 * let through. The page's own fetch and XMLHttpRequest write to one list, so whatever is in it has
 * passed the guard. Tests run code inside the page, and raise its events through the listeners
 * that the guard has added.
 */
import { readFileSync } from 'node:fs';
import { createContext, runInContext } from 'node:vm';
import { expect, test } from 'vitest';

const DISABLED = 'MIRROR7011_ORIGINAL_NETWORK_DISABLED';
const FOLDER = 'https://site.test/games/7011/';

/** Runs the scripts as a page does that has these things. */
function guardedPage(mode: string, things: object = {}) {
  const sent: unknown[][] = [];
  class XMLHttpRequest {
    /**
     * Starts as true, so that a false in the list shows that the guard has changed it.
     */
    withCredentials = true;
    open(...request: unknown[]) {
      sent.push(request);
    }
    send(body: unknown) {
      sent.push([this.withCredentials, body]);
    }
  }
  // Holds one listener for each type, which is as many as the guard adds.
  const listeners = new Map<string, (event: object) => void>();
  const page = createContext({
    URL,
    location: { href: `${FOLDER}${mode}.html?lang=zh` },
    navigator: { sendBeacon: () => true },
    WebSocket: class {},
    fetch: (...request: unknown[]) => sent.push(request),
    XMLHttpRequest,
    addEventListener: (type: string, listener: (event: object) => void) => listeners.set(type, listener),
    ...things,
  });
  const run = (code: string): unknown => runInContext(code, page);
  // The core comes first, because the guard of the mode calls the function that it defines.
  for (const file of ['core', `guard-${mode}`]) run(readFileSync(new URL(`${file}.js`, import.meta.url), 'utf8'));
  return { run, sent, raise: (type: string, event: object) => listeners.get(type)!(event) };
}

test.each(['room', 'selector', 'preview', 'authority'])('the %s page says what it is, for good', (mode) => {
  const { run } = guardedPage(mode);
  // These scripts aren't strict, so writing to a fixed property or a frozen object fails silently.
  // Defining the property anew throws.
  run('MIRROR7011_PACKAGE.mode = "x"; MIRROR7011_PACKAGE = {}');
  const record = { mode, sourceId: 7011, engine: '3.8.2', gameplayEnabled: false };
  expect(run('MIRROR7011_PACKAGE')).toEqual(record);
  expect(() => run('Object.defineProperty(globalThis, "MIRROR7011_PACKAGE", { value: 1 })')).toThrow();
});

test('the ways to a server are closed', () => {
  const { run } = guardedPage('room');
  expect(() => run('new WebSocket("wss://site.test")')).toThrow(DISABLED);
  // The assignment is ignored, so new still meets the disabled one.
  expect(() => run('WebSocket = class {}; new WebSocket("wss://site.test")')).toThrow(DISABLED);
  expect(() => run('Object.defineProperty(globalThis, "WebSocket", { value: class {} })')).toThrow();
  // A beacon is answered with false instead of an error, and what the page never had isn't added.
  expect(run('[navigator.sendBeacon("/x"), typeof EventSource].join()')).toBe('false,undefined');
});

// No address in the last column means a refusal. The ending is checked in the path alone and by
// its case, so "?v=1" does no harm and "?x=.json" doesn't help. Another port is another origin,
// and a user name is refused even on the same one.
test.each([
  ['a.json?v=1#x', 'get', `${FOLDER}a.json?v=1#x`],
  ['../7011/art/b.png', 'GET', `${FOLDER}art/b.png`],
  ['a.json', 'POST', undefined],
  ['a.json', 'HEAD', undefined],
  ['a.JSON', 'GET', undefined],
  ['a.txt?x=.json', 'GET', undefined],
  ['../7012/a.json', 'GET', undefined],
  ['https://site.test:8443/games/7011/a.json', 'GET', undefined],
  ['https://me@site.test/games/7011/a.json', 'GET', undefined],
])('%s is read by %s only from the own folder', (address, method, url) => {
  const { run, sent } = guardedPage('room');
  const ask = () => run(`fetch('${address}', { method: '${method}', credentials: 'include' })`);
  const open = () => run(`{ const x = new XMLHttpRequest(); x.open('${method}', '${address}', true); x.send(null); }`);
  if (!url) {
    for (const way of [ask, open]) expect(way).toThrow(DISABLED);
    // The refusal comes in open, so send isn't reached either.
    expect(sent).toEqual([]);
    return;
  }
  ask();
  open();
  // The method goes on as it was written, "get" included, but the wish for credentials doesn't.
  expect(sent).toEqual([
    [url, { method, credentials: 'omit' }],
    [method, url, true],
    [false, null],
  ]);
});

test('of a request object only the address counts', () => {
  const { run, sent } = guardedPage('room');
  // The guard passes on the address as text, so the POST and its body are lost and the request
  // becomes a plain GET.
  run(`fetch({ url: '${FOLDER}a.json', method: 'POST', body: 'x' })`);
  expect(sent).toEqual([[`${FOLDER}a.json`, { credentials: 'omit' }]]);
  expect(() => run('fetch(5)')).toThrow(DISABLED);
});

test('errors are kept where the page has a record for them', () => {
  const errors: string[] = [];
  const { raise } = guardedPage('selector', { __mirror7011Preview: { errors } });
  raise('error', { message: 'a' });
  raise('unhandledrejection', { reason: new Error('b') });
  raise('unhandledrejection', { reason: undefined });
  expect(errors).toEqual(['a', 'b', 'undefined']);
  // A page without a record must not fail over an error.
  guardedPage('room').raise('error', { message: 'a' });
});
