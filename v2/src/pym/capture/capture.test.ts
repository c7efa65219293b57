/*
 * Checks capture presentations with small hand-built captures and awards: how a reward is split
 * over stages, who shows a capture, and how coins are chosen and moved. The builders fill in
 * defaults, and tests override what they are about. Amounts are compared exactly, since the shares
 * shown must add up to the reward. Variety comes from hashed keys instead of a random generator,
 * so loops over events or coins give the same outcome on every run.
 */
import { describe, expect, test } from 'vitest';
import type { PymCapture, PymPayout, PymSourceSpecialResult } from '../../records/pym-capture';
import { projectKeelPymAward, type AwardedCapture } from './award';
import { pymCaptureOwner } from './capture-owner';
import { coinFlight } from './coin-flight';
import { originalCoinPlans, type CoinRow } from './coin-plans';
import { coinMessage } from './dispatch';
import { projectFirecrackerCriticalPlacement, readFirecrackerCriticalPlacement } from './firecracker';
import { projectKeelPymLiveSpecial } from './live-special';
import { makeSourceSpecialPresentation } from './special-split';
import { pymSpecialStages } from './special-stages';

function captured(species: string, payout: Partial<PymPayout> = {}, fields: Partial<PymCapture> = {}): PymCapture {
  // The number after the last underscore serves as generation and as fish id, so dragon7003_5
  // becomes fish_5. Two captures of one species share an id unless `fields` overrides it, and a
  // live special refuses duplicates.
  const generation = Number(species.slice(species.lastIndexOf('_') + 1));
  return {
    fishId: `fish_${generation}`,
    species,
    generation,
    x: 640,
    y: 260,
    reward: 100,
    cause: 'shot',
    projectileId: 'p',
    payout: { multiple: 10, ...payout } as PymPayout,
    ...fields,
  };
}
/**
 * The reward is 0 because the source capture holds the whole amount; a live special refuses a
 * victim with a reward of its own.
 */
const victim = (symbol: number, multiple: number, x = 640, y = 460) =>
  captured(`dragon7003_${symbol}`, { multiple }, { reward: 0, x, y });

