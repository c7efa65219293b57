/*
 * Plays feature events through a real session with the shipped rules and compares the states,
 * payments and refusal codes. A small player class grants events and commits steps on them, so the
 * tables can list whole walks as data. Further tests handle plans by hand, to commit them late,
 * twice, elsewhere or in batches. The last table spoils one value of the rules at a time and
 * expects validation to name the fault.
 */
import { describe, expect, test } from 'vitest';
import { VOSK_FEATURES } from './config';
import type { VoskFeatureOp, VoskFeaturePlan } from './state';
import { normalizeVoskTargets } from './targets';
import { validateVoskFeaturesConfig } from './validate-config';
import { VoskFeatureSession } from './VoskFeatureSession';

interface Extra {
  choice?: number;
  shotId?: number;
  reward?: string;
}
type Step = VoskFeatureOp | [VoskFeatureOp, Extra];

/** A player of one game, whose steps are given as texts. */
class Play {
  readonly session: VoskFeatureSession;
  private events = 0;

  /**
   * The limits are handed on in the session's order: history first, then events.
   */
  constructor(
    readonly sourceId: number,
    limits: number[] = [],
  ) {
    this.session = new VoskFeatureSession(sourceId, 'session_0', VOSK_FEATURES, ...limits);
  }

  /**
   * Only plans the grant. Without an event number the counter moves on even if the plan is never
   * committed; a number given by hand leaves the counter alone.
   */
  grant(kind: string, eventId = ++this.events, rewardBudget = '1000'): VoskFeaturePlan {
    return this.session.planGrant({ sourceId: this.sourceId, eventId, kind, rewardBudget, now: 5000 });
  }

  /**
   * Reads the stage from the session, so a step is aimed at where the event stands now. The reward
   * is split off because it is the authority's word and no part of the player's action.
   */
  step(op: VoskFeatureOp, { reward, ...extra }: Extra = {}, eventId = this.events) {
    const { stage } = this.session.state(eventId)!;
    const action = { sourceId: this.sourceId, eventId, stage, op, ...extra };
    return this.session.commit(this.session.planAction(action, reward === undefined ? {} : { reward }));
  }

  /** The last state after some steps. */
  after(kind: string, ...steps: Step[]) {
    let commit = this.session.commit(this.grant(kind));
    for (const step of steps) commit = typeof step === 'string' ? this.step(step) : this.step(...step);
    // The reward is that of the last step alone; what the event has paid in all is in paidReward.
    return { ...commit.state, rewardDelta: commit.rewardDelta };
  }
}

const choose = (choice: number): Step => ['choose', { choice }];
const ticket = (op: VoskFeatureOp, shotId: number, reward?: string): Step => [
  op,
  { shotId, ...(reward && { reward }) },
];

// Expected fields are compared and the rest ignored. GrowUp starts at level 1, so two steps of
// growth lead to 3. RedEnvelope keeps its picks in the order they were made: 0, 4, 1.
test.each<{ game: number; kind: string; steps: Step[]; ends: object }>([
  { game: 14003, kind: 'Secret', steps: [choose(2), 'finish'], ends: { phase: 'ended', rewardDelta: '1000' } },
  { game: 14003, kind: 'Roulette', steps: ['spin', 'reveal', 'spin', 'reveal'], ends: { phase: 'ready' } },
  { game: 38002, kind: 'RedEnvelope', steps: [choose(0), choose(4), choose(1)], ends: { selected: [0, 4, 1] } },
  { game: 38001, kind: 'Bomb', steps: ['spin', 'resolve', 'resolve'], ends: { phase: 'bombing', roundsLeft: 1 } },
  { game: 38001, kind: 'GrowUp', steps: ['grow', 'grow', 'finish'], ends: { growthLevel: 3, rewardDelta: '0' } },
  {
    game: 38001,
    kind: 'FreeBullets',
    steps: [ticket('issue', 1), ticket('issue', 2), ticket('settle', 1, '300'), ticket('return', 2)],
    ends: { remainingShots: 9, pendingShots: 0, paidReward: '300' },
  },
])('$kind of $game goes through its steps', ({ game, kind, steps, ends }) => {
  expect(new Play(game).after(kind, ...steps)).toMatchObject(ends);
});

// The last step of each row is the one meant to fail, and the code has to appear in the error's
// message. The budget row asks for 1001 where the grant allows 1000.
test.each<[string, number, string, Step[], string]>([
  ['a purse twice', 38002, 'RedEnvelope', [choose(2), choose(2)], 'VOSK_FEATURE_CHOICE_USED'],
  ['more than the budget', 14003, 'FreeSpin', [['shoot', { reward: '1001' }]], 'VOSK_FEATURE_BUDGET'],
  ['a ticket again', 38001, 'FreeBullets', [ticket('issue', 2), ticket('issue', 2)], 'VOSK_FREE_TICKET_REUSED'],
  [
    'a settled ticket',
    14003,
    'FreeSpin',
    [ticket('issue', 1), ticket('settle', 1), ticket('settle', 1)],
    'TICKET_CLOSED',
  ],
  ['a free spin back', 14003, 'FreeSpin', [ticket('issue', 1), ticket('return', 1)], 'VOSK_FREE_RETURN_UNSUPPORTED'],
  ['the end too early', 14003, 'Laser', ['aim', 'finish'], 'VOSK_FEATURE_PHASE'],
  ['money for a spin', 14003, 'Roulette', [['spin', { reward: '5' }]], 'VOSK_FEATURE_SERVER_REWARD_PHASE'],
])('refuses %s', (_, game, kind, steps, code) => {
  expect(() => new Play(game).after(kind, ...steps)).toThrow(code);
});

