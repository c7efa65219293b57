/*
 * Checks the plan makers, their validators and the timing functions of the four bonus games
 * against worked numbers. Makers turn a settled total into the amounts shown, and the tests
 * multiply those back to the total. Timing functions then read a finished plan to tell how long
 * each step must wait. The last group spoils valid plans one field at a time to see that each
 * contradiction gets its own error code.
 */
import { describe, expect, test } from 'vitest';
import { makeLuckyDrawPlan, makeLuckyDrawPresentation, validateLuckyDrawPlan } from './lucky-draw';
import { makeRoulettePlan, rouletteStepDelay, validateRoulettePlan } from './roulette';
import { rouletteChoiceAt, rouletteRotation, rouletteSpinDuration } from './roulette-wheel';
import { makeTorvanePlan, torvanePickDuration, torvaneStepDelay, validateTorvanePlan } from './torvane';
import { makeTreasureBowlPlan, treasureStepDelay, validateTreasureBowlPlan } from './treasure-bowl';
import { treasureMultiplierTime, treasureRollFrame } from './treasure-roll';

test('every plan shows exactly its total', () => {
  // Covers zero, totals too small to share out, odd ones that no multiplier divides, and the
  // largest whole number that is still exact.
  const totals = [0, 1, 2, 3, 5, 7, 10, 29, 30, 60, 100, 6000, 123457, 9007199254740990, Number.MAX_SAFE_INTEGER];
  // Sums as BigInt, so that rounding near the upper end can't hide a missing unit.
  const add = (wins: readonly number[]) => wins.reduce((sum, win) => sum + BigInt(win), 0n);
  for (const total of totals) {
    const settled = BigInt(total);
    for (const mode of ['coins', 'full'] as const) {
      const { wins, ingotWin, multiplier } = makeTreasureBowlPlan(total, mode);
      expect((add(wins) + BigInt(ingotWin)) * BigInt(multiplier)).toBe(settled);
    }
    for (const code of ['SF_05', 'SF_18'] as const) {
      const { dragonWins, multiplier } = makeTorvanePlan(total, code, 10);
      expect(add(dragonWins) * BigInt(multiplier)).toBe(settled);
    }
    const { pickWins, multiplier } = makeLuckyDrawPresentation(total);
    expect(add(pickWins) * BigInt(multiplier)).toBe(settled);
    const { showWins, winningIndex } = makeRoulettePlan(total, 10, [total], 'fish_1');
    expect(showWins[winningIndex]).toBe(total);
  }
});

describe('roulette', () => {
  test('the tag picks the winning sector, the other sectors take turns', () => {
    // A total of 30 at multiple 3 leaves a base win of 10. The distinct amounts 10, 5 and 20
    // repeat around the ten sectors; sector 4 would show 5 in that turn, but as the winner it
    // shows 10. The second 5 among the candidates adds nothing.
    expect(makeRoulettePlan(30, 1, [5, 5, 20], 'abc', 3)).toMatchObject({
      baseWin: 10,
      winningIndex: 4,
      showWins: [10, 5, 20, 10, 10, 20, 10, 5, 20, 10],
      steps: ['spin', 'stopped', 'multiply', 'complete'],
    });
  });

  // Each final angle here equals 792 - 36 * index + 36 * choice: sector 7 with pointer 2 gives 792
  // - 252 + 72 = 612. Sector 9 with pointer 0 is the shortest turn and sector 0 with pointer 2 the
  // longest.
  test.each([
    { final: 468, index: 9, choice: 0, ms: 5700 },
    { final: 612, index: 7, choice: 2, ms: 6800 },
    { final: 648, index: 5, choice: 1, ms: 7084 },
    { final: 792, index: 0, choice: 0, ms: 8067 },
    { final: 864, index: 0, choice: 2, ms: 8667 },
  ])('the wheel takes $ms ms to turn by $final degrees', ({ final, index, choice, ms }) => {
    expect(rouletteSpinDuration(index, choice)).toBe(ms);
    // Past its end the wheel rests at the final angle, and before its start, at -5 ms, it stands
    // at 0.
    expect(rouletteRotation(index, choice, ms + 1)).toBe(final);
    expect(rouletteRotation(index, choice, ms - 100)).toBeLessThan(final);
    expect(rouletteRotation(index, choice, -5)).toBe(0);
  });

  test('a press picks a pointer only on the upper rim', () => {
    // Turns an angle, measured clockwise from straight up, and a distance from the centre at (480,
    // 529) into screen coordinates, where y grows downwards.
    const at = (degrees: number, radius: number) => {
      const angle = (degrees * Math.PI) / 180;
      return rouletteChoiceAt(480 + Math.sin(angle) * radius, 529 - Math.cos(angle) * radius);
    };
    // The pairs sit on either side of the borders between pointers: -19 still belongs to pointer 0
    // and -17 to pointer 1.
    expect([-53, -19, -17, 17, 19, 53].map((angle) => at(angle, 230))).toEqual([0, 0, 1, 1, 2, 2]);
    // The first three points are too far round, the last two too near the centre or too far from
    // it.
    expect([at(-55, 230), at(55, 230), at(180, 230), at(0, 179), at(0, 281)]).toEqual(Array(5).fill(undefined));
  });

  test('each step waits for what is shown before it', () => {
    const plan = makeRoulettePlan(70, 1, [], 'a', 7);
    // The wait for the stop depends on the chosen pointer, since that changes how far the wheel
    // turns. This is why stage 1 without a choice is refused below.
    const spin = 1000 + rouletteSpinDuration(plan.winningIndex, 2) + 300;
    expect([0, 1, 2, 3].map((stage) => rouletteStepDelay(plan, stage, 2))).toEqual([2500, spin, 2250, 6784]);
    expect(() => rouletteStepDelay(plan, 1)).toThrow('INVALID_INTEGER');
    expect(() => rouletteStepDelay(plan, 4, 2)).toThrow('INVALID_INTEGER');
  });
});

