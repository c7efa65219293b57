/*
 * Plays fish through a whole room: a test changes what the table's room lists, lets time pass, and
 * reads the nodes and fields of the actors that the shoal made from it. Time is faked, so
 * positions halfway between two states can be worked out exactly. A state is taken in first and
 * drawn by a later tick, which is why some tests call `tick` themselves between two states. The
 * last tests need no room and call the helpers for poses, clock, boss ways and puffer worth
 * directly.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { SceneNode, Texture } from '../../../../../engine/index';
import { toRadians } from '../../../../src/vosk/numbers';
import { placeOnPath } from '../../../../src/vosk/paths/path-point';
import { VOSK_PATHS } from '../../../../src/vosk/paths/path-table';
import { blankArt } from '../../hud/testing/hand';
import { clip, enterRoom, type PlayedRoom } from '../testing/openRoom';
import { sampleWendBossPath } from './boss-course';
import { keepPose, PoseClock, sampleFishPose, type FishPose } from './poses';
import { pufferRateText } from './puffer-rate';

beforeEach(() => {
  vi.useFakeTimers({ now: 1_000_000 });
  vi.spyOn(console, 'log').mockImplementation(() => {});
});
afterEach(() => vi.useRealTimers());

/**
 * The actors lie in a Map in the order in which they came, so this is the oldest one still there.
 * With several fish in the pond it says nothing of the others.
 */
const only = ({ battle }: PlayedRoom) => [...battle.shoal.actors.values()][0]!;

test('a fish moves evenly between two states, keeps its belly down, and is hidden until it is due', async () => {
  const played = await enterRoom(14003);
  const fish = played.addFish(5, 900, 600, { rotation: Math.PI });
  played.pass(100);
  expect(only(played).node).toMatchObject({ x: 900, y: 480, rotation: -180, scaleY: -1 });
  fish.position = { x: 800, y: 600 };
  played.pass(100);
  // The new state makes the drawn place the start of the next stretch, so nothing has moved yet.
  // Its delay is the 100 ms since the last state, within the limits of 20 and 160; 50 ms later the
  // fish is halfway from 900 to 800, at 850.
  expect(only(played).node.x).toBe(900);
  vi.advanceTimersByTime(50);
  played.battle.shoal.tick(performance.now());
  expect(only(played).node.x).toBeCloseTo(850);

  const late = played.addFish(6, 500, 500, { visibleAt: played.table.room.at + 500 });
  played.pass(100);
  const node = played.battle.shoal.find({ id: late.id, generation: 2 })!.node;
  expect(node.visible).toBe(false);
  // 100 + 400 ms is the very moment at which the fish is due, so this also holds `tick` to showing
  // it at that time and not one tick later.
  vi.advanceTimersByTime(400);
  played.battle.shoal.tick(performance.now());
  expect(node.visible).toBe(true);
});

test('a second state of the same time changes nothing of how fish swim', async () => {
  const played = await enterRoom(38001);
  const fish = played.addFish(5, 900, 600);
  played.pass(100);
  fish.position = { x: 800, y: 600 };
  played.pass(100);
  const { at, delay, frozen } = only(played);
  // Time must pass before the repeat, or a wrong restart would go unnoticed: `at` would be 50 ms
  // later, `delay` would be 50 instead of 100, and `frozen` would be true because `elapsedMs` has
  // not grown.
  vi.advanceTimersByTime(50);
  for (const packet of played.table.receive(0)) played.room.receive(packet);
  expect(only(played)).toMatchObject({ at, delay, frozen });
  expect(frozen).toBe(false);
});

test('a formation drives the other fish away; without one they just go, and neither comes back from an old state', async () => {
  const played = await enterRoom(14003);
  const [gone, driven] = [played.addFish(5, 900, 600), played.addFish(5, 1000, 600, { rotation: Math.PI })];
  // Only its head shows yet.
  const coming = played.addFish(5, -10, 300, { rotation: Math.PI });
  played.pass();
  const { actors } = played.battle.shoal;
  const { room } = played.table;
  room.removeFish(gone);
  played.pass();
  expect(actors.size).toBe(2);
  for (const fish of [driven, coming]) room.removeFish(fish);
  // A formation id on any listed fish is enough for `install` to let the missing ones retreat
  // instead of destroying them.
  const vosk = { schema: 1, sourceSymbolId: 1, ruleVersion: 'r', sourceFormationId: 3 };
  played.addFish(1, 100, 100, { vosk });
  played.pass();
  const [fleeing, drawingBack] = [...actors.values()].map(({ node }) => node) as [SceneNode, SceneNode];
  played.pass(700);
  // Both fish head right, since pictures in this game look left and these are turned by half a
  // circle. Still, the one at x -10 leaves by the left edge, from which it had only begun to come.
  expect(fleeing.x).toBeGreaterThan(1500);
  expect(drawingBack.x).toBeLessThan(-500);
  // The old state lists the fish again while its key is still held in `gone` for 4000 ms. Only the
  // formation's fish may be left.
  room.fish.push(driven);
  played.pass(900);
  expect([fleeing.destroyed, actors.size]).toEqual([true, 1]);
});

