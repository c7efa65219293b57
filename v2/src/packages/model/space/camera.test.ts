import { expect, test } from 'vitest';
import { M7011Camera } from './camera';
import { fromEuler, NO_TURN, ORIGIN } from './vector';

const at = (x: number, y: number, z: number) => ({ x, y, z });
const near = (point: object | undefined) =>
  point && Object.fromEntries(Object.entries(point).map(([name, value]) => [name, expect.closeTo(value as number, 6)]));

test.each([
  { why: 'straight ahead', euler: ORIGIN, point: at(0, 0, -10), shown: { x: 782, y: 320, depth: 10 } },
  { why: 'above and right', euler: ORIGIN, point: at(1, 1, -10), shown: { x: 814, y: 288, depth: 10 } },
  {
    why: 'after a quarter turn to the left',
    euler: at(0, 90, 0),
    point: at(-10, 0, 0),
    shown: { x: 782, y: 320, depth: 10 },
  },
  { why: 'looking down', euler: at(-90, 0, 0), point: at(0, -10, -1), shown: { x: 782, y: 288, depth: 10 } },
  { why: 'at the least depth', euler: ORIGIN, point: at(0, 0, -1), shown: { x: 782, y: 320, depth: 1 } },
  { why: 'too near', euler: ORIGIN, point: at(0, 0, -0.999), shown: undefined },
])('a point $why has its place on the screen, by every way', ({ euler, point, shown }) => {
  const camera = new M7011Camera(ORIGIN, fromEuler(euler), 90, 1, 1000);
  expect(camera.project(point)).toEqual(near(shown));
  const clipped = [0, 0, 0, 0];
  camera.clip(point, clipped, 0);
  const [x, y, z, w] = clipped as [number, number, number, number];
  expect(w).toBeCloseTo(-camera.viewZ(point.x, point.y, point.z));
  if (!shown) return;
  expect({ x: ((x / w + 1) * 1564) / 2, y: ((1 - y / w) * 640) / 2, depth: w }).toEqual(near(shown));
  expect(z / w).toBeCloseTo(1 - (2 * (1000 - w)) / (999 * w));
});

test('only a new pose counts as a change, and the camera finds back to its rest', () => {
  const camera = new M7011Camera(at(0, 100, 0), NO_TURN, 60, 1, 1000);
  const revisions = [
    () => camera.pose(),
    () => camera.pose(at(0, 100, 0), ORIGIN),
    () => camera.pose(at(0, 100, 0), ORIGIN),
    () => camera.pose(at(0, 50, 0), at(-45, 0, 0)),
    () => camera.pose(),
    () => camera.pose(),
  ].map((step) => (step(), camera.revision));
  expect(revisions).toEqual([0, 1, 1, 2, 3, 3]);
  expect(camera).toMatchObject({ moving: false, position: at(0, 100, 0), rotation: NO_TURN });
});

test('a point of the screen lies over a point of the plane that projects back to it', () => {
  const camera = new M7011Camera(at(10, 200, 300), fromEuler(at(-40, 15, 0)), 45, 1, 2000);
  const under = camera.plane(500, 400, 70)!;
  expect(under.y).toBe(70);
  expect(camera.project(under)).toEqual(near({ x: 500, y: 400, depth: camera.project(under)!.depth }));
  expect(camera.plane(500, 400, 250)).toBeUndefined();
  expect(new M7011Camera(ORIGIN, NO_TURN, 45, 1, 2000).plane(782, 100, -10)).toBeUndefined();
});
