/*
 * Drives a cannon with hand-picked times and reads the outcome from the scene tree: which body is
 * visible, and how its first child is posed. The cannon asks `performance.now()` itself when it is
 * made and when its heat is set, so the clock is faked around each test. The table at the end
 * checks layer times without a cannon.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { SceneNode } from '../../../../engine/index';
import { FishingRestoredCannon, hasRestoredCannon } from './FishingRestoredCannon';
import { layerTime } from './OriginalBodyEffect';

const START = 1_000_000;
beforeEach(() => void vi.useFakeTimers({ now: START }));
afterEach(() => void vi.useRealTimers());

const shown = ({ root }: FishingRestoredCannon) => root.children.find(({ visible }) => visible)!;
const top = (cannon: FishingRestoredCannon) => shown(cannon).children[0]!;

test('a cannon breathes, kicks with each shot and goes on breathing where the kick has ended', () => {
  const cannon = new FishingRestoredCannon(2, new SceneNode());
  expect([cannon.root.scaleX, shown(cannon).name]).toEqual([0.6, 'stand2']);
  cannon.tick(START + 2000);
  expect(top(cannon).scaleX).toBeCloseTo(0.98);
  cannon.attack(START + 2100);
  cannon.attack(START + 2200);
  // The second shot has replaced the first one's start, so the kick is 1/24 s old here, not 142
  // ms.
  cannon.tick(START + 2200 + 1000 / 24);
  expect([shown(cannon).name, top(cannon).y]).toEqual(['attack2', expect.closeTo(30)]);
  cannon.tick(START + 2449);
  expect(shown(cannon).name).toBe('attack2');
  // No tick falls between 2449 and here, yet the breath counts from 2450, where the kick ended, so
  // it is 2 s old.
  cannon.tick(START + 2450 + 2000);
  expect([shown(cannon).name, top(cannon).scaleX]).toEqual(['stand2', expect.closeTo(0.98)]);
});

test('a cannon that is too hot shows its heat and no shots, and starts afresh when it has cooled', () => {
  const cannon = new FishingRestoredCannon(9, new SceneNode());
  const bar = () => [...shown(cannon).walk()].find(({ name }) => name === 'jtl_02')!.scaleX;
  expect(bar()).toBe(0);
  cannon.setHeat(150, true);
  cannon.attack(START + 10);
  expect([shown(cannon).name, bar()]).toEqual(['overheat9', 1]);
  // NaN counts as no heat. Unblocking also forgets the shot at START + 10, which would be just 10
  // ms old at the next tick.
  cannon.setHeat(NaN, false);
  cannon.tick(START + 20);
  expect([shown(cannon).name, bar()]).toEqual(['stand9', 0]);
});

test('a cannon of the other library repeats its stand, and has no heat to show', () => {
  const cannon = new FishingRestoredCannon(14, new SceneNode());
  cannon.setHeat(100, true);
  cannon.tick(START + 4000 * 7 + 2000);
  expect([shown(cannon).name, top(cannon).scaleX]).toEqual(['stand14', expect.closeTo(0.98)]);
  cannon.dispose();
  cannon.tick(START);
  expect([hasRestoredCannon(14), hasRestoredCannon(16)]).toEqual([true, false]);
});

test('stars keep to the body that shows', () => {
  const cannon = new FishingRestoredCannon(8, new SceneNode());
  expect([cannon.starLayerLayout, cannon.starAttachment]).toEqual([undefined, top(cannon)]);
  cannon.attack(START);
  expect([cannon.starLayerLayout, cannon.starAttachment]).toEqual([{ y: -38.8, anchorY: 0.5 }, top(cannon)]);
});

// 22 contains the bit 16, so every second pass runs back: 2.5 s gives 2 - 0.5 = 1.5, but 4.5 s
// lies in the third pass and gives 0.5. 36 contains 32, which starts a pass at its end.
test.each([
  { wrap: 1, seconds: 5, time: 2 },
  { wrap: 2, seconds: 2.5, time: 0.5 },
  { wrap: 22, seconds: 2.5, time: 1.5 },
  { wrap: 22, seconds: 4.5, time: 0.5 },
  { wrap: 36, seconds: 0.5, time: 1.5 },
])('wrap $wrap, $seconds s into a layer of 2 s', ({ wrap, seconds, time }) => {
  const layer = { duration: 2, speed: 1, wrap, sample: 48, sourceClip: '', tracks: [] };
  expect(layerTime(layer, seconds)).toBeCloseTo(time);
});
