/*
 * Checks that pageShell loads the packed texts for a desktop build or an address with `packed`,
 * and that an app without them finds no list of games.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { BUILD } from '../../build';
import { pageShell } from './index';

const INDEX = 'tidewyn-games/index.json';

afterEach(() => {
  // BUILD is no stubbed global, so it is set back by hand.
  BUILD.isWindows = false;
  vi.unstubAllGlobals();
});

test.each([
  { app: 'on a phone', isWindows: false, search: '', inside: undefined },
  { app: 'that is shown as a packed one', isWindows: false, search: '?packed', inside: '{}' },
  { app: 'for the desktop, which can install nothing', isWindows: true, search: '', inside: '{}' },
])('an app $app has its games inside: $inside', async ({ isWindows, search, inside }) => {
  BUILD.isWindows = isWindows;
  vi.stubGlobal('location', { search });
  // The stub answers any address alike: `undefined` can only come from not asking.
  vi.stubGlobal('fetch', async () => new Response(JSON.stringify({ [INDEX]: '{}' })));
  expect((await pageShell()).readText(INDEX)).toBe(inside);
});
