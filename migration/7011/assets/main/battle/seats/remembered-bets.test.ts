import { beforeEach, expect, test, vi } from 'vitest';
import { DataProxy } from '../../host/DataProxy';
import { LocalStorage } from '../../util/LocalStorage';
import { rememberBets, rememberedBets } from './remembered-bets';

const memory = new Map<string, string>();
const storage = new LocalStorage();

beforeEach(() => {
  memory.clear();
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => memory.get(key) ?? null,
    setItem: (key: string, value: string) => void memory.set(key, value),
    removeItem: (key: string) => void memory.delete(key),
  });
  const player = { uid: 'player01@site', machineType: '7011', storage } as DataProxy;
  vi.spyOn(DataProxy, 'getInstance').mockReturnValue(player);
  storage.setStorageEnable(true);
  // Vitest runs a function returned from beforeEach as cleanup after the test.
  return () => vi.unstubAllGlobals();
});

test('a player finds his bets again, unless the game may remember nothing', () => {
  const chosen = new Map([
    [0, 4],
    [2, 0],
  ]);
  // Stored as [4, null, 0]; reading drops the null, so type 1 stays without a choice while index 0
  // survives.
  rememberBets(2, chosen);
  expect(rememberedBets()).toEqual(chosen);
  storage.setStorageEnable(false);
  expect(rememberedBets()).toEqual(new Map());
  // Written while storage is off, so the earlier choices must come back unchanged below.
  rememberBets(1, new Map([[1, 1]]));
  storage.setStorageEnable(true);
  expect(rememberedBets()).toEqual(chosen);
});

test.each(['5', '{}', '{"roomBetIndexArray":[-1,"2",1.5,null]}'])(
  'bets that can’t be, as in %s, are none',
  (stored) => {
    memory.set('fish_player01_7011_roomBet', stored);
    expect(rememberedBets()).toEqual(new Map());
  },
);
