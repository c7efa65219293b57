/*
 * Tests the validation of authority views and the two stores that keep views and features. A fake
 * room supplies the players and the time, and small builders make valid records in which each case
 * changes a few fields. The validation cases pin the exact error code, so they also hold the order
 * of the checks in place. The store tests run as sequences: each step relies on what the earlier
 * ones left in the store.
 */
import { describe, expect, test } from 'vitest';
import { makeRoulettePlan } from '../../../../src/pym/bonus/roulette';
import { makeTorvanePlan } from '../../../../src/pym/bonus/torvane';
import { makeTreasureBowlPlan } from '../../../../src/pym/bonus/treasure-bowl';
import type { AuthorityRoomState } from '../../../../src/records/authority';
import { NewsFaults } from '../../gateway/NewsFaults';
import { FakeRoom } from '../../testing/FakeRoom';
import { KeelPymFeatureStates } from './KeelPymFeatureStates';
import { KeelPymViewStates } from './KeelPymViewStates';
import { isKeelPymViewId, validateKeelPymViewState } from './view-check';

const fake = new FakeRoom();
const room = fake.next();
const faults = new NewsFaults(fake);
/**
 * A view before its first step, without pack, code or plan. Later fields replace earlier ones, so
 * a case can override any of these.
 */
const view = (fields: object) => ({
  id: 'pym_feature_1',
  sessionId: 'session_0',
  seat: 0,
  fishId: 'fish_1',
  stage: -1,
  revision: 1,
  done: false,
  at: 100,
  reward: 1000,
  multiple: 10,
  choices: [],
  ...fields,
});
/**
 * The three plans are made for 1000, the reward of the base view, because the validator compares
 * the plan's total with that reward.
 */
const roulette = view({ packId: 7003, code: 'SF_34', roulette: makeRoulettePlan(1000, 1, [], 'a') });
const treasure = view({ packId: 7003, code: 'SF_37', treasure: makeTreasureBowlPlan(1000, 'full') });
const torvane = view({ packId: 7004, code: 'SF_05', torvane: makeTorvanePlan(1000) });

