import { runInNewContext } from 'node:vm';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { diagnostics } from '../../client/main/diagnostics';
import { hasEmbeddedGames } from '../files/embedded-games';
import { FakeShell } from '../testing/FakeShell';
import { shellClass, type ShellClass } from './native-shell';

const fail = (): never => {
  throw new Error('deep-blue-7 is no password');
};

beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}));
afterEach(() => {
  vi.restoreAllMocks();
  // The array is shared with the module under test, so it is emptied in place.
  diagnostics.errors.length = 0;
});

// A promise from another context is no instance of this page's Promise; its `then` still marks it
// as a later answer.
test.each<[string, () => ShellClass]>([
  ['is missing', fail],
  ['is null', () => null as unknown as ShellClass],
  ['throws', () => ({ call: fail })],
  ['fails later', () => ({ call: async () => fail() })],
  ['fails later, outside the page', () => ({ call: () => runInNewContext('Promise.reject("deep-blue-7")') })],
])('a class that %s answers nothing, and no word of its own is logged', async (_, createClass) => {
  const own = shellClass({ createClass }, 'demo.TidewynRememberedLogin');
  expect(await own.call('password', 'ann')).toBeUndefined();
  expect(JSON.stringify([diagnostics.errors, vi.mocked(console.error).mock.calls])).not.toContain('deep-blue-7');
});

test.each<[string, () => string | undefined]>([
  ['null', () => null as unknown as undefined],
  ['an empty text', () => ''],
  ['an error', fail],
])('a shell that has %s for a missing list has no games inside', (_, readText) => {
  Object.assign(new FakeShell(), { readText });
  expect(hasEmbeddedGames()).toBe(false);
});
