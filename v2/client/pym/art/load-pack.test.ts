/*
 * Runs loadSourcePack against the packs that TinyPacks installs and checks when a pack is loaded
 * anew, in which order loads end and what a missing file does. The loader keeps its packs and its
 * queue in module state, which outlives a single test.
 */
import { beforeEach, expect, test } from 'vitest';
import { activePack, dragonData, dragonPackId, isDragonFish } from './active-pack';
import { loadSourcePack } from './load-pack';
import { TinyPacks } from './testing/tiny-packs';

let packs: TinyPacks;
/**
 * Goes on counting across the tests: a repeated number would let a test find a pack that an
 * earlier one has loaded.
 */
let versions = 0;

beforeEach(() => {
  packs = new TinyPacks();
  packs.version = ++versions;
  packs.install();
});

test('a pack that has been loaded is only made active again', async () => {
  await loadSourcePack(7003);
  const first = activePack();
  await loadSourcePack(7004);
  expect(dragonData().Pack).toEqual([{ id: 7004 }]);
  await loadSourcePack(7003);
  expect(activePack()).toBe(first);
  packs.version = ++versions;
  await loadSourcePack(7003);
  expect(activePack()).not.toBe(first);
});

test('loads end in the order of their calls, and the last one stays', async () => {
  const ended: number[] = [];
  // The calls don't wait for each other here. Each callback reads the active id before the next
  // load in the queue can change it.
  await Promise.all([7004, 7001, 7003].map((id) => loadSourcePack(id).then(() => ended.push(dragonPackId()))));
  expect(ended).toEqual([7004, 7001, 7003]);
  expect(isDragonFish('dragon7004_301')).toBe(true);
  expect(isDragonFish('fish_1')).toBe(false);
});

test.each([
  { id: 7001, resource: 'FishGun_ske_json', error: '7001_SKELETON_NOT_LOADED FishGun' },
  { id: 7001, resource: 'Battle_WinMedal_FNT_fnt', error: '7001_ART_NOT_FOUND Battle_WinMedal_FNT_fnt' },
  { id: 7003, resource: 'Figure_ske_json', error: 'SOURCE_SKELETON_MISSING Figure' },
  { id: 7003, resource: 'Figure_tex_png', error: 'SOURCE_ART_MISSING' },
])('$id fails without $resource, holds up no other load, and may be tried again', async ({ id, resource, error }) => {
  packs.lose(id, resource);
  const failing = loadSourcePack(id);
  // Called while the first load is still pending, so it queues behind one that is going to fail.
  const next = loadSourcePack(7004);
  await expect(failing).rejects.toThrow(error);
  await next;
  expect(dragonPackId()).toBe(7004);
  packs.missing.clear();
  // A pack enters the loader's map only after its checks, so the failed one is loaded from scratch
  // here.
  await loadSourcePack(id);
  expect(dragonPackId()).toBe(id);
});

test('a picture that is lost when the player comes back keeps him out until it is there', async () => {
  await loadSourcePack(7003);
  await loadSourcePack(7004);
  packs.lose(7003, 'Figure_tex_png');
  await expect(loadSourcePack(7003)).rejects.toThrow('SOURCE_ART_MISSING');
  packs.missing.clear();
  await loadSourcePack(7003);
  expect(dragonPackId()).toBe(7003);
});

test('a font that 7003 lacks is left out', async () => {
  packs.lose(7003, 'Digits_fnt');
  await loadSourcePack(7003);
  expect(activePack().fonts.has('Digits')).toBe(false);
});
