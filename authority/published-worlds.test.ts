import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, expect, test, vi } from 'vitest';
import { adoptCorvoWorld, mirrorCorvoWorld } from '../v2/src/mirror-corvo/world/contract';
import { adoptMarlWorld, marlWorld } from '../v2/src/mirror-marl/world/contract';
import { familyOf } from '../v2/src/primitives/sources';
import { corvoSpecies } from './families/corvo/species';
import { marlSpecies } from './families/marl/species';
import { adoptPublishedWorlds } from './published-worlds';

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
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  // Its ways are none that we know.
  const other = {
    ...own[0]!,
    pathCatalogHash: 'ab'.repeat(32),
    paths: own[0]!.paths.map((way) => ({ ...way, id: way.id + 5000 })),
  };
  const far = { ...expedition, paths: expedition.paths.map((way) => ({ ...way, id: way.id + 300 })) };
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
  for (const [world, species] of [
    [other, marlSpecies(5001)],
    [far, corvoSpecies()],
  ] as const) {
    for (const { paths } of species) {
      expect(paths.length).toBeGreaterThan(0);
      expect(world.paths.map(({ id }) => id)).toEqual(expect.arrayContaining([...paths]));
    }
  }
  expect(marlWorld(5009)).toBe(own[1]);
  expect(error.mock.calls.map(([message]) => message)).toEqual([expect.stringContaining('5009')]);
});
