/*
 * Feeds a MarlTable with changed players, fish, features and events, and checks the messages that
 * told() gives for the next state. The tests follow seats, births, shots, freezes, wheels and
 * additions through messagesOf. Since a table keeps its memory between calls, told() is often
 * called twice to show that nothing is repeated, and the order of the calls matters.
 */
import { expect, test } from 'vitest';
import type { Fields } from '../../../src/primitives';
import { fakePlayer } from '../testing/FakeRoom';
import { MarlTable, numbers, STAMP } from './testing/MarlTable';

/**
 * Picks messages by service and command written as one text, such as '21/3' for the list of
 * players.
 */
const bodies = (messages: ReturnType<MarlTable['told']>, number: string) =>
  messages.filter(({ service, cmd }) => `${service}/${cmd}` === number).map(({ body }) => body);

test('each change of seats is one list of all players', () => {
  const table = new MarlTable(5001);
  table.players.push(fakePlayer(2));
  const lists = bodies(table.told(), '21/3');
  // All three seats are new to the memory, so three lists come, each with all three players.
  expect(lists.map(({ role }) => (role as Fields[]).length)).toEqual([3, 3, 3]);
  expect(lists[0]!.role).toMatchObject([{ uid: '100', position: 1, jetton: '1000000', bullet_multi: 2500 }, {}, {}]);
  table.players.pop();
  // One seat was left, hence one list; the next state has no change and gives none.
  expect(bodies(table.told(), '21/3')).toHaveLength(1);
  expect(bodies(table.told(), '21/3')).toHaveLength(0);
});

test('a fish is announced once, as soon as it is born', () => {
  const table = new MarlTable(5001);
  table.swim('fish_1');
  // Born 100 after the start, so it is too young when the spawn event is handled. Only the later
  // sweep over the fish of the room can announce it.
  table.swim('fish_2', 1, { bornAt: table.at + 100 });
  table.happen('spawn', { fish: [...table.fish] });
  const announced = () => bodies(table.told(), '21/13').map(({ id }) => id);
  expect([announced(), announced(), announced()]).toEqual([['1'], ['2'], []]);
  // The new id isn't among the announced, so the row is told again, and the id can't be turned
  // into one that the game reads.
  table.fish[0]!.id = 'fish_x';
  expect(announced).toThrow('KEEL_MARL_FISH_ID');
});

test("another player's shot flies, hits and comes back", () => {
  const table = new MarlTable(5009);
  table.swim('fish_1', 50, { marl: { ...STAMP, level: 2 } });
  // Announces fish_1 first. Without this call the launches would show '0' as their target, since
  // new fish are told after the events.
  table.told();
  const other = { sessionId: 'session_1', seat: 1 };
  const launch = { ...other, power: 5000, direction: { x: 1, y: 0 }, targetFishId: 'fish_1' };
  // A launch by the player himself, which must add no message: just two of the three launches show
  // up as '21/9'.
  table.happen('launch', { ...launch, sessionId: 'session_0', shotSeq: 1 });
  table.happen('launch', { ...launch, shotSeq: 1 });
  table.happen('launch', { ...launch, shotSeq: 2 });
  const hit = { ...other, shotSeq: 1, fishId: 'fish_1', symbolId: 50 };
  table.happen('impact', { ...hit, hp: 40, marlGrowthLevel: 3, captured: true, reward: '80', balanceUnits: '7' });
  // The same shot hits again, but its record went with the first impact, so there is no second
  // capture.
  table.happen('impact', { ...hit, captured: true, reward: '80' });
  table.happen('remove', { ...other, shotSeq: 2, refundCost: '5000', balanceUnits: '8' });
  // The second return of shot 2 is dropped in the same way.
  table.happen('remove', { ...other, shotSeq: 2, refundCost: '5000' });
  const messages = table.told().filter(({ service, cmd }) => service === 38 || cmd !== 65);
  // The first impact alone gives three of these, in this order: growth, health, capture.
  expect(numbers(messages)).toEqual(['21/9', '21/9', '38/2', '21/31', '21/14', '21/25']);
  expect(messages.map(({ body }) => body)).toMatchObject([
    { uid: '101', multi: 5000, angel: 90, fishid: '1', bulletid: '1' },
    {},
    { type: 50, id: '1', level: 3, fish_rate: 80 },
    { fish_id: '1', hp: 40 },
    { jettonshow: '7', fish_killed: [{ fish_id: '1', bonus: '80', reward: '0', type: 50, force_mul: 1 }] },
    { bulletid: '2', multi: 5000, jettonshow: '8' },
  ]);
});

