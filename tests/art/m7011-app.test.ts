/*
 * Builds the content of game 7011, installs it, and loads it through the same preparation that the
 * app uses for a room and for the game's lobby. The first test looks for gaps in the art, the
 * second for the places of the open rooms. Both need the hook below, which may take minutes.
 */
import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { makeContent } from '../../content/main';
import { SceneNode } from '../../engine/index';
import { prepareM7011Art, type EmbeddedSet } from '../../v2/native-client/m7011/art';
import { prepareNative7011Lobby } from '../../v2/native-client/m7011/lobby';
import { MIRROR7011_SYMBOLS } from '../../v2/src/mirror7011/art';
import type { M7011Model } from '../../v2/src/packages/model';
import { KEEL_TIERS } from '../../v2/src/primitives/tiers';
import type { HallRoom } from '../../v2/src/records/hall';
import { installGame } from '../installed-game';

beforeAll(async () => {
  await makeContent('m7011/');
  installGame(7011);
}, 600_000);
afterEach(() => vi.restoreAllMocks());

test('a room finds all of its art, and does without none of it', async () => {
  // Set before anything loads, because missing art is noticed here by its warnings. The calls
  // become strings so that a failure names what was missing.
  const missing = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const art = await prepareM7011Art();
  expect(missing.mock.calls.map(String)).toEqual([]);
  expect([art.symbols.size, art.features.size, art.tableBonus.medals.size]).toEqual([MIRROR7011_SYMBOLS.length, 10, 2]);
  // A panel that can't write its amount would keep the player in it.
  const unwritten = Array.from(art.fonts, ([name, { glyphs }]) => [
    name,
    [...'0123456789.,X'].filter((letter) => !glyphs.has(letter)),
  ]);
  // A font without 7 and X would be left here as its name with those two characters, so a failure
  // says what to add.
  expect(unwritten.filter(([, letters]) => letters!.length)).toEqual([]);
  const { features } = art;
  const played: [EmbeddedSet, M7011Model | undefined][] = [
    [art.symbol101Embedded, art.symbol101Hit],
    [art.firecrackerEmbedded, features.get('Jump')],
    [art.hammerEmbedded, features.get('Hammer_Fire')],
  ];
  // Compares what a clip switches on with what is embedded for it, by the last part of the path:
  // `a/b/glow` counts as `glow`. Sets fail on a surplus on either side but ignore order and
  // repeats.
  for (const [set, model] of played) {
    const switched = model!.clip!.particles.map(({ path }) => path.split('/').at(-1)!);
    expect(new Set(switched)).toEqual(new Set(set.keys()));
    // Two empty sets are equal too, so the comparison alone would pass with nothing loaded.
    expect(set.size).toBeGreaterThan(0);
  }
});

test('the game’s own screen leads to the rooms that are open', async () => {
  const rooms = KEEL_TIERS.slice(0, 2).map((tierId) => ({
    name: tierId,
    powers: [1000, 100_000],
    keel: { sourceId: 7011, tierId },
  })) as unknown as HallRoom[];
  const create = await prepareNative7011Lobby(rooms);
  const { slots, tick } = create(new SceneNode(), () => {});
  tick(9000);
  // Two rooms fill the first two of three slots, and the third stays without a room.
  expect(slots.map(({ room }) => room?.name)).toEqual([...KEEL_TIERS.slice(0, 2), undefined]);
  const [left, middle] = slots.map(({ box }) => box);
  expect(left!.x + left!.width).toBeLessThanOrEqual(middle!.x);
  // The middle slot's centre must be at 640, and `toBeCloseTo` allows less than 0.005 beside it.
  expect(middle!.x + middle!.width / 2).toBeCloseTo(640);
});
