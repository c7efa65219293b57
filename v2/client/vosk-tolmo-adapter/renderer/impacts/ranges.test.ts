/*
 * Checks that fish hit by a range strike stay until the last explosion that holds them is over.
 * The helper opens a room with two known fish and wraps `rangeHit`. The tests then play the game's
 * part by calling `onHitedFish` with the id of a strike, and compare the fish that still swim.
 */
import { expect, test } from 'vitest';
import { openRoom } from '../testing/open-room';
import type { HitRow, LocalFish } from '../TolmoRenderer';

function openStrikes() {
  const room = openRoom(38002);
  const fish = [room.spawn(1), room.spawn(2)] as const;
  room.renderer.fish(fish, []);
  const strike = (id: number, targets: readonly LocalFish[], captured = false) => {
    const hits: HitRow[] = targets.map(({ localId, fish: told }) => {
      const result = captured ? { rate: 2, reward: 2 } : { rate: 0, reward: 0 };
      return { localId, fish: told, verifiedGeneration: true, captured, ...result };
    });
    const hs = hits.map(({ localId, rate }) => ({ id: localId, r: rate }));
    room.renderer.rangeHit({ s: 0, id, wt: 6, w: 0, p: 100, r: 90, x: 900, y: 500, hs }, hits);
  };
  const shown = () => [...room.game.fishManager.swimming.keys()];
  const explosions = () => room.game.told.filter(([name]) => name === '_onSpin2').length;
  return { ...room, spawned: fish, strike, shown, explosions };
}

test('fish wait for the end of every explosion that hits them', () => {
  const { game, renderer, spawned, strike, shown, explosions } = openStrikes();
  const ids = spawned.map(({ localId }) => localId);
  strike(7, spawned);
  strike(8, spawned.slice(0, 1));
  // Strike 7 is still pending, so the repeat is dropped and the count stays at 2.
  strike(7, spawned);
  expect(explosions()).toBe(2);
  renderer.fish([], ids);
  expect(shown()).toEqual(ids);
  game.main.onHitedFish!({ id: 7, s: 0, hs: [] });
  // Strike 8 still holds the first fish, so the end of strike 7 frees only the second.
  expect(shown()).toEqual(ids.slice(0, 1));
  game.main.onHitedFish!({ id: 8, s: 0, hs: [] });
  expect(shown()).toEqual([]);
  const landed = () => game.told.filter(([name]) => name === 'onHitedFish').length;
  // Strike 7 has finished, so a second end of it must not reach the game.
  game.main.onHitedFish!({ id: 7, s: 0, hs: [] });
  expect(landed()).toBe(2);
  // No strike has id 9, so this is an ordinary hit and goes through.
  game.main.onHitedFish!({ id: 9, s: 0, hs: [] });
  expect(landed()).toBe(3);
  expect(game.main).toMatchObject({
    __voskRangeDiagnostics: { started: 2, callbacks: 2, finished: 2, pendingIds: [] },
  });
});

test('an explosion that can’t be shown lets go of its fish', () => {
  const { game, renderer, spawned, strike, shown } = openStrikes();
  // The throw comes after the strike has taken hold of its fish, so the strike has to be finished
  // on the way out.
  game.main._onSpin2 = () => {
    throw new Error('broken');
  };
  expect(() => strike(7, spawned)).toThrow('broken');
  renderer.fish(
    [],
    spawned.map(({ localId }) => localId),
  );
  expect(shown()).toEqual([]);
});
