/*
 * Runs one whole tide through the real transition and sweep, with plain scene nodes as layers and
 * the art replaced by stubs. The times given to tick lead it through drawing, settling and
 * disposal, while the clips of the old sea and the fish show how far the wave has come.
 */
import { expect, test, vi } from 'vitest';
import { SceneNode } from '../../../../../engine/index';
import type { PymTideWarning } from '../../../../src/records/pym';
import { createPymWorldTransitionRenderer } from './world-transition-renderer';

vi.mock('../../art', () => ({
  dragonBackground: () => undefined,
  dragonImage: () => undefined,
  dragonMovie: () => {
    const node = new SceneNode('tile');
    return { node, tick() {}, dispose: () => node.destroy() };
  },
}));

test.each([
  { why: 'a player below', mirrored: false },
  { why: 'one above, who sees the field flipped', mirrored: true },
])('for $why the wave takes the fish with it, and then leaves their layer as it was', ({ mirrored }) => {
  const root = new SceneNode();
  const camera = root.add(new SceneNode());
  // The flipped field maps y to 720 - y, so the full screen covers the same 0 to 720 in both
  // cases.
  const field = camera.add(new SceneNode()).at(0, mirrored ? 720 : 0);
  field.scale(1, mirrored ? -1 : 1);
  const fish = field.add(new SceneNode());
  const front = camera.add(new SceneNode());
  const before = (fish.clip = { x: 1, y: 2, width: 3, height: 4 });
  const layers = { root, before: camera, front, fish, applyBackground: () => {} };
  const transition = createPymWorldTransitionRenderer(layers);
  transition.configure(7001, 'room', 1, 0);
  const tide = { kind: 'tide-warning', sourceId: 7001, roomId: 'room', id: 'tide', at: 0, fromBackground: 1 };
  transition.event({ ...tide, background: 2 } as unknown as PymTideWarning, 0);

  // Half of the tide: the wave stands at the middle of 1280, which leaves the old sea 640 wide.
  transition.tick(1500);
  const old = { x: 0, y: 0, width: 640, height: 720 };
  expect([root.children[0]!.clip, fish.clip]).toEqual([old, old]);
  transition.tick(3000);
  expect([root.children, front.children, fish.clip!.width]).toEqual([[camera], [], 0]);
  // More than 300 ms after the end at 3000, so the sweep is disposed and the first clip comes
  // back.
  transition.tick(3400);
  expect(fish.clip).toEqual(before);
});
