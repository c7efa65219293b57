/*
 * Drives the queue of chains by hand-made times, with the art replaced by stubs that draw nothing.
 * What is checked is the order of play, the moment a chain leaves, and that failures or crowds do
 * not block the queue.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { SceneNode } from '../../../../engine/index';
import type { PymCapture } from '../../../src/records/pym-capture';
import { OmbrelChainEffects } from './OmbrelChainEffects';

/**
 * The mock's factory runs before ordinary constants of this module exist, so the switch has to be
 * hoisted too.
 */
const art = vi.hoisted(() => ({ fails: false }));

vi.mock('../art', async (original) => ({
  ...(await original<object>()),
  dragonData: () => ({}),
  dragonSound: () => undefined,
  // With the switch on, the first amount that a chain shows throws.
  dragonMoney: () => (art.fails ? expect.unreachable() : new SceneNode()),
  dragonAnimationTimeline: () => ({ durationMs: 0, events: [] }),
  createDragonFish: () => ({ draw: () => {}, dispose: () => {} }),
  dragonArmature: () => ({
    node: new SceneNode(),
    armature: { animation: { gotoAndPlayByTime: () => {} } },
    play: () => {},
    dispose: () => {},
  }),
}));

const caught = (fishId: string, symbol: number, cause: PymCapture['cause'] = 'shot'): PymCapture => ({
  fishId,
  species: `dragon7003_${symbol}`,
  generation: 1,
  x: 600,
  y: 300,
  reward: 50,
  cause,
  projectileId: fishId,
  payout: { multiple: 5 } as PymCapture['payout'],
});

const CANNON = { x: 240, y: 660 };
let layer: SceneNode;
let chains: OmbrelChainEffects;
let covered: boolean;

beforeEach(() => {
  art.fails = covered = false;
  layer = new SceneNode();
  chains = new OmbrelChainEffects(layer, () => covered);
});

test.each([
  { symbol: 105, end: 9000 },
  { symbol: 106, end: 11333.33 },
  { symbol: 107, end: 10033.33 },
])('the chain of $symbol fades and leaves after $end ms', ({ symbol, end }) => {
  chains.play([caught('f', symbol)], CANNON);
  chains.tick(0);
  // The fade takes 400 ms, so 200 ms before the end half of it is left.
  chains.tick(end - 200);
  expect(layer.children[0]!.alpha).toBeCloseTo(0.5, 2);
  chains.tick(end + 1);
  expect(layer.children).toEqual([]);
});

test('chains play one after the other, each once, and wait while something covers them', () => {
  chains.play([caught('a', 105), caught('b', 106)], CANNON);
  // The second capture of `a` is dropped, as its chain has been seen.
  chains.play([caught('a', 105)], CANNON);
  covered = true;
  chains.tick(0);
  expect(chains.evidence()).toMatchObject({ shown: 0, queued: 2 });
  covered = false;
  chains.tick(1);
  covered = true;
  // The first chain began at 1, so its 9000 ms are over here. A cover holds back the next chain,
  // not the one that is playing.
  chains.tick(9001);
  chains.tick(9002);
  expect(chains.evidence()).toMatchObject({ shown: 1, queued: 1, explosions: 3 });
  covered = false;
  chains.tick(9003);
  expect(chains.evidence()).toMatchObject({ shown: 2, queued: 0 });
  chains.clear();
  expect(layer.children).toEqual([]);
});

test('a chain that fails in its last frame keeps no other one waiting', () => {
  art.fails = true;
  chains.play([caught('a', 106), caught('b', 107)], CANNON);
  chains.tick(0);
  // One step past the end runs everything that was planned, including the amount that throws. The
  // chain is still removed, and the next tick starts the other.
  expect(() => chains.tick(12_000)).toThrow();
  chains.tick(12_001);
  expect(chains.evidence()).toMatchObject({ shown: 2, kinds: { 106: 1, 107: 1 } });
});

test("the player's own chains wait for no others that came before, however many there are", () => {
  chains.play([caught('live', 105)], CANNON, false);
  chains.tick(0);
  // More than the 64 that may wait, so the latest of the others fall out; the player's own chain
  // then takes the place of one more.
  const others = Array.from({ length: 70 }, (_, i) => caught(`other ${i}`, 105));
  chains.play(others, CANNON, false);
  chains.play([caught('own', 106)], CANNON);
  chains.tick(9001);
  chains.tick(9002);
  expect(chains.evidence()).toMatchObject({ shown: 2, kinds: { 105: 1, 106: 1 } });
});
