/*
 * Drives PymBackgroundShake and its pose sampling with a small set of tables and a clock set by
 * hand, and checks which shakes start, how far the sea swings and when it rests. Every sea() has
 * its own shake, so seen keys and counters never carry over.
 */
import { expect, test } from 'vitest';
import type { BackgroundPose } from '../../../battle-base/records';
import { PymBackgroundShake } from './PymBackgroundShake';
import { sampleBackgroundShake } from './shake-pose';

const row = (id: number, className: string, more: object = {}) => ({
  id,
  className,
  onceTime: 100,
  repeat: 2,
  range: 12,
  isShowByOther: true,
  ...more,
});
/**
 * Effect 1 gives one delay for three rows: row 1 waits 50 ms, row 2 does not wait, and row 9 is
 * dropped because its class is no shake.
 */
const tables = {
  ShakeFX: [
    row(1, 'BackgroundMoveShake'),
    row(2, 'BackgroundScaleShake', { range: 0.05, isShowByOther: false }),
    row(3, 'AbyssSwimShake'),
    row(4, 'AbyssAttackShake'),
    row(9, 'ScreenFlash'),
  ],
  Effect: [
    { id: 1, isShowByOther: true, shakeFXIDArray: [1, 2, 9], shakeFXElapsedTimeArray: [50] },
    { id: 2, isShowByOther: false, shakeFXIDArray: [2] },
    { id: 4, shakeFXIDArray: [3] },
    { id: 5, shakeFXIDArray: [4] },
  ],
};

// A move shake fades with the square of the swing's number: range 12 gives 16 at the first peak,
// and 12 / 4 = 3 gives 4 at the second. Abyss shakes ignore the row's range, take the cue's or
// else 6, and do not fade.
test.each([
  { why: 'a quarter of the first swing', className: 'BackgroundMoveShake', at: 25, reach: 16 },
  { why: 'a quarter of the second', className: 'BackgroundMoveShake', at: 125, reach: 4 },
  { why: 'the end', className: 'BackgroundMoveShake', at: 200, reach: 0 },
  { why: 'before the start', className: 'BackgroundMoveShake', at: -1, reach: 0 },
  { why: "a boss's step of its own range", className: 'AbyssSwimShake', at: 125, range: 3, reach: 4 },
  { why: "a boss's step without one", className: 'AbyssSwimShake', at: 125, reach: 8 },
  { why: 'another kind of effect', className: 'ScreenFlash', at: 25, reach: 0 },
])('at $why the sea lies $reach to the side', ({ className, at, range, reach }) => {
  const pose = sampleBackgroundShake(row(1, className), at, 'key', range);
  expect([Math.abs(pose.x), Math.abs(pose.y), pose.active]).toEqual([reach, reach, reach > 0]);
});

function sea({ still = false } = {}) {
  const poses: BackgroundPose[] = [];
  const shake = new PymBackgroundShake(
    () => tables,
    (pose) => poses.push(pose),
    () => still,
  );
  return { shake, poses, show: (now: number) => (shake.tick(now), poses.at(-1)) };
}

test('an occurrence shakes the sea once, and other players only as far as the pack says', () => {
  const { shake } = sea();
  shake.cue(1, 'mine', true, 0);
  shake.cue(1, 'mine', true, 0);
  shake.cue(1, 'theirs', false, 0);
  shake.cue(2, 'theirs', false, 0);
  shake.cue(77, 'unknown', true, 0);
  // Three are queued: rows 1 and 2 for the player, row 1 alone for the other. The repeated cue
  // adds the two duplicates.
  expect([shake.queued, shake.duplicates]).toEqual([3, 2]);
});

test('the newest shake that is due cuts off all others, and the sea comes to rest once', () => {
  const { shake, poses, show } = sea();
  shake.cue(1, 'a', true, 0);
  expect(show(25)!.scale).toBeCloseTo(0.95);
  expect(show(75)).toMatchObject({ scale: 1, active: true });
  expect([show(300)!.active, poses.length]).toEqual([false, 3]);
  show(400);
  expect([shake.played, poses.length]).toEqual([2, 3]);
});

test('who wants no motion gets none', () => {
  const { shake, poses } = sea({ still: true });
  shake.cue(1, 'a', true, 0);
  shake.tick(60);
  expect([shake.suppressed, poses]).toEqual([2, []]);
});

test("the abyss boss's steps are felt more near the middle, and none that a gap has swallowed", () => {
  const reachAt = (x: number, ages: readonly number[]) => {
    const { shake, show } = sea();
    for (const age of ages) shake.observeAbyss('boss', age, { x, y: 360 }, undefined, 0, 0);
    return show(25)?.x;
  };
  // His first step comes 20/24 s into a swim that plays at half its pace.
  expect(reachAt(640, [1.6, 1.7])).toBe(8);
  // He is 1000 from the middle, where 210 / 960 falls below the floor of 0.3: the range is 6 * 0.3
  // = 1.8, which gives 2.4 on screen.
  expect(reachAt(1640, [1.6, 1.7])).toBeCloseTo(2.4);
  // A first sighting has no earlier age to compare with, so it yields no step.
  expect(reachAt(640, [1.7])).toBeUndefined();
  expect(reachAt(640, [1, 1.7])).toBeUndefined();
});
