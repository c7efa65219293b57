/*
 * Checks the configured paths as a whole, then the two ways of moving: curves sampled by
 * parameter, and fish steered step by step. The first test collects the ids of faulty paths, so a
 * failure names them. The steering tests call `follow` directly with control points in the 960x540
 * source plane.
 */
import { expect, test } from 'vitest';
import { SOURCE_PATHS } from '../numeric/paths';
import type { Point } from '../records/geometry';
import { cubic, dragonPathLength, follow, sampleDragonPath } from './dragon-paths';

const distance = (a: Point, b: Point) => Math.hypot(a.x - b.x, a.y - b.y);
/** The most that any screen shows, with room for half a small fish. */
const visible = ({ x, y }: Point) => x > -240 - 40 && x < 1520 + 40 && y > -40 && y < 760;
const onScreen = ({ x, y }: Point) => x > 0 && x < 1280 && y > 0 && y < 720;

/** Rings are born inside the scene. */
const isRing = (id: number) => Math.floor((id % 100) / 10) === 5;

test('every path brings a fish through the scene at an even pace', () => {
  const faults = SOURCE_PATHS.filter(({ id }) => {
    const key = `dragon7001_p${id}`;
    const points = Array.from({ length: 101 }, (_, i) => sampleDragonPath(key, i / 100));
    // Equal steps of the curve parameter are not equal distances, hence the allowance of up to
    // three times between longest and shortest. A stride of 0 fails too, as the ratio is then no
    // finite number.
    const strides = points.slice(1).map((point, i) => distance(point, points[i]!));
    const hidden = !visible(points.at(-1)!) && (isRing(id) || !visible(points[0]!));
    const even = Math.max(...strides) / Math.min(...strides) < 3;
    return !(hidden && even && points.filter(onScreen).length > 40 && dragonPathLength(key)! > 1000);
  });
  expect(faults).toEqual([]);
});

test('a curve is sampled by its parameter, in world units', () => {
  const controlPoints = [0, 320, 640, 960].map((x) => ({ x, y: 270 })) as [Point, Point, Point, Point];
  expect(cubic({ controlPoints }, 0.5)).toEqual({ x: 640, y: 360 });
});

const at = (x: number, y: number) => ({ x, y });
/**
 * Steps are stored in world units, x before y; 0.75 undoes the 4/3 scale.
 */
const last = (steps: Float64Array) => at(steps.at(-2)! * 0.75, steps.at(-1)! * 0.75);

// Steps are 0.2 long. The first fish stops once it is less than 15 from 900, the second once it is
// past 1500 after having been in the plane. Coinciding points give atan2(0, 0) = 0, a bearing to
// the right.
test.each([
  { why: 'near its last point', points: [at(0, 270), at(300, 270), at(600, 270), at(900, 270)], end: at(885.2, 270) },
  {
    why: 'once it is far out',
    points: [at(900, 270), at(2000, 270), at(2000, 270), at(2000, 270)],
    end: at(1500.2, 270),
  },
  {
    why: 'to the right when its first points coincide',
    points: [at(0, 0), at(0, 0), at(400, 0), at(800, 0)],
    end: at(785.2, 0),
  },
])('a steered fish ends $why', ({ points, end }) => {
  const steps = follow(points as [Point, Point, Point, Point]);
  expect(distance(last(steps), end)).toBeLessThan(0.3);
});

// Turning 0.15 degrees per 0.2 units makes a circle of radius about 76. The fish takes the third
// point near (430, 270) and then circles almost exactly around (432, 194), never within 15 of it,
// until the step limit ends the loop.
test('a steered fish that circles its last point for ever is a fault of the path', () => {
  const circled = [at(100, 270), at(300, 270), at(480, 270), at(432, 194)] as [Point, Point, Point, Point];
  expect(() => follow(circled)).toThrow('7001_ORIGINAL_PATH_DID_NOT_TERMINATE');
});