describe('special captures', () => {
  const input = { sessionId: 'user_1', seq: 1, fishId: 'fish_1' };
  const amounts = (result?: PymSourceSpecialResult) =>
    result?.stages.map(({ fish }) => fish.map(({ reward }) => reward));

  test('a reward is spread over the fish of its display', () => {
    const firecracker = makeSourceSpecialPresentation(
      { ...input, sourceId: 7003, symbolId: 105, totalReward: 100 },
      'e',
    );
    // The stages add up to 27, 33 and 40, which is exactly the 100 put in.
    expect(amounts(firecracker)).toEqual([
      [9, 10, 8],
      [12, 8, 13],
      [8, 11, 10, 11],
    ]);
    const lantern = { upgrade: true, weights: [1, 1, 1], stakeUnit: 2 };
    const purple = makeSourceSpecialPresentation(
      { ...input, sourceId: 7004, symbolId: 104, totalReward: 9, lantern },
      'e',
    );
    // Equal weights split 9 into 3 for each fish, over stages of one and two fish. Divided by the
    // stake unit of 2, each win of 3 gives odds of 1.5.
    expect(purple?.lantern).toMatchObject({
      flagPurple: true,
      awardFinalWin: [[3], [3, 3]],
      awardBeginWin: [[1], [1, 1]],
      awardFinalOdds: [[1.5], [1.5, 1.5]],
    });
    expect(
      makeSourceSpecialPresentation({ ...input, sourceId: 7003, symbolId: 104, totalReward: -1 }, ''),
    ).toBeUndefined();
  });

  test('a firecracker deals its fish to three stages, a chain shows them in one', () => {
    const cracker = captured('dragon7003_105', { critical: { multiple: 3, baseReward: 3 } }, { reward: 10 });
    const result = projectKeelPymLiveSpecial(cracker, [victim(1, 1), victim(2, 1), victim(3, 1)], 'event');
    // Equal multiples split 10 into 4, 3 and 3, and the three fish land in one stage each.
    expect(result).toMatchObject({ code: 'SF_39', stages: [{ reward: 4 }, { reward: 3 }, { reward: 3 }] });
    // The reader accepts a point only if it equals a grid cell exactly, so a placement has to
    // survive reading unrounded.
    expect(readFirecrackerCriticalPlacement(result.firecrackerCritical)).toEqual(result.firecrackerCritical);
    // Without fish the reward itself is divided: 7 gives 2 to each stage, and the remainder of 1
    // goes to the first.
    expect(
      projectKeelPymLiveSpecial({ ...cracker, reward: 7 }, [], 'event').stages.map(({ reward }) => reward),
    ).toEqual([3, 2, 2]);
    const bubble = captured('dragon7003_107');
    // The ceiling of symbol 107 is inclusive: a multiple of 20 still passes, 21 is refused.
    expect(projectKeelPymLiveSpecial(bubble, [victim(1, 20)], 'event').stages).toHaveLength(1);
    expect(() => projectKeelPymLiveSpecial(bubble, [victim(1, 21)], 'event')).toThrow('KEEL_PYM_LIVE_SPECIAL_BINDING');
  });

  test('a critical is placed where nothing explodes', () => {
    // At x 650 the nearest column is 640. A y of 250 falls in its upper cell, 455 and 470 both in
    // its lower one, which leaves the four outer cells free.
    const at = (y: number) => ({ index: 0, reward: 0, fish: [{ x: 650, y }] }) as never;
    const seen = new Set<number>();
    for (let event = 0; event < 50; event += 1) {
      const { x, y } = projectFirecrackerCriticalPlacement(`event_${event}`, [at(250), at(455), at(470)], {
        x: 0,
        y: 0,
      }).collectionPoint;
      expect(Math.round(x)).not.toBe(640);
      seen.add(x + y);
    }
    // The free cells differ in x + y, so four distinct sums mean that every one of them was picked
    // at least once.
    expect(seen.size).toBe(4);
  });

  test('only stages that show exactly the reward are played', () => {
    const source = captured('dragon7003_106', {}, { fishId: 'source' });
    const good = projectKeelPymLiveSpecial(source, [victim(1, 1), victim(2, 2)], 'event');
    // Each change is made to a clone, so one spoiled result can't affect the next check or `good`
    // itself.
    const played = (change: (result: PymSourceSpecialResult) => void, code = 'SF_35') => {
      const result = structuredClone(good);
      change(result);
      return pymSpecialStages({ ...source, payout: { ...source.payout, sourceSpecialResult: result } }, 7003, code);
    };
    expect(played(() => {})).toEqual(good.stages);
    expect(played(() => {}, 'SF_36')).toBeUndefined();
    // One unit less on a single fish is enough: the fish no longer add up to the reward of 100.
    expect(played(({ stages }) => (stages[0]!.fish[0]!.reward -= 1))).toBeUndefined();
    // A source can't be among the fish that it took.
    expect(played(({ stages }) => (stages[0]!.fish[0]!.worldFishId = 'source'))).toBeUndefined();
    expect(played((result) => (result.provenance = 'total-preserving-migration-presentation'))).toBeUndefined();
  });
});