test('where screens show more than the pond, a formation drives away what swims beside it', async () => {
  const played = await enterRoom(38001);
  const fish = played.addFish(5, -250, 300, { rotation: Math.PI });
  played.pass();
  played.table.room.removeFish(fish);
  played.addFish(1, 100, 100, { vosk: { schema: 1, sourceSymbolId: 1, ruleVersion: 'r', sourceFormationId: 3 } });
  played.pass(100);
  played.pass(700);
  const [fleeing] = played.battle.shoal.actors.values();
  expect(fleeing!.node.x).toBeLessThan(-700);
});

const GAMES = [14003, 38001, 38002, 38003] as const;

test.each(GAMES.flatMap((game) => ['tells', 'leaves out'].map((says) => ({ game, says }))))(
  'fish of $game swim head first, also as they make way, when the authority $says their rotation',
  async ({ game, says }) => {
    const played = await enterRoom(game);
    const { room } = played.table;
    const pathId = 101_002;
    // Born 6000 ms ago, the fish is well along its path when first seen; the first `swim` puts it
    // at 6100 ms.
    const fish = played.addFish(3, 0, 0, { pathId, bornAt: room.at - 6000 });
    // Pictures look to the left, those of one game to the right.
    const look = game === 38003 ? 0 : Math.PI;
    const swim = () => {
      // The 100 ms are those that the pass below adds, so the place fits the time of the state
      // that carries it.
      const { x, y, heading } = placeOnPath(VOSK_PATHS.get(pathId)!, room.at + 100 - fish.bornAt);
      Object.assign(fish, { position: { x, y }, rotation: says === 'tells' ? heading + look : undefined });
      played.pass(100);
    };
    /** 1 if it moves to where its head is, -1 if to its tail. */
    const headFirst = (pass: () => void) => {
      const { node } = only(played);
      // Copied before the pass, because the node itself is moved.
      const { x, y } = node;
      pass();
      const head = toRadians(node.rotation) + look;
      const way = Math.atan2(node.y - y, node.x - x);
      // Without a real move `atan2` would give an angle that means nothing, and the cosine could
      // be right by chance.
      expect(Math.hypot(node.x - x, node.y - y)).toBeGreaterThan(1);
      return Math.cos(head - way);
    };
    // Several states give the fish a way to be judged by, which matters where no rotation is told.
    for (let i = 0; i < 5; i++) swim();
    expect(headFirst(swim)).toBeCloseTo(1, 1);

    room.removeFish(fish);
    const status = { s: 2, st: room.at, et: room.at + 60_000 };
    if (game === 38003) room.family.vosk = { schema: 1, ruleVersion: 'rule', roomStatus: status };
    // The formation's fish are listed later.
    else room.happen('vosk-wave', { phase: 'started', sourceFormationId: 3 });
    // No fish is listed in this state, so a formation id can't set off the retreat; the
    // announcement alone must. Otherwise the fish would be destroyed here and `only` would find
    // none.
    played.pass();
    expect(headFirst(() => played.pass(200))).toBeCloseTo(1, 1);
  },
);

test('a caught fish is seen a moment longer, and no later state brings it back', async () => {
  const played = await enterRoom(14003);
  const fish = played.addFish(5, 900, 600);
  played.pass();
  const { node } = only(played);
  played.table.capture(1, fish);
  played.pass();
  expect(node.destroyed).toBe(false);
  // Listed again after its capture, the fish must neither outlive its last moment nor be made anew
  // under the same key.
  played.table.room.fish.push(fish);
  played.pass(320);
  expect([node.destroyed, played.battle.shoal.actors.size]).toEqual([true, 0]);
});

