/*
 * Opens a room of game 21008 from two changed packages and plays through it with every symbol. The
 * package is read once and changed for each case, then installed before the lobby and the art load
 * from it. The checks go from counts of art, through a figure that moves, to catches, shots and
 * leaving. Warnings and reported errors are collected all along and compared at the very end.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { makeContent } from '../../content/main';
import { loadCorvoRoomArt } from '../../v2/native-client/corvo/art/CorvoRoomArt';
import { prepareNativeCorvoLobby } from '../../v2/native-client/corvo/lobby/NativeCorvoLobby';
import { PlayedRoom } from '../../v2/native-client/corvo/room/testing/openRoom';
import { corvoSymbols } from '../../v2/src/mirror-corvo/source';
import { BOSS_CONTRACT } from '../../v2/src/mirror-corvo/room-state';
import { bare21008, renamed21008 } from './corvo';
import { installPackage } from './install';
import { readPackage, type PackageFiles } from './package-files';

/**
 * Both cases share it, which works because a disguise gives a new map and leaves this one as it
 * was.
 */
let samples: PackageFiles;
beforeAll(async () => {
  await makeContent('corvo/');
  samples = readPackage('dist/assets/games/21008');
}, 600_000);
beforeEach(() => {
  // Just these are faked; setInterval and microtasks, for instance, stay real.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance', 'Date'] });
  vi.stubGlobal('reportError', vi.fn());
  vi.spyOn(console, 'log').mockImplementation(() => {});
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

test.each([
  { what: 'other names', disguise: renamed21008 },
  { what: 'no more than it must have', disguise: bare21008 },
])('a room opens from a package with $what, and all fish are caught', async ({ disguise }) => {
  const missing = vi.spyOn(console, 'warn').mockImplementation(() => {});
  installPackage(disguise(samples));
  await prepareNativeCorvoLobby([]);
  const art = await loadCorvoRoomArt();
  // The third value is 6 only if there is a guide as well, since && gives the length only then.
  expect([art.models.size, art.sounds.size > 60, art.guide && art.bossHit.length]).toEqual([
    corvoSymbols.length,
    true,
    6,
  ]);

  // Counts alone would accept a figure that stands still. Different positions at 0 and 0.5 show
  // that its clip was found and moves it.
  const [body] = art.models.get(1)!.variants.get('idle')!;
  expect([...body!.positions(0.5)]).not.toEqual([...body!.positions(0)]);

  const played = new PlayedRoom();
  played.table.family = { corvoPresentation: { sequence: 1, backgroundId: 1, extraBetEnabled: true } };
  await played.enter(art);
  for (const symbol of corvoSymbols) {
    // Born 6000 before the table's present, so the fish is already on its way along the path when
    // it is caught.
    const fish = played.table.addFish(symbol, { pathId: 9002, bornAt: played.table.at - 6000 });
    await played.pass();
    const isBoss = symbol >= 104 && symbol <= 105;
    const boss = {
      contract: BOSS_CONTRACT,
      symbolId: symbol,
      extraOdds: 0,
      evoOdds: 4,
      captured: true,
      phase: 'evolution',
    };
    // Symbols 104 and 105 carry the boss's record. For 103, isBoss is false, and spreading false
    // adds no field.
    const caught = { fishId: fish.id, symbolId: symbol, captured: true, reward: '800', ...(isBoss && { boss }) };
    played.table.happen('impact', caught as never);
    // Only now, so that the impact names a fish that is still on the table.
    played.table.removeFish(fish);
    await played.pass();
  }
  played.touch('down', 300, 300);
  for (let i = 0; i < 200; i++) await played.pass();
  expect(played.shots.length).toBeGreaterThan(0);
  await played.room.leave();
  expect(played.told.at(-1)).toBe('closed ');
  expect([missing.mock.calls.map(String), vi.mocked(reportError).mock.calls.map(String)]).toEqual([[], []]);
});
