/*
 * Checks that worlds from published packages replace the built-in ones and that rooms opened
 * afterwards use their paths. The test writes a site with three games to a temporary folder,
 * adopts it and opens rooms from a fresh game list. Adopted worlds are shared state, so the
 * built-in ones are remembered at the start and put back at the end.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, expect, test, vi } from 'vitest';
import { adoptCorvoWorld, mirrorCorvoWorld } from '../v2/src/mirror-corvo/world/contract';
import { adoptMarlWorld, marlWorld } from '../v2/src/mirror-marl/world/contract';
import { familyOf } from '../v2/src/primitives/sources';
import type { CorvoFish } from './families/corvo/course';
import { allGames } from './games';
import { adoptPublishedWorlds } from './published-worlds';
import { seededRandom } from './random';
import { openRoom } from './rooms/open-room';

/**
 * Taken before anything is adopted, since `marlWorld` later answers with the adopted world.
 */
const own = [marlWorld(5001), marlWorld(5009)];
const expedition = mirrorCorvoWorld();
const site = mkdtempSync(path.join(tmpdir(), 'site-'));
afterEach(() => {
  own.forEach(adoptMarlWorld);
  adoptCorvoWorld(expedition);
  rmSync(site, { recursive: true });
  vi.restoreAllMocks();
});

test('rooms go by the sea of the published package, and by ours where its own can’t be used', () => {
  // Keeps the output quiet and records the calls for the last check.
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  // Its ways are none that we know.
  const other = {
    ...own[0]!,
    pathCatalogHash: 'ab'.repeat(32),
    paths: own[0]!.paths.map((way) => ({ ...way, id: way.id + 5000 })),
  };
  // They take twice the time of ours, and fish can't lie on the first one.
  const slower = <Point extends { elapsed: number }>(point: Point) => ({ ...point, elapsed: point.elapsed * 2 });
  const ways = expedition.paths.map((way) => ({ ...way, id: way.id + 300, points: way.points.map(slower) }));
  // The first path loses its axes, which is why the ids expected of the pond start with the
  // second.
  const far = { ...expedition, paths: [{ ...ways[0]!, axes: undefined }, ...ways.slice(1)] };
  // Game 5009 has no paths and must be refused. It comes between the others, so 21008 also shows
  // that one failure doesn't stop the rest.
  const worlds = { 5001: other, 5009: { ...own[1]!, paths: [] }, 21008: far };
  for (const [game, world] of Object.entries(worlds)) {
    const folder = path.join(site, `games/${game}/migration/${familyOf(Number(game))}/${game}`);
    mkdirSync(folder, { recursive: true });
    writeFileSync(path.join(folder, 'world-contract.json'), JSON.stringify(world));
  }
  const games = Object.keys(worlds).map((game) => ({ sourceId: Number(game), baseUrl: `games/${game}/` }));
  writeFileSync(path.join(site, 'subgames.json'), JSON.stringify({ games }));

  adoptPublishedWorlds(site);
  expect(marlWorld(5001)).toEqual(other);
  // `allGames` has to run after the adoption, because the rules are built from the world in force
  // at that moment.
  const open = (sourceId: number) => {
    const { rules, published } = allGames().find((game) => game.published.sourceId === sourceId)!;
    return openRoom({ id: 'room', rules, tier: published.tiers[0]!, random: seededRandom(1) }, 1_000_000);
  };
  const [sea, pond] = [open(5001), open(21008)];
  for (const [{ rules }, ids] of [
    [sea, other.paths.map(({ id }) => id)],
    [pond, ways.slice(1).map(({ id }) => id)],
  ] as const) {
    for (const { paths } of rules.species) {
      expect(paths.length).toBeGreaterThan(0);
      // Each path of a species must be among the package's ids, but not every id has to be used.
      expect(ids).toEqual(expect.arrayContaining([...paths]));
    }
  }
  expect(pond.fish.size).toBeGreaterThan(0);
  for (const { pathId, motion, travelMs } of pond.fish.values() as Iterable<CorvoFish>) {
    // The last point's `elapsed` is the length of the whole path in time. A path of 20 at speed 2
    // must take 10,000 ms, as 10 × 2 = 20.
    const { elapsed } = ways.find(({ id }) => id === pathId)!.points.at(-1)!;
    expect((travelMs / 1000) * motion.speed).toBeCloseTo(elapsed);
  }
  // `toBe` asks for the very same object: the refused world has replaced nothing.
  expect(marlWorld(5009)).toBe(own[1]);
  expect(error.mock.calls.map(([message]) => message)).toEqual([expect.stringContaining('5009')]);
});
