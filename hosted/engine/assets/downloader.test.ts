/*
 * Checks the order of the queue with a handler that only stores each `done`, so the test decides
 * when a file ends, while fake timers move the 16 ms frames.
 */
import { expect, test, vi } from 'vitest';
import { Downloader, type Loaded } from './downloader';

test('files wait for their turn, and a failure holds up none', async () => {
  vi.useFakeTimers();
  const open = new Map<string, Loaded<unknown>>();
  const downloader = new Downloader();
  downloader.register('.json', (url, _options, done) => void open.set(url, done));
  const limits = { maxConcurrency: 3, maxRequestsPerFrame: 2, priority: 0 };
  const results = ['a', 'b', 'c', 'd'].map((name) => downloader.download(`${name}.json`, limits));
  const urgent = downloader.download('urgent.json', { ...limits, priority: 1 });
  const begun = async (ms = 0) => {
    await vi.advanceTimersByTimeAsync(ms);
    return [...open.keys()].join(' ');
  };
  expect(await begun()).toBe('a.json b.json');
  // A new frame allows two more, but with two running only one of three places is free, and the
  // higher priority takes it before c.
  expect(await begun(20)).toBe('a.json b.json urgent.json');
  // Attached before the failure, though awaited at the end, so that the rejection always has a
  // handler.
  const failed = expect(results[0]).rejects.toThrow('no line');
  open.get('a.json')!(new Error('no line'), null);
  expect(await begun(20)).toBe('a.json b.json urgent.json c.json');
  for (const name of ['b', 'urgent', 'c']) open.get(`${name}.json`)!(null, name);
  await begun(20);
  open.get('d.json')!(null, 'd');
  expect(await Promise.all([...results.slice(1), urgent])).toEqual(['b', 'c', 'd', 'urgent']);
  await failed;
  vi.useRealTimers();
});