describe('treasure bowl', () => {
  test('a full bowl has piles, an ingot and a multiplier', () => {
    // The multiplier 10 leaves 100 to show: 33 for the ingot and 67 for twelve piles. As 67 is 12
    // * 5 + 7, seven piles get 6 and five get 5. The summation then climbs from 67 to 100 to 1000.
    const plan = makeTreasureBowlPlan(1000, 'full');
    expect(plan).toMatchObject({
      wins: [6, 6, 6, 6, 6, 6, 6, 5, 5, 5, 5, 5],
      ingotWin: 33,
      multiplier: 10,
      summation: [67, 100, 1000],
      steps: ['collect', 'ingot', 'multiply', 'complete'],
    });
    expect([0, 1, 2, 3].map((stage) => treasureStepDelay(plan, stage))).toEqual([9334, 8434, 4834, 17984]);
    // With an ingot of 0 its step is left out, so the number of stages depends on the total.
    expect(makeTreasureBowlPlan(10, 'full')).toMatchObject({ ingotWin: 0, steps: ['collect', 'multiply', 'complete'] });
  });

  test('no coin shows less than the smallest amount that is paid', () => {
    const { wins } = makeTreasureBowlPlan(210_000, 'full', 10, 100);
    // The piles sum to 14000, or 140 hundreds. As 140 is 12 * 11 + 8, eight piles get 1200 and
    // four get 1100.
    expect(wins).toEqual([...Array(8).fill(1200), ...Array(4).fill(1100)]);
  });

  test('the reel comes to rest after its last spin', () => {
    expect([3, 7, 10].map(treasureMultiplierTime)).toEqual([15614, 16710, 17984]);
    expect(treasureRollFrame(3, 450)).toEqual({ pass: 0, offset: -325, done: false });
    // Halfway through the last 150 ms the reel is still 30 short of its place; at 150 ms it is
    // there and done.
    expect(treasureRollFrame(3, 6480 + 75)).toEqual({ pass: 12, offset: -30, done: false });
    expect(treasureRollFrame(3, 6480 + 150)).toEqual({ pass: 12, offset: 0, done: true });
  });
});

describe('torvane pick', () => {
  test.each([
    { total: 0, code: 'SF_05' as const, order: [1, 1], wins: [0, 0, 0, 0, 0], multiplier: 1 },
    { total: 300, code: 'SF_05' as const, order: [1, 2, 7, 0], wins: [33, 67, 0, 0, 0], multiplier: 3 },
    { total: 4000, code: 'SF_18' as const, order: [1, 2, 9, 0], begin: [1, 2, 7, 0], multiplier: 5 },
    { total: 6000, code: 'SF_18' as const, order: [6, 8, 9, 5, 5], begin: [6, 7, 7, 5, 5], multiplier: 40 },
  ])('$total by $code', ({ total, code, order, begin, wins, multiplier }) => {
    const plan = makeTorvanePlan(total, code, 10);
    expect(plan).toMatchObject({ awardOrder: order, multiplier });
    // Rows without `begin` expect the field to be undefined: nothing was upgraded in them. In the
    // third row a 7 becomes a 9.
    expect(plan.awardOrderBegin).toEqual(begin);
    if (wins) expect(plan.dragonWins).toEqual(wins);
  });

  test('upgrades and late picks take longer', () => {
    const plan = makeTorvanePlan(6000, 'SF_18', 10);
    // Picks 1 and 2 begin as 7 and end as 8 and 9, so each takes 5100. The last two, both 5,
    // aren't upgraded, yet take 3000 and 3900 because they come late.
    expect(plan.awardOrder.map((_, pick) => torvanePickDuration(plan, pick))).toEqual([1300, 5100, 5100, 3000, 3900]);
    // After the opening 4800, each of the next five steps waits for the pick before it, so the
    // five durations above return here in order.
    expect(plan.steps.map((_, step) => torvaneStepDelay(plan, step))).toEqual([
      4800, 1300, 5100, 5100, 3000, 3900, 3534, 2867, 1500,
    ]);
  });
});

