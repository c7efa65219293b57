/*
 * Pins down what four checks of public records accept and refuse. The tests mostly start from a
 * sound fixture that must pass, then spread a few wrong fields over it and name the expected error
 * code, so a refusal can be traced to the changed fields. `toThrow` with a string matches a part
 * of the message.
 */
import { expect, test } from 'vitest';
import { validateMirror7011Cards } from './hall-cards';
import { publicMirror7011Magazine } from './magazine';
import { assertMirror7011Public } from './public-data';
import { projectMirror7011SourceState } from './source-state';

// The second row hides its key inside a list, so the search has to go below the top level. The
// third holds near misses: the key `tokens` passes, and so does `token` as a mere value.
test.each([
  [{ sessionid3: 1 }, true],
  [{ list: [{ AccessToken: 1 }] }, true],
  [{ sessionID5: 1, tokens: 1, hint: 'token' }, false],
])('%j holds a secret: %s', (value, isSecret) => {
  const check = () => assertMirror7011Public(value);
  if (isSecret) expect(check).toThrow('MIRROR7011_SECRET_IN_BRIDGE');
  else check();
});

const card = { roomTypeId: 'beginner', name: '', betCredits: [1, 5], amountScale: 10000, enabled: false };
/**
 * The fields go over the third card alone, so `roomTypeId: 'b'` makes it a double of the second.
 * The spreads are shallow: cards share one `betCredits` array unless it is replaced.
 */
const halls = (fields: object) => [card, { ...card, roomTypeId: 'b' }, { ...card, roomTypeId: 'c', ...fields }];

test.each([
  ['one hall twice', halls({ roomTypeId: 'b' }), 'HALL_CARD'],
  ['equal bets', halls({ betCredits: [5, 5] }), 'HALL_CARD'],
  ['another scale', halls({ amountScale: 100 }), 'HALL_SCALE'],
  ['two halls', halls({}).slice(1), 'THREE_HALLS_REQUIRED'],
])('cards with %s are refused', (_, cards, code) => {
  expect(() => validateMirror7011Cards(cards)).toThrow(`MIRROR7011_${code}`);
});

test('sound cards are copied', () => {
  const cards = halls({});
  const copies = validateMirror7011Cards(cards);
  expect(copies).toEqual(cards);
  // `toEqual` would also pass for the very same objects; this shows that the inner array is a new
  // one.
  expect(copies[0]!.betCredits).not.toBe(cards[0]!.betCredits);
});

/**
 * The shots add up: 2 in flight and 3 available make 5 remaining. `remaining: 6` below breaks that
 * sum.
 */
const magazine = {
  id: 'm1',
  ownerSeat: 0,
  bulletType: 5,
  power: 100,
  remaining: 5,
  countUnit: 'shots',
  expectedRemainingReward: '0',
  inFlight: 2,
  availableShots: 3,
};

test('a magazine is shown by its known fields', () => {
  expect(publicMirror7011Magazine({ ...magazine, sessionId: 's' })).toEqual(magazine);
});

test.each([
  { inFlight: true },
  { remaining: 6 },
  { rangeTokens: 2 },
  { closing: 'no' },
  { power: 0 },
  { expectedRemainingReward: '007' },
])('a magazine with %j is refused', (fields) => {
  expect(() => publicMirror7011Magazine({ ...magazine, ...fields })).toThrow('MIRROR7011_MAGAZINES');
});

/**
 * Progress 10 stands right at the threshold, and budgets of 700 and 50 make the bowl's 750, so
 * progress 11 or a bowl of 751 is refused below.
 */
const state = {
  schema: 'm7011-source-state-v1',
  ruleVersion: 'm7011-owned-runtime-v2',
  ownerSeat: 1,
  revision: 3,
  faProgress: 10,
  caiProgress: 0,
  threshold: 10,
  faBudgetUnits: '700',
  caiBudgetUnits: '50',
  dualReady: false,
  jackpotUnits: { mini: '1', major: '2', grand: '3' },
  jackpotMode: 'funded-progressive-v1',
  ownedBowlUnits: '750',
  claimId: 'claim_1',
  claimRevision: 3,
  claimRoute: 'fa',
  magazines: [
    {
      id: 'm1',
      ownerSeat: 1,
      nativeType: 5,
      lockedPower: 100,
      remaining: 5,
      remainingUnits: '0',
      availableShots: 3,
      rangeTokens: 1,
      inFlight: 2,
      closing: false,
      revision: 0,
      ruleVersion: 'm7011-owned-runtime-v2',
      countUnit: 'shots',
    },
  ],
};

test("an owner's state is shown by its known fields", () => {
  expect(projectMirror7011SourceState({ ...state, sessionId: 's' })).toEqual(state);
});

// `undefined` overwrites the fixture's value in the spread, which stands for a missing field.
test.each([
  [{ ownerSeat: 3 }, 'SOURCE_STATE'],
  [{ faProgress: 11 }, 'SOURCE_PROGRESS'],
  [{ faBudgetUnits: 700 }, 'SOURCE_BUDGET'],
  [{ jackpotMode: undefined }, 'UNFUNDED_JACKPOT'],
  [{ ruleVersion: 'm7011-cash-runtime-v1' }, 'JACKPOT_MODE'],
  [{ ownedBowlUnits: '751' }, 'SOURCE_BOWL_TOTAL'],
  [{ claimRoute: undefined }, 'SOURCE_CLAIM'],
  [{ magazines: [{ ...state.magazines[0], availableShots: 4 }] }, 'SOURCE_MAGAZINES'],
  [{ magazines: [state.magazines[0], state.magazines[0]] }, 'SOURCE_MAGAZINES'],
])('a state with %j is refused', (fields, code) => {
  expect(() => projectMirror7011SourceState({ ...state, ...fields })).toThrow(`MIRROR7011_${code}`);
});
