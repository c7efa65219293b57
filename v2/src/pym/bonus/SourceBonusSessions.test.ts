/*
 * Plays complete bonuses through a session queue with generated plans and checks pace, refusals,
 * replays, queue order and departure. `play` opens the given fixtures in a fresh queue and returns
 * a `step` helper that acts for player 'me'. Time is handed in as a plain number of milliseconds,
 * so no test waits for a clock. The sessions keep copies of what they open, so the tests can share
 * the fixtures.
 */
import { describe, expect, test } from 'vitest';
import type { SourceBonusState } from '../../records/pym-bonus';
import { makeLuckyDrawPlan } from './lucky-draw';
import { makeRoulettePlan } from './roulette';
import { SourceBonusSessions, type SourceBonusRequest } from './SourceBonusSessions';
import { makeTorvanePlan } from './torvane';
import { makeTreasureBowlPlan } from './treasure-bowl';

/**
 * Stage -1 means that no step was taken yet, so the first request is for stage 0. The reward of 30
 * has to equal the total of the plan that is added, or `open` refuses the record.
 */
const opened = (fields: Partial<SourceBonusState>): SourceBonusState => ({
  id: 'reveal_1',
  packId: 7003,
  code: 'SF_38',
  sessionId: 'me',
  seat: 0,
  fishId: 'fish_1',
  reward: 30,
  multiple: 3,
  stage: -1,
  revision: 1,
  done: false,
  at: 1000,
  ...fields,
});
/**
 * Three picks split 30 into 5, 10 and 15, and make three stages: 0, 1 and 2.
 */
const lucky = opened({ luckyDraw: makeLuckyDrawPlan(30, 3) });
const roulette = opened({ id: 'reveal_2', code: 'SF_34', roulette: makeRoulettePlan(30, 1, [], 'abc', 3) });
const treasure = opened({ id: 'reveal_3', code: 'SF_37', treasure: makeTreasureBowlPlan(30, 'full') });
const torvane = opened({ id: 'reveal_4', packId: 7004, code: 'SF_05', torvane: makeTorvanePlan(30) });

function play(...reveals: SourceBonusState[]) {
  const sessions = new SourceBonusSessions();
  for (const reveal of reveals) sessions.open(reveal);
  let operations = 0;
  return {
    sessions,
    // Each call gets a new operation id unless the request brings its own, so two calls count as a
    // repeat only where a test asks for it.
    step: (request: Partial<SourceBonusRequest>, at: number) =>
      sessions.advance(
        'me',
        { featureId: reveals[0]!.id, operationId: `op_${(operations += 1)}`, stage: 0, ...request },
        at,
      ),
  };
}

test('each bonus runs through its steps at its own pace', () => {
  // Each delay counts from the step before, the first from the opening at 1000: the lucky draw's
  // picks are due at 3700, 5000 and 6300. A missing second number sends no choice.
  const runs: [SourceBonusState, [delay: number, choice?: number][]][] = [
    [
      lucky,
      [
        [2700, 4],
        [1300, 0],
        [1300, 2],
      ],
    ],
    [roulette, [[2500, 1], [1000 + 7284 + 300], [2250], [6784]]],
    [treasure, [[9334], [8434, 2], [4834], [17984]]],
    [torvane, [[4800, 9], [1300, 3], [1300, 0], [1300, 1], [5200], [3534], [2867], [1500]]],
  ];
  for (const [reveal, steps] of runs) {
    const { step, sessions } = play(reveal);
    let at = reveal.at;
    for (const [stage, [delay, choice]] of steps.entries()) {
      // The refused early try must change nothing, because the same stage is then taken at its
      // exact time.
      expect(() => step({ stage, choice }, at + delay - 1)).toThrow(/TOO_EARLY/);
      at += delay;
      expect(step({ stage, choice }, at).state).toMatchObject({ stage, at, revision: stage + 2 });
    }
    expect(sessions.active('me')).toBe(false);
  }
});

