/*
 * Drives a test page through launches, impacts, refunds and removals, and checks both what the
 * renderer is told and which codes stop a message. Reading with told takes the messages away, so a
 * bare call before the step under test leaves only later news to compare. Fish and shots draw
 * their local ids from one sequence, which is why the expected numbers depend on the order in
 * which they appear.
 */
import { expect, test } from 'vitest';
import type { Fields } from '../../../../src/primitives';
import type { VoskSceneFish } from '../../../../src/vosk/records';
import { PageAtTable } from '../testing/PageAtTable';

const AIM = { x: 900, y: 600 };
const at = (p: number) => ({ x: 1, y: 2, p });

/** A boss that pays ten coins for its capture and five of welfare, hit by a shot of one coin. */
function bossHit() {
  const page = new PageAtTable(38002);
  page.table.addFish(22);
  const [fish] = page.table.scene().fish as [VoskSceneFish];
  page.happen({ kind: 'launch', bulletId: 1, weaponLevel: 1 });
  const hit = { fishId: fish.id, generation: 1, fishType: 22, captured: true, rate: 10, reward: '10', fish };
  // The welfare agrees in three places: the points' shares of 2 and 3 make the bp of 5, which
  // equals welfareReward.
  const welfare = { welfareReward: '5', source: { bp: 5, bps: [at(2), at(3)] } };
  // The first argument alters the one hit, the second the envelope around it. Left alone the sum
  // holds: 10 for the capture and 5 of welfare make the 15 of the envelope.
  const impact = (changes: Fields = {}, event: Fields = {}) =>
    page.happen({
      kind: 'impact',
      bulletId: 1,
      weaponLevel: 1,
      free: false,
      reward: '15',
      hits: [{ ...hit, ...welfare, ...changes }],
      ...event,
    });
  return { page, impact, fish };
}

// The amounts are chosen so that the named rule is the one that fails. A capture raised to 11
// comes with an envelope of 16, because 11 + 5 keeps the sum right and leaves only the mismatch
// with a multiple of 10 at a cost of 1.
test.each<[string, Fields, Fields, string]>([
  ['a unit more than it says', {}, { reward: '15.0001' }, 'VOSK_REWARD_SUM'],
  ['a unit less', {}, { reward: '14.9999' }, 'VOSK_REWARD_SUM'],
  ['more for the capture than the multiple', { reward: '11' }, { reward: '16' }, 'VOSK_SOURCE_RATE_REWARD_MISMATCH'],
  ['welfare that doesn’t fall anywhere', { source: { bp: 5, bps: [at(2), at(2)] } }, {}, 'VOSK_WELFARE_BPS_SUM'],
  ['welfare without its animation', { source: undefined }, {}, 'VOSK_WELFARE_BP'],
  ['welfare for a free shot', {}, { free: true }, 'VOSK_WELFARE_PAID_REQUIRED'],
  ['welfare finer than a unit', { welfareReward: '0.00001' }, {}, 'VOSK_WELFARE_INTEGER'],
  ['an animation of nothing', { welfareReward: undefined }, {}, 'VOSK_WELFARE_BP_SUM'],
  ['for a fish that it didn’t catch', { captured: false }, {}, 'VOSK_CAPTURE_RESULT'],
])('an impact that pays %s is not shown', (_, hit, event, code) => {
  const { page, impact } = bossHit();
  page.told();
  expect(() => impact(hit, event)).toThrow(code);
  expect(page.told('hit')).toEqual([]);
});

test('welfare shows once, whatever comes again', () => {
  const { page, impact } = bossHit();
  page.told();
  impact();
  const [[hit]] = page.told('hit') as [[Fields]];
  expect(hit).toMatchObject({ totalReward: 15, hits: [{ reward: 10, welfareReward: 5, source: { bp: 5 } }] });
  // Paying welfare has settled this shot's key, so a launch and an impact that come again under
  // bullet 1 both return early, without a message and without an error.
  page.happen({ kind: 'launch', bulletId: 1, weaponLevel: 1 });
  impact();
  expect([page.told('launch'), page.told('hit')]).toEqual([[], []]);
});

test('a bonus game may be paid later than the capture that brings it', () => {
  const { page, impact } = bossHit();
  // The hit still claims 10 while the envelope pays 0. With b in its source that passes, where the
  // cases above refuse a difference of 0.0001.
  const bonus = { welfareReward: undefined, source: { b: 18 } };
  impact(bonus, { reward: '0' });
  expect(page.told('hit')).toHaveLength(1);
});

test('a strike that another player has aimed beside the pond shows at its edge', () => {
  const page = new PageAtTable(38002);
  const { table } = page;
  const strike = { sessionId: 'session_1', seat: 1, shotSeq: 1 };
  // The aim lies one unit past the right edge and five above the top. The strike is expected at
  // the nearest point inside, 1920 and 0.
  table.launch(1, { ...strike, nativeWeaponType: 9, aim: { x: 1921, y: -5 } });
  table.room.happen('remove', { ...strike, refundCost: '10000', rangeEmpty: true });
  page.play();
  expect(page.told('rangeHit')).toMatchObject([[{ s: 1, x: 1920, y: 0 }, []]]);
});

