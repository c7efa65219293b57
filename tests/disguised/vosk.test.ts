/*
 * Opens four games from changed packages and checks that nothing is lost. One test compares the
 * art from a renamed package with that from the usual one by size; the other plays a short round
 * from a reduced package and looks for gaps, warnings and unexpected requests. Each installs its
 * package before opening the art, and fake timers are set up and taken down around every test.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { makeContent } from '../../content/main';
import { fallbackFont } from '../../engine/index';
import { hallRooms } from '../../v2/client/keel/KeelCatalog';
import { catalogue } from '../../v2/client/keel/testing/catalogue';
import { VoskRoomArt } from '../../v2/native-client/vosk/art/room/VoskRoomArt';
import { prepareNativeVoskLobby } from '../../v2/native-client/vosk/lobby';
import { enterRoom } from '../../v2/native-client/vosk/room/testing/openRoom';
import { VOSK_PRODUCTS, type VoskSourceId } from '../../v2/src/vosk/products';
import { readPackage } from './package-files';
import { installPackage } from './install';
import { bareVosk, renamedVosk } from './vosk';

// Node writes no letters.
vi.mock('../../engine/text/typeface', async (load) => ({
  ...(await load<object>()),
  typeface: () => ({ advance: () => 1 }),
}));

beforeAll(() => makeContent('hosted/games'), 600_000);
beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(fallbackFont, 'source').mockReturnValue('machine');
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const GAMES: readonly VoskSourceId[] = [14003, 38001, 38002, 38003];
const packageOf = (game: VoskSourceId) => readPackage(`dist/assets/games/${game}`);

/** How much hangs on something. */
function extent(value: unknown, seen = new Set<unknown>()): number {
  // Counts undefined as 0 and any other plain value as 1, so changed names don't alter the sum. An
  // object counts 1 plus its parts: { a: 1, b: [2, undefined] } gives 4. Something already seen
  // counts 1, which also ends cycles.
  if (typeof value !== 'object' || value === null || seen.has(value)) return value === undefined ? 0 : 1;
  seen.add(value);
  const parts = value instanceof Map ? [...value.values()] : Object.values(value);
  return parts.reduce<number>((sum, part) => sum + extent(part, seen), 1);
}
/** The bomb moves only where a package says how. */
const extents = ({ artSource: _, pelkoBomb, ...art }: VoskRoomArt) => [
  ...Object.entries(art).map(([field, value]) => [field, extent(value)]),
  pelkoBomb?.parts.length,
];

test.each(GAMES)('game %i finds all its art whatever its package calls things', async (game) => {
  const files = packageOf(game);
  installPackage(files);
  const usual = await VoskRoomArt.open(game);
  installPackage(renamedVosk(files));
  const found = await VoskRoomArt.open(game);
  // Makes sure that the second opening gave art of its own; the same object twice would make the
  // comparison below meaningless.
  expect(found).not.toBe(usual);
  expect(extents(found)).toEqual(extents(usual));
});

test.each(GAMES)('game %i is played from a package with no more than it must have', async (game) => {
  // Silences the warnings but keeps their calls, which must be empty at the end.
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  installPackage(bareVosk(packageOf(game)));
  await prepareNativeVoskLobby(game, hallRooms(catalogue(VOSK_PRODUCTS[game])));

  const art = await VoskRoomArt.open(game);
  const played = await enterRoom(game, art);
  // Puts symbols 1 to 22 side by side, from x = 360 to x = 1620.
  for (let symbol = 1; symbol <= 22; symbol++) played.addFish(symbol, 300 + symbol * 60, 500);
  for (let i = 0; i < 40; i++) played.pass();
  played.touch('down', 900, 500);
  played.pass();
  played.touch('up', 900, 500);
  // Lets pending work finish before leaving, as the requests are expected in the order enter,
  // fire, leave.
  await played.settle();
  await played.room.leave();
  expect([art.gaps, played.told, warn.mock.calls]).toEqual([[], ['正在结算…', 'closed '], []]);
  // One press held over a single pass must lead to exactly one shot.
  expect(played.asked.map(({ method }) => method)).toEqual(['room.enter', 'room.fire', 'room.leave']);
});
