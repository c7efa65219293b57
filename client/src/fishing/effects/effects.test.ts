/*
 * Runs live clips, lightning and announcements on bare scene nodes, without a stage or loaded
 * images. Time is passed in by hand, so the tests can check the exact moments at which things
 * show, move and vanish through the children of a parent node. The link between two points and the
 * boss's pulse and blink are checked as plain functions.
 */
import { expect, test } from 'vitest';
import { SceneNode } from '../../../../engine/index';
import { effectNode } from '../../shared/build/motion';
import type { RecoveredMotionLibrary } from '../../shared/records/motion';
import { bossBlink, bossPulse } from './BossArrivalView';
import { FishingLiveEffects } from './FishingLiveEffects';
import { originalLightningLink, playOriginalLightning } from './FishingOriginalLightning';
import { FishingWorldAnnouncement } from './FishingWorldAnnouncement';

const slide = [
  { frame: 0, value: 0 },
  { frame: 1, value: 100 },
];
/**
 * Half a second long, as 1 second runs at speed 2; the mark's x is 100 times the clip time.
 */
const library: RecoveredMotionLibrary = {
  sprites: {},
  effects: {
    pop: { name: 'pop', duration: 1, speed: 2, sample: 24, nodes: [effectNode('mark', -1, { props: { x: slide } })] },
  },
};

test('a clip waits for its delay, plays at its own pace and goes', () => {
  const parent = new SceneNode();
  const live = new FishingLiveEffects(parent);
  live.play('pop', 'event', 2, 30, 40, 1000, 200, 90, 0.5, library);
  const [root] = parent.children;
  live.tick(1100);
  expect(root).toMatchObject({ name: 'fishing-live-pop-2-event', visible: false, x: 30, y: 40, rotation: 90 });
  // 150 ms after the start at 1200, clip time is 0.15 * 2 = 0.3, hence x 30. It is the mark's
  // place within the root, so the root's own position and scale don't enter.
  live.tick(1350);
  expect([root!.visible, root!.children[0]!.x]).toEqual([true, expect.closeTo(30)]);
  // The end itself, 1200 + 500, already counts as over.
  live.tick(1700);
  expect([live.size, parent.children.length]).toEqual([0, 0]);
  expect(() => live.play('none', 'event', 0, 0, 0, 0, 0, 0, 1, library)).toThrow('Unknown original effect');
  expect([live.size, parent.children.length]).toEqual([0, 0]);
});

test('a chain reaches from one point to the other', () => {
  // Height of the chain's picture at scale 1, so a distance of 128 needs half of it. Straight down
  // is 90 degrees for `atan2`, and the upright clip adds another 90.
  const length = 256;
  expect(originalLightningLink({ x: 0, y: 0 }, { x: 0, y: 128 })).toEqual({
    x: 0,
    y: 64,
    scale: 128 / length,
    rotation: 180,
  });
  expect(originalLightningLink({ x: 0, y: 0 }, { x: 100, y: 0 })?.rotation).toBe(90);
  // The points are 0.005 apart, below the 0.01 that counts as touching.
  expect(originalLightningLink({ x: 5, y: 5 }, { x: 5, y: 5.005 })).toBeUndefined();
  expect(originalLightningLink({ x: NaN, y: 5 }, { x: 5, y: 5 })).toBeUndefined();
});

test('lightning strikes its own fish, and jumps to those that it has caught', () => {
  const parent = new SceneNode();
  const caught = (fishId: string, species: string, cause: 'shot' | 'lightning') => {
    return { fishId, species, cause, reward: 1, x: 500, y: 300 };
  };
  // The first gets a ball for its species, though a shot caught it, and no chain; the second gets
  // both for its cause; the third gets nothing.
  const captures = [caught('a', 'dianman', 'shot'), caught('b', 'haigui', 'lightning'), caught('c', 'haigui', 'shot')];
  const shot = { operationId: 'shot', reward: 3, caught: true, captures, aimX: 100, aimY: 300 };
  playOriginalLightning(new FishingLiveEffects(parent), { userId: 'me', seat: 1, shot }, 0);
  expect(parent.children.map(({ name }) => name)).toEqual([
    'fishing-live-lightningBall-1-me:shot:a',
    'fishing-live-lightningBall-1-me:shot:b',
    'fishing-live-lightningChain-1-me:shot:b:chain',
  ]);
});

test('announcements run side by side, without their art too, and end by themselves', () => {
  const parent = new SceneNode();
  const announcement = new FishingWorldAnnouncement(parent);
  // An unknown name, a name found only on the prototype, and a known name with an unusable time.
  expect([
    announcement.play('tide', '无名', 0),
    announcement.play('boss', 'toString', 0),
    announcement.play('boss', '海马Boss', NaN),
  ]).toEqual([false, false, false]);
  expect(announcement.play('boss', '海马Boss', 1000)).toBe(true);
  expect(announcement.play('tide', '鱼潮', 1000)).toBe(true);
  expect(parent.children).toMatchObject([
    { name: 'fishing-announcement-boss-海马Boss', x: 640, y: 360, visible: true, alpha: 1 },
    { name: 'fishing-announcement-tide-鱼潮', x: 640, y: 360, visible: true },
  ]);
  // No image is loaded, so none of the three parts is painted, yet the view runs and counts as
  // visible.
  expect(announcement.diagnostics.active[0]).toMatchObject({ kind: 'boss', paintedParts: 0, visible: true });
  // One of the two lasts between 2666 and 2667 ms; its end leaves the other running.
  announcement.tick(3666);
  expect(announcement.size).toBe(2);
  announcement.tick(3667);
  expect(announcement.size).toBe(1);
  announcement.clear();
  announcement.dispose();
  expect([announcement.play('tide', '鱼潮', 0), parent.children.length]).toEqual([false, 0]);
});

test("a boss's frame blinks while the boss pulses", () => {
  const least = 80 / 255;
  expect([0, 500, 1000].map(bossBlink)).toEqual([least, 1, least]);
  // Growing takes 250 ms, holding 150 and shrinking 250. At 525 the shrinking is half done, 1 +
  // 0.1 * (1 - 0.5) = 1.05, and at 650 the next round begins.
  expect([0, 125, 250, 400, 525, 650].map(bossPulse)).toEqual(
    [1, 1.05, 1.1, 1.1, 1.05, 1].map((n) => expect.closeTo(n)),
  );
});
