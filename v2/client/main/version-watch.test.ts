import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { watchVersion } from './version-watch';

let answers: (() => void)[];

beforeEach(() => {
  vi.useFakeTimers();
  answers = [];
  vi.stubGlobal('window', { addEventListener: () => {} });
  vi.stubGlobal('fetch', async () => {
    await new Promise<void>((resolve) => answers.push(resolve));
    return Response.json({ client: { id: 'build' } });
  });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('while one question for the version waits, no other takes a connection from the files', async () => {
  watchVersion();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(answers).toHaveLength(1);
  answers[0]!();
  await vi.advanceTimersByTimeAsync(3000);
  expect(answers).toHaveLength(2);
});
