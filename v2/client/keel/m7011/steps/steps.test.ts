/*
 * Plays special games and bowl collections through the adapter of a FakeSea, with
 * gateway.onFeature giving the authority's answers. A test first puts a game or a bowl row into
 * room.family and calls receive, so that the adapter knows it before a command comes. Then it
 * looks at the reply, at the requests gathered in gateway.features, or at the next snapshot. The
 * owner is session_0 throughout, and an answer for another session serves as a wrong one.
 */
import { expect, test } from 'vitest';
import type { Mirror7011Special } from '../../../../src/mirror7011/records';
import { jackpotFields } from '../../../../src/mirror7011/specials/jackpot';
import type { Mirror7011SpecialKind } from '../../../../src/mirror7011/specials/kinds';
import { makeMirror7011Special } from '../../../../src/mirror7011/specials/make-special';
import { takeStage } from '../../../../src/mirror7011/specials/stages';
import type { M7011RuleVersion } from '../rules';
import { FakeSea } from '../testing/FakeSea';

const CASH = 'm7011-cash-runtime-v1';
const OWNED = 'm7011-owned-runtime-v2';

/**
 * Builds a game with a total of 30 at revision 0. The fields replace parts of the opening before
 * the game is made, the result replaces parts of sourceResult afterwards and so wins over the rule
 * version and the provenance. That provenance must be 'derived' for the check on opened cards to
 * apply.
 */
function special(kind: Mirror7011SpecialKind, ruleVersion: string, fields: object = {}, result: object = {}) {
  const capture = { fishId: 'fish_1', generation: 1, symbolId: 101, power: 1, position: { x: 0, y: 0, z: 0 } };
  const place = { id: 'special_1', roomId: 'room_1', epoch: 1, seat: 0, at: 1_000_000 };
  const opening = { ...capture, ...place, total: 30n, kind, critical: 1, ...fields };
  const made = makeMirror7011Special(opening, { choiceTimeoutMs: 15_000 });
  return { ...made, sourceResult: { ...made.sourceResult, ruleVersion, provenance: 'derived', ...result } };
}

/** A room whose authority holds one game of the player. */
function seaWith(value: Mirror7011Special, ruleVersion?: M7011RuleVersion): FakeSea {
  // Without a rule version the sea publishes no rules, and the choice is then played in the
  // client. The family must be set before receive, which builds the state from it.
  const sea = new FakeSea(ruleVersion);
  sea.room.family = { sourceSpecials: [{ sessionId: 'session_0', value }] };
  sea.receive();
  return sea;
}

const command = { operationId: 'op_1', specialId: 'special_1', expectedRevision: 0, choice: 2 };
/**
 * The authority's answer to the command above: stage choice 2, taken 100 ms after the game began
 * at 1_000_000. The fields overwrite parts of the new state, which is how the wrong answers below
 * are made.
 */
const step = (value: Mirror7011Special, fields: object = {}) => ({
  sessionId: 'session_0',
  state: { ...takeStage(value, 2, 1_000_100, 15_000), ...fields },
});

test('without rules the client plays the game itself', async () => {
  const sea = seaWith(special('gold-roulette', CASH));
  const { state } = await sea.adapter.feature(command);
  expect([state.revision, state.stages[0]!.choice]).toEqual([1, 2]);
  // The same operation again gives the same state and no second step, though its expected revision
  // 0 is now behind.
  expect(await sea.adapter.feature(command)).toEqual({ state, replayed: true });
  // An operation id stays bound to its first choice, so the same id with choice 3 is an error and
  // not a replay.
  await expect(sea.adapter.feature({ ...command, choice: 3 })).rejects.toThrow('KEEL_7011_OPERATION_REUSED');
  expect(sea.gateway.features).toEqual([]);
});

test('a card of a golden draw opens once', async () => {
  const sea = seaWith(special('gold-draw', CASH));
  await sea.adapter.feature(command);
  // A new operation id and the current revision 1 rule out a replay and a stale revision, which
  // leaves the opened card as the reason for the refusal.
  const again = { ...command, operationId: 'op_2', expectedRevision: 1 };
  await expect(sea.adapter.feature(again)).rejects.toThrow('KEEL_7011_CARD_ALREADY_OPENED');
});

test('under rules the authority plays it', async () => {
  const value = special('gold-draw', CASH);
  const sea = seaWith(value, CASH);
  sea.gateway.onFeature = () => step(value);
  const { state, replayed } = await sea.adapter.feature(command);
  // The request carries the command unchanged, with the kind and the rule version added.
  expect(sea.gateway.features).toEqual([{ kind: 'm7011-special-step', ruleVersion: CASH, ...command }]);
  expect([state.revision, replayed]).toEqual([1, false]);
  // The authority's next state still tells of the game before the step.
  expect(sea.receive().snapshot.mirror7011.specials).toEqual([state]);
  expect(await sea.adapter.feature(command)).toEqual({ state, replayed: true });
});

const draw = special('gold-draw', CASH);
/**
 * The same stages with another default choice: refused under the cash rules, accepted under the
 * owned ones.
 */
