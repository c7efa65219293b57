/*
 * Checks the finished world contract first, then how a pose follows from path, time and motion,
 * and finally the directions of the guns. The pose tests use a short straight path in place of the
 * contract's, so that expected places can be worked out by hand.
 */
import { expect, test } from 'vitest';
import { CORVO_BOUNDS, corvoAngle, corvoDirection, corvoGunBase } from '../geometry';
import { mirrorCorvoWorld } from './contract';
import { mirrorCorvoPose, type CorvoMotion, type CorvoWorldPath } from './pose';

test("the world's paths let every fish come from outside and leave again", () => {
  const { paths } = mirrorCorvoWorld();
  // Counting distinct ids also catches a path that is listed twice.
  expect(new Set(paths.map(({ id }) => id)).size).toBe(31);
  const { minX, maxX, minY, maxY } = CORVO_BOUNDS;
  for (const { id, points, axes } of paths) {
    expect(axes).toHaveLength(points.length);
    for (const [index, { x, y, z, elapsed }] of points.entries()) {
      // Elapsed must rise strictly, since the pose finds its piece by a binary search over it.
      const isPaced = elapsed === 0 ? index === 0 : elapsed > points[index - 1]!.elapsed;
      if (!isPaced || ![x, y, z].every(Number.isFinite)) throw new Error(`Path ${id} breaks off at ${index}`);
    }
    const { x, y } = points.at(-1)!;
    expect(x < minX - 90 || x > maxX + 90 || y < minY - 90 || y > maxY + 90).toBe(true);
  }
});

const STRAIGHT = { right: { x: 0, y: 0, z: -1 }, up: { x: 0, y: 1, z: 0 }, forward: { x: 1, y: 0, z: 0 } };
/**
 * Ten units a path second; at the default speed of 2 a fish covers 20 units each second.
 */
const line = (id: number): CorvoWorldPath => ({
  id,
  points: [
    { x: 0, y: 40, z: 0, elapsed: 0 },
    { x: 100, y: 40, z: 0, elapsed: 10 },
  ],
  axes: [STRAIGHT, STRAIGHT],
});

// Times count from birth, in milliseconds. In reverse, 1000 ms swim 2 path seconds, which leaves
// 10 - 2 = 8 and x = 80. Turned over, the end at (100, 40) becomes 960 - 100 = 860 and 540 - 40 =
// 500, and two layers add 200 to z.
test.each<[string, number, Partial<CorvoMotion> | undefined, object]>([
  ['before its birth', -50, undefined, { x: 0, y: 40 }],
  ['on its way', 2500, undefined, { x: 50, y: 40 }],
  ['at the end', 9000, undefined, { x: 100, y: 40 }],
  ['the other way round', 1000, { reverse: true }, { x: 80, y: 40 }],
  ['slower', 1000, { speed: 1 }, { x: 10, y: 40 }],
  ['turned over', 5000, { mirror: true, invert: true, zLayer: 2 }, { x: 860, y: 500, z: 200 }],
  ['in a row of its own', 5000, { rowOffset: 30 }, { x: 100, y: 70 }],
])('a fish is in its place %s', (_, after, motion, place) => {
  const fish = { bornAt: 1000, symbolId: 3, pathId: 1000, ...(motion && { motion }) };
  expect(mirrorCorvoPose(fish, line(1000), 1000 + after, 2).position).toMatchObject(place);
});

// Both fish have the same symbol and motion: the path's id alone decides whether the axes are
// turned.
test('a turned fish looks where it swims, but a boss keeps its side to the viewer', () => {
  const axesOn = (pathId: number) => {
    const fish = { bornAt: 0, symbolId: 100, pathId, motion: { mirror: true } };
    return mirrorCorvoPose(fish, line(pathId), 1000, 2);
  };
  expect(axesOn(1000)).toMatchObject({ forward: { x: -1 }, right: { z: 1 }, up: { y: 1 } });
  expect(axesOn(9000)).toMatchObject(STRAIGHT);
});

test.each([0, 1, 2, 3])('a shot from seat %i flies into the field, and its angle can be told from it', (seat) => {
  const { y } = corvoDirection(seat, 0);
  expect(y).toBe(corvoGunBase(seat).y < 270 ? 1 : -1);
  // Angle to direction and back must give the same 35 degrees for upper and lower seats alike.
  expect(corvoAngle(seat, corvoDirection(seat, 35))).toBeCloseTo(35);
  expect(() => corvoGunBase(seat + 0.5)).toThrow('INVALID_INTEGER');
});
