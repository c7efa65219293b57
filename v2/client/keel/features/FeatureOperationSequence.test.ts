/*
 * Checks that feature operations go out singly and in number order, and that ids are sorted into
 * lanes. The setup joins one sequence to a mocked authority and a scope that a test can change;
 * tests plan an outcome for the next send, run operations and read the numbers that went out. A
 * planned outcome holds for one send, after which the confirming default answers again.
 */
import { expect, test, vi } from 'vitest';
import type { Fields } from '../../../src/primitives';
import type { RoomScope } from '../../../src/records/authority';
import type { AuthorityReply } from '../../../src/records/room-packet';
import { FeatureRefusal } from './feature-refusal';
import { FeatureOperationSequence } from './FeatureOperationSequence';
import { laneOf } from './operation-lane';

const scope = { roomId: 'r', sessionId: 's', epoch: 1 };

/** A sequence whose authority confirms every operation unless told otherwise. */
function setUp(...limits: number[]) {
  const sequence = new FeatureOperationSequence(...limits);
  const confirm = async ({ featureSeq }: { featureSeq: number }): Promise<AuthorityReply> => ({
    featureSeq,
    featureSequenceConfirmed: true,
  });
  const send = vi.fn(confirm);
  let current: RoomScope | undefined = scope;
  // The fields come last, so a test can override the operation id itself. The scope is given both
  // as a value and as a function, so a later moveTo can be noticed by operations already queued.
  const run = (operationId: string, fields: Fields = {}) =>
    sequence.execute(current, { operationId, ...fields }, send, () => current);
  const seqs = () => send.mock.calls.map(([{ featureSeq }]) => featureSeq);
  const moveTo = (next: RoomScope | undefined) => (current = next);
  return { sequence, send, run, seqs, moveTo };
}

test('operations go out one at a time, numbered without gaps, each once', async () => {
  const { send, run, seqs } = setUp();
  let answer = () => {};
  send.mockImplementationOnce(
    ({ featureSeq }) =>
      new Promise((resolve) => (answer = () => resolve({ featureSeq, featureSequenceConfirmed: true, n: 1 }))),
  );
  const first = run('a', { x: 1, y: 2 });
  // Key order and undefined fields don't count, so this is the same operation as the first.
  const repeat = run('a', { y: 2, x: 1, absent: undefined });
  const second = run('b');
  // Checked without an await: the first send happens at once, and the second operation waits for
  // its answer.
  expect(seqs()).toEqual([1]);
  answer();
  expect(await first).toBe(await repeat);
  await second;
  // Only the first mocked answer has n, so this result is a remembered one.
  expect(await run('a', { x: 1, y: 2 })).toMatchObject({ n: 1 });
  expect(seqs()).toEqual([1, 2]);
  await expect(run('a', { x: 2 })).rejects.toThrow('OPERATION_REUSED');
});

test('a confirmed refusal uses up its number and is remembered', async () => {
  const { send, run, seqs } = setUp();
  // The refusal names number 1, the one sent, and so confirms it; the 9 in the table below doesn't
  // match and leaves the outcome in doubt.
  send.mockRejectedValueOnce(new FeatureRefusal('NO_ITEM', 1));
  await expect(run('a')).rejects.toThrow('NO_ITEM');
  await expect(run('a')).rejects.toThrow('NO_ITEM');
  await run('b');
  expect(seqs()).toEqual([1, 2]);
});