test('the upper cannons of 38002 strike where they were aimed', () => {
  const page = new PageAtTable(38002);
  const fish = page.table.addFish(5);
  const strike = { bulletId: 1, weaponLevel: 7, attackMode: 'aim-rectangle', speed: 0, position: AIM, aim: AIM };
  page.play();
  page.happen({ kind: 'launch', ...strike });
  // A shot of level 7 costs 7 coins, so a multiple of 2 pays 14.
  const hit = { fishId: fish.id, generation: 1, fishType: 5, captured: true, rate: 2, reward: '14' };
  const impact = (fields: Fields) => page.happen({ kind: 'impact', ...strike, reward: '14', hits: [hit], ...fields });
  // Both refusals come from the aim check, which runs before the shot is landed. The same shot can
  // therefore still strike properly below.
  expect(() => impact({ aim: undefined })).toThrow('VOSK_RANGE_AIM_REQUIRED');
  expect(() => impact({ aim: { ...AIM, x: 0 } })).toThrow('VOSK_RANGE_AIM_MUTATION');
  page.told();
  impact({});
  // The fish took local id 1 when the page played, so this shot is 2 and the next one is 3.
  const payload = { s: 0, id: 2, wt: 7, w: 14, ...AIM, hs: [{ id: 1, r: 2 }] };
  expect(page.told('rangeHit')).toMatchObject([[payload, [{ localId: 1 }]]]);
  page.happen({ kind: 'launch', ...strike, bulletId: 2 });
  page.happen({
    kind: 'refund',
    ...strike,
    bulletId: 2,
    refundCost: '7',
    free: false,
    returnedFree: false,
    rangeEmpty: true,
  });
  const told = page.told().filter(([name]) => ['settleProjectile', 'rangeHit', 'source'].includes(name));
  // The order matters here: the projectile is settled, then the strike shows with no fish and no
  // win, and message 61 names the shot last.
  expect(told).toMatchObject([
    ['settleProjectile', 3],
    ['rangeHit', { w: 0, hs: [] }, []],
    ['source', 61, { b: [3] }],
  ]);
});

test('a free shot that hits nothing is given back, once', () => {
  const page = new PageAtTable(38001);
  const shot = { bulletId: 1, weaponLevel: 0 };
  page.happen({ kind: 'launch', free: true, ...shot });
  const refund = (fields: Fields) =>
    page.happen({ kind: 'refund', refundCost: '0', returnedFree: true, ...shot, ...fields });
  // A shot that wasn't free can't be returned as a free one. The refusal leaves the shot in place,
  // so the proper refund after it succeeds.
  expect(() => refund({ free: false })).toThrow('VOSK_REFUND_FLAGS');
  const free = { free: true, freeEventId: 5, remainingShots: 9 };
  refund(free);
  expect(page.told('freeShots')).toEqual([[0, 9]]);
  // The first refund has landed the shot, so the same message finds nothing to give back and can't
  // grant the free shots twice.
  expect(() => refund(free)).toThrow('VOSK_REFUND_BEFORE_LAUNCH');
});

test.each<[string, Fields, string]>([
  [
    'at an aim that it has left',
    { attackMode: 'aim-rectangle', speed: 0, position: { x: 0, y: 0 }, aim: AIM },
    'RANGE_PROJECTILE_POSITION',
  ],
  [
    'that flies and strikes at once',
    { attackMode: 'aim-rectangle', speed: 5, position: AIM, aim: AIM },
    'RANGE_PROJECTILE_SPEED',
  ],
  ['in no direction', { direction: { x: 1, y: 1 } }, 'VOSK_PROJECTILE_DIRECTION'],
  ['at a fish, from a cannon that hits an area', { targetFishId: 'fish_1', targetGeneration: 1 }, 'VOSK_LOCK_WEAPON'],
  ['that follows nothing', { lockMode: 'first3-straight' }, 'VOSK_LOCK_TARGET_REQUIRED'],
])('a shot %s is refused', (_, fields, code) => {
  const page = new PageAtTable(38002);
  expect(() => page.happen({ kind: 'launch', bulletId: 1, weaponLevel: 6, ...fields })).toThrow(code);
});

test('shots that were flying when the page came are launched once, and fish that nobody saw can be hit', () => {
  const page = new PageAtTable(14003);
  const { table } = page;
  const flight = { sessionId: 'session_1', seat: 1, speed: 900, direction: { x: 0.6, y: 0.8 }, nativeWeaponType: 2 };
  table.room.projectiles.push({ ...flight, shotSeq: 4 });
  page.told();
  // Playing twice reads the same flying projectile twice, and still only one launch may be told.
  page.play();
  page.play();
  expect(page.told('launch')).toMatchObject([[{ seat: 1, resume: true, bulletId: 1 }]]);
  // The page hasn't played since this fish was added, so the snapshot inside the hit has to
  // introduce it. It gets local id 2, after the flight's 1.
  const fish = table.addFish(5);
  const [seen] = table.scene().fish as [VoskSceneFish];
  const hit = { fishId: fish.id, generation: 1, fishType: 5, fish: seen };
  const land = (fields: Fields) =>
    page.happen({ kind: 'impact', sessionId: 'renderer_1_2', seat: 1, weaponLevel: 0, bulletId: 4, ...fields });
  expect(() => land({ hits: [{ ...hit, fishType: 6 }] })).toThrow('VOSK_HIT_SNAPSHOT_ID');
  expect(() => land({ hits: [hit, hit] })).toThrow('VOSK_DUPLICATE_HIT');
  expect(() => land({ hits: [{ fishId: 'fish_9' }] })).toThrow('VOSK_UNKNOWN_FISH_GENERATION');
  land({ hits: [hit] });
  expect(page.told('hit')).toMatchObject([[{ bulletId: 1, hits: [{ localId: 2 }] }]]);
  // Unlike a shot that paid welfare, an ordinary one is landed but not settled, so an impact that
  // comes again is an error and isn't passed over.
  expect(() => land({})).toThrow('VOSK_IMPACT_BEFORE_LAUNCH');
});
