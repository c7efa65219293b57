/*
 * Exercises weapon grants from the check of a single row to whole games at a simulated table. The
 * table tests share one pattern: they set the authority's features or news, let the player ask,
 * and compare the packets told and the operations that reached the gateway. Reading the told
 * packets uses them up, so the order of those reads matters. The last test drives the projection
 * directly, without a table, to reach a large number of grants.
 */
import { expect, test } from 'vitest';
import type { MarlSourceId } from '../../../../src/mirror-marl/sources';
import { DomainError, type Fields } from '../../../../src/primitives';
import type { AuthorityFeatureGrant, AuthorityPlayer } from '../../../../src/records/authority';
import { FeatureRefusal } from '../../features/feature-refusal';
import { MarlTable, numbers, STAMP } from '../testing/MarlTable';
import { validateMarlWeaponGrant } from './grant';
import { NewsFaults } from '../../gateway/NewsFaults';
import { MarlWeaponProjection } from './MarlWeaponProjection';

/**
 * A valid grant at the limits: its window is exactly 20_000 ms and its whole award is still
 * pending. Each case overrides just the fields it is about.
 */
const grantOf = (fields: Fields = {}) => ({
  type: 'marl-weapon',
  ...STAMP,
  grantId: 'weapon_1',
  sessionId: 'session_0',
  symbolId: 53,
  power: 100,
  shotSeq: 1,
  createdAt: 1_000_000,
  useDeadlineAt: 1_020_000,
  expiresAt: 1_030_000,
  totalAwardUnits: '100',
  pendingUnits: '100',
  ...fields,
});

// A case without a code must be accepted. The last row leaves the grant itself valid, so its
// refusal comes from the source alone.
test.each<[string, MarlSourceId, Fields, string | undefined]>([
  ['a window of 20 s', 5009, {}, undefined],
  ['a longer window', 5009, { useDeadlineAt: 1_020_001 }, 'MARL_WEAPON_WINDOW'],
  ['an end at the deadline', 5009, { expiresAt: 1_020_000 }, 'MARL_WEAPON_WINDOW'],
  ['more pending than awarded', 5001, { pendingUnits: '101' }, 'MARL_WEAPON_BUDGET'],
  ['an amount with a leading zero', 5001, { totalAwardUnits: '0100' }, 'MARL_WEAPON_AMOUNT'],
  ['another contract', 5001, { contract: 'other' }, 'MARL_WEAPON_CONTRACT'],
  ['a game without weapons', 5005, {}, 'MARL_WEAPON_SOURCE'],
])('a grant with %s', (_, sourceId, fields, code) => {
  const read = () => validateMarlWeaponGrant(sourceId, grantOf(fields));
  // An accepted grant must come back with the same fields and values as the row.
  if (code) expect(read).toThrow(code);
  else expect(read()).toEqual(grantOf(fields));
});

/** A table whose own player has just caught the lightning chain with bullet 50. */
async function withWeapon() {
  const table = new MarlTable(5001);
  await table.fire('50');
  // The times are set from the table's own time, because a use is judged against the deadline.
  const grant = grantOf({ createdAt: table.at, useDeadlineAt: table.at + 20_000, expiresAt: table.at + 30_000 });
  table.features = [grant as never];
  // The catch itself pays 0; the award comes later, through its own event.
  const part = { fishId: 'fish_9', symbolId: 53, reward: '0' };
  table.happen('impact', { shotSeq: 1, captured: true, ...part, parts: [part], grant: grant as never });
  // Reading here also empties the queue, so the tests that follow see just the packets told after
  // the catch.
  const won = table.told().filter(({ body }) => body._marlWeapon);
  // For game 5001 the request's type 18 must stand for symbol 53, the symbol of this grant.
  const use = (angel: number, fish = '4') =>
    table.ask(38, 3, { weapon_type: 18, weapon: { lifeTime: '3', bulletid: '50', angel, fish_id: fish } });
  const event = (kind: string, fields: Fields) =>
    table.happen(kind, { ...STAMP, grantId: 'weapon_1', symbolId: 53, shotSeq: 1, ...fields });
  return { table, won, use, event };
}