// 100 is divided by 10, and the remaining 10 splits into 1, 3 and 6, turned by 10 % 3 = 1 place to
// 3, 6, 1. 30 leaves only 3, too little for that split, so each pick gets 1. 2 is too small for a
// multiplier or a third pick, and 0 still needs one pick.
test.each([
  { total: 2, multiplier: 1, picks: [1, 1] },
  { total: 30, multiplier: 10, picks: [1, 1, 1] },
  { total: 60, multiplier: 10, picks: [1, 2, 3] },
  { total: 100, multiplier: 10, picks: [3, 6, 1] },
  { total: 0, multiplier: 1, picks: [0] },
])('lucky draw of $total', ({ total, multiplier, picks }) => {
  expect(makeLuckyDrawPresentation(total)).toMatchObject({ multiplier, pickWins: picks });
});

describe('plans from outside are checked', () => {
  const roulette = makeRoulettePlan(70, 1, [1, 2], 'a', 7);
  const treasure = makeTreasureBowlPlan(1000, 'full');
  const torvane = makeTorvanePlan(6000, 'SF_18', 10);
  const lucky = makeLuckyDrawPlan(30, 3);
  const described = (stakeUnit: number) => ({
    mode: 'ombrel-original-description-v1',
    partition: 'deterministic-settled-total-not-original-weights',
    stakeUnit,
  });

  // Some spoiled plans keep a correct total, so that only the named rule can refuse them: the
  // piles 67 and 0 still sum to 67, and 150 on the wrong dragon still makes 6000 at multiplier 40.
  // Others miss it: an ingot of 34 makes (67 + 34) * 10 = 1010 instead of 1000.
  test.each([
    { check: validateRoulettePlan, plan: undefined, code: 'ROULETTE_PLAN_INVALID' },
    { check: validateRoulettePlan, plan: { ...roulette, baseWin: 11 }, code: 'ROULETTE_TOTAL_MISMATCH' },
    {
      check: validateRoulettePlan,
      plan: { ...roulette, showWins: Array(10).fill(1) },
      code: 'ROULETTE_WINNER_MISMATCH',
    },
    { check: validateRoulettePlan, plan: { ...roulette, steps: undefined }, code: 'ROULETTE_STEPS_MISMATCH' },
    { check: validateTreasureBowlPlan, plan: { ...treasure, wins: Array(13).fill(1) }, code: 'TREASURE_PLAN_INVALID' },
    { check: validateTreasureBowlPlan, plan: { ...treasure, wins: [67, 0] }, code: 'INVALID_INTEGER' },
    { check: validateTreasureBowlPlan, plan: { ...treasure, ingotWin: 34 }, code: 'TREASURE_TOTAL_MISMATCH' },
    { check: validateTreasureBowlPlan, plan: { ...treasure, summation: [67, 1000] }, code: 'TREASURE_STEPS_MISMATCH' },
    { check: validateTreasureBowlPlan, plan: { ...treasure, description: described(10) }, code: 'INVALID_INTEGER' },
    { check: validateTorvanePlan, plan: { ...torvane, awardOrder: [5, 5, 6, 8, 9] }, code: 'TORVANE_END_INVALID' },
    {
      check: validateTorvanePlan,
      plan: { ...torvane, awardOrderBegin: [7, 8, 9, 5, 5] },
      code: 'TORVANE_UPGRADE_INVALID',
    },
    { check: validateTorvanePlan, plan: { ...torvane, dragonWins: [150, 0, 0, 0, 0] }, code: 'TORVANE_UNWON_DRAGON' },
    { check: validateTorvanePlan, plan: { ...torvane, dragonWins: [0, 0, 0, 0, 149] }, code: 'TORVANE_TOTAL_MISMATCH' },
    { check: validateLuckyDrawPlan, plan: { ...lucky, pickWins: [] }, code: 'LUCKY_PLAN_INVALID' },
    { check: validateLuckyDrawPlan, plan: { ...lucky, totalWin: 31 }, code: 'LUCKY_TOTAL_MISMATCH' },
  ])('$code', ({ check, plan, code }) => {
    expect(() => check(plan)).toThrow(code);
  });

  test('and what they accept can no longer change', () => {
    // The clone isn't frozen, so the TypeError below shows that the validator froze its own
    // result, lists included.
    const copy = validateTorvanePlan(structuredClone(torvane));
    expect(copy).toEqual(torvane);
    expect(() => (copy.awardOrder as number[]).push(1)).toThrow(TypeError);
  });

  test('totals that a plan can not show are refused', () => {
    // Neither 71 by 7 nor 31 by 10 divides evenly, and a rounded base would no longer multiply
    // back to the total.
    expect(() => makeRoulettePlan(71, 1, [], 'a', 7)).toThrow('ROULETTE_TOTAL_MISMATCH');
    expect(() =>
      makeRoulettePlan(
        0,
        1,
        Array.from({ length: 26 }, (_, i) => i),
        'a',
      ),
    ).toThrow('ROULETTE_CANDIDATES_INVALID');
    expect(() => makeLuckyDrawPlan(31, 3, 10)).toThrow('LUCKY_TOTAL_NOT_DIVISIBLE');
  });
});
