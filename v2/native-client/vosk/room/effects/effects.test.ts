/*
 * Checks two ways of saving work and keeping time in the pond. The first test sets a clock by hand
 * and ticks a set of effects, to see when each is removed and what share of its life is passed to
 * its update. The second counts how often a node's drawing is cleared, which stands for how often
 * drawClip really draws.
 */
import { expect, test, vi } from 'vitest';
import { SceneNode } from '../../../../../engine/index';
import { VOSK_CANNONS } from '../../../../src/vosk/cannons';
import { blankArt } from '../../hud/testing/hand';
import { PondView } from '../stage/PondView';
import { clip } from '../testing/openRoom';
import { drawClip } from '../../../kit/picture/draw-clip';
import { Effects } from './Effects';

const view = new PondView(VOSK_CANNONS[14003], 0);

test('an effect lasts as long as its clip, begins half-way where it must, and may leave its last picture', () => {
  let now = 1000;
  const effects = new Effects(new SceneNode(), view, () => now);
  // The clip lasts 1000 ms and the clock stands at 1000, so the three end at 2000, 1300 and 1000.
  // The last has run out already and goes at the first tick.
  const [whole, late, over] = [0, 700, 1000].map((elapsed) =>
    effects.animate(effects.layer, clip(1), { x: 10, y: 80 }, undefined, elapsed),
  );
  expect([whole!.x, whole!.y]).toEqual([10, 1000]);
  const shares: number[] = [];
  const node = new SceneNode();
  const ended = vi.fn();
  effects.add({ node, born: now, until: now + 400, update: (share) => shares.push(share), retain: true, ended });
  const alive = (at: number) => {
    effects.tick((now = at));
    return [whole, late, over].map((each) => !each!.destroyed);
  };
  expect(alive(1100)).toEqual([true, true, false]);
  expect(alive(1300)).toEqual([true, false, false]);
  expect(alive(1999)).toEqual([true, false, false]);
  expect(alive(2000)).toEqual([false, false, false]);
  // Born at 1000 for 400 ms: 1100 gives 0.25, 1300 gives 0.75, and 1999 is held at 1. The tick at
  // 2000 adds nothing more.
  expect([shares, node.destroyed, ended.mock.calls.length]).toEqual([[0.25, 0.75, 1], false, 1]);
});

test('a node draws anew only when its clip shows something else', () => {
  const frames = [0, 0.5].map((at) => ({ at, art: blankArt() }));
  const still = { duration: 1, speed: 1, tracks: [{ layer: 'fish', frames }] };
  // The pose is read when the track is drawn, by which time the next line has set it.
  const moving = { ...still, tracks: [{ layer: 'fish', frames, pose: () => pose }] };
  const pose = { matrix: { a: 1, b: 0, c: 0, d: 1, tx: 0, ty: 0 }, alpha: 1, tint: '#ffffff' };
  const node = new SceneNode();
  const cleared = vi.spyOn(node.draw, 'clear');
  const drawn = (...draws: Parameters<typeof drawClip>[]) => {
    cleared.mockClear();
    for (const draw of draws) drawClip(...draw);
    return cleared.mock.calls.length;
  };
  expect(drawn([node, still, 0, true], [node, still, 400, true], [node, still, 600, true])).toBe(2);
  // Only the new tint draws; at 700 both frame and tint are the same.
  expect(drawn([node, still, 600, true, { tint: '#ff0000' }], [node, still, 700, true, { tint: '#ff0000' }])).toBe(1);
  expect(drawn([node, moving, 0], [node, moving, 10], [node, moving, 10])).toBe(2);
});
