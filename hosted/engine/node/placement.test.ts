/*
 * Checks how nodes place, turn and scale in space, with results worked out by hand or reached by a
 * second way. A nested pair of nodes serves the tests of world values; the others compare
 * quaternions with angles and with the flat view's rotation. Rounding is allowed for throughout.
 */
import { expect, test } from 'vitest';
import { Quat, Vec3, type XYZ } from '../math';
import { worldMatrix, beginPicture } from '../space/world-matrix';
import { Node } from './node';

/**
 * Without a z the expected depth is 0, so a flat point must not gain any.
 */
const close = ({ x, y, z = 0 }: XYZ) => ({ x: expect.closeTo(x, 4), y: expect.closeTo(y, 4), z: expect.closeTo(z, 4) });

/** A node that is moved, turned and stretched below another one that is, too. */
function nested(): Node {
  const parent = new Node();
  parent.setPosition(10, 20, 30);
  parent.setRotationFromEuler(0, 90, 0);
  parent.setScale(2, 2, 2);
  const child = new Node();
  parent.addChild(child);
  child.setPosition(1, 2, 3);
  child.setRotationFromEuler(30, 40, 50);
  return child;
}

test('points go to the world and back through nodes that are turned in space', () => {
  const child = nested();
  // The parent doubles (1, 2, 3) to (2, 4, 6), turns it about y to (6, 4, -2) and adds (10, 20,
  // 30).
  expect(child.worldPosition).toEqual(close({ x: 16, y: 24, z: 28 }));
  const point = child.toWorld(new Vec3(1, -2, 3));
  // fromWorld writes into the point it is given, and the world point is needed again below.
  expect(child.fromWorld(point.clone())).toEqual(close({ x: 1, y: -2, z: 3 }));
  // Cameras see it at the same place.
  beginPicture();
  const matrix = worldMatrix(child);
  // Multiplies the matrix, stored column by column, with (1, -2, 3); the last column is the move.
  const [x, y, z] = [0, 1, 2].map((i) => matrix[i]! - 2 * matrix[i + 4]! + 3 * matrix[i + 8]! + matrix[i + 12]!);
  expect(point).toEqual(close({ x: x!, y: y!, z: z! }));
});

test('a node takes a place, a turn and a size of the world, whatever is above it', () => {
  const child = nested();
  const turn = Quat.fromEuler(-20, 100, 5);
  child.worldPosition = { x: 5, y: 6, z: 7 };
  child.worldRotation = turn;
  child.worldScale = { x: 1, y: 2, z: 3 };
  expect(child.worldPosition).toEqual(close({ x: 5, y: 6, z: 7 }));
  expect(child.worldRotation.toEuler()).toEqual(close({ x: -20, y: 100, z: 5 }));
  expect(child.scale).toEqual(close({ x: 0.5, y: 1, z: 1.5 }));
  expect(turn.rotate(new Vec3(0, 0, 1)).length()).toBeCloseTo(1);
});

test.each([{ angles: [10, 20, 30] }, { angles: [-170, 10, 89] }, { angles: [0, 40, 90] }, { angles: [0, -60, -90] }])(
  'a quaternion gives back the angles $angles',
  ({ angles: [x = 0, y = 0, z = 0] }) => {
    expect(Quat.fromEuler(x, y, z).toEuler()).toEqual(close({ x, y, z }));
  },
);

test('a turn within the plane turns the flat picture, as an angle does', () => {
  const node = new Node();
  node.setRotation(Quat.fromEuler(0, 0, 30));
  expect([node.angle, node.view.rotation]).toEqual([expect.closeTo(30), expect.closeTo(-30)]);
  node.setRotation(Quat.fromEuler(10, 0, 30));
  expect(node.eulerAngles).toEqual(close({ x: 10, y: 0, z: 30 }));
  // Setting the angle drops the turn in space, so the 10 degrees about x are gone.
  node.angle = 5;
  expect(node.eulerAngles).toEqual(close({ x: 0, y: 0, z: 5 }));
});
