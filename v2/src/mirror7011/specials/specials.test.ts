/*
 * Covers a special from its making to its validation, and the projection of those that the
 * authority has settled. Most cases start from one shared opening and change a few fields, so that
 * a single rule decides the outcome. Accepted specials are compared by stages and result fields,
 * refused ones by their error code.
 */
import { expect, test } from 'vitest';
import type { Mirror7011Special } from '../records';
import { makeMirror7011HammerTargets, mirror7011HammerTargets } from './hammer';
import { jackpotFields } from './jackpot';
import type { Mirror7011SpecialKind } from './kinds';
import { makeMirror7011Special, type SpecialOpening } from './make-special';
import { projectMirror7011SourceSpecial } from './source-special';
import { takeDefaults, takeStage } from './stages';
import { validateMirror7011Special } from './validate-special';

/**
 * A total of 10 at a power of 2 gives odds of 5, and 10 doesn't divide evenly by three or six,
 * which shows where the remainder goes.
 */
const opening: Omit<SpecialOpening, 'kind'> = {
  id: 'reveal_1',
  roomId: 'room_1',
  epoch: 1,
  seat: 2,
  fishId: 'fish_9',
  generation: 9,
  symbolId: 102,
  at: 1000,
  power: 2,
  position: { x: 1, y: 2, z: 3 },
  total: 10n,
  critical: 1,
};
/**
 * Given fields come last and replace those of the opening.
 */
const make = (kind: Mirror7011SpecialKind, fields: Partial<SpecialOpening> = {}) =>
  makeMirror7011Special({ ...opening, kind, ...fields }, { choiceTimeoutMs: 15_000 });
/**
 * Room and epoch are those of the opening, so only a changed special can fall out of scope.
 */
const check = (special: unknown) => validateMirror7011Special(special, 'room_1', 1);

// The remainder goes to the first stages: 10 over three is 4, 3, 3, and over the four stages of a
// critical firecracker 3, 3, 2, 2. Odds are a reward divided by the power, so 3 becomes 1.5. The
// scratch card with a multiplier of 3 rounds 10 / 3 down to 3.
test.each([
  ['gold-draw', {}, ['4', '3', '3'], { totalWinRunningList: ['4', '7', '10'], awardList: [0, 0, 0], totalOdds: 5 }],
  ['gold-roulette', {}, ['5', '5'], { pointerStopIndices: [1, 1], wheelList: [0, 1].map(() => Array(10).fill(2.5)) }],
  ['scratch', {}, ['10'], { cardType: 1, scratchedAwards: ['10', '0', '0', '10', '0', '0', '10', '0'] }],
  ['scratch', { critical: 3 }, ['10'], { cardType: 3, winWithoutMultiplier: '3' }],
  ['firecracker', { critical: 3 }, ['3', '3', '2', '2'], { fishWin: ['3', '3', '2', '2'], fishOdds: [1.5, 1.5, 1, 1] }],
  ['hammer', {}, ['2', '2', '2', '2', '1', '1'], { showType: 1, bagTargetIndex: 3 }],
  ['hammer', { critical: 7 }, Array(10).fill('1'), { showType: 2, bagTargetIndex: 5 }],
  ['critical', { symbolId: 100 }, ['10'], { totalOdds: 5 }],
] as const)('a %s of %j', (kind, fields, rewards, result) => {
  const special = check(make(kind, fields));
  expect(special.stages.map(({ reward }) => reward)).toEqual(rewards);
  expect(special.sourceResult).toMatchObject(result);
  const waits = special.stages[0]!.options > 0;
  // Counted from 1000: a choice waits 15 000, and a finished game is shown for 10 000.
  expect([special.phase, special.stage, special.expiresAt]).toEqual(
    waits ? ['choice', 0, 16_000] : ['ended', rewards.length, 11_000],
  );
});

