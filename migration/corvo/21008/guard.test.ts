/*
 * Runs the text of guard.js in a VM context of its own and checks which requests get through. The
 * context holds simple replacements for the page's objects, which record in `sent` whatever
 * reaches them. Each case builds a new page, so no records carry over from one to the next.
 */
import { readFileSync } from 'node:fs';
import { createContext, runInContext } from 'node:vm';
import { expect, test } from 'vitest';

const DISABLED = 'MIRROR_CORVO_ORIGINAL_NETWORK_DISABLED';
const PACKAGE = 'https://site.test/games/migration/corvo/';

function guardedPage() {
  const sent: unknown[][] = [];
  class XMLHttpRequest {
    /**
     * Starts as true, so that the false recorded by `send` can only come from the guard.
     */
    withCredentials = true;
    open(...request: unknown[]) {
      sent.push(request);
    }
    send() {
      sent.push([this.withCredentials]);
    }
  }
  // A new context has no `URL` of its own, so it is handed in. `fetch` and `XMLHttpRequest` must
  // be there before the script runs, because it wraps what it finds.
  const page = createContext({
    URL,
    location: { href: `${PACKAGE}21008/index.html` },
    navigator: { sendBeacon: () => true },
    fetch: (...request: unknown[]) => sent.push(request),
    XMLHttpRequest,
  });
  const run = (code: string): unknown => runInContext(code, page);
  run(readFileSync(new URL('guard.js', import.meta.url), 'utf8'));
  return { run, sent };
}

test('the ways to a server are closed, for good', () => {
  const { run } = guardedPage();
  for (const name of ['WebSocket', 'EventSource', 'RTCPeerConnection', 'webkitRTCPeerConnection']) {
    expect(() => run(`new ${name}("wss://site.test")`)).toThrow(DISABLED);
    expect(() => run(`${name}("wss://site.test")`)).toThrow(DISABLED);
    expect(() => run(`Object.defineProperty(globalThis, "${name}", { value: 1 })`)).toThrow();
  }
  // `open` gives null, which `join` writes as nothing, hence the bare comma at the end.
  expect(run('[navigator.sendBeacon("/x"), open("/x")].join()')).toBe('false,');
});

test.each([
  ['a file beside the page', 'world-contract.json', 'get', `${PACKAGE}21008/world-contract.json`],
  ['a file of a folder beside it', '../art/b.png?v=1', 'GET', `${PACKAGE}art/b.png?v=1`],
  ['what is sent', 'world-contract.json', 'POST', undefined],
  ['a file above the package', '../../b.png', 'GET', undefined],
  ['another ending', 'page.html', 'GET', undefined],
  ['an ending in capitals', 'b.PNG', 'GET', undefined],
  ['an address with a name and a password', 'https://a:b@site.test/games/migration/corvo/b.png', 'GET', undefined],
  ['another site', 'https://other.test/games/migration/corvo/b.png', 'GET', undefined],
])('requests: %s', (_, address, method, allowed) => {
  const { run, sent } = guardedPage();
  // Credentials are asked for on purpose, to see that the guard replaces them with "omit".
  const ways = [
    `fetch("${address}", { method: "${method}", credentials: "include" })`,
    `const request = new XMLHttpRequest(); request.open("${method}", "${address}"); request.send()`,
  ];
  if (!allowed) {
    // The request is refused in `open`, so `send` is never reached and nothing is recorded.
    for (const way of ways) expect(() => run(way)).toThrow(DISABLED);
    return expect(sent).toEqual([]);
  }
  for (const way of ways) run(way);
  // In order: the call of `fetch`, then `open`, then the flag seen by `send`. A method written as
  // "get" passes and stays in small letters, as the guard changes case only to compare.
  expect(sent).toEqual([[allowed, { method, credentials: 'omit' }], [method, allowed], [false]]);
});