const moved = draw.stages.map((stage) => ({ ...stage, defaultChoice: 4 }));
// The last column is the expected error code; undefined means that the answer is accepted. Apart
// from the refusal, each row starts from a good step and alters at most one thing, such as a
// reward of 5 on a step that may not pay.
test.each<[string, M7011RuleVersion, object, string | undefined]>([
  ['pays', CASH, { ...step(draw), reward: '5' }, 'SOURCE_SPECIAL_FINANCIAL'],
  ['is for somebody else', CASH, { ...step(draw), sessionId: 'session_1' }, 'SOURCE_SPECIAL_OWNER'],
  ['goes nowhere', CASH, step(draw, { revision: 0 }), 'SOURCE_SPECIAL_STATE'],
  ['tells of another fish', CASH, step(draw, { sourceFishId: 'fish_2' }), 'SOURCE_SPECIAL_CHANGED_AWARD'],
  ['moves the defaults', CASH, step(draw, { stages: moved }), 'SOURCE_SPECIAL_CHANGED_AWARD'],
  ['moves them under the owned rules', OWNED, step(special('gold-draw', OWNED), { stages: moved }), undefined],
  ['refuses', CASH, { featureRejected: true, featureError: 'MIRROR_SPECIAL_REVISION' }, 'MIRROR_SPECIAL_REVISION'],
])('a step whose answer %s', async (_, ruleVersion, reply, code) => {
  const sea = seaWith(special('gold-draw', ruleVersion), ruleVersion);
  sea.gateway.onFeature = () => ({ ...reply });
  const answer = sea.adapter.feature(command);
  if (code === undefined) await answer;
  else await expect(answer).rejects.toThrow(code);
});

test('an answer that comes after the player has left is none', async () => {
  const value = special('gold-draw', CASH);
  const sea = seaWith(value, CASH);
  sea.gateway.onFeature = () => {
    // The scope is there when the request goes out and gone when the answer arrives. The step
    // itself is good, so the departure alone makes it void.
    sea.gateway.scope = undefined;
    return step(value);
  };
  await expect(sea.adapter.feature(command)).rejects.toThrow('STALE_ROUTE');
});

/**
 * Revision 3 matches the claimRevision of the row below, and choice 0 takes the fa bowl.
 */
const claim = { operationId: 'op_1', specialId: 'claim_1', expectedRevision: 3, choice: 0 };

function seaWithBowls(claimRoute: string): FakeSea {
  const sea = new FakeSea(OWNED);
  // With a threshold of 10 the fa bowl is full and the cai bowl, at 4, isn't. They hold 3000 and
  // 500 units.
  const bowls = { threshold: 10, faProgress: 10, caiProgress: 4, faBudgetUnits: '3000', caiBudgetUnits: '500' };
  const jackpot = { jackpotMode: 'funded-progressive-v1', jackpotUnits: { mini: '200', major: '0', grand: '0' } };
  const stamp = { schema: 'm7011-source-state-v1', ruleVersion: OWNED, ownerSeat: 0, revision: 1, dualReady: false };
  const row = { ...stamp, ...bowls, ...jackpot, claimId: 'claim_1', claimRevision: 3, claimRoute };
  sea.room.family = { sourceStates: [row] };
  sea.receive();
  return sea;
}

/**
 * The reward repeats the game's total, as a good answer must; rows that need a mismatch overwrite
 * it.
 */
const bowl = (kind: Mirror7011SpecialKind, symbolId: number, total: bigint, result: object = {}) => ({
  sessionId: 'session_0',
  claimId: 'claim_1',
  reward: String(total),
  state: special(kind, OWNED, { symbolId, total }, result),
});
const mini = jackpotFields({ tier: 'mini', units: '200' });

test('an emptied bowl pays what it held, and its jackpot', async () => {
  const sea = seaWithBowls('fa');
  // The total is the bowl's 3000 plus the mini jackpot's 200, and poolAwarded names the jackpot's
  // part again.
  sea.gateway.onFeature = () => ({ ...bowl('draw', 300, 3200n, mini), poolAwarded: '200' });
  const { state } = await sea.adapter.feature(claim);
  expect(sea.gateway.features).toEqual([{ kind: 'm7011-bowl-collect', ruleVersion: OWNED, ...claim }]);
  expect(sea.receive().snapshot.mirror7011.specials).toEqual([state]);
});

test('who may choose one of both bowls sees what they pay, also where the authority leaves it out', () => {
  const [state] = seaWithBowls('dual').receive().snapshot.mirror7011.sourceStates!;
  // Both budgets together: 3000 + 500. The row itself has no ownedBowlUnits.
  expect(state!.ownedBowlUnits).toBe('3500');
});

// The full fa bowl is worth 3000, so 2999 is one unit short. The wrong game does carry the 3500 of
// both bowls, so its amount isn't the reason. The jackpot from nowhere reports 200 from the pool
// while its state shows none. A string given to toThrow need only occur in the message, so a part
// of a code is enough.
test.each([
  ['the other bowl', 'fa', { choice: 1 }, {}, 'KEEL_7011_BOWL_OWNER'],
  ['too little', 'fa', {}, bowl('draw', 300, 2999n), 'KEEL_7011_BOWL_STATE'],
  ['the wrong game', 'dual', { choice: 1 }, bowl('roulette', 301, 3500n), 'KEEL_7011_BOWL_STATE'],
  ['a jackpot from nowhere', 'fa', {}, { ...bowl('draw', 300, 3000n), poolAwarded: '200' }, 'SPECIAL_FINANCIAL'],
  ['another reward than it shows', 'fa', {}, { ...bowl('draw', 300, 3000n), reward: '1' }, 'KEEL_7011_BOWL_REWARD'],
  ['money for an old answer', 'fa', {}, { ...bowl('draw', 300, 3000n), replayed: true }, 'KEEL_7011_BOWL_REWARD'],
])('a collection that gives %s is refused', async (_, route, fields, reply, code) => {
  const sea = seaWithBowls(route);
  sea.gateway.onFeature = () => ({ ...reply });
  await expect(sea.adapter.feature({ ...claim, ...fields })).rejects.toThrow(code);
});