describe('a step is refused', () => {
  test.each([
    { why: 'out of turn', reveal: lucky, request: { stage: 1, choice: 0 }, code: 'LUCKY_STAGE_CONFLICT' },
    { why: 'for a cell that is not there', reveal: lucky, request: { choice: 5 }, code: 'INVALID_INTEGER' },
    { why: 'without its choice', reveal: roulette, request: {}, code: 'INVALID_INTEGER' },
    { why: 'with a choice too many', reveal: treasure, request: { choice: 0 }, code: 'TREASURE_UNEXPECTED_CHOICE' },
    { why: 'for another bonus', reveal: lucky, request: { featureId: 'reveal_9' }, code: 'SOURCE_BONUS_NOT_ACTIVE' },
    {
      why: 'when it finishes with a choice',
      reveal: lucky,
      request: { action: 'finish' as const, choice: 1 },
      code: 'SOURCE_BONUS_FINISH_UNEXPECTED_CHOICE',
    },
  ])('$why', ({ reveal, request, code }) => {
    const { step, sessions } = play(reveal);
    const before = sessions.list();
    // The time 1e6 is long after the opening, so it can't be earliness that refuses the step.
    expect(() => step(request, 1e6)).toThrow(code);
    expect(sessions.list()).toEqual(before);
  });

  test('for a cell that is already open', () => {
    const { step } = play(lucky);
    step({ choice: 3 }, 10_000);
    // Stage 1 is in turn and late enough; only cell 3, opened at stage 0, stands in the way.
    expect(() => step({ stage: 1, choice: 3 }, 20_000)).toThrow('SOURCE_CHOICE_ALREADY_USED');
  });
});

test('a repeated request gets its first answer, also after the bonus ended', () => {
  const { step } = play(lucky);
  const first = step({ operationId: 'pick', choice: 3 }, 10_000);
  // Finishing doesn't wait for the 1300 ms between picks: one millisecond is enough.
  step({ stage: 1, action: 'finish' }, 10_001);
  expect(step({ operationId: 'pick', choice: 3 }, 99_000)).toEqual({ state: first.state, replayed: true });
  expect(() => step({ operationId: 'pick', choice: 2 }, 99_000)).toThrow('SOURCE_BONUS_OPERATION_REUSED');
});

test('bonuses of one player wait for each other', () => {
  const { step, sessions } = play(lucky, roulette);
  expect(() => step({ featureId: roulette.id, choice: 1 }, 10_000)).toThrow('SOURCE_BONUS_NOT_ACTIVE');
  const { state } = step({ action: 'finish' }, 1001);
  expect(state).toMatchObject({ stage: -1, done: true, presentationFinished: true });
  // This step also removes the finished lucky draw, which had stayed at the head of the queue
  // until now.
  expect(step({ featureId: roulette.id, choice: 1 }, 10_000).state.stage).toBe(0);
  expect(sessions.list().map(({ id }) => id)).toEqual([roulette.id]);
});

test('who leaves has his 7003 bonuses completed', () => {
  const { step, sessions } = play(lucky, roulette, treasure, torvane);
  step({ choice: 0 }, 10_000);
  const { commit, states } = sessions.prepareDeparture('me', 11_000);
  expect(states).toMatchObject([
    { done: true, stage: 2, choices: [0, 1, 2], choice: 2, automaticSelectionReason: 'departure' },
    { done: true, stage: 3, choice: 1 },
    { done: true, stage: 3, choice: 1, at: 11_000 },
    { done: false, stage: -1 },
  ]);
  // Replaces the first record after the departure was prepared, so the commit below must refuse
  // rather than overwrite this pick.
  step({ stage: 1, choice: 4 }, 12_000);
  expect(commit).toThrow('SOURCE_BONUS_DEPARTURE_CONFLICT');
  const second = sessions.prepareDeparture('me', 13_000);
  second.commit();
  // A second commit does nothing; without that rule it would find the completed records in place
  // of the ones it saw, and throw.
  second.commit();
  expect(sessions.list()).toEqual(second.states);
});

test('a plan must be of its own game and total', () => {
  const { sessions } = play(lucky);
  const open = (state: SourceBonusState) => () => sessions.open(state);
  expect(open(lucky)).toThrow('SOURCE_BONUS_DUPLICATE');
  // The plan itself still holds together; only the record's reward of 31 differs from the plan's
  // total of 30.
  expect(open({ ...roulette, reward: 31 })).toThrow('ROULETTE_BINDING_INVALID');
  expect(open({ ...torvane, code: 'SF_18' })).toThrow('TORVANE_BINDING_INVALID');
  expect(open({ ...treasure, roulette: roulette.roulette })).toThrow('SOURCE_BONUS_PLAN_CONFLICT');
});
