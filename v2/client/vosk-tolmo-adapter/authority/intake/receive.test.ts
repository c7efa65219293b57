/*
 * Sends envelopes to the adapter and checks which are applied, which are passed over as old and
 * which are refused with a code. page.take() sends a scene of the table with the given fields laid
 * over it, and page.told() gives what was shown since the last call. Most tests first play a valid
 * scene, because fish, seats and shots are judged against what the page already knows.
 */
import { expect, test } from 'vitest';
import type { Fields } from '../../../../src/primitives';
import type { VoskSceneFish } from '../../../../src/vosk/records';
import type { TolmoGame } from '../../games';
import { PageAtTable } from '../testing/PageAtTable';

/**
 * One more than the 2000 fish that a scene may hold.
 */
const MANY = Array.from({ length: 2001 }, () => ({}));

// A string is the code to be thrown, a boolean the result. The rows also fix the order of the
// checks: the room comes before the revision, so a foreign envelope throws even at revision 0, and
// the revision comes before the type, so an old envelope of unknown type just returns false.
test.each<[string, Fields, string | boolean]>([
  ['one that was applied before', { revision: 1 }, false],
  ['an old one of no known type', { revision: 1, type: 'vosk.authority.news' }, false],
  ['a new one of no known type', { type: 'vosk.authority.news' }, 'VOSK_UNSUPPORTED_EVENT'],
  ['one of another room, however old', { revision: 0, roomId: 'room_2' }, 'VOSK_AUTHORITY_SCOPE'],
  ['a credential', { event: { Token: 'x' } }, 'VOSK_SECRET_IN_BRIDGE'],
  ['five players', { members: Array(5).fill({}) }, 'VOSK_MEMBERS'],
  ['too many fish', { fish: MANY }, 'VOSK_FISH'],
  ['too many shots', { projectiles: Array(4097).fill({}) }, 'VOSK_PROJECTILES'],
  ['five sessions', { sessions: Array(5).fill({ seat: 0 }) }, 'VOSK_SESSIONS'],
])('%s is not applied', (_, fields, outcome) => {
  const page = new PageAtTable(14003);
  if (typeof outcome === 'string') expect(() => page.take(fields)).toThrow(outcome);
  else expect(page.take(fields)).toBe(outcome);
  page.told();
  // A refused envelope leaves the page able to take the next one.
  expect(page.take({})).toBe(true);
});

test.each<[string, TolmoGame, Fields, string]>([
  ['on a path of another game', 14003, { pathId: 5 }, 'VOSK_UNKNOWN_PATH'],
  ['of a formation, on a path of another', 14003, { formationId: 12, pathId: 711_999 }, 'VOSK_INVALID_INTEGER'],
  ['of a kind that the game has not', 38002, { fishType: 23 }, 'VOSK_INVALID_INTEGER'],
  ['made of no known set', 38002, { fishType: 19, setFishId: 14 }, 'VOSK_INVALID_INTEGER'],
  ['that is a boss with one way', 38002, { fishType: 22, pathIDs: [{ id: 301000 }] }, 'VOSK_BOSS_PATHS'],
  ['that has become another', 14003, { fishType: 6 }, 'VOSK_FISH_GENERATION_MUTATION'],
])('a fish %s is refused', (_, sourceId, changes, code) => {
  const page = new PageAtTable(sourceId);
  page.table.addFish(5);
  page.play();
  const [fish] = page.table.scene().fish as [VoskSceneFish];
  page.told();
  // The page already knows this fish, so one changed field is enough to have the whole scene
  // refused.
  expect(() => page.take({ fish: [{ ...fish, vosk: { ...fish.vosk, ...changes } }] })).toThrow(code);
  // The scene is checked before its showing begins, so nothing of a refused one reaches the
  // renderer.
  expect(page.told()).toEqual([]);
});

test('a fish grows, and never shrinks', () => {
  const page = new PageAtTable(14003);
  const fish = page.table.addFish(31, { level: 2 });
  page.play();
  fish.level = 3;
  page.play();
  // The page holds level 3 by now, so level 2 is a step back even though the fish began there.
  fish.level = 2;
  expect(() => page.play()).toThrow('VOSK_GROWTH_REGRESSION');
});

