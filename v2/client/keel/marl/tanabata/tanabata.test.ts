/*
 * Follows the festival from the meter to the catch, mostly for source 5004, where each player has
 * his own, and once for 5005, where it is shared. Validation is tried on bare rows; the rest runs
 * through a MarlTable, whose held row the tests alter in place to move the festival to its next
 * phase. Each change shows only when told or a request lets the adapter see the room.
 */
import { expect, test } from 'vitest';
import { MARL_OWNED_TANABATA } from '../../../../src/mirror-marl/contracts';
import { DomainError, type Fields } from '../../../../src/primitives';
import { MarlTable, STAMP } from '../testing/MarlTable';
import { validateMarlOwnedTanabata } from './owned';

/**
 * A valid row one point short of the 99 that fill the meter; the other rows are made by overriding
 * it.
 */
const COLLECTING = {
  type: 'marl-tanabata-owned',
  contract: MARL_OWNED_TANABATA,
  scopePolicy: 'owner-admission',
  fundingSource: 'captured-complete-paid-cash-root-split',
  ruleVersion: 'rules-1',
  sessionId: 'session_0',
  phase: 'collecting',
  totalScore: 99,
  score: 98,
  warningAt: 0,
  spawnAt: 0,
  endAt: 0,
  revision: 1,
  generation: 0,
  budgetUnits: '50',
};
/**
 * All times follow from spawnAt, five seconds after the warning and five minutes before the end,
 * so a case can spoil one of them alone.
 */
const full = (spawnAt: number, fields: Fields = {}) => ({
  phase: 'warning',
  score: 99,
  generation: 1,
  warningAt: spawnAt - 5000,
  spawnAt,
  endAt: spawnAt + 300_000,
  bossFishId: 'fish_9',
  ...fields,
});

// Each refused row departs from a valid one in one respect. The short warning, for instance, lasts
// 9000 - 4001 = 4999 ms instead of 5000.
test.each<[string, Fields, string | undefined]>([
  ['still collects', {}, undefined],
  ['collects beyond its end', { score: 99 }, 'MARL_TANABATA_VIEW_PROGRESS'],
  ['warns', full(9000), undefined],
  ['warns too shortly', { ...full(9000), warningAt: 4001 }, 'MARL_TANABATA_VIEW_WINDOW'],
  ['has a fish too early', { bossFishId: 'fish_9' }, 'MARL_TANABATA_VIEW_FISH'],
  ['is closed with money left', { phase: 'closed' }, 'MARL_TANABATA_VIEW_BUDGET'],
])('a festival %s', (_, fields, code) => {
  const read = () => validateMarlOwnedTanabata(5004, { ...COLLECTING, ...fields });
  if (code) expect(read).toThrow(code);
  else read();
});

/** A table whose own festival has just become full. */
function festivalTable() {
  const table = new MarlTable(5004, { marlTanabataRules: { ruleVersion: 'rules-1' } });
  // The row stays in the room's list, so an Object.assign on it is what the next state shows.
  const row = table.hold('marl-tanabata-owned', COLLECTING);
  const spawnAt = table.at + 5000;
  const owner = { tanabataOwnerSessionId: 'session_0', tanabataFundedContract: MARL_OWNED_TANABATA };
  const fish = { kind: 'marl-owned-tanabata', multiple: 0, bornAt: spawnAt, marl: { ...STAMP, ...owner } };
  // The default is evaluated at each call, so a bare meter() also moves the room on by one state.
  const meter = (messages = table.told()) => messages.filter(({ cmd }) => cmd === 40).map(({ body }) => body);
  return { table, row, spawnAt, fish, meter };
}

test('the meter bursts once, and not for whoever comes later', async () => {
  const { table, row, spawnAt, meter } = festivalTable();
  expect(meter()).toMatchObject([{ score: 98, explode: false, end_time: '0', _marlTanabataOwned: { fishIds: [] } }]);
  Object.assign(row, full(spawnAt), { revision: 2 });
  const end_time = String(spawnAt);
  // The first call sees a new phase and revision and tells the burst; the second sees the same
  // ones and tells nothing.
  expect([meter(), meter()]).toMatchObject([[{ score: 99, explode: true, end_time }], []]);
  // A restore shows the warning again with an empty meter and no burst, but still with the time
  // when the fish comes.
  expect(meter((await table.ask(21, 2)).messages)).toMatchObject([{ score: 0, explode: false, end_time }]);
});

