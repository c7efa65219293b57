/*
 * Checks StepRelay against a real SourceBonusQueue, with a stub for the authority's action and
 * fixed clocks.
 */
import { expect, test } from 'vitest';
import type { SourceBonusState } from '../../../src/records/pym-bonus';
import { SourceBonusQueue } from './SourceBonusQueue';
import { StepRelay } from './StepRelay';

/**
 * Stage -1 means that no step has been taken, so stage 0 is the first that must be asked for.
 */
const state = { id: 'a', packId: 7003, sessionId: 'me', stage: -1, revision: 1, done: false } as SourceBonusState;
test('the authority is asked only for steps that it has not taken', async () => {
  const queue = new SourceBonusQueue();
  queue.receive([state], 'me');
  queue.start(0);
  const asked: unknown[] = [];
  const relay = new StepRelay(
    queue,
    async (known, stage, choice) => {
      asked.push([stage, choice]);
      return { state: { ...known, stage, revision: 2 } };
    },
    () => 500,
    () => false,
  );
  expect((await relay.presentAction(0, 4)).state).toMatchObject({ stage: 0, at: 500 });
  // The authority is now at stage 1 by itself. Presenting stage 1 advances the visual state
  // without a request, so asked keeps its single entry.
  queue.current!.receive({ ...state, stage: 1, revision: 3 });
  expect((await relay.presentAction(1)).state.stage).toBe(1);
  expect(asked).toEqual([[0, 4]]);
});

test('a step whose bonus has ended meanwhile changes nothing', async () => {
  const queue = new SourceBonusQueue();
  queue.receive([state], 'me');
  queue.start(0);
  const relay = new StepRelay(
    queue,
    async () => {
      // The bonus ends while its step is on the way, so the playback is no longer current when the
      // reply arrives.
      queue.finish();
      return { state };
    },
    () => 0,
    () => false,
  );
  await expect(relay.presentAction(0)).rejects.toThrow('SOURCE_PRESENTATION_CLOSED');
});