describe('commits', () => {
  test('a step counts once, and only on the state that it was planned on', () => {
    const play = new Play(14003);
    const { session } = play;
    const grant = play.grant('Secret');
    // Planned before the first grant is committed, so both plans hold the same revision and this
    // one goes stale with that commit.
    const late = play.grant('Money', 2);
    expect(session.commit(grant).replayed).toBe(false);
    expect(session.commit(grant)).toMatchObject({ replayed: true, rewardDelta: '0' });
    expect(() => session.commit(late)).toThrow('VOSK_FEATURE_STALE_PLAN');
    // The same arguments give back the very same plan object, though event 1 is already granted. A
    // budget of 999 under the same key is a conflict.
    expect(play.grant('Secret', 1)).toBe(grant);
    expect(() => play.grant('Secret', 1, '999')).toThrow('IDEMPOTENCY_CONFLICT');
    // The other session has the same game and the same session name, yet refuses: a ledger knows
    // its plans by object, not by content.
    expect(() => new Play(14003).session.commit(grant)).toThrow('VOSK_FEATURE_FOREIGN_PLAN');
  });

  test('time ends an event, and closes its tickets', () => {
    const play = new Play(38001);
    const { session } = play;
    play.after('FreeBullets', ticket('issue', 1));
    expect(() => session.planClose(1)).toThrow('VOSK_FREE_SHOT_PENDING');
    // Granted at 5000 with 120000 to run. One millisecond before 125000 is too early, and 125000
    // itself is late enough.
    expect(() => session.planTimeout(1, 124_999)).toThrow('VOSK_FEATURE_NOT_EXPIRED');
    const { state } = session.commit(session.planTimeout(1, 125_000));
    expect(state).toMatchObject({ endedBy: 'timeout', pendingShots: 0, remainingShots: 0, paidReward: '0' });
    play.after('Secret');
    // Closing pays out the whole budget of this untouched event, while the free shots above ended
    // with nothing paid.
    expect(session.commit(session.planClose(2)).rewardDelta).toBe('1000');
  });

  test('ended events make room for new ones', () => {
    // Room for two events. The third pushes out the first, which has ended; the fourth finds two
    // running events and is refused.
    const play = new Play(14003, [256, 2]);
    play.after('Money', 'finish');
    play.after('Secret');
    play.after('Secret');
    expect(play.session.states().map(({ eventId }) => eventId)).toEqual([2, 3]);
    expect(() => play.grant('Secret')).toThrow('VOSK_FEATURE_ACTIVE_LIMIT');
  });

  test('a batch is committed whole or not at all', () => {
    const play = new Play(14003);
    const { session } = play;
    // Event numbers may leave gaps; they just have to rise.
    const batch = session.planBatch([play.grant('Secret', 5), play.grant('Money', 7)]);
    expect(session.commitBatch(batch).states).toHaveLength(2);
    expect(session.commitBatch(batch)).toMatchObject({ replayed: true, rewardDelta: '0' });
    const [nine, eleven] = [play.grant('Secret', 9), play.grant('Secret', 11)];
    // With 11 taken first, 9 is no longer above the last number granted.
    expect(() => session.planBatch([eleven, nine])).toThrow('VOSK_FEATURE_EVENT_EXPIRED');
    const half = session.planBatch([nine, eleven]);
    // One of the two is now committed alone. The batch is stale too, but the check for a partly
    // committed batch comes first and gives the code.
    session.commit(nine);
    expect(() => session.commitBatch(half)).toThrow('VOSK_FEATURE_PARTIAL_BATCH');
  });

  test('targets are told once and in order', () => {
    expect(normalizeVoskTargets(['b', 'a', 'b'], 'c')).toEqual(['a', 'b', 'c']);
    expect(() => normalizeVoskTargets(['a'], 'not an id')).toThrow('INVALID_ID');
  });
});

// The path leads through objects and arrays, with numbers as positions. Setting the length of a
// list cuts off its tail.
test.each([
  ['another way of paying', 'games.2.features.3.rewardTiming', 'end', 'VOSK_FEATURE_SETTLEMENT'],
  ['a number where the game has none', 'games.3.features.0.bonusCode', 4, 'VOSK_FEATURE_BONUS_CODE'],
  ['more picks than choices', 'games.2.features.0.rounds', 6, 'INVALID_INTEGER'],
  ['a missing feature', 'games.1.features.length', 8, 'VOSK_FEATURE_COVERAGE'],
  ['one prop twice', 'pelkoProps.0.type', 2, 'VOSK_PROP_DUPLICATE'],
  ['a lucky chest in 38002', 'luckyBonus.1.sourceId', 38002, 'VOSK_FEATURE_SCOPE'],
])('refuses rules with %s', (_, path, value, code) => {
  // A deep copy, since the rules are shared with the other tests.
  const config = structuredClone(VOSK_FEATURES);
  // Shows that the untouched rules pass, so the refusal below comes from the one changed value.
  expect(() => validateVoskFeaturesConfig(config)).not.toThrow();
  const keys = path.split('.');
  // Taking off the last key leaves the path to the object that owns the value.
  const last = keys.pop()!;
  const owner = keys.reduce((record, key) => (record as never)[key], config as object);
  Object.assign(owner, { [last]: value });
  expect(() => validateVoskFeaturesConfig(config)).toThrow(code);
});
