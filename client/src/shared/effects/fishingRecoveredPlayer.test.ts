/*
 * Checks how a clip's time turns into node poses, and where a node's picture lands in its own
 * space. One clip with a single node feeds the pose tests, and small made-up pictures feed the
 * rectangle tests. The tests pass real seconds, while the node's keys are written in clip time,
 * which runs twice as fast here.
 */
import { expect, test } from 'vitest';
import { motionSample, motionSpriteRect } from './fishingRecoveredPlayer';
import type { RecoveredEffectNode, RecoveredMotionLibrary } from '../records/motion';
import type { RecoveredSpriteFrame } from '../records/sprite';

const rest: RecoveredEffectNode = {
  name: 'node',
  container: false,
  active: true,
  x: 10,
  y: 0,
  scaleX: 1,
  scaleY: 1,
  rotation: 0,
  alpha: 0.5,
  initialFrame: 'first',
  frames: [{ at: 0.4, frame: 'second' }],
  props: {
    x: [
      { frame: 0.5, value: 0 },
      { frame: 1, value: 30 },
    ],
    opacity: [{ frame: 0.5, value: 150 }],
    active: [{ frame: 0.9, value: 0 }],
  },
};
/**
 * At speed 2 the clip's length of 2 is over after one real second, so a mix-up of the two clocks
 * shows in the results.
 */
const library: RecoveredMotionLibrary = {
  sprites: {},
  effects: { clip: { name: 'clip', duration: 2, speed: 2, sample: 24, nodes: [rest] } },
};

test.each([
  { why: 'a negative time', seconds: -1, pose: { x: 10, opacity: 0.5, frame: 'first', active: true } },
  { why: 'just before the first key', seconds: 0.245, pose: { x: 10, opacity: 0.5, frame: 'second', active: true } },
  { why: 'between two keys', seconds: 0.375, pose: { x: 15, opacity: 150 / 255, frame: 'second', active: true } },
  { why: 'after the last key', seconds: 0.9, pose: { x: 30, opacity: 150 / 255, frame: 'second', active: false } },
])('a clip is posed at $why', ({ seconds, pose }) => {
  const sample = motionSample('clip', seconds, library);
  expect(sample).toMatchObject({ ended: false, nodes: [pose] });
});

test('a clip ends when its clip time reaches its length', () => {
  expect(motionSample('clip', 0.999, library).ended).toBe(false);
  expect(motionSample('clip', 1, library).ended).toBe(true);
  expect(() => motionSample('none', 0, library)).toThrow('Unknown original effect');
});

const frame = (
  width: number,
  height: number,
  rawWidth: number,
  rawHeight: number,
  offsetX = 0,
  offsetY = 0,
): RecoveredSpriteFrame => ({
  uuid: 'id',
  name: 'picture',
  url: 'picture.png',
  x: 0,
  y: 0,
  width,
  height,
  rawWidth,
  rawHeight,
  rotated: false,
  offsetX,
  offsetY,
  origin: 'test',
});

// In the second case the width is 186 * 147 / 149 = 183.5034, and the trimmed margin of 1 grows to
// 1.2483, which puts x at 1.2483 - 93 = -91.7517.
test.each([
  {
    why: 'keeps a picture in its untrimmed box, its offset counted upwards',
    picture: frame(89, 89, 89, 90, 0, 0.5),
    node: { trimmed: false, drawWidth: 89, drawHeight: 90 },
    rect: [-44.5, -45, 89, 89],
  },
  {
    why: 'stretches the untrimmed box to the drawn size',
    picture: frame(147, 41, 149, 43),
    node: { drawWidth: 186, drawHeight: 43 },
    rect: [-91.7517, -20.5, 183.5034, 41],
  },
  {
    why: 'fills a trimmed box around its anchor',
    picture: frame(40, 20, 80, 60, 3, 4),
    node: { trimmed: true, anchorX: 0, anchorY: 1 },
    rect: [0, -20, 40, 20],
  },
  {
    why: 'takes the untrimmed size over the drawn one',
    picture: frame(40, 20, 80, 60),
    node: { sizeMode: 2 as const, drawWidth: 7, drawHeight: 7 },
    rect: [-20, -10, 40, 20],
  },
  {
    why: 'takes a missing untrimmed size for the trimmed one',
    picture: frame(40, 20, 0, 0),
    node: {},
    rect: [-20, -10, 40, 20],
  },
])('a node $why', ({ picture, node, rect }) => {
  const { x, y, width, height } = motionSpriteRect(picture, node);
  [x, y, width, height].forEach((value, index) => expect(value).toBeCloseTo(rect[index]!, 3));
});