describe('awards', () => {
  // The amounts hang together: 10 base times 3 critical is the multiple of 30, and 30 times a
  // power of 10 is the 300 owned. Change one of them alone and the award contradicts itself.
  const award = {
    contractVersion: 'pym-original-derived-v1',
    sourceId: 7001,
    symbolId: 10,
    weaponType: 12,
    powerUnits: '10',
    baseMultiple: 10,
    criticalMultiple: 3,
    immediateUnits: '300',
    accumulatorUnits: '0',
    totalOwnedUnits: '300',
    costUnits: '60',
    survivesCapture: false,
  };
  // `fields` changes the capture's side and `changes` the award's, so a test can keep the two in
  // agreement or set them apart.
  const show = (fields: Partial<AwardedCapture> = {}, changes: Partial<typeof award> = {}) =>
    projectKeelPymAward({
      award: { ...award, ...changes },
      sourceId: 7001,
      fish: { id: 'fish_1', symbolId: 10 },
      reward: 300,
      multiple: 30,
      power: 10,
      weaponType: 12,
      ownerId: 'user_1',
      shotSeq: 1,
      eventId: 'event',
      interactive: false,
      ...fields,
    });

  test('a critical shows where the game has one', () => {
    // The base reward is what the critical multiplied: 300 / 3 = 100.
    expect(show()).toEqual({ critical: { multiple: 3, baseReward: 100 } });
    // The weapon type changes on both sides, so the award still matches and merely has no critical
    // to show.
    expect(show({ weaponType: 13 }, { weaponType: 13 })).toEqual({});
    expect(show({ interactive: true })).toEqual({});
  });

  test('a boss of 7001 brings its bonus', () => {
    const boss = show({ fish: { id: 'fish_1', symbolId: 101 } }, { symbolId: 101 });
    // The bonus carries the whole 30 and 300, with the critical's factor of 3 included.
    expect(boss.bonus).toMatchObject([{ id: 2, code: 'SF_08', multiple: 30, reward: 300 }]);
  });

  test('an award that is not of this capture is refused', () => {
    // Reward and award agree on 301 here, but a multiple of 30 at a power of 10 makes 300.
    expect(() => show({ reward: 301 }, { immediateUnits: '301' })).toThrow('KEEL_PYM_AWARD_BINDING');
    expect(() => show({ weaponType: 0 })).toThrow('KEEL_PYM_AWARD_BINDING');
    expect(() => show({}, { costUnits: '-1' })).toThrow('KEEL_PRESENTATION_AMOUNT_RANGE');
  });
});

// Empty objects will do for most payouts, because the owner depends on their presence; `bonus`
// needs an entry, since its length is checked. Rows with two claims, such as a grant and a
// critical, pin down which check comes first.
test.each([
  { owner: 'ordinary', species: 'dragon7001_200', payout: { magazineGrant: {}, critical: {} } },
  { owner: 'critical', species: 'dragon7001_10', payout: { magazineGrant: {}, critical: {} } },
  { owner: 'source-bonus', species: 'dragon7003_103', payout: { sourceBonus: {}, critical: {} } },
  { owner: 'chain', species: 'dragon7003_105', payout: {} },
  { owner: 'chain', species: 'dragon7003_5', payout: {} },
  { owner: 'staged', species: 'dragon7004_104', payout: { sourceSpecialResult: { code: 'SF_19' } } },
  { owner: 'dragon-bonus', species: 'dragon7001_102', payout: { bonus: [{}] } },
])('$species with $payout is shown as $owner', ({ owner, species, payout }) => {
  // The set holds fish_5 alone, which is the id that `captured` gives dragon7003_5, so only that
  // row is claimed through it.
  expect(pymCaptureOwner(captured(species, payout as never), new Set(['fish_5']))).toBe(owner);
});