test('what a player has left of a golden draw opens other cards than his own', () => {
  // Card 0 is also the default of each stage in this game, so taking the defaults blindly would
  // open it three times.
  const own = takeStage(make('gold-draw'), 0, 2000, 15_000);
  // At 3000 the deadline is still far off; takeDefaults finishes the remaining stages regardless
  // of it.
  const { phase, stages } = takeDefaults(own, 3000, 15_000);
  expect([phase, new Set(stages.map(({ choice }) => choice)).size]).toEqual(['ended', 3]);
});

test('everybody sees the same hammer targets', () => {
  const targets = makeMirror7011HammerTargets('reveal_1', Array(6).fill('1'), 1);
  // The targets follow from id, rewards and power alone. These numbers pin the derivation, because
  // clients that computed other ones would draw different scenes.
  expect(targets.map(({ symbolId, position, rotationY }) => [symbolId, position.x, position.z, rotationY])).toEqual([
    [2, 93, -319, 304],
    [1, 278, -311, 108],
    [11, 467, -333, 336],
    [16, 635, -383, 12],
    [10, 821, -400, 80],
    [4, 111, 73, 188],
  ]);
  const hammer = make('hammer');
  // One win for six targets breaks the contract between the lists. The special was made for this
  // test, so changing it in place affects no other.
  hammer.sourceResult.fishWin = ['10'];
  expect(() => mirror7011HammerTargets(hammer)).toThrow('MIRROR7011_HAMMER_CONTRACT');
});

/**
 * The rule version is one of the conditions for a funded jackpot. Extra result fields come last,
 * so a case can override it too.
 */
const owned = (special: Mirror7011Special, result: object = {}): Mirror7011Special => ({
  ...special,
  sourceResult: { ...special.sourceResult, ruleVersion: 'm7011-owned-runtime-v2', ...result },
});
/**
 * A plain draw has one stage, which therefore pays the whole 900 and can hold the 500 of the grand
 * jackpot.
 */
const bowl = make('draw', { symbolId: 300, total: 900n });
const grand = jackpotFields({ tier: 'grand', units: '500' });
/**
 * Opens the first stages of a golden draw with the given cards and moves the stage on to the next;
 * the others keep an undefined choice.
 */
const opened = (choices: number[]) => {
  const { stages } = make('gold-draw');
  return { stages: stages.map((stage, index) => ({ ...stage, choice: choices[index] })), stage: choices.length };
};

test('a jackpot comes with the special of a funded bowl', () => {
  expect(grand).toMatchObject({ grandFlag: true, grandWin: '500', jackpotFieldNum: ['0', '0', '500'] });
  expect(check(owned(bowl, grand)).totalReward).toBe('900');
});

// Each row spoils something different. The draw on symbol 300 pays only 10, so a jackpot of 500
// exceeds its last stage. The golden draw has opened card 0 while the next stage still has 0 as
// its default. A jackpotWin without a mode is judged as unfunded, one with the mode as funded.
test.each<[string, unknown, string]>([
  ['of another room', { ...make('draw'), roomId: 'room_2' }, 'SPECIAL_SCOPE'],
  ['of an unknown kind', { ...make('draw'), kind: 'duel' }, 'SPECIAL_ID'],
  ['that pays more than its stages', { ...make('draw'), totalReward: '11' }, 'SPECIAL_TOTAL'],
  [
    'that waits where nothing can be chosen',
    { ...make('critical'), phase: 'choice', stage: 0 },
    'SPECIAL_CHOICE_STAGE',
  ],
  ['with a session id', { ...make('draw'), sessionId: 's' }, 'SECRET_IN_BRIDGE'],
  ['with an unfunded jackpot', { ...bowl, sourceResult: { jackpotWin: '1' } }, 'UNFUNDED_JACKPOT'],
  ['with a jackpot above its last stage', owned(make('draw', { symbolId: 300 }), grand), 'FUNDED_JACKPOT'],
  ['with a jackpot on a fish', owned({ ...bowl, symbolId: 100 }, grand), 'FUNDED_JACKPOT'],
  ['with a jackpot in two tiers', owned(bowl, { ...grand, jackpotFieldNum: ['500', '0', '500'] }), 'FUNDED_JACKPOT'],
  ['whose next card is open already', owned({ ...make('gold-draw'), ...opened([0]) }), 'GOLD_DISTINCT'],
  ['whose wheel stops on nothing', owned(make('roulette', { total: 0n })), 'CASH_WHEEL'],
])('a special %s is refused', (_, special, code) => {
  expect(() => check(special)).toThrow(`MIRROR7011_${code}`);
});

