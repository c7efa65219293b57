/*
 * Checks how fish are placed, timed, picked and pictured, and how a freeze holds the background
 * still. Most tests lay out a world, await `setFish`, draw it at a chosen time and read the result
 * back. That order matters: a fish has no place on the screen until a draw has put it there. Times
 * are plain numbers handed in, so no test waits for a clock.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { SceneNode } from '../../../../../engine/index';
import type { MarlSourceId } from '../../../../src/mirror-marl/sources';
import { marlWorld } from '../../../../src/mirror-marl/world/contract';
import type { AuthorityRoomState } from '../../../../src/records/authority';
import type { CatalogGame } from '../../../../src/records/hall';
import { MARL_GAMES } from '../../games';
import { swimmersOf } from './fish-looks';
import { HealthBars } from './HealthBars';
import { MarlFreeze } from './MarlFreeze';
import { MarlVexaWorld, type MarlFishMotion } from './MarlVexaWorld';
import { speedsOf } from './routes';

/**
 * Wider than high, as it must be: on an upright screen the world has no camera, and `draw` would
 * do nothing.
 */
const FULL = { x: 0, y: 0, width: 1280, height: 720 };
/**
 * A kind without a speed here can't be placed. Speed 2 means 2 * 60 = 120 world units a second.
 */
const speeds = new Map([1, 25, 26].map((type) => [type, { Fish: { Speed: 2 } }]));

// A fresh mock for each test, so that the reports of one aren't counted in another.
beforeEach(() => vi.stubGlobal('reportError', vi.fn()));

/**
 * Seats 0 and 1 see the world upright, 2 and 3 see it turned.
 */
function sea(seat = 0, sourceId: MarlSourceId = 5005) {
  const world = new MarlVexaWorld({ world: marlWorld(sourceId), fish: speeds }, MARL_GAMES[sourceId].fish);
  world.layout(FULL, seat);
  return world;
}

/**
 * By default it swims from 0 to 60 seconds on path 1, and its picture is ready at once.
 */
const fish = (id: string, fields: Partial<MarlFishMotion> = {}): MarlFishMotion => ({
  id,
  generation: 1,
  symbolId: 1,
  pathId: 1,
  bornAt: 0,
  expiresAt: 60_000,
  freezeSpans: [],
  scale: 1,
  layer: 1,
  owned: false,
  look: { key: 'fish', make: () => ({ node: new SceneNode(), draw() {} }) },
  ...fields,
});

test('players above see the world turned, and touch the same points', () => {
  const [below, above] = [sea(0), sea(2)];
  // Half a turn maps (0, 0) to (1280 - 0, 720 - 0), so both players see these two points in the
  // same place.
  expect(above.toScreen({ x: 0, y: 0 })).toEqual(below.toScreen({ x: 1280, y: 720 }));
  const point = { x: 300, y: 200 };
  for (const world of [below, above]) {
    const { x, y } = world.aimAt(world.toScreen(point))!;
    expect([x, y].map(Math.round)).toEqual([300, 200]);
  }
  expect(below.aimAt({ x: 5000, y: 0 })).toBeUndefined();
});

test.each([
  { sourceId: 5005, seat: 1 },
  { sourceId: 5005, seat: 2 },
  { sourceId: 5009, seat: 3 },
] as const)('on no path of $sourceId does a fish lie on its back before seat $seat', async ({ sourceId, seat }) => {
  const world = sea(seat, sourceId);
  const ids = marlWorld(sourceId).paths.map(({ id }) => id);
  await world.setFish(ids.map((id) => fish(`fish_${id}`, { pathId: id })));
  const onBack = new Set<number>();
  for (let at = 0; at < 30_000; at += 250) {
    world.draw(at, 0, 250);
    for (const id of ids) {
      const { rotation, flipY } = world.fishPose(`fish_${id}`)!;
      // The product is below zero when the fish's back points down. Turned by 180 degrees and not
      // flipped it gives 1 * -1 = -1; flipped as well it gives 1. The margin of 0.1 lets fish pass
      // that swim almost straight up or down.
      if (flipY * Math.cos((rotation * Math.PI) / 180) < -0.1) onBack.add(id);
    }
  }
  expect([...onBack]).toEqual([]);
});

test.each([
  { cell: undefined, members: ['7'] },
  { cell: '', members: ['7'] },
  { cell: '3, 3,4', members: ['3', '3', '4'] },
])('a fish whose row says "$cell" is drawn as $members', ({ cell, members }) => {
  // An empty cell falls back to the kind itself. Repeated members stay, since each is a fish of
  // its own in the group.
  expect(swimmersOf({ fish: new Map([[7, { Fish: { SwimEffect: cell } }]]) }, 7)).toEqual(members);
});

test('a frozen fish stands still, and goes on from there', async () => {
  const world = sea();
  const frozen = { freezeSpans: [[3000, 5000]] as const };
  await world.setFish([fish('fish_1'), fish('fish_2', frozen)]);
  const at = (id: string, time: number) => {
    // This moves both fish, so a place must be read before the next draw. `fishScreen` returns a
    // new point, which later draws leave alone.
    world.draw(time, 0, 16);
    return world.fishScreen(id);
  };
  // At 4000 the frozen fish has swum only until 3000. At 8000 the whole span of 2000 is taken off,
  // which leaves 6000.
  expect(at('fish_2', 4000)).toEqual(at('fish_1', 3000));
  expect(at('fish_2', 8000)).toEqual(at('fish_1', 6000));
});