describe('coins', () => {
  const coin = (id: number, componentName: string): CoinRow => ({ id, componentName });
  // Row 9 belongs to dragon7003_9, and its entries are found only if the capture's message names
  // the same column. Coins 1 and 2 are the ids that the Odd strategy picks by itself; coin 7
  // exists but has a component that can't be drawn.
  const tables = (entries: object[], message = 'MN_043') => ({
    CoinSet: [{ id: 9, [message]: JSON.stringify(entries), MN_047: 'NULL' }],
    Coin: [coin(1, 'SortCoinComponent'), coin(2, 'OddCoinComponent'), coin(7, 'UnknownComponent')],
  });
  const plans = (entry: object, multiple: number, bulletType = 0) =>
    originalCoinPlans(7003, tables([entry]), captured('dragon7003_9', { multiple }), bulletType).map((plan) => [
      plan.coin.id,
      plan.count,
    ]);

  // Counts come from steps or from a fifth of the multiple: 9.7 is rounded down to 9 coins, 49 is
  // still in the step of 6, and 23 / 5 is rounded up to 5 unless a cap of 3 applies. A count of 99
  // is cut to 64. The Bullet entry gives nothing because it counts granted shots, not the
  // multiple, and this capture has no grant.
  test.each([
    { entry: { strategy: 'Odd' }, multiple: 9.7, gives: [[2, 9]] },
    { entry: { strategy: 'Odd' }, multiple: 49, gives: [[1, 6]] },
    { entry: { strategy: 'SymbolOdd', id: 2 }, multiple: 100, gives: [[2, 10]] },
    { entry: { strategy: 'Odds', id: 1, maxCoinCount: 3 }, multiple: 23, gives: [[1, 3]] },
    { entry: { strategy: 'Odds', id: 1 }, multiple: 23, gives: [[1, 5]] },
    { entry: { strategy: 'General', id: 1, count: 99 }, multiple: 1, gives: [[1, 64]] },
    { entry: { strategy: 'General', id: 1, count: 2, odds: '10-20' }, multiple: 21, gives: [] },
    { entry: { strategy: 'General', id: 1, count: 2, bulletType: 'Bazooka' }, multiple: 1, gives: [] },
    { entry: { strategy: 'General', id: 1, count: 2, bulletType: 'Bazooka' }, multiple: 1, bullet: 5, gives: [[1, 2]] },
    { entry: { strategy: 'General', id: 7, count: 2 }, multiple: 1, gives: [] },
    { entry: { strategy: 'Bullet', id: 1 }, multiple: 50, gives: [] },
  ])('$entry at multiple $multiple', ({ entry, multiple, bullet, gives }) => {
    // Rows without `bullet` pass undefined, so the default of 0 applies, which counts as
    // NormalBullet.
    expect(plans(entry, multiple, bullet)).toEqual(gives);
  });

  test('the message follows game, symbol and bullet type', () => {
    const message = (species: string, bullet: number) =>
      coinMessage(Number(species.slice(6, 10)), captured(species), bullet, {});
    expect(message('dragon7003_103', 12)).toBe('MN_046');
    expect(message('dragon7003_103', 3)).toBeUndefined();
    expect(message('dragon7004_12', 8)).toBe('MN_006');
    // The pack's own row decides here, and the first code that starts with MN_ is the message;
    // SF_15 in the same list only marks a critical.
    expect(
      coinMessage(7001, captured('dragon7001_3'), 1, {
        SymbolAndBulletType: [{ id: 3, bulletType1: ['SF_15', 'MN_099'] }],
      }),
    ).toBe('MN_099');
  });

  test('a coin hops, waits, and ends at the seat', () => {
    const plan = {
      coin: coin(1, 'SortCoinComponent'),
      count: 3,
      delay: 50,
      gainDelay: 100,
      strategy: 'General',
      message: 'MN_043',
    };
    const seat = { x: 100, y: 700 };
    const flight = coinFlight(plan, 1, { x: 600, y: 300 }, seat, 'key');
    // The second coin starts at 50 + 100 = 150. Adding 800 for the hop, 100 of waiting and 50 for
    // its place in the row gives 1100.
    expect(flight).toMatchObject({ delay: 150, flyAt: 1100 });
    expect(flight.point(0)).toEqual({ x: 600, y: 300 });
    const rest = flight.point(1000);
    // At 550 the coin is 400 ms into its hop and at the top, 100 pack units above its place; at
    // 1000 it lies still.
    expect(rest.y - flight.point(550).y).toBeCloseTo(400 / 3);
    expect(flight.point(flight.arrival)).toEqual(seat);
  });

  test('a rain of coins falls all over the table', () => {
    const rain = { coin: coin(1, 'RandomCoinComponent'), count: 20, delay: 0, gainDelay: 0, strategy: '', message: '' };
    const origin = { x: 640, y: 360 };
    // After 1000 ms all 20 coins are at rest: the last one lands at 190 + 200 = 390, and the first
    // flies off at 1700. The shared key is no problem, since the index goes into the hash too.
    const places = Array.from({ length: 20 }, (_, i) => coinFlight(rain, i, origin, origin, 'key').point(1000));
    // 640 and 393 are about the middle of the area where random coins land, so each quarter should
    // catch some.
    const quarters = new Set(places.map(({ x, y }) => `${x < 640} ${y < 393}`));
    expect(quarters.size).toBe(4);
  });
});
