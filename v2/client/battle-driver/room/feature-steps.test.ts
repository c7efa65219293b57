/*
 * Checks how the operation ids of wheel and bonus requests change after failures, with a room
 * action that records each id and takes its outcome from a queue. An empty queue means success.
 */
import { beforeEach, expect, test } from 'vitest';
import { DomainError, type Fields } from '../../../src/primitives';
import { bindCalls } from '../../main';
import { abandonFeature, finishFeature, forgetFeatures, stepBonus, stepWheel } from './feature-steps';

/**
 * The flag marks a refusal as surely not carried out, which `lost` leaves open.
 */
const refused = Object.assign(new DomainError('FEATURE_REFUSED'), { featureSequenceConfirmed: true });
const lost = new DomainError('REQUEST_TIMEOUT');

const asked: unknown[] = [];
let answers: (Error | undefined)[] = [];
bindCalls({
  roomAction: async (_: string, { operationId }: Fields) => {
    asked.push(operationId);
    const error = answers.shift();
    if (error) throw error;
    return {} as never;
  },
});

// The attempts and abandoned games live in the module, so they would leak from one test into the
// next. `asked` is emptied in place because the bound action writes to that same array.
beforeEach(() => {
  forgetFeatures();
  asked.length = 0;
});

test.each([
  { step: () => stepWheel({ id: 'w', stage: -1 }, 0), ids: ['wheel_w_0', 'wheel_w_0_1'] },
  { step: () => stepBonus({ id: 'b', stage: 0 }, 1, 4), ids: ['pick_b_1_4', 'pick_b_1_4_retry_1'] },
  { step: () => finishFeature({ id: 'b', stage: 2 }), ids: ['finish_b_2', 'finish_b_2_1'] },
])('only what was surely not carried out is a new operation: $ids', async ({ step, ids: [first, next] }) => {
  answers = [lost, refused];
  await expect(step()).rejects.toBe(lost);
  await expect(step()).rejects.toBe(refused);
  await step();
  // The lost request is repeated under its first id, since it may have been carried out. Only
  // after the refusal does the third call get a numbered id, such as wheel_w_0_1.
  expect(asked).toEqual([first, first, next]);
});

test('a game that was given up ends before the next one goes on', async () => {
  abandonFeature({ id: 'a', stage: 0 });
  answers = [refused, lost];
  await expect(stepBonus({ id: 'b', stage: -1 }, 0)).rejects.toBe(lost);
  await stepBonus({ id: 'b', stage: -1 }, 0);
  await stepBonus({ id: 'b', stage: 0 }, 1);
  // The refused ending keeps game a on the list, yet the step of b is still sent, and lost. The
  // second call ends a under a new number and repeats b's id; by the third, a is gone and only the
  // step is sent.
  expect(asked).toEqual(['finish_a_0', 'pick_b_0_auto', 'finish_a_0_1', 'pick_b_0_auto', 'pick_b_1_auto']);
});
