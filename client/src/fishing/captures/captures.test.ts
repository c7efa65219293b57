/*
 * Checks a capture from the shot's result to the end of the fish's death. The sampler and the
 * shot's captures are tested as pure functions, the animation through its scene nodes and
 * counters. Each test gets a fresh parent and animation, so counts start at zero and no earlier
 * capture is remembered.
 */
import { beforeEach, expect, test } from 'vitest';
import { SceneNode } from '../../../../engine/index';
import { sampleOriginalCaptureDeath } from './capture-death';
import { FishingCaptureAnimation } from './FishingCaptureAnimation';
import { fishingCapturePresentations, type ShotCapture, type ShotResult } from './FishingShotPresentation';

let parent: SceneNode;
let captures: FishingCaptureAnimation;
beforeEach(() => {
  parent = new SceneNode();
  captures = new FishingCaptureAnimation(parent);
});

const death = (fishId: string, more: object = {}) => {
  return { operationId: 'shot', fishId, species: 'haigui', x: 100, y: 50, ...more };
};
const shown = () => captures.root.children.filter(({ visible }) => visible);

// At 400 ms half of the 800 ms turn is done: 360 degrees and 1 + 0.2 / 2 = 1.1. At 1000 ms, 200 of
// the 400 ms fade have passed. The end is exclusive, so 1200 is already over, and NaN counts as
// the end.
test.each([
  { age: -1, bomb: false, visible: false, ended: false, turned: 0, scale: 1, alpha: 1 },
  { age: 400, bomb: false, visible: true, ended: false, turned: 360, scale: 1.1, alpha: 1 },
  { age: 1000, bomb: false, visible: true, ended: false, turned: 720, scale: 1.2, alpha: 0.5 },
  { age: 1200, bomb: false, visible: false, ended: true, turned: 720, scale: 1.2, alpha: 0 },
  { age: 1470, bomb: true, visible: true, ended: false, turned: 0, scale: 1, alpha: 1 },
  { age: 1471, bomb: true, visible: false, ended: true, turned: 0, scale: 1, alpha: 1 },
  { age: NaN, bomb: false, visible: false, ended: true, turned: 720, scale: 1.2, alpha: 0 },
])('a fish that died $age ms ago (bomb: $bomb)', ({ age, bomb, visible, ended, turned, scale, alpha }) => {
  expect(sampleOriginalCaptureDeath(age, bomb)).toMatchObject({
    visible,
    ended,
    rotationDelta: turned,
    scaleFactor: expect.closeTo(scale),
    alpha: expect.closeTo(alpha),
  });
});

test('a fish dies in the pose that it swam in, after its delay', () => {
  const pose = { rotationDeg: 30, scale: 0.8, flipX: true, flipY: false };
  expect(captures.play(death('a', { pose }), 1000, 200)).toBe(true);
  // Taken now, because the node leaves the root's children when its death ends.
  const [node] = captures.root.children;
  captures.tick(1199);
  expect(node!.visible).toBe(false);
  // The start was 1000 + 200, so the age is 800: 30 + 720 = 750 degrees, and 0.8 * 1.2 = 0.96,
  // negative across because the fish is mirrored.
  captures.tick(2000);
  expect(node).toMatchObject({ visible: true, x: 100, y: 50, rotation: 750 });
  expect([node!.scaleX, node!.scaleY]).toEqual([expect.closeTo(-0.96), expect.closeTo(0.96)]);
  captures.tick(2400);
  expect([captures.size, node!.destroyed]).toEqual([0, true]);
});

test("a bomb's word never reads backwards", () => {
  captures.play(death('a', { species: 'baozhay', pose: { scale: 1, flipX: true } }), 0);
  expect(shown()[0]!.scaleX).toBe(1);
});

