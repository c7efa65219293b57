/*
 * Drives shots through `recoveredProjectile` and its animations at chosen ages, and reads the
 * result from the scene nodes. The cases cover sampling a flight, choosing a clip by cannon and
 * timing, a clip that waits for arrival, the tongue's reach and return, and the laser's bend. The
 * clips come from the real art libraries, so a change to that art can break expectations here.
 */
import { expect, test } from 'vitest';
import type { SceneNode } from '../../../../engine/index';
import { sampleProjectile, type FlightPath } from '../../room/FishingProjectilePath';
import { recoveredProjectile } from './FishingProjectileArt';

const ORIGIN = { x: 100, y: 700 };

/** Straight up, with a bounce back down after so many units; 1000 units a second. */
function flight(up: number, down = 0): FlightPath {
  // Up is towards smaller y. At 1000 units a second one unit takes one millisecond, so lengths
  // also serve as start and end times.
  const top = { x: 100, y: 700 - up };
  const first = { from: ORIGIN, to: top, start: 0, end: up, angle: 0 };
  const second = { from: top, to: { x: 100, y: top.y + down }, start: up, end: up + down, angle: 180 };
  return { segments: down ? [first, second] : [first], duration: up + down };
}

const at = (x: number, y: number) => ({ x, y, angle: 0, ended: false });

// An age before the launch stays at the start and one past the end stays at the last point. At
// exactly 600 ms the shot already has the heading after the bounce.
test.each([
  { elapsed: -50, y: 700, angle: 0, ended: false },
  { elapsed: 300, y: 400, angle: 0, ended: false },
  { elapsed: 600, y: 100, angle: 180, ended: false },
  { elapsed: 650, y: 150, angle: 180, ended: false },
  { elapsed: 900, y: 200, angle: 180, ended: true },
])('$elapsed ms after its launch a shot is at $y', ({ elapsed, ...expected }) => {
  expect(sampleProjectile(flight(600, 100), elapsed)).toEqual({ x: 100, ...expected });
});

test('a shot without a way is over', () => {
  expect(sampleProjectile({ segments: [], duration: 0 }, 0)).toEqual({ x: 0, y: 0, angle: 0, ended: true });
});

// The phase "toString" finds nothing because ROCKETS is a Map, where a plain object would return
// an inherited function. A laser without a flight can't become a streak and falls back to a single
// clip.
test.each([
  { why: 'always of its own', id: 11, timing: undefined, key: 'bullet11', repeats: false },
  { why: 'a marked bubble', id: 8, timing: { branchId: 'a:bubble:1' }, key: 'bullet8', repeats: true },
  { why: 'a streak without a flight', id: 7, timing: { branchId: 'a:laser:1' }, key: 'bullet7', repeats: false },
  { why: 'a rocket on its way', id: 15, timing: { phase: 'approach' }, key: 'j20Approach', repeats: false },
  { why: 'a rocket that has split', id: 15, timing: { phase: 'split' }, key: 'j20Split', repeats: true },
  { why: 'an ordinary rocket', id: 15, timing: { phase: 'toString' }, key: 'bullet15', repeats: false },
  { why: 'a cannon that strokes', id: 10, timing: undefined, key: undefined, repeats: false },
])('the shot of cannon $id: $why', ({ id, timing, key, repeats }) => {
  const shot = recoveredProjectile(id, ORIGIN, 0, timing);
  expect(shot?.key).toBe(key);
  if (!shot) return;
  shot.animation.tick(60_000, at(0, 0));
  // It never ends by itself.
  expect(shot.node.children[0]!.visible).toBe(true);
  // A clip that runs once is held just before its end, so two late ages give the same pose; only a
  // looping one still moves between them.
  const poses = [60_000, 60_050].map((age) => {
    shot.animation.tick(age, at(0, 0));
    return JSON.stringify([...shot.node.walk()].map(({ scaleX, scaleY, rotation }) => [scaleX, scaleY, rotation]));
  });
  expect(poses[0] !== poses[1]).toBe(repeats);
});

test('a rocket opens when it arrives', () => {
  const { node, animation } = recoveredProjectile(15, ORIGIN, 0, { phase: 'approach', flightMs: 500 })!;
  const rocket = [...node.walk()].find(({ name }) => name === 'rocket')!;
  // The clip's time starts at the arrival: ages 0 and 500 both draw its first moment, and 700
  // draws it 0.2 seconds in.
  const scales = [0, 500, 700].map((age) => {
    animation.tick(age, at(0, 0));
    return rocket.scaleX;
  });
  expect(scales).toEqual([1, 1, expect.closeTo(1.25)]);
});

// Drawing back starts at 400 + 250 = 650 ms and takes 100, so at 700 half of the 400 units is left
// and at 750 none.
test.each([
  [200, 200],
  [400, 400],
  [650, 400],
  [700, 200],
  [750, 0],
])('%d ms after it shot out a tongue is %d long', (age, length) => {
  const timing = { branchId: 'a:tongue:1', flightMs: 400, holdMs: 250, retractMs: 100 };
  const { node, animation } = recoveredProjectile(6, ORIGIN, 0, timing)!;
  animation.tick(age, at(100 + Math.min(age, 400), 700));
  const named = (name: string) => [...node.walk()].find((each) => each.name === name)!;
  // The target lies straight to the right of the cannon, and headings count from up, hence 90.
  expect([node.x, node.y, node.rotation]).toEqual([100, 700, 90]);
  // 13 is the strip's unscaled height in ClipShot, so the product is the strip's length on screen.
  expect([named('head').y, named('mid').scaleY * 13]).toEqual([expect.closeTo(-length), expect.closeTo(length)]);
});

test('a streak of light is 200 units long and bends around a bounce', () => {
  const { node, animation } = recoveredProjectile(7, ORIGIN, 0, { branchId: 'a:laser:1', flight: flight(600, 400) })!;
  const pieces = (age: number) => {
    animation.tick(age, at(0, 0));
    const shown = node.children.filter(({ visible }) => visible);
    // Turns the scale back into units, which holds while the laser's art is 200 high.
    return shown.map(({ y, scaleY, rotation }: SceneNode) => [y, scaleY * 200, rotation]);
  };
  expect(pieces(100)).toEqual([[-100, 100, 0]]);
  expect(pieces(500)).toEqual([[-500, 200, 0]]);
  // The head is 700 along the path: 100 units still lie below the bounce at -600, and 100 already
  // lead back down to -500.
  expect(pieces(700)).toEqual([
    [-600, 100, 0],
    [-500, 100, 180],
  ]);
});