test('the own fish is caught by one free touch', async () => {
  const { table, row, spawnAt, fish } = festivalTable();
  Object.assign(row, full(spawnAt), { revision: 2 });
  table.swim('fish_9', 49, fish);
  table.swim('fish_8', 49, { ...fish, marl: { ...fish.marl, tanabataOwnerSessionId: 'session_1' } });
  // One millisecond before the fish appears, so the touch is turned down with 21/25 and gives the
  // bullet back.
  table.gateway.room = table.next(4999);
  expect(await table.fire('1', { fishid: '9' })).toMatchObject([{ cmd: 25, body: { bulletid: '1' } }]);

  Object.assign(row, { phase: 'active', revision: 3 });
  // The state one millisecond later is exactly spawnAt, which already counts. Only fish 9 is
  // announced, because fish 8 belongs to session_1.
  const announced = table.told(1).filter(({ cmd }) => cmd === 13);
  expect(announced).toMatchObject([{ body: { id: '9', _marlTanabataOwned: { fishIds: ['9'] } } }]);
  table.gateway.onFeature = () => ({ balanceUnits: '77' });
  const returned = [await table.fire('2', { fishid: '9' }), await table.fire('3', { fishid: '9' })];
  expect(returned.map(([message]) => message!.body)).toMatchObject([
    { bulletid: '2', jettonshow: '77' },
    { bulletid: '3' },
  ]);
  // Two touches make one feature command and no shot: the second is answered while the first is
  // still unresolved.
  expect([table.gateway.features.length, table.gateway.shots.length]).toEqual([1, 0]);
  table.gateway.onFeature = () => Promise.reject(new DomainError('MARL_TANABATA_OWNER_ONLY'));
  expect(await table.fire('4', { fishid: '8' })).toMatchObject([{ cmd: 25 }]);

  const part = { fishId: 'fish_9', symbolId: 49, reward: '50' };
  const caught = {
    mechanic: 'marl-tanabata-owned',
    contract: MARL_OWNED_TANABATA,
    ruleVersion: 'rules-1',
    captured: true,
  };
  // The catch is credited to bullet 2, the touch that was sent on, and 77 + 50 gives the balance
  // of 127.
  table.happen('impact', { ...caught, ...part, capturedFishIds: ['fish_9'], parts: [part], balanceUnits: '127' });
  // Another player's catch must add no capture message here.
  table.happen('impact', { ...caught, ...part, sessionId: 'session_1', capturedFishIds: ['fish_8'] });
  // The undefined bossFishId is needed to overwrite fish_9, since a collecting row that still
  // names a fish is refused.
  Object.assign(row, COLLECTING, { score: 0, revision: 4, budgetUnits: '0', bossFishId: undefined });
  expect(table.told().filter(({ cmd }) => cmd === 14)).toMatchObject([
    { body: { bulletid: '2', jettonshow: '127', fish_killed: [{ fish_id: '9', type: 49, bonus: '50' }] } },
  ]);
});

test('only the own heart flies to the own meter', async () => {
  const { table } = festivalTable();
  await table.fire('1');
  // Two ordinary fish at 5 each make up the reward of 10.
  const parts = [1, 2].map((n) => ({ fishId: `fish_${n}`, symbolId: n, reward: '5' }));
  const hit = { shotSeq: 1, fishId: 'fish_1', symbolId: 1, captured: true, reward: '10', parts };
  table.happen('impact', { ...hit, marlTanabataReservedUnits: '1' });
  table.happen('launch', { sessionId: 'session_1', shotSeq: 1, power: 1, direction: { x: 0, y: 1 } });
  table.happen('impact', { ...hit, sessionId: 'session_1', marlTanabataReservedUnits: '1' });
  const markers = table.told().flatMap(({ cmd, body }) => (cmd === 14 ? [body._marlTanabataOwned] : []));
  // For the own hit, fish 1 was credited and keeps its heart, so only 2 is suppressed. For the
  // other player's hit both are.
  expect(markers).toMatchObject([{ suppressHeartFishIds: ['2'] }, { suppressHeartFishIds: ['1', '2'] }]);
});

test('all players of 5005 share a festival', () => {
  const table = new MarlTable(5005);
  const tanabata = { totalScore: 99, score: 40, phase: 'collecting', spawnAt: 0, endAt: 0 } as const;
  table.happen('tanabata', { tanabata });
  // The festival's two messages come last, activity before progress.
  const [activity, progress] = table.told().slice(-2);
  expect(activity).toMatchObject({ service: 30, cmd: 2 });
  // An exact comparison, so it also proves that a shared festival carries no owner's marker.
  expect(progress!.body).toEqual({ total_score: 99, score: 40, explode: false, end_time: '0' });
});
