/*
 * Plays the backpack through from its opening to the use of a thing, with the gateway's answers
 * made up here. The view of the backpack is replaced by a stub that keeps its options, so a test
 * calls onUse itself instead of pressing a picture. The small panel of a bomb is the real one, and
 * is pressed by its coordinates.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { usePackageFiles } from '../../../kit/testing/plain-package';
import type { BackpackOptions } from '../../hud/backpack/backpack';
import { clip } from '../../room/testing/openRoom';
import { playGames } from '../testing/openGames';

/**
 * Hoisted, because the mock's factory runs before the other statements of this module.
 */
const shown = vi.hoisted(() => ({ options: undefined as BackpackOptions | undefined }));
vi.mock('../../hud/backpack/backpack', () => ({
  showVoskBackpack: (_: unknown, options: BackpackOptions) => void (shown.options = options),
}));

beforeEach(() => {
  vi.useFakeTimers({ now: 1_000_000 });
  vi.spyOn(console, 'log').mockImplementation(() => {});
  shown.options = undefined;
});
afterEach(() => vi.useRealTimers());

/**
 * The kind of a thing is read from its display_id: only the first one counts as a bomb and is
 * asked for with bombRange.
 */
const items = [
  { id: 'a', display_id: 'KEEL_Bomb' },
  { id: 'b', display_id: 'KEEL_Laser' },
];
/** A package without pictures. */
const artSource = {
  sourceId: 38001,
  // A picture that can't be read becomes undefined instead of failing the whole backpack.
  optional: (_: string, reading: Promise<unknown>) => reading.catch(() => undefined),
} as never;

/**
 * Without a grant, using a thing opens no game and the backpack stays.
 */
async function openBackpack(grant?: object) {
  usePackageFiles(new Map());
  const games = await playGames(38001, { artSource });
  const { gateway, asked } = games.played;
  // Each answer lists both things, even after one was used, so a bomb taken out appears beside the
  // thing it came from. Only the answer to a use carries the grant.
  gateway.request = async (method, body = {}) => {
    asked.push({ method, body });
    return { items, ...(body.op === 'use' && { grant }) };
  };
  games.battle.features.openInventory!();
  // Opening waits for the list and then for the pictures, so pending promises have to run before
  // the options are there.
  await vi.advanceTimersByTimeAsync(10);
  return games;
}

test('a bomb is taken out of the backpack, and thrown when the player says so', async () => {
  const games = await openBackpack({ grantId: 'grant_1', itemKind: 'Bomb' });
  expect(await shown.options!.onUse('a')).toBeUndefined();
  expect(games.played.last('room.vosk.inventory')).toMatchObject({ op: 'use', itemId: 'a', bombRange: true });
  expect(games.texts).toEqual(expect.arrayContaining(['开始使用炸弹']));
  // The start button of the bomb's panel. The cancel button lies 220 further right, at 1070, just
  // as 430 lies from 210 within the box. The number 2 in the operation below comes from the
  // counter that the use has already moved to 1.
  await games.press(850, 605);
  expect(games.played.last('room.vosk.inventory')).toMatchObject({
    op: 'bomb-start',
    grantId: 'grant_1',
    operationId: 'native_vosk_bomb_start_2',
  });
  expect(games.texts).toEqual([]);
});

test('a bomb that the player doesn’t throw lies in the backpack until it is paid', async () => {
  const games = await openBackpack({ grantId: 'grant_1', itemKind: 'Bomb' });
  await shown.options!.onUse('a');
  await games.press(1070, 605);
  expect(games.texts).toEqual([]);

  games.battle.features.openInventory!();
  await vi.advanceTimersByTimeAsync(10);
  // Bombs not thrown come first, under the id of their grant. Using one asks for nothing and
  // offers it again.
  expect(shown.options!.items.map(({ id }) => id)).toEqual(['grant_1', 'a', 'b']);
  expect(await shown.options!.onUse('grant_1')).toBeUndefined();
  expect(games.texts).toEqual(expect.arrayContaining(['开始使用炸弹']));

  const paid = { sourceId: 38001, phase: 'landed', grantId: 'grant_1', final: true, reason: 'expiry', hits: [] };
  // The receipt removes the grant, closes the offer that is still open for it and tells the player
  // why.
  games.battle.sourceEvent({ kind: 'item-bomb', ...paid } as never);
  expect([games.texts, games.played.told.at(-1)]).toEqual([[], '炸弹未投掷，奖励已自动发放']);
  games.battle.features.openInventory!();
  await vi.advanceTimersByTimeAsync(10);
  expect(shown.options!.items).toEqual(items);
});

test('a bomb out of a backpack hops through the pond', async () => {
  const clips = new Map([['bomb-jump', clip()]]);
  const games = await playGames(38001, { effects: clips });
  const hop = { start: { x: 500, y: 500 }, end: { x: 900, y: 500 } };
  const { battle } = games;
  battle.sourceEvent({
    kind: 'item-bomb',
    sourceId: 38001,
    phase: 'started',
    grantId: 'grant_1',
    presentation: { p: [hop, hop] },
  } as never);
  // By now the bomb is midway between 500 and 900, at 700; a second later it is gone.
  await games.pass(1500);
  expect(battle.layers.fx.child('bomb')).toMatchObject({ x: 700 });
  await games.pass(1000);
  expect(battle.layers.fx.child('bomb')).toBeUndefined();
});

test('a bonus game comes before the backpack', async () => {
  const games = await openBackpack();
  // Nothing was granted, so the new list comes back for the panel to show.
  expect(await shown.options!.onUse('b')).toEqual(items);
  expect(games.played.last('room.vosk.inventory')).not.toHaveProperty('bombRange');
  const panel = () => games.battle.layers.panels.child('backpack');
  expect(panel()).toBeDefined();
  await games.capture(games.played.addFish(27, 900, 600), { sourceFeature: 'Secret' });
  expect(panel()).toBeUndefined();
  const { length } = games.played.asked;
  // During a game, opening returns before it asks for the list, so the number of requests stays
  // the same.
  games.battle.features.openInventory!();
  expect(games.played.asked).toHaveLength(length);
});
