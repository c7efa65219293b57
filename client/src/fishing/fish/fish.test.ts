/*
 * Checks how fish are placed, turned, laid out and animated, and how carriers behave when art is
 * late or wrong. Profiles and poses come from the real records, while clips are small hand-made
 * ones put into a library for each test. `assets.texture` is replaced, so a picture counts as
 * loaded once its url is in `loaded`. That set is emptied before each test, so a test that needs a
 * visible fish adds the url itself.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { assets, SceneNode, type Texture } from '../../../../engine/index';
import { effectNode } from '../../shared/build/motion';
import { fishCollisionPose2, fishCollisionProfile2 } from '../../shared/fish/fishingFishCollision';
import type { FishArtLibrary, RecoveredEffectClip, RecoveredEffectNode } from '../../shared/records/motion';
import { FishArtEffect, modeFishDuration } from './FishArtEffect';
import { layOutFish } from './FishingFishRender';
import { createModeFishActor, ModeCompositeFish } from './ModeCompositeFish';
import { createOriginalSceneFishActor, OriginalSceneFishPresentation } from './OriginalSceneFishPresentation';

const point = (x: number, y: number) => ({ x, y });

// The clownfish is mirrored when it swims to the right; prefab 7 by itself never is; bosses stay upright.
test.each([
  { why: 'right', key: 'xiaochouyu_huang', from: -100, to: 1380, step: [3, 0], flipX: true, turned: 0 },
  { why: 'left', key: 'xiaochouyu_huang', from: 1380, to: -100, step: [-3, 0], flipX: false, turned: 360 },
  { why: 'right and down', key: 'fish_007', from: -100, to: 1380, step: [10, 5], flipX: false, turned: 206.565 },
  { why: 'nowhere', key: 'xiaochouyu_huang', from: -100, to: 1380, step: [0, 0], flipX: true, turned: 0 },
  { why: 'as a boss', key: 'haima_boss', from: -100, to: 1380, step: [10, 5], flipX: true, turned: 0 },
])('a fish that swims $why', ({ key, from, to, step: [dx = 0, dy = 0], flipX, turned }) => {
  // Mirroring follows the path's ends, which is why the fish that stands still is mirrored like
  // the one that swims to the right.
  const path = { pathStart: point(from, 0), pathEnd: point(to, 0) };
  const pose = fishCollisionPose2(key, { ...point(600, 300), next: point(600 + dx, 300 + dy), ...path });
  // The angles fit a picture that looks to the left: unmirrored, a heading of 26.565 degrees (5
  // down for 10 across) gives 180 + 26.565 = 206.565, and a heading of 180 gives 360. Mirrored, a
  // heading of 0 stays 0.
  expect(pose).toMatchObject({ x: 600, y: 300, flipX, flipY: false, rotationDeg: expect.closeTo(turned, 2) });
});

test('without a path, a fish beyond the left edge is on its way in', () => {
  // The step from -5 to -8 leads to the left, yet the fish is mirrored as if it swam to the right:
  // its position decides here.
  expect(fishCollisionPose2('xiaochouyu_huang', { x: -5, y: 0, next: point(-8, 0), scale: 2 })).toMatchObject({
    flipX: true,
    scale: 2,
  });
  // A key without a profile gives no pose instead of an error.
  expect(fishCollisionPose2('nobody', point(0, 0))).toBeUndefined();
});

/**
 * A picture of 90 by 90 whose blank edges were cut away to 54 by 84. The 5 shifts the middle of
 * the cut to the right, so the blank on its left is (90 - 54) / 2 + 5 = 23.
 */
const cut = { x: 23, y: 3, width: 54, height: 84, rotated: false, rawWidth: 90, rawHeight: 90, offsetX: 5, offsetY: 0 };

