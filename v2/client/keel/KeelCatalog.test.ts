/*
 * Feeds made-up catalogues and "me" replies to the hall's readers and checks the rooms and wallets
 * that come out. Rooms are also passed through `rendererRoute`, so that what `hallRooms` writes
 * stays acceptable to what later reads it. Broken input must be refused with its own code.
 */
import { expect, test } from 'vitest';
import { SOURCES } from '../../src/primitives/sources';
import { hallRooms, hallWallet, validateBinding } from './KeelCatalog';
import { rendererRoute } from './renderer-route';
import { catalogGame, catalogue } from './testing/catalogue';

const tier = { id: 'beginner', name: '', enabled: true, betUnits: ['1000'], minimumUnits: '0' };

test('every tier of every game becomes a room that can be selected and presented', () => {
  const rooms = hallRooms(catalogue(...Object.keys(SOURCES)));
  expect(rooms).toHaveLength(3 * Object.keys(SOURCES).length);
  for (const room of rooms) expect(rendererRoute(room).sourceId).toBe(validateBinding(room).sourceId);
});

// One game from each of four families: the scene's prefix and the extra fields depend on the
// family.
test.each([
  ['fishing_01', { sceneId: 'dragon7003_beginner', minimumCoins: '100', powers: [2500, 5000, 10000] }],
  ['fishing_07', { sceneId: 'keel_14003_beginner', vosk: { lobby: { sourceSlot: 0, stakeScale: 2 } } }],
  ['fishing_10', { mirrorMarl: { sourceId: 5004 } }],
  ['fishing_12', { mirror7011: { enabledBulletTypes: [0] } }],
])('a room of %s carries what its family reads', (gameId, fields) => {
  const [room] = hallRooms(catalogue(gameId));
  expect(room).toMatchObject(fields);
  // The release id keeps the first 40 characters of the content version, here `ab` twenty times.
  expect(room!.releaseId).toBe(`keel_${SOURCES[gameId]}_beginner_3_${'ab'.repeat(20)}`);
});

// In the last row a good game comes first, and still no room is returned.
test.each([
  ['another schema', { ...catalogue(), schema: 2 }, 'KEEL_CATALOG_INVALID'],
  ['a wrong source', catalogue(catalogGame('fishing_03', { sourceId: 38001 })), 'KEEL_CATALOG_SOURCE_INVALID'],
  ['a game twice', catalogue('fishing_03', 'fishing_03'), 'KEEL_CATALOG_SOURCE_INVALID'],
  [
    'a tier without bets',
    catalogue('fishing_00', catalogGame('fishing_03', { tiers: [{ ...tier, betUnits: [] }] })),
    'KEEL_CATALOG_TIER_INVALID',
  ],
])('a catalogue with %s is refused whole', (_, catalog, code) => expect(() => hallRooms(catalog)).toThrow(code));

test('a closed tier is skipped unread', () => {
  const closed = { ...tier, id: 'vip', enabled: false };
  // The filter drops the closed tier before its id or bets are checked.
  expect(hallRooms(catalogue(catalogGame('fishing_03', { tiers: [closed, tier] })))).toHaveLength(1);
});

test('a room whose scene or tier was changed is not selected', () => {
  const [room] = hallRooms(catalogue('fishing_01'));
  // The scene of 7003 begins with `dragon`, so the `keel_` form no longer matches the binding.
  expect(() => validateBinding({ ...room!, sceneId: 'keel_7003_beginner' })).toThrow('KEEL_RENDERER_BINDING_INVALID');
  expect(() => rendererRoute({ ...room!, roomTypeId: 'advanced' })).toThrow('KEEL_RENDERER_BINDING_INVALID');
});

test('a wallet needs a version to be compared by', () => {
  const player = { userId: 'u', displayId: '1', nickname: 'Ann', balanceUnits: '12345', version: 7 };
  // 12345 units at 10000 to the coin are 1.2345.
  expect(hallWallet(player, [])).toMatchObject({ balance: '1.2345', walletVersion: 7 });
  expect(() => hallWallet({ ...player, version: '7' }, [])).toThrow('KEEL_WALLET_INVALID');
});
