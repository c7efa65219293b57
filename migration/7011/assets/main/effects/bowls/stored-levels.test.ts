/*
 * Checks how bowl levels survive in the browser's storage, with a map in place of `localStorage`
 * and a fixed player, so that both the stored text and the levels read back can be compared.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { DataProxy } from '../../host/DataProxy';
import { StoredLevels } from './stored-levels';

/**
 * The uid is `player01@site`; what follows the @ doesn't get into the key.
 */
const KEY = 'fish_player01_7011_juBaoPen';
const memory = new Map<string, string>();

beforeEach(() => {
  memory.clear();
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => memory.get(key) ?? null,
    setItem: (key: string, value: string) => void memory.set(key, value),
    removeItem: (key: string) => void memory.delete(key),
  });
  vi.spyOn(DataProxy, 'getInstance').mockReturnValue({ uid: 'player01@site', machineType: '7011' } as DataProxy);
});

test('levels are kept for each type of room, under the player’s name without his branch', () => {
  new StoredLevels().set(1, [3, 7]);
  new StoredLevels().set(2, [0, 1]);
  expect(new StoredLevels().get(1)).toEqual([3, 7]);
  expect(JSON.parse(memory.get(KEY)!)).toEqual({
    roomJuBaoPenLevels: { 1: [3, 7], 2: [0, 1] },
    openReady: { 1: { green: true, blue: false }, 2: { green: false, blue: false } },
  });
});

// In the last case the pair is an array, but 9 is above the top and "2" is no number, so each
// falls back to 0.
test.each(['', 'no json', '5', '{"roomJuBaoPenLevels":5}', '{"roomJuBaoPenLevels":{"1":[9,"2"]}}'])(
  'levels that can’t be, as in %o, are none',
  (stored) => {
    memory.set(KEY, stored);
    expect(new StoredLevels().get(1)).toEqual([0, 0]);
  },
);
