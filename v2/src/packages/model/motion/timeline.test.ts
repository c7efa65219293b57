/*
 * Runs written clip bytes through the timeline reader and samples the tracks that come out, then
 * tests curve sampling on hand-made keys. The last part builds the binary form of one key by hand,
 * to check which weights are kept and which lengths are refused.
 */
import { expect, test } from 'vitest';
import { curve, flipbook, link, writeClip } from '../../write';
import { realCurve, sampleM7011Curve, type M7011CurveKey } from './real-curve';
import { readM7011Timeline, sampleM7011Object, sampleM7011Track } from './timeline';

test('a clip gives its numbers, objects and events by their time', () => {
  const timeline = readM7011Timeline(
    writeClip({
      duration: 2,
      speed: 2,
      frames: [flipbook([link('a'), link('b')], 1, 'Board')],
      channels: new Map([['Board', [curve('position.x', { 0: 0, 2: 10 }), curve('position.y', { 1: 5 })]]]),
      events: [
        { at: 2, name: 'boardOut', args: [1] },
        { at: 3, name: 'late', args: [] },
      ],
    }),
  );
  // The event lists must match in length, so the event at 3, beyond the duration of 2, has to be
  // missing.
  expect(timeline).toMatchObject({ duration: 2, speed: 2, events: [{ at: 1000, name: 'boardOut', args: [1] }] });
  const track = (property: string) => timeline.tracks.find((each) => each.property === property)!;
  expect(track('position').path).toBe('Board');
  // Before and after its keys x holds 0 and 10, and 0.5 of 2 seconds gives 2.5. With its single
  // key, y is 5 throughout.
  expect([-1, 0.5, 9].map((at) => sampleM7011Track(track('position'), at))).toEqual([
    [0, 5],
    [2.5, 5],
    [10, 5],
  ]);
  const frames = track('spriteFrame');
  // Unlike number curves, objects have no value before their first key.
  expect([-0.1, 0, 0.99, 5].map((at) => sampleM7011Object(frames, at))).toEqual(
    [undefined, 'a', 'a', 'b'].map((id) => id && { __uuid__: id }),
  );
  expect(sampleM7011Track(undefined, 1)).toEqual([]);
});

const key = (at: number, value: number, more: Partial<M7011CurveKey> = {}): M7011CurveKey => ({
  at,
  value,
  mode: 2,
  ease: 0,
  left: 0,
  right: 0,
  ...more,
});

// The mode of the earlier key decides. For the curves at 0.5, u = 0.25: flat tangents give 10 (3u²
// - 2u³) = 1.5625, and a slope of 15 over 2 seconds adds 30u(1 - u)² = 4.21875.
test.each([
  { why: 'a line', keys: [key(0, 0, { mode: 0 }), key(2, 10)], at: 1, value: 5 },
  { why: 'a step', keys: [key(0, 0, { mode: 1 }), key(2, 10)], at: 1.99, value: 0 },
  { why: 'a curve that leaves slowly', keys: [key(0, 0), key(2, 10)], at: 0.5, value: 1.5625 },
  { why: 'a curve that leaves fast', keys: [key(0, 0, { right: 15 }), key(2, 10)], at: 0.5, value: 5.78125 },
  // The handle reaches over the whole span: 3u - 4u² + 2u³ = 1/2 gives u = 0.229, and 10 (3u² - 2u³) the value.
  { why: 'a curve with a long handle', keys: [key(0, 0, { rightWeight: 2 }), key(2, 10)], at: 1, value: 1.33 },
  { why: 'nothing', keys: [], at: 1, value: undefined },
])('between its keys goes $why', ({ keys, at, value }) => {
  const sampled = sampleM7011Curve(keys, at);
  if (value === undefined) expect(sampled).toBeUndefined();
  else expect(sampled).toBeCloseTo(value, 1);
});

/** A curve of one key that has all fields, and what its flags and weight mode say. */
function block(flags: number, weightMode: number): Uint8Array {
  // Little-endian fields: time at 6, flags at 10, value at 14, mode and weight mode at 18 and 19.
  // The four floats from 20 are left slope, left weight, right slope and right weight, all
  // different so that a mix-up shows.
  const view = new DataView(new ArrayBuffer(36));
  view.setUint32(2, 1, true);
  view.setFloat32(6, 0.5, true);
  view.setUint32(10, flags, true);
  view.setFloat32(14, 7, true);
  view.setUint8(18, 2);
  view.setUint8(19, weightMode);
  for (const [i, value] of [1, 2, 3, 4].entries()) view.setFloat32(20 + i * 4, value, true);
  return new Uint8Array(view.buffer);
}
const record = (length: number) => ({ __type__: 'cc.RealCurve', bytes: { offset: 0, length } });
/**
 * The 5 in the second byte comes back as the key's ease.
 */
const ALL = 2 + 4 + 8 + 16 + 32 + 64 + (5 << 8);

test('weights count where the key says so, and are read past where not', () => {
  const both = key(0.5, 7, { ease: 5, left: 1, right: 3 });
  // Weight mode 2 keeps only the right weight, 4, and mode 1 only the left, 2. The slopes 1 and 3
  // must come out the same both times, though an unused weight lies between them.
  expect(realCurve(record(36), block(ALL, 2))).toEqual([{ ...both, rightWeight: 4 }]);
  expect(realCurve(record(36), block(ALL, 1))).toEqual([{ ...both, leftWeight: 2 }]);
  expect(realCurve({ ...record(36), __type__: 'cc.ObjectCurve' }, block(ALL, 1))).toEqual([]);
  // 37 bytes overrun the chunk of 36 and fail the range check. 35 and 17 fit inside the chunk, so
  // it is the key reader that finds them too short.
  expect(() => realCurve(record(37), block(ALL, 1))).toThrow('M7011_REAL_CURVE_RANGE');
  expect(() => realCurve(record(35), block(ALL, 1))).toThrow('M7011_REAL_CURVE_LENGTH');
  expect(() => realCurve(record(17), block(ALL, 1))).toThrow('M7011_REAL_CURVE_LENGTH');
});
