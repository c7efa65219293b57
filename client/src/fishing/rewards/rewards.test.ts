/*
 * Checks the size and swing formulas on their own, then drives the effects through `play` and
 * `tick` with hand-picked times, so no real clock is involved. `capture` and `event` build shots,
 * and `board` collects the notices and reads positions from the root's children. Those children
 * stand in order of adding, a shot's fish before its total, and several expectations depend on
 * that.
 */
import { expect, test } from 'vitest';
import { SceneNode } from '../../../../engine/index';
import type { ShotCapture } from '../captures/FishingShotPresentation';
import { FishingRewardEffects, type FishingRewardNotice } from './FishingRewardEffects';
import { rewardPopScale, rewardScale, rewardWidth } from './reward-layout';

const capture = (fishId: string, reward: number, x = 400, y = 300): ShotCapture => {
  return { fishId, species: 'haigui', reward, x, y, cause: 'shot' };
};

const event = (captures: ShotCapture[], { seat = 0, operationId = 'shot', userId = 'me' } = {}) => {
  // The sum includes duplicate and fractional captures, so a test that needs another total has to
  // replace it.
  const reward = captures.reduce((sum, each) => sum + each.reward, 0);
  return { userId, seat, shot: { operationId, reward, caught: true, captures, aimX: 0, aimY: 0 } };
};

function board() {
  const notices: FishingRewardNotice[] = [];
  const effects = new FishingRewardEffects(new SceneNode(), (notice) => void notices.push(notice));
  const places = () => effects.root.children.map(({ x, y }) => [x, y]);
  return { effects, notices, places };
}

test.each([
  ['+25', 152, 0.65, 0.85],
  ['+9999999', 397, 360 / 595.5, 480 / 595.5],
])('%s is %d wide', (text, width, fish, total) => {
  expect([rewardWidth(text), rewardScale('fish', width), rewardScale('total', width)]).toEqual([width, fish, total]);
});

test.each([
  [0, 1],
  [50, 1.25],
  [100, 1.5],
  [700 / 3, 0.9],
  [600, 1],
  [5000, 1],
])('%d ms after it appears a number has %d times its size', (age, scale) => {
  expect(rewardPopScale(age)).toBeCloseTo(scale);
});

test('a shot shows each fish and its sum once, gold for the viewer alone', () => {
  const { effects, notices } = board();
  const won = event([capture('a', 25), capture('a', 25), capture('b', 0.5), capture('c', 10)]);
  // The captures add up to 60.5, so a whole sum is put in. The second play has the same id and is
  // ignored in spite of its different reward.
  effects.play({ ...won, shot: { ...won.shot, reward: 60 } }, 'me', 0);
  effects.play(won, 'me', 0);
  effects.play(event([capture('d', 5)], { operationId: '' }), 'me', 0);
  effects.play(event([capture('e', 5)], { userId: 'ann', seat: 1 }), 'me', 0);
  expect(notices.map(({ kind, amount, style }) => [kind, amount, style]).toSorted()).toEqual([
    ['fish', 10, 'gold'],
    ['fish', 25, 'gold'],
    ['fish', 5, 'silver'],
    ['total', 5, 'silver'],
    ['total', 60, 'gold'],
  ]);
});

test('numbers rise and fade, and the sum waits for the last fish', () => {
  const { effects, places } = board();
  // The fish starts at 1000 + 200, and so does the total.
  effects.play(event([{ ...capture('a', 25), atMs: 200 }]), 'me', 1000);
  effects.tick(1199);
  expect(effects.root.children.some(({ visible }) => visible)).toBe(false);
  effects.tick(2400);
  expect(places()).toEqual([
    [376, 272 - 22.5],
    [240, 535 - (600 / 1600) * 45],
  ]);
  // The fish is 1550 ms old, with 250 of its last 500 ms left.
  effects.tick(2750);
  expect(effects.root.children[0]!.alpha).toBeCloseTo(0.5);
  // At age 1800 the fish number is gone, while the total lives until 3400.
  effects.tick(3000);
  expect(effects.size).toBe(1);
  effects.tick(3400);
  expect([effects.size, effects.root.children.length]).toEqual([0, 0]);
});

test('a viewer at the upper edge sees the numbers where he sees the fish, clear of the edges', () => {
  const { effects, places } = board();
  effects.play(event([capture('a', 25, 400, 100), capture('b', 25, 50, 700)], { seat: 3 }), 'me', 0);
  expect(places()[2]).toEqual([240, 155]);
  effects.setPerspective(2);
  // The view flips top and bottom: y 100 becomes 620, less 28 is 592, held at 540. The other fish
  // would stand at x 50, but half its largest width is 74.1, so it is held at 128 + 74.1.
  effects.tick(1);
  expect(places()).toEqual([
    [376, 540],
    [expect.closeTo(202.1), 130],
    [240, 535],
  ]);
});

test('the next sum of a seat takes the place of the one before', () => {
  const { effects } = board();
  for (const [operationId, now] of [
    ['first', 0],
    ['second', 700],
  ] as const) {
    effects.play(event([capture('a', 5)], { operationId }), 'me', now);
  }
  // The second total is 200 ms old, past the 150 ms in which the first gives way.
  effects.tick(900);
  const totals = effects.root.children.filter(({ name }) => name === 'fishing-reward-total');
  expect(totals.map(({ alpha }) => alpha)).toEqual([0, 1]);
});

test('too many numbers push the oldest out, and leaving the room forgets all', () => {
  const { effects } = board();
  // Each shot adds two numbers, 80 in all, of which 64 may stay.
  for (let i = 0; i < 40; i++) effects.play(event([capture('a', 5)], { operationId: `${i}` }), 'me', 0);
  expect(effects.size).toBe(64);
  effects.clear();
  // Without `clear` this id would still count as seen, and nothing would be added.
  effects.play(event([capture('a', 5)], { operationId: '0' }), 'me', 0);
  expect(effects.root.children).toHaveLength(2);
});
