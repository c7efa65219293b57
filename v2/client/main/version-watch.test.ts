/*
 * Runs the version watch on fake timers with stubbed `window`, `fetch` and `location`. The first
 * test holds back the server's answers to count the questions; the others report a missing file
 * and count the reloads. The page state is shared by all tests, so it is reset after each.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { registry } from '../SubgameAssets';
import { initialState, state } from './state';
import { watchVersion } from './version-watch';

let answers: (() => void)[];

beforeEach(() => {
  vi.useFakeTimers();
  answers = [];
  vi.stubGlobal('window', { addEventListener: () => {} });
  vi.stubGlobal('fetch', async () => {
    // Every question stays open until a test calls its resolver, so the length of `answers` is the
    // number of questions asked. The stub ignores the abort signal.
    await new Promise<void>((resolve) => answers.push(resolve));
    return Response.json({ client: { id: 'build' } });
  });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  Object.assign(state, initialState());
});

test('while one question for the version waits, no other takes a connection from the files', async () => {
  watchVersion();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(answers).toHaveLength(1);
  answers[0]!();
  // After the answer comes one pause of 2000 ms, then the second question, which stays open again.
  await vi.advanceTimersByTimeAsync(3000);
  expect(answers).toHaveLength(2);
});

test.each([
  { why: 'the site has still the same build', id: 'build', reloads: 0 },
  { why: 'another build has taken its place', id: 'next', reloads: 1 },
  { why: 'another has, and he plays', id: 'next', route: { roomId: 'r', sessionId: 's', epoch: 1 }, reloads: 0 },
])('a file is missing: $why', async ({ id, route, reloads }) => {
  const reload = vi.fn();
  vi.stubGlobal('location', { reload });
  vi.stubGlobal('window', { addEventListener: () => {}, __TIDEWYN_BUILD__: { id: 'build' } });
  // The poll's own question never gets an answer here, so a reload can only come from the missing
  // file.
  vi.stubGlobal('fetch', async (address: string) =>
    address === '/build.json' ? Response.json({ id }) : new Promise(() => {}),
  );
  Object.assign(state, { screen: route ? 'battle' : 'hall', route });
  watchVersion();
  registry.onMissing();
  await vi.advanceTimersByTimeAsync(0);
  expect(reload).toHaveBeenCalledTimes(reloads);
});
