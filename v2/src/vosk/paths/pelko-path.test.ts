/*
 * Prepares paths from a game script's form and samples them by time, then reads such paths out of
 * script text. One definition of three nodes serves the sampling and, with its nodes altered, the
 * refusals. Times are in seconds.
 */
import { expect, test } from 'vitest';
import { preparePelkoPath, samplePelkoPath } from './pelko-path';
import { readArray, readScriptPaths } from './script-paths';

const definition = {
  pathId: 103_003,
  type: 2,
  index: 3,
  NodeData: [
    { x: 0, y: 0, time: 1 },
    { x: 100, y: 0, time: 2, rotate: 90 },
    { x: 100, y: 400, time: 0 },
  ],
};

test.each([
  { why: 'on its way', reverse: false, seconds: 0.5, at: [50, 0], degrees: 0 },
  { why: 'at a node', reverse: false, seconds: 1, at: [100, 0], degrees: 90 },
  { why: 'past the end', reverse: false, seconds: 4, at: [100, 600], degrees: 90 },
  { why: 'on its way back', reverse: true, seconds: 1, at: [100, 200], degrees: -90 },
  { why: 'almost back', reverse: true, seconds: 2.5, at: [50, 0], degrees: 180 },
])('a fish is $why', ({ reverse, seconds, at: [x, y], degrees }) => {
  // Backwards the segments take 2 s and then 1 s, so 2.5 s is halfway through the last one, at x =
  // 50. Forwards, 4 s is 1.5 times the second segment, at y = 600.
  const path = preparePelkoPath(definition, reverse);
  expect(samplePelkoPath(path, seconds)).toMatchObject({
    position: { x, y },
    tangentDegrees: degrees,
    isAway: seconds > 3,
  });
});

test.each([
  { nodes: [{ x: 0, y: 0, time: 1 }], code: 'PELKO_PATH_MINIMUM_TWO_NODES' },
  { nodes: definition.NodeData.map((node) => ({ ...node, time: 0 })), code: 'PELKO_PATH_NONPOSITIVE_SEGMENT' },
  { nodes: definition.NodeData.map((node) => ({ ...node, rotate: NaN })), code: 'PELKO_PATH_NONFINITE rotate' },
])('a path is refused: $code', ({ nodes, code }) => {
  // A time of 0 is allowed for the last node alone, so the second row already fails at its first
  // node.
  expect(() => preparePelkoPath({ ...definition, NodeData: nodes })).toThrow(code);
});

test('paths are read from a shortened script', () => {
  // Numbers without a leading zero and !0 for true are script notation that JSON doesn't allow.
  const path = (x: string) => `{NodeData:[{x:${x},y:-.25,time:1,flip:!0},{x:1,y:2,time:0}]}`;
  const script = [
    `t("FBSBNPath",[{type:2,pathData:[${path('0')},${path('.5')}]}])`,
    `t("FBSBNMiddlePath",[{type:0,pathData:[${path('3')}]}]),t("BNFishFormation",[{Formation:[]},{Formation:[${path('4')}]}])`,
  ].join(';');
  // The empty first formation still takes up its number, so the path of the second one gets
  // 701000.
  const paths = readScriptPaths(script);
  expect([...paths].map(([id, [first]]) => [id, first!.x])).toEqual([
    [103_000, 0],
    [103_001, 0.5],
    [201_000, 3],
    [701_000, 4],
  ]);
  expect(paths.get(103_000)![0]).toEqual({ x: 0, y: -0.25, time: 1, flip: true });
  expect(() => readArray(script, 'Others')).toThrow('VOSK_BRANN_PATH_DATA: Others');
});
