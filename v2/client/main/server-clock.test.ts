/*
 * Feeds `ServerClock` with simulated packets, one pushed every 45 ms, and checks how far its
 * offset strays when delays change, packets bunch up or a clock jumps. Both times are passed in,
 * so nothing really waits.
 */
import { expect, test } from 'vitest';
import { ServerClock } from './server-clock';

const PUSH_MS = 45;

/** Lets packets arrive for so long, each so late, and gives the clock's error after the last. */
function hear(clock: ServerClock, from: number, ms: number, late: (i: number) => number, skew = 0): number {
  let error = 0;
  for (let i = 0; i * PUSH_MS <= ms; i++) {
    const at = from + i * PUSH_MS;
    const now = at + late(i);
    // Zero when the clock expects just this packet's delay: pushed at 1000 and read at 1200, an
    // offset of -200 gives 0.
    error = now + clock.follow(at + skew, now) - (at + skew);
  }
  return error;
}

test.each([
  { why: 'a longer way', late: 300, skew: 0 },
  { why: 'a shorter way', late: 120, skew: 0 },
  { why: 'another time at the server', late: 200, skew: 3_600_000 },
  { why: 'another time at the client', late: 200, skew: -90_000 },
])('$why is known within a second', ({ late, skew }) => {
  const clock = new ServerClock();
  clock.set(1000, 1200);
  expect(Math.abs(hear(clock, 1000, 2000, () => 200))).toBeLessThan(1);
  // Delays of 300 and 120 are eased in. The server's jump forward is taken at once, but the jump
  // back must agree for 800 ms first, which these 1000 ms leave room for.
  expect(Math.abs(hear(clock, 3045, 1000, () => late, skew))).toBeLessThan(12);
});

test('packets that a busy page reads all at once do not set the clock back', () => {
  const clock = new ServerClock();
  clock.set(1000, 1200);
  hear(clock, 1000, 2000, () => 200);
  // Half a second's packets, read at its end.
  const error = hear(clock, 3045, 450, (i) => 650 - i * PUSH_MS);
  // All eleven packets are read at 3695 and share one entry, which keeps the largest offset: 3495
  // - 3695 = -200.
  expect(Math.abs(error)).toBeLessThan(20);
});

test('a page that draws rarely is right soon, though it has read the first packet late', () => {
  const clock = new ServerClock();
  clock.set(1000, 1300);
  // Reads fall on full 100 ms, so delays run from 100 to just under 200: a packet of 1045 is read
  // at 1200.
  let offset = -300;
  for (let at = 1045; at < 6000; at += PUSH_MS) offset = clock.follow(at, Math.ceil((at + 100) / 100) * 100);
  expect(Math.abs(offset + 100)).toBeLessThan(50);
});

test.each([
  { how: 'all at once', after: () => 0 },
  { how: 'one after the other', after: (i: number) => 6 * i },
  { how: 'in larger and larger portions', after: (i: number) => 150 * Math.floor(Math.log2(i + 1)) },
])('what a silence has held up moves the clock neither back nor on, though it comes $how', ({ after }) => {
  const clock = new ServerClock();
  clock.set(1000, 1200);
  hear(clock, 1000, 2000, () => 200);
  let offset = -200;
  for (let i = 0; i < 80; i++) {
    const at = 3045 + i * PUSH_MS;
    const before = offset;
    // The first packet is 2200 ms late. When all come at once, the usual 200 ms is back from i =
    // 45, pushed at 5070.
    offset = clock.follow(at, Math.max(at + 200, 5245 + after(i)));
    expect(Math.abs(offset - before)).toBeLessThan(60);
  }
  expect(Math.abs(offset + 200)).toBeLessThan(20);
});

test('a machine whose clock has slept with it is right again with the next packet, however rare they are', () => {
  const clock = new ServerClock();
  clock.set(1000, 1200);
  clock.follow(1600, 1800);
  // The server moved on by 20,600 ms and the local clock by 600, so the offset goes from -200 to
  // 19,800 in one step.
  expect(2400 + clock.follow(22_200, 2400)).toBe(22_200);
});
