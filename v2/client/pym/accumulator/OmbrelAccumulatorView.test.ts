/*
 * Tests the figures that `accumulatorDisplay` derives from a record, when the view sends a
 * request, and how operation ids are reused. The view tests feed pots through `sync`, press with
 * `collect` and settle the deferred requests by hand. A reply takes effect only some microtasks
 * after it is settled, so the promise of `collect` is awaited before the next check.
 */
import { expect, test, vi } from 'vitest';
import { SceneNode } from '../../../../engine/index';
import { DomainError } from '../../../src/primitives';
import { deferred, type Deferred } from '../../keel/deferred';
import { accumulatorDisplay } from './accumulatorDisplay';
import { OmbrelAccumulatorView } from './OmbrelAccumulatorView';
import { PymAccumulatorOperation } from './PymAccumulatorOperation';

// Replaces `dragonData` alone and keeps the rest of the module. The view hands this empty object
// to `gaugeArt`.
vi.mock('../art', async (original) => ({ ...(await original<object>()), dragonData: () => ({}) }));

/**
 * `progressBps` only has to be a finite number from 0 up. The shown progress comes from
 * `available` and `minimum`, so 2 of 3 gives 66.66 and not 50.
 */
const pot = (available: number | string, more: object = {}) => ({
  enabled: true,
  available,
  minimum: 3,
  maximum: 90,
  progressBps: 5000,
  revision: 1,
  ...more,
});

test.each([
  { why: 'nearly full', record: pot(2), shown: { progress: 66.66, ready: false } },
  {
    why: 'one short of full',
    record: pot(999_999, { minimum: 1_000_000, maximum: 1_000_000 }),
    shown: { progress: 99.99, ready: false },
  },
  { why: 'full', record: pot('3'), shown: { available: 3, progress: 100, ready: true } },
  { why: 'switched off', record: pot(3, { enabled: false }), shown: undefined },
  { why: 'without a threshold', record: pot(0, { minimum: 0 }), shown: undefined },
  { why: 'that could never be paid', record: pot(0, { maximum: 2 }), shown: undefined },
])('a pot $why', ({ record, shown }) => {
  const display = accumulatorDisplay(record);
  if (shown) expect(display).toMatchObject(shown);
  else expect(display).toBeUndefined();
});

/** A gauge whose requests are answered by hand. */
function table() {
  const requests: Deferred<{ accumulator: unknown }>[] = [];
  const failures: unknown[] = [];
  const request = () => {
    const answer = deferred<{ accumulator: unknown }>();
    requests.push(answer);
    return answer.promise;
  };
  const view = new OmbrelAccumulatorView(
    new SceneNode(),
    request,
    (error) => failures.push(error),
    () => {},
  );
  return { view, requests, failures };
}

test('a pot is asked for once at a time, when it is full and nothing else has the attention', async () => {
  const { view, requests } = table();
  view.sync(pot(2));
  void view.collect();
  view.sync(pot(3), true);
  void view.collect();
  // The first press found 2 of 3, the second a full pot that was blocked.
  expect(requests).toHaveLength(0);
  view.sync(pot(3));
  const collected = view.collect();
  void view.collect();
  expect(requests).toHaveLength(1);
  requests[0]!.resolve({ accumulator: pot(0) });
  await collected;
  void view.collect();
  expect(requests).toHaveLength(1);
});

test('a collection of unknown outcome can be confirmed although the pot is empty; a refused one can not', async () => {
  const { view, requests, failures } = table();
  view.sync(pot(3));
  const lost = view.collect();
  requests[0]!.reject(new DomainError('REQUEST_TIMEOUT'));
  await lost;
  // A timeout isn't among the definite refusals, so the view stays uncertain and may ask again
  // with nothing in the pot.
  view.sync(pot(0));
  const refused = view.collect();
  expect(requests).toHaveLength(2);
  requests[1]!.reject(new DomainError('SOURCE_ACCUMULATOR_NOT_READY'));
  await refused;
  void view.collect();
  expect(requests).toHaveLength(2);
  expect(failures).toHaveLength(2);
});

test('what comes after the room was left changes nothing', async () => {
  const { view, requests, failures } = table();
  view.sync(pot(3));
  const collected = view.collect();
  // Raises the generation, so the rejection below is dropped before it reaches `fail`. It also
  // ends the pending state, which lets the second request go out.
  view.clear();
  view.sync(pot(3));
  requests[0]!.reject(new DomainError('ROOM_CONTEXT_CHANGED'));
  await collected;
  expect(failures).toEqual([]);
  void view.collect();
  expect(requests).toHaveLength(2);
});

test('another room never repeats an operation', () => {
  const operation = new PymAccumulatorOperation();
  const scope = { roomId: 'room', sessionId: 's', epoch: 1 };
  // Nothing is completed in between. The last scope equals the first, but by then the operation
  // kept is that of epoch 2, so a third number is used.
  const ids = [scope, scope, { ...scope, epoch: 2 }, scope].map((each) => operation.request(each).operationId);
  expect(ids).toEqual(['accumulator_s_1', 'accumulator_s_1', 'accumulator_s_2', 'accumulator_s_3']);
});
