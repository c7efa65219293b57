/*
 * Plays specials through their two holders: the sessions, which take choices and deadlines, and
 * the model, which tells a presentation what changed. Specials come from makeMirror7011Special,
 * and takeStage makes the later states that the model is shown. All times are passed in as
 * numbers, so nothing here waits for a real clock.
 */
import { beforeEach, expect, test } from 'vitest';
import type { Mirror7011Special } from '../records';
import type { Mirror7011SpecialKind } from './kinds';
import { makeMirror7011Special } from './make-special';
import { Mirror7011SpecialModel } from './Mirror7011SpecialModel';
import { Mirror7011SpecialSessions } from './Mirror7011SpecialSessions';
import { takeStage } from './stages';

/**
 * Opens at 1000, so a game with choices expires at 16 000 and one without at 11 000. Seat 0 is the
 * model's own seat.
 */
const make = (kind: Mirror7011SpecialKind, id = 's1', seat = 0): Mirror7011Special => {
  const capture = { fishId: 'fish_1', generation: 1, symbolId: 101, power: 1, position: { x: 0, y: 0, z: 0 } };
  const opening = { ...capture, id, roomId: 'room_1', epoch: 1, seat, at: 1000, total: 30n, kind, critical: 1 };
  return makeMirror7011Special(opening, { choiceTimeoutMs: 15_000 });
};

let sessions: Mirror7011SpecialSessions;
let model: Mirror7011SpecialModel;
// Both holders keep state between calls, so each test starts with new ones.
beforeEach(() => {
  sessions = new Mirror7011SpecialSessions(15_000);
  model = new Mirror7011SpecialModel('room_1', 1, 0);
});

test('a choice is taken once, however often it is asked for', () => {
  sessions.add('me', make('gold-draw'));
  const command = { operationId: 'op_1', specialId: 's1', expectedRevision: 0, choice: 3 };
  const { state, replayed } = sessions.action('me', command, 2000);
  // The next card gets a full wait of its own: 2000 + 15 000 = 17 000.
  expect([state.stages[0]!.choice, state.revision, state.stage, state.expiresAt, replayed]).toEqual([
    3,
    1,
    1,
    17_000,
    false,
  ]);
  // The same operation gives the stored state again, and the later time of 9000 doesn't move its
  // deadline.
  expect(sessions.action('me', command, 9000)).toEqual({ state, replayed: true });
  const act = (owner: string, fields: object) => () => sessions.action(owner, { ...command, ...fields }, 2000);
  expect(act('me', { choice: 4 })).toThrow('MIRROR_SPECIAL_OPERATION_REUSED');
  expect(act('me', { operationId: 'op_2' })).toThrow('MIRROR_SPECIAL_REVISION');
  // The revision is out of date here as well, so this also pins that the owner is checked first.
  expect(act('you', { operationId: 'op_2' })).toThrow('MIRROR_SPECIAL_OWNER');
  expect(act('me', { operationId: 'op_2', expectedRevision: 1, choice: 5 })).toThrow('INVALID_INTEGER');
  // None of the refused commands has left a trace in the state.
  expect(sessions.snapshot(2000)).toEqual([state]);
});

test('what nobody chooses is taken by default, and shown for ten seconds more', () => {
  sessions.add('me', make('gold-roulette'));
  sessions.add('you', make('critical', 's2'));
  // The critical game ran out at 11 000, but it had ended from the start, so there is nothing to
  // report.
  expect(sessions.expire(15_999)).toEqual([]);
  const [ended] = sessions.expire(16_000);
  // One call takes both stages by default, and each of them raises the revision.
  expect([ended!.phase, ended!.revision, ended!.stages.map(({ choice }) => choice)]).toEqual(['ended', 2, [1, 1]]);
  // The critical game goes at 11 000 + 10 000 = 21 000, while the wheel that ended later is still
  // shown.
  expect([20_999, 21_000, 41_000].map((at) => sessions.snapshot(at).length)).toEqual([2, 1, 0]);
});

test('a presentation is told of each change once', () => {
  const special = make('gold-draw');
  expect(model.observe(special, 1000)).toEqual({ value: special, previous: undefined, baseline: false });
  expect(model.snapshot([special], 1100)).toEqual([]);
  const next = takeStage(special, 2, 2000, 15_000);
  // A change found in a snapshot is marked as baseline, one from observe isn't.
  expect(model.snapshot([next], 2000)).toEqual([{ value: next, previous: special, baseline: true }]);
  // An older revision that arrives late is ignored.
  expect(model.observe(special, 2000)).toBeUndefined();
  // Its answer has overtaken a state that doesn't know of it yet.
  const opened = { ...make('draw', 's4'), at: 2000 };
  model.observe(opened, 2000);
  // The last argument, 1990, lies before the opening at 2000, so the absence of s4 from this list
  // doesn't remove it.
  model.snapshot([next], 2010, 1990);
  expect(model.get('s4')).toBe(opened);
  // A game that was over when the player came in isn't played to him; one that ends before his eyes is.
  expect(model.snapshot([next, make('critical', 's2')], 2000)).toEqual([]);
  expect(model.observe(make('critical', 's3'), 2000)).toBeDefined();
  expect(() => model.snapshot(Array(97).fill(special), 2000)).toThrow('MIRROR7011_SPECIAL_SNAPSHOT_SIZE');
});

test('a game that nobody has played waits for its result, though the own clock is past the deadline', () => {
  const open = make('scratch');
  model.snapshot([open], 1000);
  // An open game is kept for 3000 past its deadline of 16 000, so the result below still finds its
  // previous state.
  model.expire(16_100);
  expect(model.snapshot([open], 16_100)).toEqual([]);
  const ended = takeStage(open, 0, 16_000, 15_000);
  expect(model.snapshot([ended], 16_200)).toEqual([{ value: ended, previous: open, baseline: true }]);
  model.snapshot([make('draw', 's2')], 16_200);
  // 19 000 is exactly 16 000 + 3000, and the unanswered draw is dropped.
  model.expire(19_000);
  expect(model.ownsChoice()).toBe(false);
});

test('a player chooses in his own game, one card at a time', () => {
  const first = make('gold-draw');
  model.snapshot([first, make('draw', 's2', 1)], 1000);
  expect(model.ownsChoice()).toBe(true);
  expect(model.choose('s2', 0, 'op_1')).toBeUndefined();
  expect(model.choose('s1', 5, 'op_1')).toBeUndefined();
  const command = { operationId: 'op_1', specialId: 's1', expectedRevision: 0, choice: 2 };
  expect(model.choose('s1', 2, 'op_1')).toEqual(command);
  // While op_1 is unanswered no second choice goes out.
  expect(model.choose('s1', 1, 'op_2')).toBeUndefined();
  // An unknown operation changes nothing, whereas the refusal of op_1 frees the player to choose
  // again.
  expect([model.result('op_9'), model.result('op_1', 'REFUSED')]).toEqual([false, true]);
  expect(model.choose('s1', 2, 'op_2')).toMatchObject({ operationId: 'op_2' });
  model.observe(takeStage(first, 2, 2000, 15_000), 2000);
  // The observed state has settled op_2 without a call of result. Card 2 is refused now because it
  // is open already.
  expect(model.choose('s1', 2, 'op_3')).toBeUndefined();
  expect(model.choose('s1', 0, 'op_3')).toMatchObject({ expectedRevision: 1 });
});
