/*
 * Tests the codec and the packet reader through the module that gathers them. The library's own
 * `encode` writes the frames that encodeFrame would not, such as those nested too deep.
 */
import { encode } from '@msgpack/msgpack';
import { expect, test, vi } from 'vitest';
import { BatchDecoder, decodeFrame, encodeFrame } from './wire-v4';

const nested = (depth: number): unknown => (depth === 0 ? 1 : [nested(depth - 1)]);
const bytes = (...values: number[]) => new Uint8Array(values);

test('a frame comes back as it was, without its absent fields', () => {
  // The sizes reach past MessagePack's short heads: 40 signs take 120 bytes and need a one-byte
  // length, 70,000 items a four-byte one, and 20 map entries exceed the 15 that fit in the head.
  const value = {
    text: '鱼'.repeat(40),
    long: 'x'.repeat(70_000),
    numbers: [0, -1, 127, 128, -129, 70_000, 2 ** 40, -(2 ** 40), 0.1],
    list: Array.from({ length: 70_000 }, () => null),
    map: Object.fromEntries(Array.from({ length: 20 }, (_, key) => [key, { yes: true, no: false }])),
  };
  expect(decodeFrame(encodeFrame({ ...value, absent: undefined }))).toStrictEqual(value);
});

test('a field that a server writes as nil is absent, a nil in a list keeps its place, and times are whole', () => {
  // `x` keeps its fraction because its name is not that of a time; `expiresAt` counts as one by
  // its ending.
  const frame = encode({ error: null, rows: [null, { at: 1.75, grant: null, x: 1.75, beam: { expiresAt: 9.5 } }] });
  expect(decodeFrame(frame)).toStrictEqual({ rows: [null, { at: 1, x: 1.75, beam: { expiresAt: 9 } }] });
});

// Most cases fail in the walk over the heads. The prototype key passes that walk and fails in the
// decoder, whose error gets the same code.
test.each([
  ['nested too deep', encode(nested(40))],
  ['lists that promise billions', new Uint8Array(30).fill(0xdd)],
  ['a list longer than the frame', bytes(0xdc, 0xff, 0xff, 0x01)],
  ['cut short', encode({ a: 'bcd' }).subarray(0, 4)],
  ['followed by more', bytes(0x01, 0x01)],
  ['binary data', encode(new Uint8Array(3))],
  ['a key that reaches the prototype', encode(JSON.parse('{"__proto__": {"admin": true}}'))],
  ['nothing', bytes()],
])('a frame that is refused: %s', (_, frame) => expect(() => decodeFrame(frame)).toThrow('WIRE_PROTOCOL_INVALID'));

test('a repeated packet is acknowledged but not read again, and only an unfinished batch runs out of time', () => {
  const onStreamTimeout = vi.fn();
  const timers: (() => void)[] = [];
  const after = vi.fn((_ms: number, work: () => void) => {
    timers.push(work);
    return () => timers.splice(timers.indexOf(work), 1);
  });
  const decoder = new BatchDecoder({ after, onStreamTimeout });
  const messages = [{ event: 'maintenance' }];
  expect(decoder.accept({ seq: 4, messages }).messages).toEqual(messages);
  expect(decoder.accept({ seq: 4, messages })).toEqual({ seq: 4, messages: [] });
  expect(after).not.toHaveBeenCalled();

  decoder.accept({ seq: 5, messages, more: true });
  // Packet 6 cancels the timer of packet 5 before it sets its own, so one is left.
  decoder.accept({ seq: 6, messages, more: true });
  expect(timers).toHaveLength(1);
  timers[0]!();
  expect(onStreamTimeout).toHaveBeenCalledWith('WIRE_BATCH_TIMEOUT');
  decoder.accept({ seq: 7, messages });
  expect(timers).toHaveLength(0);

  // 7000 raises the last number. 8 is then lower but was not taken before, so it is refused, not
  // passed off as a repetition.
  decoder.accept({ seq: 7000, messages });
  expect(() => decoder.accept({ seq: 8, messages })).toThrow('WIRE_PACKET_ORDER');
});
