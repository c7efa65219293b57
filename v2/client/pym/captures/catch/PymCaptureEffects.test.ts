/*
 * Drives `PymCaptureEffects` with stub tables, coins and fish, and reads the outcome from the
 * children of two bare scene nodes, the sounds heard and the `evidence` counts. `makeEffects`
 * builds those nodes anew, so `parent` and `coins` belong to a test only once it has called it.
 * Time is whatever number a test puts in an award or passes to `tick`. The last suite needs no
 * scene and calls `coinManner` directly.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { FishingPerspective } from '../../../../../client/src/room/FishingPerspective';
import { SceneNode } from '../../../../../engine/index';
import type { BattleFish } from '../../../battle-base/fish';
import type { CoinArtRow } from '../rows';
import { pymGame } from '../../games';
import { award } from '../testing/award';
import { coinManner } from './coin-manner';
import { PymCaptureEffects } from './PymCaptureEffects';

/**
 * A plan's own fields are spread after these, so `elapsedTime: 400` in a plan replaces the zero
 * here.
 */
const ROW = { strategy: 'General', elapsedTime: 0, gainElapsedTime: 0 };
const coinSet = (...plans: object[]) => JSON.stringify(plans.map((plan) => ({ ...ROW, ...plan })));
const tables = {
  Coin: [{ id: 1, componentName: 'OddCoinComponent', resType: 2, resID: 1, soundID: 9 }],
  MovieClipData: [{ id: 1 }],
  CoinSet: [
    { id: 0, MN_003: coinSet({ id: 1, count: 3 }) },
    { id: 1, MN_003: coinSet({ id: 1, count: 1, elapsedTime: 400 }, { id: 1, count: 1, elapsedTime: 700 }) },
    { id: 2, MN_003: coinSet({ id: 1, count: 60 }) },
  ],
};

let covered = false;
let heard: (number | string)[] = [];
let ownSeat = 0;
let death = { durationMs: 1000, label: 'die', exact: true };
let parent: SceneNode;
let coins: SceneNode;

/**
 * The callbacks read `covered`, `ownSeat` and `death` when they are called, so a test may change
 * these after the effects are made.
 */
function makeEffects() {
  parent = new SceneNode();
  coins = new SceneNode();
  const movie = () => {
    const node = new SceneNode('coin');
    return { node, durationMs: 100, tick() {}, dispose: () => node.destroy() };
  };
  const fish = (_: string, node: SceneNode) => {
    node.add(new SceneNode('drawn'));
    return { draw() {}, hit() {}, tickDeath() {}, dispose() {}, die: () => death };
  };
  return new PymCaptureEffects(
    {
      parent,
      coinParent: coins,
      criticalParent: parent,
      perspective: () => new FishingPerspective(ownSeat),
      creditPoint: (seat) => seat,
      rewardObscured: () => covered,
    },
    { data: () => tables, movie: movie as never, fish, sound: (key) => void heard.push(key) },
  );
}

/**
 * A coin joins the layer when its burst springs but stays invisible until its own delay has
 * passed, so this can be less than the number of children.
 */
const shownCoins = () => coins.children.filter(({ visible }) => visible).length;

beforeEach(() => {
  covered = false;
  heard = [];
  ownSeat = 0;
  death = { durationMs: 1000, label: 'die', exact: true };
});

test('a catch is shown once, and leaves nothing behind', () => {
  const effects = makeEffects();
  const caught = award('dragon7001_0');
  expect(effects.play(caught)).toBeGreaterThan(500);
  // The same award brings the same key, so the second call answers 0 and adds neither a body nor
  // coins.
  expect(effects.play(caught)).toBe(0);
  expect([parent.children.length, coins.children.length]).toEqual([1, 3]);
  for (let now = 0; now < 5000; now += 100) effects.tick(now);
  expect([parent.children.length, coins.children.length]).toEqual([0, 0]);
});

// The pose is remembered at 0 ms and holds for less than 5000: a catch at 4000 takes x 100 from
// it, while one at 6000 falls back to the capture's own x, 600. The species must match too, hence
// the third case.
test.each([
  { why: 'where it was last seen', at: 4000, species: 'dragon7001_0', x: 100 },
  { why: 'where it was caught, long after', at: 6000, species: 'dragon7001_0', x: 600 },
  { why: 'where it was caught, as another fish', at: 4000, species: 'dragon7001_1', x: 600 },
])('a fish that has left the table dies $why', ({ at, species, x }) => {
  const effects = makeEffects();
  const node = new SceneNode().at(100, 200);
  const left = { node, data: { id: 'late', species: 'dragon7001_0' } } as unknown as BattleFish;
  effects.remember(left, 0);
  effects.play(award(species, { now: at, capture: { fishId: 'late' } }));
  expect(parent.children[0]!.x).toBe(x);
});