test('a caught weapon is used once and pays its award', async () => {
  const { table, won, use, event } = await withWeapon();
  expect(numbers(won)).toEqual(['21/14', '38/6']);
  expect(won[1]!.body).toMatchObject({ weapon_type: 18, grant_bulletid: '50', grant_phase: 1 });
  const first = await use(10);
  // A repeated request must give the very same reply object, not merely an equal one.
  expect(await use(10)).toBe(first);
  expect(first.messages).toMatchObject([{ service: 38, cmd: 4, body: { code: 1 } }]);
  // The array must match in length too, so the two equal requests led to a single operation.
  expect(table.gateway.features).toMatchObject([{ kind: 'marl-weapon-use', targetFishId: 'fish_4' }]);
  // Once the use has gone through, another angle is a conflict and not a second use.
  await expect(use(11)).rejects.toThrow('MARL_WEAPON_USE_CONFLICT');

  event('marl-weapon-use', { weaponInfo: { lifeTime: 3, angel: 10, fish_id: 'fish_4', related_fish: ['fish_5'] } });
  const parts = [{ fishId: 'fish_4', symbolId: 2, reward: '90' }];
  const award = { stage: 1, final: true, reward: '100', balanceUnits: '1100', unmatchedRewardUnits: '10', parts };
  event('marl-weapon-award', award);
  // The same award arrives twice on purpose; the packets below may show it just once.
  event('marl-weapon-award', award);
  // The grant leaves the features before the packets are read, and the award must still be shown.
  table.features = [];
  const paid = table.told().filter(({ body }) => body.weapon_type);
  expect(numbers(paid)).toEqual(['38/5', '21/42', '38/6']);
  // The reward of 100 is split: 90 goes to the caught fish, and the 10 that no fish accounts for
  // is shown under fish "0".
  expect(paid[1]!.body).toMatchObject({
    grant_final: true,
    dead_fish: [{ fish_id: '4', bonus: '90' }],
    dead_no_fish: [{ fish_id: '0', bonus: '10' }],
  });
  expect(paid[2]!.body).toMatchObject({ grant_phase: 2, _marlWeapon: { kind: 'clear' } });
  // Stage 1 has already paid the full 100, so another 100 in stage 2 goes beyond the grant's
  // total.
  event('marl-weapon-award', { ...award, stage: 2 });
  expect(() => table.told()).toThrow('MARL_WEAPON_AWARD_BUDGET');
});

test('after a refusal the weapon may be aimed anew, and a lost answer is asked for again', async () => {
  const { table, use } = await withWeapon();
  const { gateway } = table;
  // A refusal is answered with a failed use and a retry packet, which leaves the weapon in its
  // first phase.
  gateway.onFeature = () => Promise.reject(new FeatureRefusal('MARL_WEAPON_TARGET_UNAVAILABLE', 1));
  expect((await use(10)).messages).toMatchObject([
    { cmd: 4, body: { code: 2 } },
    { cmd: 6, body: { grant_phase: 1, _marlWeapon: { kind: 'retry' } } },
  ]);
  gateway.onFeature = () => Promise.reject(new FeatureRefusal('MARL_WEAPON_BUSY', 2));
  await expect(use(20)).rejects.toThrow('MARL_WEAPON_BUSY');
  // Unlike a refusal, a closed connection leaves open whether the operation was carried out.
  gateway.onFeature = () => Promise.reject(new DomainError('CONNECTION_CLOSED'));
  await expect(use(30)).rejects.toThrow('CONNECTION_CLOSED');
  gateway.onFeature = () => ({});
  await use(30);
  const operations = gateway.features.map(({ operationId }) => operationId);
  // The uses at 10, 20 and 30 are three attempts with ids of their own, since the first two were
  // refused.
  expect(new Set(operations.slice(0, 3)).size).toBe(3);
  // The repeated use at 30 keeps the id of the lost one, so both requests name the same operation.
  expect(operations[3]).toBe(operations[2]);
});