test('each capture plays once, until the room is left', () => {
  // The second call returns false but isn't counted as rejected.
  expect([captures.play(death('a'), 0), captures.play(death('a'), 5), captures.size]).toEqual([true, false, 1]);
  expect(captures.diagnostics).toMatchObject({ accepted: 1, rejected: 0 });
  captures.clear();
  expect([captures.play(death('a'), 10), parent.children.length]).toEqual([true, 1]);
});

// The delay and the id lie just beyond their limits of 60,000 and 160. The fish without a picture
// passes those checks and fails only once its node exists, so an empty root proves that the node
// was destroyed again.
test.each([
  ['a delay beyond a minute', death('a'), 60_000.5],
  ['an endless id', death('a'.repeat(161)), 0],
  ['a place that is none', death('a', { x: NaN }), 0],
  ['a pose without a size', death('a', { pose: { scale: 0 } }), 0],
  ['a fish without any picture', death('a', { species: 'dragon7001_0' }), 0],
])('%s is refused, and leaves nothing', (_, input, delay) => {
  expect(captures.play(input, 0, delay)).toBe(false);
  expect([captures.diagnostics.rejected, captures.root.children.length]).toEqual([1, 0]);
});

test('the oldest of too many captures makes room', () => {
  // One more than the 512 that may run at once, so just the first has to go.
  for (let i = 0; i < 513; i++) captures.play(death(`fish${i}`), 0);
  expect(captures.diagnostics).toMatchObject({ active: 512, dropped: 1 });
  expect(captures.root.child('captured-fish-fish0')).toBeUndefined();
  // A second disposal and a late tick must do no harm. A late capture is refused because the root
  // is destroyed.
  captures.dispose();
  captures.dispose();
  captures.tick(1);
  expect([captures.play(death('late'), 1), parent.children.length]).toEqual([false, 0]);
});

/**
 * Its place, 9 and 9, appears in no expected source: a source comes from an impact, the hit or the
 * aim, not from a listed capture.
 */
const capture = (more: Partial<ShotCapture>): ShotCapture => {
  return { fishId: 'fish', species: 'haigui', reward: 5, x: 9, y: 9, cause: 'shot', ...more };
};
const bare: ShotResult = { operationId: 'shot', reward: 5, caught: true, aimX: 1, aimY: 2 };

// An empty list of captures wins over `caught`, so nothing is made up for it. In the last case -1
// is no valid delay and the impact has none, which leaves the fallback of 40. Only the second
// impact has projectile b, so it is the source although it hit another fish.
test.each<{ why: string; shot: Partial<ShotResult>; delays: number[]; sources: number[][] }>([
  { why: 'nothing caught', shot: { caught: false }, delays: [], sources: [] },
  { why: 'nothing listed', shot: { captures: [] }, delays: [], sources: [] },
  { why: 'an older result', shot: { hitX: 7, hitY: 8 }, delays: [40], sources: [[7, 8]] },
  { why: 'an older result without a hit', shot: {}, delays: [40], sources: [[1, 2]] },
  {
    why: 'its own delay before that of the impact',
    shot: { captures: [capture({ atMs: 300 }), capture({})], impacts: [{ fishId: 'fish', atMs: 100, x: 3, y: 4 }] },
    delays: [300, 100],
    sources: [
      [3, 4],
      [3, 4],
    ],
  },
  {
    why: 'only impacts of its own projectile',
    shot: {
      captures: [capture({ projectileId: 'b', atMs: -1 })],
      impacts: [
        { fishId: 'fish', projectileId: 'a', x: 1, y: 1 },
        { fishId: 'other', projectileId: 'b', x: 5, y: 6 },
      ],
    },
    delays: [40],
    sources: [[5, 6]],
  },
])('captures of a shot: $why', ({ shot, delays, sources }) => {
  const found = fishingCapturePresentations({ userId: 'me', seat: 0, shot: { ...bare, ...shot } }, 40);
  expect(found.map(({ delayMs }) => delayMs)).toEqual(delays);
  expect(found.map(({ source }) => [source.x, source.y])).toEqual(sources);
});
