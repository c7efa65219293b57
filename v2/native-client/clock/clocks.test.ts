/*
 * Checks both clocks against a hand-driven monotonic time, so that each expected value can be
 * worked out exactly. pass moves that time on, while the server's time comes in through observe or
 * reset alone. The first two tests cover the slow correction, the others the rests and the frame
 * count of a room.
 */
import { beforeEach, expect, test } from 'vitest';
import { FishingAnimationClock } from './FishingAnimationClock';
import { NativeAnimationClock } from './NativeAnimationClock';

const SERVER = 1_800_000_000_000;
let time = 0;
beforeEach(() => void (time = 500));
const pass = (ms: number) => void (time += ms);

test('a server that is far ahead is approached by three hundredths, and by two seconds at most', () => {
  const clock = new FishingAnimationClock(() => time);
  clock.observe(SERVER, 100);
  // Half of the round trip of 100 is added to the first sample.
  expect(clock.now()).toBe(SERVER + 50);
  // All three are ignored: 2001 is just above the limit of 2000, and the others are no valid
  // durations.
  for (const roundTrip of [2001, -1, NaN]) clock.observe(SERVER + 9000, roundTrip);
  pass(1000);
  expect(clock.now()).toBe(SERVER + 1050);
  // The clock stands at 1050, so the sample is 5000 ahead, of which 2000 are kept as correction.
  clock.observe(SERVER + 6050, 0);
  pass(10_000);
  // Three hundredths of 10,000 are 300: 1050 + 10,000 + 300 = 11,350.
  expect(clock.now()).toBeCloseTo(SERVER + 11_350, 3);
  pass(90_000);
  // 90,000 would allow 2700, but only 1700 of the correction are left: 11,350 + 90,000 + 1700 =
  // 103,050.
  expect(clock.now()).toBeCloseTo(SERVER + 103_050, 3);
});

test('a server that is behind slows the clock down and never turns it back', () => {
  const clock = new FishingAnimationClock(() => time);
  clock.reset(SERVER);
  clock.observe(SERVER - 60_000, 0);
  expect(clock.now()).toBe(SERVER);
  pass(100);
  // Slowed by three hundredths, 100 ms count as 97.
  expect(clock.now()).toBeCloseTo(SERVER + 97, 3);
  // A monotonic reading that goes back counts as no time passed.
  time -= 50;
  expect(clock.now()).toBeCloseTo(SERVER + 97, 3);
});

test('a room that rests stands still, and goes on where the server is by then', () => {
  const clock = new NativeAnimationClock(() => time);
  expect([clock.frame(), clock.ready]).toEqual([0, false]);
  clock.observe(SERVER);
  expect([clock.frame(), clock.delta]).toEqual([SERVER, 0]);
  pass(16);
  expect([clock.frame(), clock.delta, clock.drift]).toEqual([SERVER + 16, 16, 16]);
  for (let times = 0; times < 40; times++) {
    pass(1000);
    expect([clock.frame(false), clock.delta]).toEqual([SERVER + 16, 0]);
  }
  clock.observe(SERVER + 40_000);
  pass(16);
  // The first frame after the rest starts from the newest sample plus the 16 ms since it came, and
  // its delta is 0 in spite of the leap.
  expect([clock.frame(), clock.delta]).toEqual([SERVER + 40_016, 0]);
  // The server's own time has rested, too.
  clock.frame(false);
  pass(5000);
  clock.observe(SERVER + 40_000);
  pass(30);
  // The repeated sample renews the moment it was taken, so only the last 30 ms are added and not
  // the 5000 before it.
  expect(clock.frame()).toBe(SERVER + 40_030);
  clock.observe(SERVER - 1);
  expect(clock.serverAt).toBe(SERVER + 40_000);
});

test('a machine that has slept goes on where the server is by then', () => {
  const clock = new NativeAnimationClock(() => time);
  clock.observe(SERVER);
  clock.frame();
  // What has come meanwhile is heard all at once.
  for (let at = 200; at <= 20_000; at += 200) clock.observe(SERVER + at);
  expect([clock.frame(), clock.delta]).toEqual([SERVER + 20_000, 0]);
});

test('frames are counted by the second, resting ones not', () => {
  const clock = new NativeAnimationClock(() => time);
  clock.observe(SERVER);
  const seen = new Set<number>();
  for (let frame = 0; frame <= 200; frame++) {
    clock.frame();
    clock.frame(false);
    seen.add(clock.fps);
    pass(20);
  }
  // The first window counts the frames at both of its ends, 51 in 1000 ms; later ones start from
  // zero and count 50. The resting calls in between add nothing.
  expect([...seen]).toEqual([0, 51, 50]);
});