test('a puffer of game 38001 shows its old size while it is hurt', async () => {
  const looks = [1, 2, 3].map((level) => ({ swim: clip(level), hit: clip(0.4), growth: clip(1) }));
  const played = await enterRoom(38001, { fish: (_, level = 1) => looks[level - 1] });
  const vosk = { schema: 1, sourceSymbolId: 31, ruleVersion: 'r', growthLevel: 1, displayMultiple: 10 };
  const fish = played.addFish(31, 900, 600, { vosk });
  for (let i = 0; i < 4; i++) played.pass();
  const puffer = only(played).brann!.puffer!;
  fish.vosk = { ...vosk, growthLevel: 2, displayMultiple: 20 };
  played.pass();
  // Growth sets the new worth at once but puts off the new swim size by 500 ms, so level 1 is
  // still swum here. The 600 ms that follow go past that.
  expect([puffer.swimLevel, puffer.rate!.to]).toEqual([1, 20]);
  played.pass(600);
  expect(puffer.swimLevel).toBe(2);
});

test('in game 38001 the light moves the shadows of plain fish, and leaves a toad its own', async () => {
  const art = { ...blankArt(), atlas: { width: 1, height: 1 } as Texture };
  // The shadow is the only layer, so the bounds of the node are those of the shadow, and its shift
  // of 15 can be read from them.
  const shadow = { ...clip(), tracks: [{ layer: 'shadow', frames: [{ at: 0, art }] }] };
  const played = await enterRoom(38001, { fish: () => ({ swim: shadow }) });
  played.addFish(5, 900, 600);
  played.addFish(25, 900, 600);
  played.pass();
  const [plain, toad] = [...played.battle.shoal.actors.values()].map(({ node }) => node.drawingBounds().x);
  expect([plain, toad]).toEqual([-art.width / 2 - 15, -art.width / 2]);
});

test('fish with a history are drawn between its poses, and turn the shorter way', () => {
  const poses: FishPose[] = [];
  // The second pose for 200 replaces the first, and the one for 150 comes too late to be kept, so
  // its x of 999 must never show.
  for (const [at, x, rotation] of [
    [100, 0, 170],
    [200, 50, 0],
    [200, 100, -170],
    [150, 999, 0],
  ] as const) {
    keepPose(poses, { at, x, y: 0, rotation });
  }
  expect(poses).toHaveLength(2);
  // From 170 to -170 the shorter way is 20 degrees across 180, so halfway is 180 and not 0.
  expect(sampleFishPose(poses, 150)).toMatchObject({ x: 50, rotation: 180 });
  // Times outside the history are held at its first or last pose; nothing is guessed beyond it.
  expect([sampleFishPose(poses, 50)!.x, sampleFishPose(poses, 900)!.x]).toEqual([0, 100]);
  expect(sampleFishPose(poses, undefined)).toBeUndefined();
});

test('the clock of the poses runs a little behind, and makes up for a gap at once', () => {
  const clock = new PoseClock();
  expect(clock.step(0)).toBeUndefined();
  clock.observe(10_000, 0);
  expect([clock.step(0), clock.step(100)]).toEqual([9850, 9950]);
  // News that come late slow it down by a fifth at most.
  clock.observe(10_050, 200);
  // News of 10,050 at 200 would put the clock at 9900, behind the 9950 already shown. It never
  // goes back but runs at four fifths: 9950 + 80 = 10,030.
  expect(clock.step(200)).toBe(10_030);
  clock.observe(20_000, 300);
  expect(clock.step(300)).toBe(19_850);
  // Without news the clock stops at the latest state it knows.
  expect(clock.step(9000)).toBe(20_000);
  // What was held up for so long comes at once: of the time between no pose is kept.
  for (let at = 20_100; at <= 28_700; at += 100) clock.observe(at, 9000);
  expect(clock.step(9000)).toBe(28_550);
});

test('the boss swims the ways that the authority knows, at its pace', () => {
  const { x, y } = sampleWendBossPath(301_000, 0, 19_875)!;
  expect([x, y]).toEqual([-429.49, 744.65]);
  // Time past the end is held just short of the duration, so the boss stays at the end of its way.
  expect(sampleWendBossPath(301_000, 99_999, 19_875)!.x).toBeCloseTo(2311.77, 1);
  // A duration that differs by 1 ms is refused, as the path would then not be the one the
  // authority means.
  expect(sampleWendBossPath(301_000, 0, 19_876)).toBeUndefined();
  expect(sampleWendBossPath(1, 0, 19_875)).toBeUndefined();
});

test('what a puffer is worth is counted up', () => {
  const rate = { from: 1000, to: 2000 };
  // After 100 of 350 ms the gain is 1000 × 100 / 350 = 285.7, and the fraction is dropped. Only
  // the starting text has a comma.
  expect([0, 100, 350].map((ms) => pufferRateText(rate, ms))).toEqual(['X1,000', 'X1285', 'X2000']);
});
