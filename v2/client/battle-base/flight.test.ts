/*
 * Checks where a shot is at a given age, on a fixed path, after it has lost its target and while
 * it follows one. The tests share one path and read it through `sampleProjectile`.
 */
import { expect, test } from 'vitest';
import { flightPath, flyStraight, flyTowards, leaveMuzzle, sampleProjectile, type FlightPath } from './flight';

const field = { left: 0, right: 1280, top: 0, bottom: 720 };
/**
 * The doubled first point has no length and makes no segment. Two legs of 500 units at 1000 units
 * per second take 500 ms each, so at 750 the shot is halfway along the second.
 */
const up = flightPath(
  [
    { x: 100, y: 700 },
    { x: 100, y: 700 },
    { x: 100, y: 200 },
    { x: 600, y: 200 },
  ],
  1000,
);

test.each([
  { why: 'before its start', at: -50, point: { x: 100, y: 700, angle: 0, ended: false } },
  { why: 'past a point that stands twice', at: 250, point: { x: 100, y: 450, angle: 0, ended: false } },
  { why: 'on its second leg', at: 750, point: { x: 350, y: 200, angle: 90, ended: false } },
  { why: 'after its end', at: 2000, point: { x: 600, y: 200, angle: 90, ended: true } },
])('a shot is on its path $why', ({ at, point }) => {
  expect(sampleProjectile(up, at)).toEqual(point);
});

test('a shot without a target goes on as it flew, and comes back from the edges', () => {
  const path = flyStraight(up, 750, 1000, field);
  expect(sampleProjectile(path, 750)).toMatchObject({ x: 350, y: 200, angle: 90 });
  // 930 units to the right edge, and 70 back.
  expect(sampleProjectile(path, 1750)).toMatchObject({ x: 1210, y: 200, angle: -90 });
});

test('a shot follows a target that moves, and waits for it where it stands', () => {
  const target = { x: 100, y: 400 };
  // `flyTowards` pushes onto the array it is given; `leaveMuzzle` makes a new one, so `up` stays
  // as it was.
  let path: FlightPath = leaveMuzzle(up);
  for (let age = 0; age <= 600; age += 16) {
    target.x += 8;
    path = flyTowards(path, age, 1000, target);
  }
  const last = path.segments.at(-1)!;
  expect(last.to).toEqual(target);
  // The steps stop at 6000 ms, so at 9000 the flight has ended.
  expect(sampleProjectile(flyTowards(path, 9000, 1000, target), 9000)).toMatchObject({ ...target, ended: true });
});