// With `sizeMode` 1 the box is the cut itself, and x is -54 × 0.3 = -16.2. Without an entry the
// box is the body's 290 by 200, and x is -290 × 0.3 = -87. The unknown fish has the fallback's box
// and its anchor in the middle. For the untrimmed body, -13 is the blank of 23 less 36, which is
// 0.4 of 90.
test.each([
  { why: 'an untrimmed body', key: 'fish1', sizeMode: 0, box: [90, 90], drawn: [-13, -42, 54, 84] },
  { why: 'its trimmed size', key: 'fish2', sizeMode: 1, box: [54, 84], drawn: [-16.2, -42, 54, 84] },
  { why: 'a whole image', key: 'fish2', sizeMode: undefined, box: [290, 200], drawn: [-87, -100, 290, 200] },
  { why: 'an unknown fish', key: 'nobody', sizeMode: undefined, box: [120, 60], drawn: [-60, -30, 120, 60] },
] as const)('a picture of $why', ({ key, sizeMode, box, drawn }) => {
  const entry = sizeMode === undefined ? undefined : { ...cut, sizeMode };
  const layout = layOutFish('fish.png', { width: 120, height: 60 }, fishCollisionProfile2(key), entry);
  expect([layout.width, layout.height]).toEqual(box);
  expect([layout.x, layout.y, layout.drawWidth, layout.drawHeight]).toEqual(drawn.map((side) => expect.closeTo(side)));
});

const clip = (sourcePrefab: string, ...nodes: RecoveredEffectNode[]): RecoveredEffectClip => {
  return { name: 'swim', duration: 2, speed: 1, sample: 24, sourcePrefab, nodes };
};
/**
 * Grows evenly from 1 to 3 between 0 and 2, so at time t the scale reads 1 + t and shows how old
 * the fish is.
 */
const picture = { initialFrame: 'fin', props: { scaleX: [0, 2].map((frame) => ({ frame, value: 1 + frame })) } };
const small = clip('x/fish_003.prefab', effectNode('fish_003', -1, picture));
/**
 * The slots name node 1, `pendant`, as their parent, which is how pendantSlots finds them. The
 * order of the nodes therefore matters.
 */
const plate = (slots: number) =>
  clip(
    'x/fish_044.prefab',
    effectNode('fish_044', -1),
    effectNode('pendant', 0),
    ...Array.from({ length: slots }, (_, index) => effectNode(`slot${index}`, 1)),
  );
const fin = { uuid: 'fin', name: 'fin', url: 'fin.png', x: 0, y: 0, width: 9, height: 9, rotated: false };
const library = (effects: FishArtLibrary['effects'], fish: FishArtLibrary['fish'] = {}): FishArtLibrary => {
  return { sprites: { fin: { ...fin, offsetX: 0, offsetY: 0, origin: 'test' } }, effects, fish };
};

const loaded = new Set<string>();
beforeEach(() => {
  loaded.clear();
  const texture = { cut: () => undefined } as unknown as Texture;
  // Read at call time, so a url that is added in the middle of a test counts from the next draw
  // on.
  vi.spyOn(assets, 'texture').mockImplementation((url) => (loaded.has(url) ? texture : undefined));
});
afterEach(() => void vi.restoreAllMocks());

test('a fish plays its own clip, else that of its prefab', () => {
  // `haigui` has an entry of its own. The other entry names a clip that doesn't exist, so that
  // fish falls back on its prefab's clip, as does `3`, which has no entry at all.
  const both = library(
    { small, other: clip('none') },
    { haigui: { effect: 'other' }, xiaochouyu_huang: { effect: '?' } },
  );
  const keyOf = (key: string) => (createModeFishActor(key, new SceneNode(), both) as FishArtEffect).key;
  expect([keyOf('haigui'), keyOf('xiaochouyu_huang'), keyOf('3')]).toEqual(['other', 'small', 'small']);
  expect(() => createModeFishActor('jianyu', new SceneNode(), both)).toThrow('MODE_FISH_ART_MISSING:jianyu');
  // 2 is the clip's duration; a fish without a clip gets 1 instead of an error.
  expect([modeFishDuration('3', both), modeFishDuration('jianyu', both)]).toEqual([2, 1]);
});