describe('a view from the authority', () => {
  const board = [0, 2, 4, 6, 8, 10, 0, 14, 16];
  // Zero cells stay zero when the others are raised by 5: 2 becomes 7 and 0 remains 0.
  const raised = board.map((cell) => cell && cell + 5);
  // A wheel keeps its reward and multiple inside the plan. Its first two stops, cells 0 and 6, lie
  // on zeros; the last, cell 1 of the doubled board, holds (2 + 5) * 2 = 14, the plan's multiple.
  // Three boards make three steps, so stage 1 is not yet the end.
  const wheel = {
    id: 'pym_feature_1',
    sessionId: 'session_0',
    seat: 0,
    fishId: 'fish_1',
    stage: 1,
    revision: 3,
    done: false,
    at: 100,
    plan: {
      multiple: 14,
      reward: 1400,
      path: 'add-multiply',
      upgrades: ['+5', 'x2'],
      stops: [0, 6, 1],
      boards: [board, raised, raised.map((cell) => cell * 2)],
    },
  };

  // Torvane at stage 2 has made three picks, and `choice` repeats the last of them. The final case
  // has an owner who is not in the room and ends at stage -1; it passes because it is done,
  // finished and marked as a departure.
  test.each([
    { source: 7001, value: wheel },
    { source: 7003, value: { ...roulette, stage: 1, choice: 2 } },
    { source: 7003, value: { ...treasure, stage: 1, choice: 0 } },
    { source: 7004, value: { ...torvane, stage: 2, choice: 9, choices: [4, 0, 9] } },
    {
      source: 7003,
      value: {
        ...roulette,
        done: true,
        presentationFinished: true,
        sessionId: 'gone',
        automaticSelectionReason: 'departure',
      },
    },
  ])('is taken as it is: $value', ({ source, value }) => {
    expect(validateKeelPymViewState(value, source, room)).toEqual(value);
  });

  // Each value breaks one rule. A choice at stage -1 comes too early, while stage 0 without one
  // lacks it; two Torvane picks are one short for stage 2; and `done` at stage -1 needs a finished
  // presentation.
  test.each([
    { code: 'KEEL_PYM_VIEW_INVALID', source: 7003, value: { ...roulette, prize: 1 } },
    { code: 'KEEL_PYM_VIEW_INVALID', source: 7003, value: { ...roulette, choice: 1 } },
    { code: 'KEEL_PYM_VIEW_CHOICE', source: 7003, value: { ...roulette, stage: 0 } },
    { code: 'KEEL_PYM_VIEW_CHOICE', source: 7004, value: { ...torvane, stage: 2, choice: 9, choices: [4, 9] } },
    { code: 'KEEL_PYM_VIEW_OWNER', source: 7003, value: { ...roulette, sessionId: 'gone' } },
    { code: 'KEEL_PYM_VIEW_OWNER', source: 7003, value: { ...roulette, seat: 1 } },
    { code: 'KEEL_PYM_VIEW_BINDING', source: 7003, value: { ...roulette, code: 'SF_37' } },
    { code: 'KEEL_PYM_VIEW_PLAN', source: 7003, value: { ...roulette, treasure: treasure } },
    { code: 'KEEL_PYM_VIEW_AMOUNT', source: 7003, value: { ...roulette, reward: 999 } },
    { code: 'KEEL_PYM_VIEW_STAGE', source: 7003, value: { ...roulette, done: true } },
    { code: 'KEEL_PYM_VIEW_PLAN', source: 7001, value: { ...wheel, plan: { ...wheel.plan, stops: [1, 6, 1] } } },
    { code: 'KEEL_PYM_VIEW_PLAN', source: 7001, value: { ...wheel, plan: { ...wheel.plan, path: 'add' } } },
  ])('is refused with $code: $value', ({ code, source, value }) => {
    expect(() => validateKeelPymViewState(value, source, room)).toThrow(code);
  });

  test('must be the one that its capture speaks of', () => {
    // Returns a function, since the throw has to happen inside `expect`.
    const bind = (binding: object) => () => validateKeelPymViewState(roulette, 7003, room, binding);
    expect(bind({ sessionId: 'session_0', fishId: 'fish_1', symbolId: 102, reward: 1000, multiple: 10 })).not.toThrow();
    expect(bind({ symbolId: 103 })).toThrow('KEEL_PYM_VIEW_BINDING');
    expect(bind({ reward: 1001 })).toThrow('KEEL_PYM_VIEW_AMOUNT');
  });

  test('is numbered up to 64 bits', () => {
    // The largest number that fits is 2 ** 64 - 1; numbering starts at 1.
    expect([1n, 2n ** 64n - 1n, 2n ** 64n, 0n].map((n) => isKeelPymViewId(`pym_feature_${n}`))).toEqual([
      true,
      true,
      false,
      false,
    ]);
    expect(isKeelPymViewId('pym_feature_01')).toBe(false);
  });
});

