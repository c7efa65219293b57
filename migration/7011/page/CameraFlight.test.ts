/*
 * Flies a camera along a one-second clip and compares where things stand in the camera's own space
 * before and during the flight. The cannon is only a child of a carried layer, so it shows that
 * moving the layer is enough.
 */
import { expect, test } from 'vitest';
import { AnimationClip, Node } from '../../../hosted/engine';
import type { VoskChannel } from '../../../v2/src/packages';
import { CameraFlight } from './CameraFlight';

const line = (property: VoskChannel['property'], component: number, from: number, to: number): VoskChannel => ({
  property,
  component,
  keys: [from, to].map((value, at) => ({ at, value, mode: 0, incoming: 0, outgoing: 0 })),
});

test('cannons keep their place on the screen while the camera flies, and fish do not', () => {
  const stage = new Node('Stage3D');
  const [eye, cannons, fish] = ['3DCamera', 'Fort3DLayer', 'SymbolLayer'].map((name) => new Node(name));
  for (const each of [eye!, cannons!, fish!]) stage.addChild(each);
  const cannon = new Node('fort0');
  cannons!.addChild(cannon);
  cannon.setPosition(300, 0, 90);
  eye!.setPosition(490, 1176, 1796);
  eye!.setRotationFromEuler(-35, 0, 0);
  const clip = new AnimationClip({
    duration: 1,
    speed: 1,
    frames: [],
    events: [],
    channels: new Map([
      ['', [line('position', 0, 490, 550), line('position', 1, 1176, 1020), line('eulerAngles', 1, 0, 3)]],
    ]),
  });
  const seen = (node: Node) => eye!.fromWorld(node.worldPosition);
  // Taken before the flight is made, while the camera still rests.
  const [home, fishHome] = [seen(cannon), seen(fish!)];
  const flight = new CameraFlight(clip, [eye!], stage);
  flight.at(0.5);
  expect(seen(cannon).subtract(home).length()).toBeCloseTo(0);
  // SymbolLayer isn't among the carried layers: it keeps its place in the world and so shifts in
  // the view.
  expect(seen(fish!).subtract(fishHome).length()).toBeGreaterThan(50);
  flight.end();
  // After the end camera and cannon are back at their first x, 490 and 300.
  expect([eye!.position.x, cannon.worldPosition.x]).toEqual([490, 300]);
});