test.each([
  { seat: 0, scaleY: 1 },
  { seat: 2, scaleY: -1 },
])('a fish drawn anew dies belly down for the player at seat $seat', ({ seat, scaleY }) => {
  ownSeat = seat;
  makeEffects().play(award('dragon7001_0'));
  expect(Math.sign(parent.children[0]!.scaleY)).toBe(scaleY);
});

// Coin set 1 has delays of 400 and 700 ms. The view is free at 6000, so the burst counts as begun
// at 6000 - 400 = 5600: the first coin shows at once, the second at 5600 + 700 = 6300.
test('coins wait for a free view, and then spring in their own time; the fish dies at once', () => {
  const effects = makeEffects();
  covered = true;
  effects.play(award('dragon7001_1', { waitForView: true }));
  effects.tick(5000);
  expect([effects.evidence().deaths, coins.children.length]).toEqual([1, 0]);
  covered = false;
  effects.tick(6000);
  expect([coins.children.length, shownCoins()]).toEqual([2, 1]);
  effects.tick(6299);
  expect(shownCoins()).toBe(1);
  effects.tick(6300);
  expect(shownCoins()).toBe(2);
});

// Four catches each have a first coin that asks for sound 9, yet only two sounds are heard.
test('coins that spring together share one sound', () => {
  const effects = makeEffects();
  for (const now of [0, 0, 30, 60]) effects.play(award('dragon7001_0', { now }));
  expect(heard).toEqual([9, 9]);
});

// Nine bursts of 60 make 540 coins: 512 find room, and the other 28 are counted as overflow.
test('too many coins are left out', () => {
  const effects = makeEffects();
  for (let i = 0; i < 9; i++) effects.play(award('dragon7001_2'));
  expect(coins.children).toHaveLength(512);
  expect(effects.evidence().overflow).toBe(28);
});

// `stays` is the last millisecond at which the body is still there: a death of 0 ms is stretched
// to 250, one of 600 is kept. The weapon fish has -1 because it leaves no body at all.
test.each([
  { species: 'dragon7001_0', durationMs: 0, stays: 249 },
  { species: 'dragon7001_0', durationMs: 600, stays: 599 },
  { species: 'dragon7003_900', durationMs: 0, stays: -1 },
])('$species without a death of its own stays $stays ms', ({ species, durationMs, stays }) => {
  const effects = makeEffects();
  death = { durationMs, label: 'die', exact: false };
  effects.play(award(species));
  if (stays >= 0) effects.tick(stays);
  expect(parent.children).toHaveLength(stays < 0 ? 0 : 1);
  effects.tick(stays + 1);
  expect(parent.children).toHaveLength(0);
});

describe('coins arrive', () => {
  const flight = { arrival: 1000, end: 1420 };
  const coin = { soundID: 1, spraySoundID: 2, effectID: 3, isAlphaByOther: true, isSoundByOther: false };
  const sorted = 'SortCoinComponent';
  const odd = 'OddCoinComponent';

  // In 7003 and 7004 the player's even coins pop, later by 100 ms for each step of the index: coin
  // 2 at 1000 + 200 = 1200, ending 420 ms after that at 1620. Coin 3 doesn't pop; it ends on
  // arrival at 1000 in 7003, and at 1300, when its pop would have been due, in 7004.
  test.each([
    [7001, sorted, 0, true, { end: 1420, spraySound: 2, arrivalSound: 1, arrivalEffect: 3, alpha: 1 }],
    [7001, sorted, 1, true, { end: 1420, spraySound: 0, arrivalSound: 0, arrivalEffect: 0, alpha: 1 }],
    [7001, odd, 0, true, { end: 1420, spraySound: 1, arrivalSound: 0, arrivalEffect: 3, alpha: 1 }],
    [7001, odd, 0, false, { end: 1420, spraySound: 0, arrivalSound: 0, arrivalEffect: 0, alpha: 0.5 }],
    [7003, sorted, 0, true, { popAt: 1000, end: 1420, spraySound: 2, arrivalSound: 1, arrivalEffect: 3, alpha: 1 }],
    [7003, sorted, 2, true, { popAt: 1200, end: 1620, spraySound: 0, arrivalSound: 0, arrivalEffect: 3, alpha: 1 }],
    [7003, sorted, 3, true, { end: 1000, spraySound: 0, arrivalSound: 0, arrivalEffect: 0, alpha: 1 }],
    [7004, sorted, 2, true, { popAt: 1200, end: 1620, spraySound: 0, arrivalSound: 1, arrivalEffect: 3, alpha: 1 }],
    [7004, sorted, 3, true, { end: 1300, spraySound: 0, arrivalSound: 0, arrivalEffect: 0, alpha: 1 }],
  ])('in %i: %s %i, own: %s', (pack, componentName, index, own, manner) => {
    const { coins: style } = pymGame(pack).captures;
    expect(coinManner(style, { ...coin, componentName } as unknown as CoinArtRow, index, flight, own)).toEqual(manner);
  });
});
