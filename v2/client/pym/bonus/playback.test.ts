/*
 * Checks the two halves of showing a bonus: the queue decides which one is shown next, and the
 * playback decides how far its showing has come. The authority's state may run ahead of what the
 * player sees, so the tests feed late, repeated and outdated states and compare the visible
 * result.
 */
import { expect, test } from 'vitest';
import { makeLuckyDrawPlan } from '../../../src/pym/bonus/lucky-draw';
import { makeTreasureBowlPlan } from '../../../src/pym/bonus/treasure-bowl';
import type { SourceBonusState } from '../../../src/records/pym-bonus';
import { SourceBonusPlayback } from './SourceBonusPlayback';
import { SourceBonusQueue } from './SourceBonusQueue';

const bonus = (changes: Partial<SourceBonusState> = {}): SourceBonusState => ({
  id: 'a',
  packId: 7003,
  code: 'SF_38',
  sessionId: 'me',
  seat: 0,
  fishId: 'fish',
  reward: 60,
  multiple: 6,
  stage: -1,
  revision: 1,
  done: false,
  at: 0,
  ...changes,
});

test('bonuses are shown in the order in which they came, and none twice', () => {
  const queue = new SourceBonusQueue();
  queue.receive([bonus(), bonus({ id: 'b' }), bonus({ id: 'peer', sessionId: 'other' }), undefined], 'me');
  // Only the first of these is an update, from revision 1 to 2. The second has a higher stage but
  // the same revision, so 'b' is still at stage -1 when its turn comes.
  queue.receive([bonus({ stage: 0, revision: 2 }), bonus({ id: 'b', stage: 1, revision: 1 })], 'me');
  queue.receive([bonus({ id: 'nobody' })], '');
  expect(queue.start(0)?.authority).toMatchObject({ id: 'a', stage: 0 });
  // Starting again before `finish` gives the same bonus.
  expect(queue.start(9)?.id).toBe('a');
  queue.finish();
  // A finished bonus doesn't come back, even with a higher revision.
  queue.receive([bonus({ revision: 9 })], 'me');
  expect(queue.start(0)?.authority).toMatchObject({ id: 'b', stage: -1 });
  queue.finish();
  expect(queue.start(0)).toBeUndefined();
  expect(queue.evidence).toEqual({ enqueued: 2, completed: 2, ignoredPeer: 3, updates: 1 });
  // Clearing also forgets which bonuses were finished, so 'a' can be shown again.
  queue.clear();
  queue.receive([bonus()], 'me');
  expect(queue.start(0)?.id).toBe('a');
});

test('the showing follows the authority, a step at a time and at its own pace', () => {
  const treasure = makeTreasureBowlPlan(90, 'full');
  const playback = new SourceBonusPlayback(bonus({ code: 'SF_37', treasure, stage: 1, revision: 3, choice: 2 }), 1000);
  // The authority is at stage 1, yet the showing begins before the first step.
  expect(playback.visual).toMatchObject({ stage: -1, revision: 1, done: false });
  // The step is due at 1000 + 9334 + 50 = 10384, and not one millisecond sooner.
  expect([playback.ready(1000 + 9334 + 49), playback.ready(1000 + 9334 + 50), playback.interactive]).toEqual([
    false,
    true,
    false,
  ]);
  expect(() => playback.advance(1, 12_000)).toThrow('SOURCE_PRESENTATION_STAGE');
  playback.advance(0, 12_000);
  expect(playback.ready(12_000 + 6800 + 1634 + 49)).toBe(false);
  expect(playback.advance(1, 21_000)).toMatchObject({ stage: 1, revision: 3, at: 21_000, choice: 2 });
  // Asking for a stage already passed leaves the showing where it is.
  expect(playback.advance(0, 22_000).revision).toBe(3);
  // Stage 2 lies beyond the authority's stage 1.
  expect(() => playback.advance(2, 30_000)).toThrow('SOURCE_PRESENTATION_STAGE');
  expect(playback.interactive).toBe(true);
});

test('of several picks only those show that the player has seen', () => {
  const luckyDraw = makeLuckyDrawPlan(60, 3);
  const playback = new SourceBonusPlayback(
    bonus({ luckyDraw, stage: 2, done: true, choices: [2, 0, 4], choice: 4 }),
    0,
  );
  const shown = [0, 1, 2].map((stage) => playback.advance(stage, stage));
  expect(shown.map(({ choices, choice, done }) => ({ choices, choice, done }))).toEqual([
    { choices: [2], choice: 2, done: false },
    { choices: [2, 0], choice: 0, done: false },
    { choices: [2, 0, 4], choice: 4, done: true },
  ]);
  // The higher revision doesn't help: a lower stage never replaces a higher one here.
  const older = bonus({ luckyDraw, stage: 1, revision: 9 });
  playback.receive(older);
  expect(playback.authority.stage).toBe(2);
});
