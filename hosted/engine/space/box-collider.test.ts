/*
 * Checks BoxCollider.meets with pairs of boxes that lie close to its limits: one unturned at the
 * origin, the other moved and turned by the case. Each pair is asked both ways round, since the
 * answer must not depend on which box asks.
 */
import { beforeEach, expect, test } from 'vitest';
import { director } from '../frame/director';
import { Vec3 } from '../math';
import { Node } from '../node/node';
import { Scene } from '../node/scene';
import { BoxCollider } from './box-collider';

let scene: Scene;
beforeEach(() => director.runScene((scene = new Scene())));

function box(at: readonly [number, number, number], turn: readonly [number, number, number] = [0, 0, 0]): BoxCollider {
  const node = new Node();
  scene.addChild(node);
  node.setPosition(...at);
  node.setRotationFromEuler(...turn);
  const collider = node.addComponent(BoxCollider);
  collider.size = new Vec3(4, 2, 2);
  return collider;
}

// The boxes reach 2 along their own x and 1 along y and z. Side by side they touch up to 2 + 2 =
// 4, so 3.9 meets and 4.1 doesn't. A quarter turn around y leaves 2 + 1 = 3 along x, less than
// 3.9, but gives 1 + 2 = 3 along z, more than 2.5.
test.each<{ why: string; at: [number, number, number]; turn?: [number, number, number]; meets: boolean }>([
  { why: 'side by side', at: [3.9, 0, 0], meets: true },
  { why: 'apart', at: [4.1, 0, 0], meets: false },
  { why: 'turned away', at: [3.9, 0, 0], turn: [0, 90, 0], meets: false },
  { why: 'turned to each other', at: [0, 0, 2.5], turn: [0, 90, 0], meets: true },
  // Only a direction between two of their edges tells.
  { why: 'with edges that pass', at: [1, 2, 2.5], turn: [0, 30, 30], meets: false },
])('boxes meet or not: $why', ({ at, turn, meets }) => {
  const [one, other] = [box([0, 0, 0]), box(at, turn)];
  expect([one.meets(other), other.meets(one)]).toEqual([meets, meets]);
  other.node.active = false;
  expect(one.meets(other)).toBe(false);
});