/**
 * Valid as it stands for a scratch game on symbol 102. Kinds with several stages need stageRewards
 * of their own.
 */
const source = (kind: Mirror7011SpecialKind, fields: object = {}) => ({
  schema: 'm7011-source-special-v1',
  provenance: 'derived',
  ruleVersion: 'm7011-cash-runtime-v1',
  id: 'special_7',
  kind,
  totalReward: '11',
  criticalMultiplier: 1,
  stageRewards: ['11'],
  ...fields,
});
/**
 * The capture has paid 11 in every case, so a source with another total is refused.
 */
const project = (value: unknown, symbolId: number) =>
  projectMirror7011SourceSpecial(value, { ...opening, symbolId, appliedReward: '11' });

test('a settled bonus game keeps its own stages', () => {
  const gold = project(source('gold-draw', { stageRewards: ['1', '8', '2'] }), 101);
  // The id is the authority's, although the context passed in carries the opening's own.
  expect(gold).toMatchObject({ id: 'special_7', phase: 'choice', stage: 0, expiresAt: 16_000 });
  // The uneven rewards survive in their order, and each stage gets another default card.
  expect(gold.stages.map(({ reward, defaultChoice }) => [reward, defaultChoice])).toEqual([
    ['1', 0],
    ['8', 1],
    ['2', 2],
  ]);
  expect(gold.sourceResult).toMatchObject({ totalWinRunningList: ['1', '9', '11'], awardList: [0, 1, 2] });
  const wheel = project(source('roulette', { choiceStops: [7] }), 100);
  // A given stop serves twice: as the choice taken by default and as the field where the pointer
  // stands.
  expect([wheel.stages[0]!.defaultChoice, wheel.sourceResult.pointerStopIndices]).toEqual([7, [7]]);
  // This is the even spread of 11 over six stages, the only one that a hammer accepts.
  const hammer = project(source('hammer', { stageRewards: ['2', '2', '2', '2', '2', '1'] }), 104);
  expect([hammer.phase, hammer.stage]).toEqual(['ended', 6]);
});

// The uneven hammer also adds up to 11 and has six stages; only the place of the smaller reward is
// wrong. The stop of 10 is one past the last field, 9.
test.each([
  ['a draw of the scratch fish', source('draw'), 102, 'KIND'],
  ['a total that was not paid', source('scratch', { totalReward: '12', stageRewards: ['12'] }), 102, 'APPLIED_TOTAL'],
  ['an unknown multiplier', source('critical', { criticalMultiplier: 2 }), 7, 'CRITICAL'],
  ['stages that pay less', source('scratch', { stageRewards: ['10'] }), 102, 'STAGE_TOTAL'],
  ['a golden draw of one stage', source('gold-draw'), 101, 'GOLD_COUNT'],
  ['free shots without a number', source('free-grant'), 200, 'FREE_COUNT'],
  ['a stop beyond the wheel', source('roulette', { choiceStops: [10] }), 100, 'STOPS'],
  ['an uneven hammer', source('hammer', { stageRewards: ['1', '2', '2', '2', '2', '2'] }), 104, 'HAMMER_PARTITION'],
])('%s is refused', (_, value, symbolId, code) => {
  expect(() => project(value, symbolId)).toThrow(`MIRROR7011_SOURCE_${code}`);
});