test('a fish swims on the spot, with its anchor counted from below', () => {
  // The key of 7 for x must leave no trace: the clip's own swimming would add to the path's.
  const far = effectNode('far', -1, { x: 529, y: -252, props: { x: [{ frame: 0, value: 7 }] }, anchorY: 0.3 });
  const both = library({ far: clip('none', effectNode('near', -1, { x: 519, y: -252 }), far) });
  const fish = new FishArtEffect('far', new SceneNode(), both.effects['far']!, both);
  fish.draw(1);
  // Places count from the first node: 529 - 519 = 10 across, and -252 less -252 = 0 down.
  expect(fish.nodes.map(({ x, y }) => [x, y])).toEqual([
    [0, 0],
    [10, 0],
  ]);
  // Turned over to count from above: 1 - 0.3 = 0.7.
  expect(fish.library.effects['far']!.nodes[1]!.anchorY).toBeCloseTo(0.7);
});

test('a composite fish shows once all of its pictures have come, each fish in its own time', () => {
  const parent = new SceneNode();
  const fish = new ModeCompositeFish('sanshengyu_jj', parent, library({ small, plate: plate(3) }));
  // Three fish show the same picture, yet it is missing once, since `images` is keyed by its id.
  expect(fish.diagnostics).toMatchObject({ mounted: 3, ready: false, missing: ['resource:fin'] });
  loaded.add('fin.png');
  fish.draw(1.5);
  expect([fish.root.visible, fish.diagnostics.ready]).toEqual([true, true]);
  const [slot] = [...parent.walk()].filter(({ name }) => name === 'slot1');
  // The 0.8 is on the carried fish's root, apart from the scale that its clip animates one level
  // below.
  expect(slot!.children[0]).toMatchObject({ name: 'mode-pendant-1-xiaochouyu_huang', visible: true, scaleX: 0.8 });
  // 1.5 seconds lie within the period of 2, so the scale is 1 + 1.5 = 2.5.
  expect(slot!.children[0]!.children[0]!.scaleX).toBeCloseTo(2.5);
  fish.dispose();
  // A second dispose and a late draw must neither throw nor bring nodes back.
  fish.dispose();
  fish.draw(0);
  expect(parent.children).toEqual([]);
});

// With 2 slots for 3 fish nothing is tried, so there is one fault. With 3 slots but no clip for
// the small fish each is tried, so there are three.
test.each<{ why: string; effects: FishArtLibrary['effects']; mounted: number; missing: string[] }>([
  { why: 'slots', effects: { small, plate: plate(2) }, mounted: 0, missing: ['pendant-slots:3'] },
  {
    why: 'fish',
    effects: { plate: plate(3) },
    mounted: 0,
    missing: [0, 1, 2].map((index) => `pendant:${index}:xiaochouyu_huang`),
  },
])('a composite fish that lacks its $why stays hidden', ({ effects, mounted, missing }) => {
  // The picture is there, so the faults alone can keep the fish hidden.
  loaded.add('fin.png');
  const fish = new ModeCompositeFish('sanshengyu_jj', new SceneNode(), library(effects));
  fish.draw(1);
  expect([fish.root.visible, fish.diagnostics.mounted, fish.diagnostics.missing]).toEqual([false, mounted, missing]);
});

test('a scene fish carries what hangs on it, on its slots or on itself', () => {
  loaded.add('fin.png');
  const swimmer = { effect: 'small' };
  const fish = { hetun_shandian_yc: { effect: 'body' }, hetun_huang_yc: swimmer };
  const parent = new SceneNode();
  const own = library({ small, body: small }, fish);
  // The body's clip has no `pendant` node, so the carried fish hangs on the root, after the body's
  // own nodes.
  const bare = new OriginalSceneFishPresentation('hetun_shandian_yc', parent, own);
  expect([bare.root.visible, bare.diagnostics.mounted]).toEqual([true, 1]);
  expect(bare.root.children.at(-1)!.name).toBe('original-scene-pendant-hetun_huang_yc');
  const uneven = library({ small, body: plate(2) }, fish);
  // Now 2 slots stand against 1 carried fish.
  const other = new OriginalSceneFishPresentation('hetun_shandian_yc', parent, uneven);
  expect([other.root.visible, other.diagnostics.missing]).toEqual([false, ['pendant-count']]);
  expect(() => createOriginalSceneFishActor('haigui', parent)).toThrow('ORIGINAL_SCENE_FISH_UNKNOWN:haigui');
  // The two carriers; the refused fish left nothing behind.
  expect(parent.children).toHaveLength(2);
});