test('a fish that comes again has another number, and fish that make way are told apart', () => {
  const page = new PageAtTable(38001);
  const { table } = page;
  const fish = table.addFish(5);
  page.play();
  table.room.fish = [];
  const vosk = { schema: 1, sourceSymbolId: 2, ruleVersion: 'rule', sourceFormationId: 3 };
  table.addFish(2, { pathId: 703_000, vosk });
  page.told();
  page.play();
  // The fish of the formation isn't among the arrivals here, as it is shown as a wave. Fish 1 is
  // gone, and it is also in the set of those that make way.
  expect(page.told('fish')).toEqual([[[], [1], new Set([1])]]);
  table.room.fish.push(fish);
  page.play();
  // The fish is the same one at the table, but number 1 was given up when it left and 2 went to
  // the formation, so it returns as 3.
  expect(page.told('fish')).toMatchObject([[[{ localId: 3 }], [], undefined]]);
});

test('whoever isn’t listed any more has left, and a seat may change hands at once', () => {
  const page = new PageAtTable(14003);
  const { members } = page.table.scene();
  const [own, other] = members;
  page.told();
  // A scene without a list of members says nothing about who has left; an empty list does, as the
  // end of this test shows.
  page.take({ members: undefined });
  expect(page.told('removeSeat')).toEqual([]);
  page.take({ members: [own, { ...other, weaponLevel: 2 }] });
  expect(page.told('source')).toEqual([[62, { s: 1, w: 2 }]]);
  // Another player in seat 1 counts as one departure and one arrival. His cannon comes with the
  // seat, so no change of weapon is told for it.
  page.take({ members: [own, { ...other, playerId: 'user_9', weaponLevel: 3 }] });
  expect(
    page.told().filter(([name]) => ['removeSeat', 'featureReset', 'seats', 'source'].includes(name)),
  ).toMatchObject([
    ['removeSeat', 1],
    ['featureReset', 1],
    ['seats', [{ playerId: 'user_9' }]],
    // The session of the one who has left is still on the list.
    ['featureReset', 1],
  ]);
  // Only seat 1 is cleared: the player's own seat stays, though it isn't listed either.
  page.take({ members: [] });
  expect(page.told('removeSeat')).toEqual([[1]]);
});

test('an envelope that fails halfway says where, and can come again', () => {
  let isBroken = true;
  const page = new PageAtTable(14003, {}, { hit: () => isBroken && expect.fail('NO_SUCH_FISH') });
  const fish = page.table.addFish(5);
  page.play();
  page.table.capture(7, fish);
  const packets = page.table.receive().map(({ body }) => body);
  const impact = packets[1]!;
  page.adapter.receive(packets[0]);
  // The revision before is still the one the page holds, since a failed envelope doesn't move it
  // on. That is why the same impact is accepted below.
  const voskContext = { revision: impact.revision, previousRevision: impact.revision - 1, kind: 'impact', bulletId: 7 };
  expect(() => page.adapter.receive(impact)).toThrow(
    expect.objectContaining({ voskContext: expect.objectContaining(voskContext) }),
  );
  isBroken = false;
  expect(page.adapter.receive(impact)).toBe(true);
});

test('shots may also come as envelopes of their own', () => {
  const page = new PageAtTable(14003);
  const fish = page.table.addFish(5);
  page.play();
  page.told();
  const shot = { special: 'none', bulletId: 'shot_1', seat: 0 };
  const launch = { type: 'vosk.authority.launch', vosk: { ...shot, rotation: 90, weaponLevel: 0 } };
  const impact = (hit: Fields, reward = '1.5') => ({
    type: 'vosk.authority.impact',
    vosk: { ...shot, reward, hits: [{ id: fish.id, generation: 1, captured: true, rate: 1.5, reward: '1.5', ...hit }] },
  });
  expect(() => page.take({ ...launch, members: [] })).toThrow('VOSK_AUTHORITATIVE_BALANCE_REQUIRED');
  // The launch refused above has left no trace, so its impact still finds no shot.
  expect(() => page.take(impact({}))).toThrow('VOSK_IMPACT_BEFORE_LAUNCH');
  page.take(launch);
  expect(() => page.take(impact({ captured: false }))).toThrow('VOSK_CAPTURE_RESULT');
  // A rate of 1.5 goes with a reward of 1.5 here, so 1.6 for the fish contradicts it. Below, the
  // hit is right but the total of 1.6 isn't the sum of its hits.
  expect(() => page.take(impact({ reward: '1.6' }))).toThrow('VOSK_SOURCE_RATE_REWARD_MISMATCH');
  expect(() => page.take(impact({}, '1.6'))).toThrow('VOSK_REWARD_SUM');
  page.take(impact({}));
  expect(page.told('hit')).toMatchObject([[{ totalReward: 1.5, hits: [{ localId: 1, captured: true }] }]]);
});