describe('the view store', () => {
  const opened = (number: number, fields = {}) => ({ ...roulette, id: `pym_feature_${number}`, ...fields });
  // The prefix 'pym_feature_' is 12 characters long, so the rest is the number.
  const ids = (store: KeelPymViewStates) => store.list().map(({ id }) => Number(id.slice(12)));

  test('keeps what a full list names, and takes nothing back', () => {
    const store = new KeelPymViewStates(faults);
    // Listed out of order on purpose. The store takes them by number; if 12 went first, 9 would
    // lie below the session's highest number and be refused.
    store.synchronize([opened(12), opened(9)], 7003, room);
    expect(ids(store)).toEqual([9, 12]);
    expect(store.accept(opened(9), 7003, room)).toBeUndefined();
    // Same revision, other content: the changed time alone is enough.
    expect(() => store.accept(opened(9, { at: 101 }), 7003, room)).toThrow('KEEL_PYM_VIEW_REVISION_REUSED');
    // The time of 5000 also becomes the latest that the store has seen, which the next lists are
    // measured against.
    expect(store.accept(opened(9, { revision: 2, stage: 0, choice: 1, at: 5000 }), 7003, room)).toMatchObject({
      stage: 0,
    });
    // A higher revision does not help when the stage falls back from 0 to -1.
    expect(() => store.accept(opened(9, { revision: 3 }), 7003, room)).toThrow('KEEL_PYM_VIEW_REGRESSION');
    // A list from 4999 is older than the view of 5000, so it is ignored as a whole and removes
    // nothing.
    store.synchronize([], 7003, { ...room, at: 4999 });
    expect(ids(store)).toEqual([9, 12]);
    store.synchronize([], 7003, room);
    // View 12 is gone, but its number is still remembered for the session, so it cannot come back.
    expect(store.accept(opened(12), 7003, room)).toBeUndefined();
    expect(ids(store)).toEqual([]);
  });

  test('a refused list changes nothing, another room empties the store', () => {
    const store = new KeelPymViewStates(faults);
    store.synchronize([opened(1)], 7003, room);
    // The fish of a known view is fixed. The list is worked into a copy of the book, so the error
    // leaves view 2 out of the store as well.
    expect(() => store.synchronize([opened(2), opened(1, { fishId: 'fish_2' })], 7003, room)).toThrow(
      'KEEL_PYM_VIEW_IDENTITY',
    );
    expect(ids(store)).toEqual([1]);
    // Another epoch means another scope and an empty book, so the same id may now name another
    // fish.
    store.synchronize([opened(1, { fishId: 'fish_2' })], 7003, { ...room, epoch: 2 });
    expect(store.get('pym_feature_1')).toMatchObject({ fishId: 'fish_2' });
  });

  test('makes room only by what has ended', () => {
    const store = new KeelPymViewStates(faults);
    const full = Array.from({ length: 1024 }, (_, index) => opened(index + 1));
    store.synchronize(full, 7003, room);
    // None of the 1024 views has ended, so none can be dropped. The refusal comes before number
    // 2000 is recorded, which is why the same view can be accepted below.
    expect(() => store.accept(opened(2000), 7003, room)).toThrow('KEEL_PYM_VIEW_CAPACITY');
    // Ending view 5 makes it the only one that may be forgotten.
    store.accept(opened(5, { revision: 2, done: true, presentationFinished: true }), 7003, room);
    store.accept(opened(2000), 7003, room);
    expect(store.get('pym_feature_5')).toBeUndefined();
  });
});

test('features that the authority presents advance and never go back', () => {
  const presented = (fields: object) => ({
    contract: 'pym-source-presentation-v1',
    feature: {
      featureId: 'feature_1',
      ownerSessionId: 'session_0',
      contractVersion: 'v1',
      sourceId: 7003,
      symbolId: 102,
      kind: 'roulette',
      revision: 1,
      stage: 0,
      done: false,
      operationId: 'op_1',
      revealUnits: '0',
      totalRevealedUnits: '0',
      lockedTotalUnits: '500',
      settlementOperationId: 'op_0',
      settlementUnits: '500',
      purpleUpgrade: false,
      automaticDeparture: false,
      torvanePearls: [0, 0, 0, 0, 0],
      selectedCells: [],
      ...fields,
    },
  });
  const store = new KeelPymFeatureStates(faults);
  const accept = (fields: object, state: AuthorityRoomState = room) => store.accept(presented(fields), 7003, state);
  // The unknown field is dropped and not refused.
  expect(accept({ unheard: 1 })).toEqual(presented({}));
  // An equal repeat is no news.
  expect(accept({})).toBeUndefined();
  expect(() => accept({ stage: 1 })).toThrow('KEEL_PYM_FEATURE_REVISION_REUSED');
  expect(() => accept({ revision: 2, lockedTotalUnits: '501' })).toThrow('KEEL_PYM_FEATURE_REGRESSION');
  expect(() => accept({ revision: 2, kind: 'storm' })).toThrow('KEEL_PYM_FEATURE_IDENTITY');
  // This is 2 ** 53, the first whole number past the exact range, though its 16 digits match the
  // pattern.
  expect(() => accept({ revealUnits: '9007199254740992' })).toThrow('KEEL_PYM_FEATURE_AMOUNT');
  expect(() => accept({ selectedCells: [1, 1] })).toThrow('KEEL_PYM_FEATURE_SELECTION');
  expect(() => accept({ fishId: 'fish_01' })).toThrow('KEEL_PYM_FEATURE_BINDING');
  // The feature is not done, so it needs an owner among the players.
  expect(() => accept({}, { ...room, players: [] })).toThrow('KEEL_PYM_FEATURE_INVALID');
  // A full list replaces what was there: feature_1 is not named and disappears.
  store.synchronize([presented({ featureId: 'feature_2' })], 7003, room);
  expect(store.list()).toEqual([presented({ featureId: 'feature_2' })]);
});
