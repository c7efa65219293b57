/*
 * Plays four games of one family from disguised packages, from the lobby through a table with one
 * fish of each kind to leaving the room. The order matters: the package is installed and its world
 * adopted before the lobby and the room are prepared, and the table is entered last. Errors that
 * the client reports are collected all along and must be none at the end.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { makeContent } from '../../content/main';
import { SceneNode } from '../../engine/index';
import { MarlVexaArt } from '../../v2/native-client/marl/art/MarlVexaArt';
import { prepareNativeMarlLobby } from '../../v2/native-client/marl/lobby/NativeMarlLobby';
import { prepareMarlNativeRoom } from '../../v2/native-client/marl/room';
import { enterTable } from '../../v2/native-client/marl/room/testing/openTable';
import { marlFish } from '../../v2/src/mirror-marl/fish';
import { adoptMarlWorld } from '../../v2/src/mirror-marl/world/contract';
import { KEEL_TIERS } from '../../v2/src/primitives/tiers';
import type { HallRoom } from '../../v2/src/records/hall';
import { installPackage } from './install';
import { disguiseMarl } from './marl';
import { readPackage } from './package-files';

// Node has no stage, and writes no letters.
vi.mock('../../engine/stage', async (load) => ({ ...(await load<object>()), stage: () => ({ on: () => () => {} }) }));
// Each advance is 1, so that text can be measured without a real typeface.
vi.mock('../../engine/text/typeface', async (load) => ({
  ...(await load<object>()),
  typeface: () => ({ advance: () => 1 }),
}));

beforeAll(() => makeContent('marl/'), 600_000);
beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  // Restoring mocks doesn't undo stubGlobal, so reportError is put back here.
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

/** Kinds of fish whose clips a game may lack. */
const WITHOUT_CLIPS = [49, 50];

test.each([
  { game: 5001, hasPanel: true },
  // Its panel is missing: the button of automatic fire switches at once.
  { game: 5004, hasPanel: false },
  { game: 5005, hasPanel: false },
  { game: 5009, hasPanel: true },
] as const)('game $game is played whatever its package calls things', async ({ game, hasPanel }) => {
  const report = vi.fn<typeof reportError>();
  vi.stubGlobal('reportError', report);
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const files = disguiseMarl(readPackage(`dist/assets/games/${game}`));
  installPackage(files);
  // Found by its ending, as the folder before it differs from game to game.
  const [, world] = [...files].find(([name]) => name.endsWith('world-contract.json'))!;
  // The authority takes it from the published package.
  adoptMarlWorld(JSON.parse(new TextDecoder().decode(world)));

  const rooms = KEEL_TIERS.map((tierId) => ({
    keel: { sourceId: game, tierId },
    powers: [1000],
  })) as unknown as HallRoom[];
  const hall = (await prepareNativeMarlLobby(game, rooms))(new SceneNode(), () => {});
  // Checks two things at once: there are three slots, and each box is wider than 100.
  expect(hall.slots.map(({ box }) => box.width > 100)).toEqual([true, true, true]);

  await prepareMarlNativeRoom(rooms[0]!);
  const played = await enterTable(game, await MarlVexaArt.open(game));
  const { world: sea, claims } = played.battle.table;
  const fish = marlFish(game).map(({ id }) => ({ id: `fish_${id}`, symbolId: id }));
  for (const { id, symbolId } of fish) played.table.swim(id, symbolId);
  played.pass();
  await played.settle();
  for (let i = 0; i < 20; i++) played.pass();
  // A fish without a place on the screen counts as unseen. Kinds 49 and 50 are then forgiven,
  // though they may well be seen.
  const unseen = fish.filter(({ id }) => !sea.fishScreen(id)).map(({ symbolId }) => symbolId);
  expect(unseen.filter((symbolId) => !WITHOUT_CLIPS.includes(symbolId))).toEqual([]);
  expect(claims.by.panel !== undefined).toBe(hasPanel);

  // The pass between down and up gives the table a turn while the finger is still held.
  played.touch('down', 640, 300);
  played.pass();
  played.touch('up', 640, 300);
  await played.settle();
  expect([played.told, report.mock.calls]).toEqual([[], []]);
  await played.room.leave();
  // The two commands may come in any order and among others.
  expect(played.asked.map(({ command }) => command)).toEqual(expect.arrayContaining(['21/8', '21/12']));
});
