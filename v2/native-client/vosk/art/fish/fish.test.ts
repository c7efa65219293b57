/*
 * Checks how clips are put together for a fish: the circle beneath a bonus, the shadow beneath a
 * plain fish, the body that a toad's prefab lacks, and the swim of a flat fish. The first two work
 * on made-up clips whose layers are compared by name and order. The others write a bundle first,
 * which has to be in use before the source is opened.
 */
import { expect, test } from 'vitest';
import { animation, BundleWriter, curve, flipbook, node, sprite, type Motion } from '../../../../src/packages/write';
import { VoskSourceArt } from '../package/VoskSourceArt';
import type { ClipArt } from '../../../kit/picture/clip-art';
import { blankArt, blankClip } from '../../../kit/testing/blank-art';
import { blankPng, useBundles } from '../../../kit/testing/plain-package';
import { layerVoskBrannMoneyAura } from './money-circle';
import { readPelkoFish } from './pelko-fish';
import { brannNormalFishClip } from './shadow';
import { BRANN_FISH, QUILL_FISH } from './special-fish';
import { addToadBody } from './toad-body';

const layers = ({ tracks }: ClipArt) => tracks.map(({ layer }) => layer).join();
const withLayers = (...names: string[]): ClipArt => ({
  ...blankClip(),
  tracks: names.map((layer) => ({ layer, frames: [{ at: 0, art: blankArt() }] })),
});

test.each([
  { type: 16, scale: 1.1 },
  { type: 1, scale: 0.5 },
  { type: 31, scale: undefined },
  { type: 0, scale: undefined },
])('a bonus lies under fish $type in its size, and turns in its own time', ({ type, scale }) => {
  const matrix = { a: 1, b: 0, c: 0, d: 1, tx: 10, ty: -20 };
  const [track] = withLayers('circle').tracks;
  const circle = {
    duration: 3,
    speed: 2,
    tracks: [{ ...track!, pose: () => ({ matrix, alpha: 1, tint: '#ffffff' }) }],
  };
  const fish = { swim: withLayers('fish'), hit: withLayers('fish') };
  const { swim, hit } = layerVoskBrannMoneyAura(fish, { swim: circle }, type);
  // Fish 31 and 0 lie outside of the table of sizes, which begins with fish 1, so the very same
  // clip comes back.
  if (!scale) return expect(swim).toBe(fish.swim);
  expect([layers(swim), layers(hit!)]).toEqual(['circle,fish', 'circle,fish']);
  // For fish 16 the offset (10, -20) becomes (11, -22): the size applies to where the circle lies
  // as well as to how large it is.
  expect(swim.tracks[0]!.pose!(0).matrix).toMatchObject({ a: scale, tx: 10 * scale, ty: -20 * scale });
  // The circle here has no hit clip, so its swim serves for both: looping beneath the swim, played
  // once beneath the hit.
  const clocks = [swim, hit!].map(({ tracks }) => tracks[0]!.clock);
  expect(clocks).toEqual([true, false].map((loop) => ({ duration: 3, speed: 2, loop })));
});

// The number tells which track the shadow takes its pictures from: its own, or the body's where it
// has none. The light is dropped.
test.each([
  { has: ['shadow', 'light', 'fish'], shadow: 0 },
  { has: ['light', 'fish'], shadow: 1 },
])('a plain fish of 38001 that has $has lies above its shadow', ({ has, shadow }) => {
  const clip = withLayers(...has);
  const shown = brannNormalFishClip(clip);
  expect(layers(shown)).toBe('shadow,fish');
  expect(shown.tracks[0]!.frames).toBe(clip.tracks[shadow]!.frames);
  expect(shown.tracks[0]!.pose!(0)).toMatchObject({ tint: '#000000', alpha: 150 / 255 });
  expect(() => brannNormalFishClip(withLayers('shadow'))).toThrow('VOSK_BRANN_FISH_BODY_TRACK');
});

/** Completes a toad whose prefab has only its light. */
async function toad(set: typeof BRANN_FISH, isHit: boolean, makeMotion: (bundle: BundleWriter) => Motion) {
  const bundle = new BundleWriter('Quillvane');
  const rect = { x: 0, y: 0, width: 10, height: 10 };
  // The still picture is there in each case, so it is the clip, the set and isHit that decide
  // which body the toad gets.
  bundle.frame(set.toad.still, bundle.image('toad', blankPng(10, 10)), { rect });
  bundle.clip('animation/fish/Toad', makeMotion(bundle));
  useBundles({ 'vosk/14003/remote/Quillvane': bundle });
  const source = await VoskSourceArt.open(14003);
  return addToadBody(source, withLayers('MagicLight'), 'Toad', isHit, set.toad);
}

const reddens: Motion = {
  duration: 1,
  speed: 2,
  curves: { fish: [curve('color.g', { 0: 255, 1: 0 }), curve('color.a', { 0: 255, 1: 51 })] },
};

test('a toad without a body gets that of its clip, or a still one in the clip’s colours', async () => {
  const filmed = await toad(QUILL_FISH, false, (bundle) => {
    const frame = bundle.frame('toad_1', bundle.image('toads', blankPng(10, 10)), {
      rect: { x: 0, y: 0, width: 5, height: 5 },
    });
    return { duration: 1, frames: [flipbook([frame], 1, 'fish')] };
  });
  expect(layers(filmed)).toBe('MagicLight,FishNode/fish');

  const still = await toad(QUILL_FISH, true, () => reddens);
  expect(layers(still)).toBe('MagicLight,FishNode/fish');
  const body = still.tracks[1]!;
  // At speed 2, 250 ms are half of the clip: green is 127.5, rounded to hex 80, and alpha is 153 /
  // 255 = 0.6. Past its end the clip keeps its last values, with alpha 51 / 255 = 0.2.
  expect({ ...body.pose!(250) }).toMatchObject({ tint: '#ff80ff', alpha: 0.6 });
  expect({ ...body.pose!(9000) }).toMatchObject({ tint: '#ff00ff', alpha: 0.2 });
});

test('a toad that swims has to have moving pictures in game 14003, and may rest in 38001', async () => {
  // Both toads are read from a source opened as 14003; what differs is hasToSwim in the set that
  // is passed.
  await expect(toad(QUILL_FISH, false, () => reddens)).rejects.toThrow('missing original toad body frames');
  expect(layers(await toad(BRANN_FISH, false, () => reddens))).toBe('MagicLight,fish');
});

test('a flat fish of 38003 swims as the clip of its prefab does, whatever that calls the node', async () => {
  const bundle = new BundleWriter('GameResources');
  const image = bundle.image('fish', blankPng(20, 10));
  const [still, ...strokes] = [0, 5, 10].map((x) =>
    bundle.frame(`fish_${x}`, image, { rect: { x, y: 0, width: 5, height: 5 } }),
  );
  // Two pictures a second put the strokes at 0 and 0.5. The clip names a node, body, that the
  // prefab lacks, and its strokes still have to win over the sprite's one picture.
  const swim = bundle.clip('swim', { duration: 1, frames: [flipbook(strokes, 2, 'body')] });
  bundle.prefab('prefab/fish/fish_01', node('fish_01', { components: [sprite(still!), animation([swim])] }));
  useBundles({ 'vosk/38003/remote/GameResources': bundle });
  const { fish } = await readPelkoFish(await VoskSourceArt.open(38003));
  expect(fish(0)!.swim.tracks[0]!.frames.map(({ at }) => at)).toEqual([0, 0.5]);
});