test.each([
  ['a time-out', () => Promise.reject(new Error('REQUEST_TIMEOUT')), 'REQUEST_TIMEOUT'],
  ['a refusal of another number', () => Promise.reject(new FeatureRefusal('NO_ITEM', 9)), 'NO_ITEM'],
  ['an unconfirmed reply', async () => ({ featureSeq: 1 }), 'FEATURE_SEQUENCE_UNCONFIRMED'],
])('after %s nothing is sent until the same operation is tried again', async (_, outcome, code) => {
  const { send, run, seqs } = setUp();
  send.mockImplementationOnce(outcome);
  const doubtful = run('a');
  const waiting = run('b');
  await expect(doubtful).rejects.toThrow(code);
  await expect(waiting).rejects.toThrow('FEATURE_SEQUENCE_BLOCKED');
  await expect(run('c')).rejects.toThrow('FEATURE_SEQUENCE_BLOCKED');
  await run('a');
  await run('b');
  // The retry of a sends 1 again, since its outcome was in doubt; the blocked b and c took no
  // number, so b gets 2.
  expect(seqs()).toEqual([1, 1, 2]);
});

test('another admission fails what was out or waiting and starts at 1 again', async () => {
  const { send, run, seqs, moveTo } = setUp();
  send.mockImplementationOnce(() => new Promise(() => {}));
  const old = [run('a'), run('b')];
  // Only the scope changes here; the unanswered a would never settle by itself.
  moveTo({ ...scope, epoch: 2 });
  const next = run('a');
  for (const operation of old) await expect(operation).rejects.toThrow('STALE_ROUTE');
  await next;
  // One send from each stay: the old b was still waiting and never went out.
  expect(seqs()).toEqual([1, 1]);
});

test('forgotten operations are refused, not repeated, and every memory has its limit', async () => {
  const { run } = setUp(2, 1, 2, 3);
  for (const id of ['x_1', 'x_2', 'y_9', 'x_3']) await run(id);
  // x_2 did succeed, but its result is forgotten, and sending it again could do it twice.
  await expect(run('x_2')).rejects.toThrow('FEATURE_SEQUENCE_TOO_OLD');
  await expect(run('z_1')).rejects.toThrow('FEATURE_OPERATION_NAMESPACE_LIMIT');
  await run('opaque');
  await expect(run('other')).rejects.toThrow('FEATURE_OPERATION_LIMIT');
  // x_4, x_5 and x_6 are unsettled together, which reaches the limit of three, so x_7 is turned
  // away.
  const queued = [run('x_4'), run('x_5'), run('x_6')];
  await expect(run('x_7')).rejects.toThrow('FEATURE_SEQUENCE_BACKPRESSURE');
  await Promise.all(queued);
});

test.each([
  ['a number of its own', { featureSeq: 1 }, 'FEATURE_SEQUENCE_RESERVED'],
  ['another epoch', { epoch: 2 }, 'STALE_ROUTE'],
  ['a value that is not plain data', { at: new Date() }, 'FEATURE_PAYLOAD_INVALID'],
  ['too much', { text: 'x'.repeat(16384) }, 'FEATURE_PAYLOAD_LIMIT'],
  ['an overlong id', { operationId: '鱼'.repeat(34) }, 'INVALID_OPERATION_ID'],
])('refuses a command with %s', async (_, fields, code) => {
  const { run, send } = setUp();
  await expect(run('a', fields)).rejects.toThrow(code);
  expect(send).not.toHaveBeenCalled();
});

const page = '0123456789abcdef'.repeat(2);

// Two numbers pack into one with the first above the low 32 bits: 3 and 1 give 12884901889. The
// retry suffix doesn't change the value, and a leading zero gives no lane.
test.each([
  [`marl:${page}:7`, `marl:${page}`, 7n],
  ['vosk_beam_3_1', 'vosk-beam', 3n * 2n ** 32n + 1n],
  ['pick_pym_feature_12_-1_auto_retry_2', 'pym-feature', 12n],
  ['accumulator_7', 'counter:accumulator_', 7n],
  ['wheel_7', undefined, undefined],
  ['accumulator_07', undefined, undefined],
])('the lane of %s', (id, name, value) => {
  expect(laneOf(id)).toEqual(name && { name, value });
});

test('a page operation must have its exact form', () => {
  // With 31 characters in place of 32 the id is an error, not merely an id without a lane.
  expect(() => laneOf(`marl:${page.slice(1)}:7`)).toThrow('INVALID_OPERATION_ID');
});