test('a frozen room lists all its fish', () => {
  const table = new MarlTable(5001);
  table.swim('fish_1');
  // Not born until after the freeze ends, and still part of both lists.
  table.swim('fish_2', 1, { bornAt: table.at + 9000 });
  table.happen('freeze', { until: table.at + 6000 });
  // No end time, so this is the thaw, which is told with status 7.
  table.happen('freeze');
  const frozen = bodies(table.told(), '21/21');
  expect(frozen.map(({ status, fish_list }) => [status, (fish_list as Fields[]).length])).toEqual([
    [13, 2],
    [7, 2],
  ]);
});

/**
 * The defaults fit the hit in the test below: shot 1, fish_1 and a multiplier of 6. Each case
 * changes one field to break that fit.
 */
const wheel = (fields: Fields = {}) => ({
  type: 'marl-wheel',
  ...STAMP,
  grantId: 'wheel_1',
  sessionId: 'session_0',
  fishId: 'fish_1',
  shotSeq: 1,
  circleMultiplier: 6,
  createdAt: 1,
  expiresAt: 2,
  totalAwardUnits: '600',
  pendingUnits: '600',
  ...fields,
});

// The first object of a row changes the grant, the second the impact. Multipliers 8 and 30 both
// differ from the 6 of the fish, yet fail with different codes.
test.each([
  ['a wheel is won', {}, {}, undefined],
  ['a wheel of eight', { circleMultiplier: 8 }, {}, 'MARL_CIRCLE_RESULT'],
  ["another shot's wheel", { shotSeq: 2 }, {}, 'MARL_WHEEL_CAPTURE'],
  ['a wheel that pays at once', {}, { reward: '5' }, 'MARL_WHEEL_CAPTURE'],
  ['another wheel than the fish showed', { circleMultiplier: 30 }, {}, 'MARL_WHEEL_CAPTURE'],
])('%s', async (_, grant, event, code) => {
  const table = new MarlTable(5009);
  table.swim('fish_1', 21, { marl: { ...STAMP, circleMultiplier: 6 } });
  // Becomes shot 1 of the player with bullet id 55, which is what the grant's shotSeq has to
  // match.
  await table.fire('55');
  const hit = { shotSeq: 1, fishId: 'fish_1', symbolId: 21, captured: true, reward: '0', ...event };
  table.happen('impact', { ...hit, grant: wheel(grant) as never });
  if (code) {
    expect(() => table.told()).toThrow(code);
    return;
  }
  // The hit itself has a reward of '0'; the bonus of 600 is the total of the wheel.
  expect(bodies(table.told(), '21/14')).toMatchObject([
    { _marlWheel: { fishId: '1', circleMultiplier: 6 }, fish_killed: [{ bonus: '600', type: 21 }] },
  ]);
  // The event has no shotSeq, so '55' can only come from the token kept at the capture; the
  // fallback would be '0'.
  table.happen('marl-wheel-paid', { ...STAMP, grantId: 'wheel_1', reward: '600', balanceUnits: '1600' });
  expect(bodies(table.told(), '21/46')).toMatchObject([{ chips: '600', bulletid: '55', jettonshow: '1600' }]);
});

test('an addition is shown with the player until it ends', () => {
  const table = new MarlTable(5009);
  const window = { startsAt: table.at, expiresAt: table.at + 30_000 };
  const first = table.hold('marl-addition', {
    grantId: 'a',
    addition: 15,
    remainingUnits: '9',
    active: true,
    ...window,
  });
  table.happen('marl-addition', { ...STAMP, grantId: 'a', phase: 'start', addition: 15, ...window });
  // The game gets seconds as text, so the window of 30_000 milliseconds spans 1000 to 1030.
  const times = { addition_start_time: '1000', addition_end_time: '1030' };
  const messages = table.told();
  expect(bodies(messages, '21/48')).toEqual([{ uid: '100', addition: 15, ...times }]);
  expect((bodies(messages, '21/3')[0]!.role as Fields[])[0]).toMatchObject({ addition: 15, ...times });

  // Changes the held feature in place: the player now has addition b, and the end of a must not
  // take it from him.
  Object.assign(first, { grantId: 'b' });
  table.happen('marl-addition', { ...STAMP, grantId: 'a', phase: 'end' });
  expect(bodies(table.told(), '21/47')).toEqual([]);
  table.happen('marl-addition', { ...STAMP, grantId: 'b', phase: 'end' });
  expect(bodies(table.told(), '21/47')).toEqual([{ uid: '100' }]);
  // One millisecond longer than the window above, which is enough to be refused.
  Object.assign(first, { expiresAt: table.at + 30_001, startsAt: table.at });
  // A new seat makes messagesOf build the list of players, whose rows carry the addition with its
  // times.
  table.players.push(fakePlayer(3));
  expect(() => table.told()).toThrow('MARL_ADDITION_WINDOW');
});
