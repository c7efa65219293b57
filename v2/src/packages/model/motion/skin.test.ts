/*
 * Poses a single vertex at (1, 0, 0) with a rig of two sibling bones, of which only the head has a
 * track. The cases vary the weights and whether the root counts, and the last test covers frame
 * numbers and the cache of posed frames.
 */
import { expect, test } from 'vitest';
import { moves } from '../../write';
import type { M7011Clip } from './clip';
import type { M7011Rig } from './rig';
import { M7011Skin } from './skin';

const REST = { position: [0, 0, 0], rotation: [0, 0, 0, 1], scale: [1, 1, 1] };
const UNMOVED = Float64Array.of(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1);
const bone = (path: string, parent = -1) => ({ path, parent, base: REST });
const RIG: M7011Rig = {
  bones: [bone('Head'), bone('Head Socket')],
  jointIndices: [0, 1],
  inverseBind: [UNMOVED, UNMOVED],
  root: { ...REST, position: [0, 100, 0] },
};
/** The head rises by one in every second. */
const CLIP: M7011Clip = {
  duration: 2,
  speed: 1,
  tracks: new Map([['Head', { position: moves({ 0: [0, 0, 0], 2: [0, 2, 0] }) }]]),
  events: [],
  particles: [],
};
/**
 * Joint 7 has no matrix in this rig, so the third weight is skipped and doesn't enter the total.
 */
const joint = (...weights: number[]) => ({
  joints: Uint16Array.of(0, 1, 7, 0),
  weights: Float32Array.from({ length: 4 }, (_, i) => weights[i] ?? 0),
});
const skin = (weights: ReturnType<typeof joint>, includeRoot = false) =>
  new M7011Skin(RIG, CLIP, Float32Array.of(1, 0, 0), weights, REST, Float32Array.of(0, 1, 0), includeRoot);

test.each([
  { why: 'on the head', weights: joint(1), y: 1 },
  { why: 'half on the head', weights: joint(0.2, 0.2), y: 0.5 },
  { why: 'on a joint that does not exist', weights: joint(1, 0, 1), y: 1 },
  { why: 'on nothing', weights: joint(), y: 0 },
  { why: 'on a socket, which has no track', weights: joint(0, 1), y: 0 },
  { why: 'on a socket that follows the head, with the root', weights: joint(0, 1), includeRoot: true, y: 101 },
])('a vertex $why moves with it', ({ weights, includeRoot, y }) => {
  // At 24 frames a second, frame 24 is one second in, where the head stands at 1.
  const posed = skin(weights, includeRoot);
  expect([...posed.points(24)]).toEqual([1, expect.closeTo(y), 0]);
  expect([...posed.normals(24)!]).toEqual([0, 1, 0]);
});

test('frames run in a loop, and the last sixteen are kept', () => {
  const posed = skin(joint(1));
  // Two seconds make 48 frames: 1999 ms falls in frame 47, 2000 ms wraps to 0, and a negative age
  // counts as 0.
  expect([-5, 0, 1999, 2000, 3000].map((ms) => posed.frame(ms))).toEqual([0, 0, 47, 0, 24]);
  const [first, second] = [posed.points(0), posed.points(1)];
  for (let frame = 2; frame < 16; frame++) posed.points(frame);
  // Asking again moves frame 0 to the end of the cache, so frame 16 pushes out frame 1 instead.
  // Identity tells a kept array from a rebuilt one.
  expect(posed.points(0)).toBe(first);
  posed.points(16);
  expect(posed.points(0)).toBe(first);
  expect(posed.points(1)).not.toBe(second);
});
