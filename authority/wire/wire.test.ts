/*
 * Tests the two counters of the wire without a server: the sequence of feature numbers, and the
 * packet line that tracks acknowledgements, here with a wire that decodes what it is given into an
 * array.
 */
import { expect, test } from 'vitest';
import { decodeFrame, type AuthorityPacket } from '../../v2/keel-client/wire-v4';
import { fail } from '../../v2/src/primitives';
import type { AuthorityRoomState } from '../../v2/src/records/authority';
import { FeatureSequence } from './feature-sequence';
import { PacketLine } from './packet-line';

test('a feature number is used up by its answer, a refusal too', () => {
  const sequence = new FeatureSequence();
  let runs = 0;
  const ask = (featureSeq: number, operationId: string, refuse = false) =>
    sequence.answerTo({ featureSeq, operationId }, () => (refuse ? fail('PYM_VIEW_TOO_EARLY') : { run: ++runs }));
  const confirmed = { featureSequenceConfirmed: true };

  expect(ask(1, 'a')).toEqual({ run: 1, featureSeq: 1, ...confirmed });
  // `run` is still 1: the repeat got the stored answer and the work wasn't done again.
  expect(ask(1, 'a')).toEqual({ run: 1, featureSeq: 1, ...confirmed });
  expect(ask(2, 'b', true)).toEqual({
    featureRejected: true,
    featureError: 'PYM_VIEW_TOO_EARLY',
    featureSeq: 2,
    ...confirmed,
  });
  // After 2 only 3 may follow. The gap uses up no number, so 3 still works, as the second run that
  // counts.
  expect(() => ask(4, 'c')).toThrow('FEATURE_SEQUENCE_GAP');
  expect(ask(3, 'c')).toMatchObject({ run: 2 });
});

test('events count as shown once their state is acknowledged, and a slow client gets no more states', () => {
  const sent: AuthorityPacket[] = [];
  const line = new PacketLine({
    bufferedAmount: 0,
    send: (data) => void sent.push(decodeFrame(data) as AuthorityPacket),
  });
  const push = (eventSeq: number) =>
    line.sendState({ events: [{ eventSeq, kind: 'spawn', at: 0 }] } as AuthorityRoomState);
  push(5);
  // This is packet 2 and holds no state. Acknowledging it covers event 5 in packet 1, but not
  // event 9 in packet 3.
  line.send({ id: 'snapshot', ok: true });
  push(9);
  line.acknowledge(2);
  expect(line.shownEvent).toBe(5);
  // With 2 acknowledged, the line closes at packet 18, when 16 are waiting.
  while (line.isFree) push(12);
  expect(sent.length).toBeLessThan(32);
  line.acknowledge(sent.at(-1)!.seq);
  expect([line.isFree, line.shownEvent]).toEqual([true, 12]);
});
