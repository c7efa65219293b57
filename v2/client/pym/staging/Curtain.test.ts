/*
 * Tests the curtain's waiting alone: spies replace the loader, so pictures stay missing until the
 * mock says otherwise.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { assets } from '../../../../engine/index';
import { loadSourcePack } from '../art';
import { TinyPacks } from '../art/testing/tiny-packs';
import { Curtain } from './Curtain';

beforeAll(async () => {
  new TinyPacks().install();
  await loadSourcePack(7003);
});

test('a show waits for its pictures, which are fetched once for it, but not for ever', () => {
  const missing = vi.spyOn(assets, 'awaits').mockReturnValue(true);
  const load = vi.spyOn(assets, 'load').mockResolvedValue([]);
  const curtain = new Curtain();
  const isUp = (now: number, art = 'Figure') => curtain.isUp(art, [art], now);
  // The first show misses no picture and starts at once; the second closes at 0 and opens when
  // 10,000 ms have passed.
  expect([isUp(0, 'Nothing of the pack'), isUp(0), isUp(9999), isUp(10_000)]).toEqual([true, false, false, true]);
  expect(load.mock.calls).toEqual([[[expect.stringContaining('Figure_tex.png')]]]);
  missing.mockReturnValue(false);
  // Only 1 ms after closing, so the missing pictures' arrival opens it.
  expect(isUp(1)).toBe(true);
});
