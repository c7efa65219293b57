/*
 * Checks that a point passed through carried lands on its old screen position after the camera has
 * been posed elsewhere.
 */
import { expect, test } from 'vitest';
import { fromEuler, M7011Camera } from '../../../src/packages/model';
import { carried } from './carried';

test('what is carried keeps its place on the screen while the camera moves', () => {
  const at = (x: number, y: number, z: number) => ({ x, y, z });
  const camera = new M7011Camera(at(10, 200, 300), fromEuler(at(-40, 0, 0)), 45, 1, 2000);
  const cannon = at(60, 0, 90);
  const home = camera.project(cannon)!;
  camera.pose(at(-50, 160, 240), at(-38, 3, 0));
  // Without this visible shift, the last check would also pass for a carried that returned its
  // input unchanged.
  expect(camera.project(cannon)!.x - home.x).toBeGreaterThan(50);
  const seen = camera.project(carried(camera, cannon))!;
  expect([seen.x, seen.y]).toEqual([expect.closeTo(home.x), expect.closeTo(home.y)]);
});
