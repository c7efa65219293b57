/*
 * Drives a `SourcePackBonus` through whole bonuses with a clock moved by hand and an authority
 * made of mocks. `sync` hands in states, `pass` moves the clock and ticks once, and `press` clicks
 * the finish button and lets the answer arrive. The expectations read the coordinator's evidence,
 * the mocks' calls and the nodes left under `design`. The clock, player and scene are shared, so
 * they are set back before each test.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { SceneNode } from '../../../../engine/index';
import { DomainError } from '../../../src/primitives';
import { makeLuckyDrawPlan } from '../../../src/pym/bonus/lucky-draw';
import type { SourceBonusState } from '../../../src/records/pym-bonus';
import { loadSourcePack } from '../art';
import { TinyPacks } from '../art/testing/tiny-packs';
import { SourcePackBonus, type BonusAuthority } from './SourcePackBonus';

// The tiny pack holds no bonus art, so every game falls back to its plain screen: the player must get on all the same.
beforeAll(async () => {
  new TinyPacks().install();
  await loadSourcePack(7003);
});

const bonus = (id: string, changes: Partial<SourceBonusState> = {}): SourceBonusState => ({
  id,
  packId: 7003,
  code: 'SF_38',
  sessionId: 'me',
  seat: 0,
  fishId: 'fish',
  reward: 60,
  multiple: 6,
  luckyDraw: makeLuckyDrawPlan(60, 3),
  stage: -1,
  revision: 1,
  done: false,
  at: 0,
  ...changes,
});

const design = new SceneNode();
const clock = { now: 0 };
const player = { session: 'me' };
const fail = vi.fn();
const finish = vi.fn<NonNullable<BonusAuthority['finish']>>();
const abandon = vi.fn();
let coordinator: SourcePackBonus;

beforeEach(() => {
  design.destroyChildren();
  clock.now = 0;
  player.session = 'me';
  fail.mockReset();
  // By default the authority agrees: it returns the same state one revision on, done and finished.
  // `mockReset` comes first because a test may leave a lasting rejection behind.
  finish.mockReset().mockImplementation(async (state) => ({
    state: { ...state, revision: state.revision + 1, done: true, presentationFinished: true },
  }));
  coordinator = new SourcePackBonus(design, {
    own: () => player.session,
    action: () => Promise.reject(new DomainError('UNUSED')),
    finish,
    abandon,
    stop: () => {},
    fail,
    clock: () => clock.now,
  });
});

/**
 * Searched for anew each time, since the button comes and goes with the stage; undefined when
 * there is none.
 */
const button = () => [...design.walk()].find(({ name }) => name === 'source-bonus-finish');
const pass = (ms: number) => {
  clock.now += ms;
  coordinator.tick();
};
const press = async () => {
  button()?.click();
  // Lets the promise callbacks of the click run before the test goes on.
  await new Promise((resolve) => setImmediate(resolve));
};
const shown = () => coordinator.evidence().bonusQueue;

test('a game that cannot be shown is ended by the player, and the next one begins', async () => {
  coordinator.sync([bonus('a'), bonus('b')]);
  pass(16);
  expect([fail.mock.calls.length, coordinator.blocking, button()?.input]).toEqual([1, true, 'off']);
  await press();
  // The clock now stands at 849, and the button is still off; at 850 it takes a press.
  pass(833);
  expect([finish.mock.calls.length, button()?.input]).toEqual([0, 'off']);
  pass(1);
  await press();
  expect(shown().summary).toMatchObject({ id: 'a', reward: 60 });
  // The total appeared at 850 and lasts 1200 ms, so "a" still holds the stage at 2049 and "b" has
  // it at 2050.
  pass(1199);
  expect(shown().active).toBe('a');
  pass(1);
  expect(shown()).toMatchObject({ active: 'b', completed: 1, summary: undefined });
  coordinator.clear();
  expect([coordinator.presenting, coordinator.blocking, design.children.length]).toEqual([false, false, 0]);
});

test('a bonus that ended unseen shows its total alone', () => {
  // The second bonus belongs to another session and must not add a total of its own.
  coordinator.sync([bonus('a', { done: true, presentationFinished: true }), bonus('peer', { sessionId: 'other' })]);
  expect(shown().summary?.reward).toBe(60);
  pass(1200);
  expect(coordinator.presenting).toBe(false);
  expect(finish).not.toHaveBeenCalled();
});

test('a finish that comes too early waits a moment, and any other failure may be tried again at once', async () => {
  coordinator.sync([bonus('a')]);
  pass(16);
  pass(900);
  fail.mockReset();
  // Each rejection serves one press; the third press gets the agreeing answer from `beforeEach`.
  finish
    .mockRejectedValueOnce(new DomainError('PYM_VIEW_FINISH_TOO_EARLY'))
    .mockRejectedValueOnce(new DomainError('REQUEST_TIMEOUT'));
  await press();
  expect(fail).toHaveBeenLastCalledWith('奖励正在结算，请稍后再点关闭。');
  // After the early refusal the button stays shut for 600 ms: this press, at 599, doesn't reach
  // `finish`.
  pass(599);
  await press();
  expect(finish).toHaveBeenCalledOnce();
  pass(1);
  await press();
  // After the timeout one ordinary tick is enough.
  pass(16);
  await press();
  expect(finish).toHaveBeenCalledTimes(3);
  expect(shown().summary?.id).toBe('a');
});

test('an authority that never ends a bonus keeps nobody in it', async () => {
  coordinator.sync([bonus('a')]);
  pass(900);
  finish.mockRejectedValue(new DomainError('SOURCE_BONUS_NOT_ACTIVE'));
  // The total is still absent before each of the three presses; the third refusal brings it up
  // without the authority's consent.
  for (let tries = 0; tries < 3; tries++) {
    expect(shown().summary).toBeUndefined();
    pass(16);
    await press();
  }
  // The reward counts as unseen while its total is on the screen, and no longer once that has
  // gone.
  expect([shown().summary?.reward, coordinator.unseen]).toEqual([60, 60]);
  pass(1200);
  expect([coordinator.presenting, coordinator.unseen]).toEqual([false, 0]);
  expect(abandon).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ id: 'a' }));
});

test('a bonus of an earlier session leaves the stage', () => {
  coordinator.sync([bonus('a')]);
  pass(16);
  // No new `sync` follows: the tick alone must notice the other session and clear the stage.
  player.session = 'me again';
  pass(16);
  expect([coordinator.presenting, design.children.length]).toEqual([false, 0]);
});
