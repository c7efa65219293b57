import { expect, test } from 'vitest';
import { DomainError } from '../../../src/primitives';
import type { SourceBonusState } from '../../../src/records/pym-bonus';
import { SourceBonusQueue } from './SourceBonusQueue';
import { StepRelay } from './StepRelay';

const state = { id: 'a', packId: 7003, sessionId: 'me', stage: -1, revision: 1, done: false } as SourceBonusState;
const early = Object.assign(new DomainError('PYM_VIEW_TOO_EARLY'), { featureSequenceConfirmed: true });

test('only a refusal that asks for it makes a step a new operation', async () => {
  const queue = new SourceBonusQueue();
  queue.receive([state], 'me');
  queue.start(0);
  const attempts: string[] = [];
  const answers = [early, new DomainError('REQUEST_TIMEOUT'), early];
  const relay = new StepRelay(
    queue,
    async (asked, stage, choice, attempt) => {
      attempts.push(`${stage}:${choice}:${attempt}`);
      const refusal = answers.shift();
      if (refusal) throw refusal;
      return { state: { ...asked, stage, revision: 2 } };
    },
    () => 500,
    () => false,
  );
  for (const code of ['PYM_VIEW_TOO_EARLY', 'REQUEST_TIMEOUT', 'PYM_VIEW_TOO_EARLY']) {
    await expect(relay.presentAction(0, 4)).rejects.toThrow(code);
  }
  expect((await relay.presentAction(0, 4)).state).toMatchObject({ stage: 0, at: 500 });
  expect(attempts).toEqual(['0:4:0', '0:4:1', '0:4:1', '0:4:2']);
  // What the authority has taken already is only shown.
  queue.current!.receive({ ...state, stage: 1, revision: 3 });
  expect((await relay.presentAction(1)).state.stage).toBe(1);
  expect(attempts).toHaveLength(4);
});

test('a step whose bonus has ended meanwhile changes nothing', async () => {
  const queue = new SourceBonusQueue();
  queue.receive([state], 'me');
  queue.start(0);
  const relay = new StepRelay(
    queue,
    async () => {
      queue.finish();
      return { state };
    },
    () => 0,
    () => false,
  );
  await expect(relay.presentAction(0)).rejects.toThrow('SOURCE_PRESENTATION_CLOSED');
});
