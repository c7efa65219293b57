/*
 * Checks how taps lock fish in games 14003, 38001 and 38003, partly through a whole played room
 * and partly on the bare shapes. Most tests enter a room, add fish, let time pass and then tap, or
 * ask the aim rules directly. The expected ids count fish in the order they were added, so
 * `fish_2` is the second one, whatever its type. Time is faked, so a test has to move it on before
 * it can expect fish or shots.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { actorPosition } from '../fish/FishActor';
import { enterRoom, type PlayedRoom } from '../testing/openRoom';
import { brannTapInside, brannTargeting } from './brann-targets';
import { pressLock } from './press-lock';

beforeEach(() => {
  vi.useFakeTimers({ now: 1_000_000 });
  vi.spyOn(console, 'log').mockImplementation(() => {});
});
afterEach(() => vi.useRealTimers());

const show = async (played: PlayedRoom) => {
  // Game 38001 shows fish a moment later.
  for (let i = 0; i < 6; i++) played.pass(50);
  // Without this press taps would only aim and fire, and no fish would be chosen.
  pressLock(played.battle, played.battle.features);
};
const locked = ({ battle }: PlayedRoom) => battle.aim.target?.source.vosk.fishType;

test('a tap locks the nearest fish within reach, and one into the water frees it', async () => {
  const played = await enterRoom(14003);
  played.addFish(2, 900, 600);
  played.addFish(3, 1100, 600);
  await show(played);
  const tap = (x: number) => {
    played.touch('down', x, 600);
    played.touch('up', x, 600);
    return locked(played);
  };
  // The reach is 110. At 990 the fish are 90 and 110 away, at 1010 it is the other way round. 1209
  // is 109 from the second fish and still counts, 1211 is 111 away and frees it.
  expect([tap(990), tap(1010), tap(1209), tap(1211)]).toEqual([2, 3, 3, undefined]);
  tap(1100);
  played.pass(1000);
  await played.settle();
  played.touch('down', 1100, 600);
  await played.settle();
  expect(played.last('room.fire')).toMatchObject({ targetFishId: 'fish_2', targetGeneration: 2 });
  // A refused shot ends the lock, lets go of the finger and tells the player why.
  played.refusals['room.fire'] = 'VOSK_LOCK_UNAVAILABLE';
  played.pass(1000);
  await played.settle();
  expect([locked(played), played.battle.hand.finger, played.told]).toEqual([undefined, undefined, ['目标已离场']]);
});

test.each([
  { x: -30, type: 2 },
  { x: -40, type: undefined },
])('a fish can be locked as long as some of it is in the pond: $x', async ({ x, type }) => {
  const played = await enterRoom(14003);
  played.addFish(2, x, 600);
  await show(played);
  // The tap is 35 or 45 from the middle of the fish, both well within reach, so only the fish's
  // place in the pond decides.
  played.touch('down', 5, 600);
  expect(locked(played)).toBe(type);
});

test('in game 38001 a tap locks the greatest fish under it, and the cannon fires by itself', async () => {
  const played = await enterRoom(38001);
  played.addFish(5, 900, 600);
  played.addFish(12, 910, 600);
  played.addFish(20, 900, 50);
  await show(played);
  // Both fish are 5 away from this tap, so distance can't be what decides between them.
  played.touch('down', 905, 600);
  expect(locked(played)).toBe(12);
  // Behind the cannon nothing can be hit, and a miss changes nothing.
  played.touch('down', 900, 50);
  played.touch('down', 200, 900);
  expect(locked(played)).toBe(12);
  played.pass();
  await played.settle();
  expect(played.last('room.fire')).toMatchObject({ targetFishId: 'fish_2' });

  played.refusals['room.fire'] = 'VOSK_LOCK_UNAVAILABLE';
  played.pass(1000);
  await played.settle();
  // The same tap as before now finds the smaller fish, because the refused one is passed over.
  // Unlike in game 14003, the player is told nothing.
  played.touch('down', 905, 600);
  expect([locked(played), played.told]).toEqual([5, []]);
});

test('shots can be locked on fish of a known shape', () => {
  // `toBe` asks for the very same object: level 5 is clamped to 3, and a missing level counts as
  // 1.
  expect(brannTargeting(31, 5)).toBe(brannTargeting(31, 3));
  expect(brannTargeting(31)).toBe(brannTargeting(31, 1));
  expect(brannTargeting(0)).toBeUndefined();
  const { collider } = brannTargeting(15)!;
  // This shape narrows to a tip at x 90 on the middle line. At y 40 its edge is already back at
  // about x 41, so 80 lies outside.
  expect([brannTapInside(80, 0, collider), brannTapInside(80, 40, collider)]).toEqual([true, false]);
});

test.each([
  { game: 38003, isOn: false },
  { game: 14003, isOn: true },
] as const)(
  'automatic fire of game $game goes on when the player locks fish himself: $isOn',
  async ({ game, isOn }) => {
    const { battle } = await enterRoom(game);
    const { hand } = battle;
    battle.features.autoFire.press();
    expect(hand.isAutomatic).toBe(true);
    pressLock(battle, battle.features);
    expect([hand.isLocking, hand.isAutomatic]).toEqual([true, isOn]);
  },
);

// The fish of type 0 reaches 40 to the right, so 39.5 hits and 41.5 misses. The jellyfish's
// outline is turned by a quarter: 55 above its middle is within its 60 along the body, but 39.5 to
// the side is beyond its half width of about 36.
test.each([
  { why: 'a fish', type: 0, at: { x: 940, y: 600 }, hits: true },
  { why: 'the water before it', type: 0, at: { x: 942, y: 600 }, hits: false },
  { why: 'a jellyfish, which stands upright', type: 6, at: { x: 900, y: 655 }, hits: true },
  { why: 'the water beside one', type: 6, at: { x: 940, y: 600 }, hits: false },
])('in game 38003 a tap on $why: $hits', async ({ type, at, hits }) => {
  const played = await enterRoom(38003);
  played.addFish(type, 900, 600);
  played.pass(100);
  played.battle.hand.isLocking = true;
  // The half unit keeps the tap off the right edge itself, which `brannTapInside` counts as
  // outside.
  played.battle.aim.choose({ x: at.x - 0.5, y: at.y });
  expect(locked(played)).toBe(hits ? type : undefined);
});

test.each([
  { y: -430, isSeen: false },
  { y: -410, isSeen: true },
])(
  'the dragon of game 38003 can be aimed at as soon as he reaches into the picture: $isSeen',
  async ({ y, isSeen }) => {
    const played = await enterRoom(38003);
    // He has come out of hiding.
    played.addFish(21, 960, y, { bornAt: Date.now() - 10_000, expiresAt: Date.now() + 60_000 });
    played.pass(100);
    const [dragon] = played.battle.shoal.actors.values();
    expect(played.battle.aim.rules.aimAt(dragon!, performance.now()) !== undefined).toBe(isSeen);
  },
);

test('the dragon of game 38003 can’t be aimed at while he is drawn on his way to where he swims up', async () => {
  const played = await enterRoom(38003);
  played.addFish(21, 960, -2000, { bornAt: Date.now() - 10_000, expiresAt: Date.now() + 60_000 });
  played.pass(100);
  const [dragon] = played.battle.shoal.actors.values();
  // Half of the delay has passed, so he is drawn halfway between 3000 and -2000, at 500. That is
  // within the picture, but for a boss `aimAt` judges by `position`, which is still far outside.
  Object.assign(dragon!, { from: { x: 960, y: 3000 }, at: performance.now() - 500, delay: 1000 });
  expect(actorPosition(dragon!, performance.now()).y).toBeCloseTo(500, -1);
  expect(played.battle.aim.rules.aimAt(dragon!, performance.now())).toBeUndefined();
});