test('a fish swims as fast as the authority says, whatever its package says', async () => {
  const [usual, fast] = [sea(), sea()];
  // Kind 25 has no speed here, so `speedsOf` leaves it out and the package's 2 still counts.
  const symbols = [{ id: 1, speed: 4 }, { id: 25 }];
  fast.routes.speeds = speedsOf({ presentation: { symbols } } as unknown as CatalogGame);
  for (const world of [usual, fast]) await world.setFish([fish('fish_1'), fish('fish_25', { symbolId: 25 })]);
  usual.draw(6000, 0, 16);
  const places = ['fish_1', 'fish_25'].map((id) => usual.fishScreen(id));
  fast.draw(3000, 0, 16);
  // Twice the speed for half the time: 4 * 60 * 3 and 2 * 60 * 6 are both 720 units.
  expect(fast.fishScreen('fish_1')).toEqual(places[0]);
  fast.draw(6000, 0, 16);
  expect(fast.fishScreen('fish_25')).toEqual(places[1]);
});

test('a fish without a way costs only itself', async () => {
  const world = sea();
  // The unknown path doesn't fail `setFish`, because a way is looked up only when the fish is
  // drawn.
  await world.setFish([fish('fish_1', { pathId: 77_777 }), fish('fish_2')]);
  world.draw(4000, 0, 16);
  world.draw(8000, 0, 16);
  const now = world.fishScreen('fish_2');
  world.draw(9000, 0, 16);
  expect(world.fishScreen('fish_2')).not.toEqual(now);
  // The fish fails in each of the three draws, yet the fault is to be reported once, not with
  // every frame.
  expect(reportError).toHaveBeenCalledOnce();
});

test('automatic fire prefers the kind before the distance, and never the own festival fish', async () => {
  const world = sea();
  const kinds = { near: 25, far: 26, own: 26 };
  // All three share a path, so their different births keep them apart: at 9000 they have swum for
  // 7000, 9000 and 8000.
  await world.setFish([
    fish('fish_1', { symbolId: kinds.near, bornAt: 2000 }),
    fish('fish_2', { symbolId: kinds.far }),
    fish('fish_3', { symbolId: kinds.own, owned: true, bornAt: 1000 }),
  ]);
  world.draw(9000, 0, 16);
  // The cannon stands right on fish_1, so distance alone would choose it. Kind 26 still wins by
  // its rank of 0 against 1.
  const cannon = world.aimAt(world.fishScreen('fish_1')!)!;
  expect(world.pickAutoTarget([26, 25], cannon)).toBe('fish_2');
  expect(world.pickAutoTarget([25], cannon)).toBe('fish_1');
  expect(world.pickAutoTarget([1], cannon)).toBeUndefined();
});

test('a slow picture is begun once, and comes too late for a fish that has gone', async () => {
  const world = sea();
  const node = new SceneNode();
  const make = vi.fn(() => Promise.resolve({ node, draw() {} }));
  const slow = fish('fish_1', { look: { key: 'slow', make } });
  // None is awaited before the next begins. The second list finds the same generation and look key
  // pending and doesn't call `make` again, though its row is another object. The third empties the
  // list, so the picture is destroyed on arrival.
  const coming = [world.setFish([slow]), world.setFish([{ ...slow }]), world.setFish([])];
  await Promise.all(coming);
  expect(make).toHaveBeenCalledOnce();
  expect(node.destroyed).toBe(true);
});

test("a fish's health shows once its picture has come", async () => {
  const world = sea();
  const [node, bar] = [new SceneNode(), new SceneNode()];
  node.draw.rect(-20, -20, 40, 40, { fill: '#fff' });
  // Stands for a picture that is still loading: the node is in the sea and visible, but has
  // nothing to show yet.
  const lacksPicture = vi.spyOn(node.draw, 'lacksPicture', 'get').mockReturnValue(true);
  await world.setFish([fish('fish_1', { look: { key: 'late', make: () => ({ node, draw() {} }) } })]);
  const healthBar = async () => ({ eligible: new Set([1]), create: () => ({ node: bar, fills: [] }) });
  const room = { world, art: { fish: speeds, healthBar }, layers: { health: new SceneNode() }, symbolOf: () => 1 };
  const bars = await HealthBars.build(room as never);
  bars.follow({ fish: [{ id: 'fish_1', hp: 50 }] } as never);
  const isShown = () => {
    // The world goes first, since the fish's node becomes visible only in its draw.
    world.draw(4000, 0, 16);
    bars.draw();
    return bar.visible;
  };
  expect(isShown()).toBe(false);
  lacksPicture.mockReturnValue(false);
  expect(isShown()).toBe(true);
});

const state = (at: number, frozenUntil = 0, events: object[] = []) =>
  ({ at, frozenUntil, events, fish: [] }) as unknown as AuthorityRoomState;

test('the sea rests while its fish are frozen, and a freeze is heard once', () => {
  const freeze = new MarlFreeze(MARL_GAMES[5001].freeze);
  const event = { kind: 'freeze', at: 1100, until: 4100, eventSeq: 3 };
  expect(freeze.observe(state(1000))).toBe(false);
  expect(freeze.observe(state(1150, 4100, [event]))).toBe(true);
  // The event is still in the next state, but its `eventSeq` is known by now, so it isn't heard
  // again.
  expect(freeze.observe(state(1200, 4100, [event]))).toBe(false);
  // The background rests at 1100, when the event happened, not at 1150, when the state told of it.
  expect(freeze.backgroundAt(3000)).toBe(1100);
  // It ends early.
  freeze.observe(state(3100));
  // The rest lasted from 1100 to 3100, so the background is 2000 behind: 5000 - 2000 = 3000.
  expect(freeze.backgroundAt(5000)).toBe(3000);
  freeze.observe(state(6000, 8000));
  // A freeze without an event counts from its state: 6000 to 8000 adds another 2000, and 9000 -
  // 4000 = 5000.
  expect(freeze.backgroundAt(9000)).toBe(5000);
});
