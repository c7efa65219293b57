/*
 * Checks the camera's ways between world and screen against numbers that can be worked out by
 * hand. The camera hangs 100 above the origin and looks straight down, so a point's depth is 100
 * minus its y, and the world's -z points up on the screen.
 */
import { expect, test } from 'vitest';
import { Vec3, type XYZ } from '../math';
import { Node } from '../node/node';
import { Camera } from './camera';

const close = ({ x, y, z = 0 }: XYZ) => ({ x: expect.closeTo(x, 3), y: expect.closeTo(y, 3), z: expect.closeTo(z, 3) });

/** On a design of 1920 × 1080, from a point above that looks down to the origin. */
function camera(looks: Partial<Camera>): Camera {
  const node = new Node();
  node.setPosition(0, 100, 0);
  node.setRotationFromEuler(-90, 0, 0);
  return Object.assign(node.addComponent(Camera), looks);
}

// The middle of the screen is (960, 540). With 90 degrees half the height is tan 45° = 1 per unit
// of depth, so 100 to the side becomes 100 * 540 / 100 = 540 at depth 100, and 270 at depth 200.
// Without perspective the scale is 540 / 540 = 1 at any depth.
test.each([
  { how: 'with perspective', looks: { fov: 90 }, near: { x: 1500, y: 540, z: 100 }, far: { x: 1230, y: 540, z: 200 } },
  {
    how: 'without perspective',
    looks: { projection: Camera.ProjectionType.ORTHO, orthoHeight: 540 },
    near: { x: 1060, y: 540, z: 100 },
    far: { x: 1060, y: 540, z: 200 },
  },
])('points of the world are seen $how, and found again', ({ looks, near, far }) => {
  const made = camera(looks);
  expect(made.worldToScreen({ x: 100, y: 0, z: 0 })).toEqual(close(near));
  expect(made.worldToScreen({ x: 100, y: -100, z: 0 })).toEqual(close(far));
  expect(made.screenToWorld(far)).toEqual(close({ x: 100, y: -100, z: 0 }));
  const ray = made.screenPointToRay(far);
  expect(ray.direction.length()).toBeCloseTo(1);
  const { origin, direction } = ray;
  // Follows the ray down to the height of -100, where it must hit the point that was projected.
  expect(ray.at((-100 - origin.y) / direction.y)).toEqual(close({ x: 100, y: -100, z: 0 }));
});

test('a point of the world is found in the space of a node that lies over it', () => {
  const sign = new Node();
  sign.setPosition(960, 540);
  sign.setScale(2, 2);
  // At depth 100 the point is seen at (960 + 540, 540 + 270). From the node's place that is (540,
  // 270), which its scale of 2 halves.
  const at = camera({ fov: 90 }).convertToUINode({ x: 100, y: 0, z: -50 }, sign, new Vec3());
  expect(at).toEqual(close({ x: 270, y: 135, z: 0 }));
});