// The deadline lies 20_000 ms after the catch, yet the last use that passes is at 19_950: the
// final 50 ms are already too late.
test.each([
  ['a wild angle', 125.5, '4', 0, 'MARL_WEAPON_ANGLE'],
  ['no target', 10, '0', 0, 'MARL_WEAPON_TARGET'],
  ['a use on the last moment', 125, '4', 19_950, undefined],
  ['a use after it', 10, '4', 19_951, 'MARL_WEAPON_EXPIRED'],
])('%s', async (_, angle, target, later, code) => {
  const { table, use } = await withWeapon();
  table.gateway.room = table.next(later);
  if (code) await expect(use(angle, target)).rejects.toThrow(code);
  else expect((await use(angle, target)).messages).toHaveLength(1);
});

test('a second weapon waits until the first is over', async () => {
  const table = new MarlTable(5009);
  // The expiry is one millisecond after the deadline, the smallest gap that the grant check
  // allows.
  const window = { createdAt: table.at, useDeadlineAt: table.at + 9000, expiresAt: table.at + 9001 };
  const first = grantOf({ ...window, symbolId: 52 });
  const second = grantOf({ ...window, grantId: 'weapon_2', shotSeq: 2, symbolId: 51 });
  const shown = () => table.told().flatMap(({ service, body }) => (service === 38 ? [body.grant_bulletid] : []));
  // The later weapon is listed first, to show that the order of the list doesn't decide which one
  // is offered.
  table.features = [second, first] as never;
  expect(shown()).toEqual(['1']);
  // The same features again must not announce the weapon a second time.
  expect(shown()).toEqual([]);
  table.features = [second] as never;
  expect(shown()).toEqual(['2']);

  const bomb = { x: 1620, y: 0, angel: 0 };
  const use = (bombs: object[], type = 51) =>
    table.ask(38, 3, { weapon_type: type, weapon: { lifeTime: '3', bulletid: '2', angel: 0, bomb: bombs } });
  // The weapon on offer has symbol 51, so a request of type 52 doesn't name it.
  await expect(use([bomb], 52)).rejects.toThrow('MIRROR_MARL_WEAPON_GRANT');
  table.features = [grantOf({ ...window, grantId: 'weapon_3', shotSeq: 2 * 1, symbolId: 52 })] as never;
  table.told();
  // One bad point, with x at 1620.5, refuses the whole chain.
  await expect(use([bomb, bomb, { ...bomb, x: 1620.5 }], 52)).rejects.toThrow('MIRROR_MARL_CHAIN_POINT');
  await use([bomb, bomb, bomb], 52);
  // A single operation is expected, so the two refused requests sent none.
  expect(table.gateway.features).toMatchObject([{ points: [{}, {}, {}] }]);
});

test('an award that a restore has overtaken is still shown', async () => {
  const { table, event } = await withWeapon();
  table.features = [];
  table.gateway.room = table.next();
  await table.ask(21, 2);
  // No fish is named, so the whole reward of 100 is unmatched.
  const award = { stage: 1, final: true, reward: '100', balanceUnits: '9', unmatchedRewardUnits: '100', parts: [] };
  event('marl-weapon-award', award);
  expect(numbers(table.told())).toContain('21/42');
});

test('a player may win weapons all day: the oldest make room, whether their awards were told or not', () => {
  const weapons = new MarlWeaponProjection(5001, new NewsFaults({ scope: undefined }));
  const players = [{ sessionId: 'session_0' }] as AuthorityPlayer[];
  for (let shotSeq = 1; shotSeq <= 4100; shotSeq++) {
    // Each snapshot lists one new grant and leaves out the one before, so 4100 different weapons
    // pass through the projection.
    const features = [grantOf({ grantId: `weapon_${shotSeq}`, shotSeq })] as unknown as AuthorityFeatureGrant[];
    weapons.finishSnapshot(weapons.beginSnapshot({ features }), { players });
  }
  // The newest grant must still be on offer after all the earlier ones.
  expect(weapons.head('session_0')?.grant.shotSeq).toBe(4100);
});
