/*
 * Checks what becomes of the page's own requests: firing, choosing a cannon, using items and
 * props. The adapter turns each into a call on the fake gateway, which records it in `shots` or
 * `features` and answers through `onFire` or `onFeature`. Refusals are rejected promises with a
 * code. Some tests receive a state first, because requests are judged by what the last state said,
 * and others receive afterwards, to see how a request and the shots already under way affect the
 * cannon shown.
 */
import { expect, test } from 'vitest';
import { readRoomCommand } from '../../../src/records/commands/room';
import { FeatureRefusal } from '../features/feature-refusal';
import { FakeVoskTable } from './testing/FakeVoskTable';

const shot = { seq: 4, cannonId: '2', power: 1, aimX: 10, aimY: 20 };

// The weapon that is sent is the cannon's level plus 2: -1 goes out as 1, 4 as 6, 8 as 10. The bet
// isn't always the cost in units: cannon 4 costs 5 and sends 50000, but cannon 8 of 38002 costs 8
// and sends 10000.
test.each([
  { sourceId: 14003, cannonId: '-1', sent: { betUnits: '10000', weapon: 1 } },
  { sourceId: 14003, cannonId: '4', sent: { betUnits: '50000', weapon: 6 } },
  { sourceId: 38002, cannonId: '8', sent: { betUnits: '10000', weapon: 10 } },
] as const)('cannon $cannonId of $sourceId fires with $sent', async ({ sourceId, cannonId, sent }) => {
  const table = new FakeVoskTable(sourceId);
  await table.adapter.fire({ ...shot, cannonId });
  expect(table.gateway.shots).toMatchObject([sent]);
  expect(
    table.adapter.init(table.room.next()).settings.weapons.find(({ level }) => String(level) === cannonId),
  ).toEqual(expect.objectContaining({ cost: { '-1': 1, 4: 5, 8: 8 }[cannonId], intervalMs: 200, basePoint: 0 }));
});

test('a shot is fired once, and its launch bears the presentation’s number', async () => {
  const { adapter, gateway, room, launch, receive } = new FakeVoskTable(38003);
  const table = { adapter, gateway, room, launch, receive };
  // Runs inside `fire`, before it has an answer. The page's number 4 must be tied to the gateway's
  // own by then, or the launch would be told under a number that the page doesn't know.
  gateway.onFire = (_, seq) => {
    // The launch is told before the authority's answer is read.
    room.happen('launch', { shotSeq: seq, nativeWeaponType: 4, direction: { x: 0, y: 1 } });
    gateway.room = room.next();
    expect(adapter.receive(gateway.room)[0]!.body).toMatchObject({ event: { shotSeq: 4, bulletId: 1 } });
    return {};
  };
  // Both calls ask for the same shot with the same number, so they share one firing and one
  // answer.
  const [first, again] = await Promise.all([adapter.fire(shot), adapter.fire(shot)]);
  expect([first.seq, again.seq, table.gateway.shots.length]).toEqual([4, 4, 1]);
  // The same number with another aim isn't a repetition, and is refused rather than answered with
  // the old shot.
  await expect(adapter.fire({ ...shot, aimX: 11 })).rejects.toThrow('SEQ_REUSED');
});

// The fish in the room is `fish_1`, so generation 2 means one that had or will have the same id.
// In the last case fish and generation are right: it is the cannon, which strikes at a place, that
// can't be locked on a fish.
test.each([
  ['a cannon that the game hasn’t', 14003, { cannonId: '5' }, 'VOSK_UNKNOWN_WEAPON'],
  ['a fish that is another by now', 14003, { targetFishId: 'fish_1', targetGeneration: 2 }, 'VOSK_LOCK_UNAVAILABLE'],
  [
    'a strike at one fish',
    38002,
    { cannonId: '6', targetFishId: 'fish_1', targetGeneration: 1 },
    'VOSK_LOCK_UNAVAILABLE',
  ],
] as const)('refuses %s', async (_, sourceId, fields, code) => {
  const table = new FakeVoskTable(sourceId);
  table.addFish(1);
  table.receive();
  await expect(table.adapter.fire({ ...shot, ...fields })).rejects.toThrow(code);
  expect(table.gateway.shots).toEqual([]);
});

const item = { id: 'item_1', display_id: 'x', origin_id: 1, room_lv: 0, expired_time: 9, title: '', content: '' };

// The state sends title and content empty, and they are filled in from the display id. The number
// after `FREE` becomes the count of shots in the text; an id that isn't recognised, like `Shell`,
// keeps its empty texts.
test.each([
  { id: 'FlashBomb', title: '炸弹', content: '使用后开启炸弹玩法。' },
  { id: 'Pack_FREE12', title: '免费弹 ×12', content: '使用后获得12发免费弹。' },
  { id: 'LaserFREE5', title: '激光', content: '使用后获得5发免费弹。' },
  { id: 'Shell', title: '', content: '' },
])('an item $id is called $title', async ({ id, title, content }) => {
  const table = new FakeVoskTable(38001);
  table.room.players[0]!.vosk = { inventory: { schema: 1, items: [{ ...item, display_id: id }] } };
  table.receive();
  expect(await table.adapter.inventory({ op: 'list' })).toMatchObject({ items: [{ title, content }] });
});

test('a used item brings its game, and the list without it', async () => {
  const table = new FakeVoskTable(38001);
  table.room.players[0]!.vosk = { inventory: { schema: 1, items: [] } };
  table.receive();
  table.gateway.onFeature = () => ({ grant: { grantId: 'grant_1', itemKind: 'Laser' } });
  const use = { op: 'use', itemId: 'item_1', operationId: 'use_1', bombRange: 'true' };
  expect(await table.adapter.inventory(readRoomCommand('room.vosk.inventory', use))).toEqual({
    sourceId: 38001,
    items: [],
    grant: { grantId: 'grant_1', itemKind: 'Laser' },
  });
  // The operation id goes through unchanged, while `bombRange` isn't passed on for this item.
  expect(table.gateway.features).toEqual([{ kind: 'vosk-item', itemId: 'item_1', operationId: 'use_1' }]);
});

// No backpack at all differs from an empty one: the first is refused as not yet sent, while an
// empty list is a valid snapshot, so the last case gets as far as its id of 201 characters. In
// 14003 even an empty backpack is out of scope.
test.each([
  ['a backpack that nobody sent', 38001, undefined, {}, 'VOSK_INVENTORY_SNAPSHOT_REQUIRED'],
  ['one item twice', 38001, [item, item], {}, 'VOSK_INVENTORY_SNAPSHOT'],
  ['an item of room 21', 38002, [{ ...item, room_lv: 21 }], {}, 'VOSK_INVENTORY_SNAPSHOT'],
  ['a backpack in 14003', 14003, [], {}, 'VOSK_INVENTORY_SCOPE'],
  ['an overlong id', 38001, [], { op: 'use', itemId: 'x'.repeat(201), operationId: 'a' }, 'VOSK_INVENTORY_REQUEST'],
] as const)('refuses %s', async (_, sourceId, items, request, code) => {
  const table = new FakeVoskTable(sourceId);
  if (items) table.room.players[0]!.vosk = { inventory: { schema: 1, items } };
  table.receive();
  // The pattern is anchored because `toThrow` with a string accepts a part of the message, and
  // `VOSK_INVENTORY_SNAPSHOT` is also the start of `VOSK_INVENTORY_SNAPSHOT_REQUIRED`.
  await expect(table.adapter.inventory({ op: 'list', ...request })).rejects.toThrow(new RegExp(`^${code}$`));
});

test('props are numbered, and only 38003 has them', async () => {
  const pelko = new FakeVoskTable(38003);
  await pelko.adapter.prop({ propType: 2, sequence: 7 });
  expect(pelko.gateway.features).toEqual([{ kind: 'vosk-prop', prop: 2, operationId: 'vosk_prop_7' }]);
  await expect(pelko.adapter.prop({ propType: 4, sequence: 8 })).rejects.toThrow('VOSK_PROP_REQUEST');
  await expect(new FakeVoskTable(14003).adapter.prop({ propType: 1, sequence: 1 })).rejects.toThrow('VOSK_PROP_SCOPE');
});

test('a refused use is a new operation when it is asked for again, one without an answer the same', async () => {
  const { adapter, gateway } = new FakeVoskTable(38003);
  // The first failure is an answer: the use was turned down, so its id is spent. The second leaves
  // open whether the use took place.
  const refusals = [new FeatureRefusal('VOSK_PROP_COOLDOWN', 1), new Error('REQUEST_TIMEOUT')];
  gateway.onFeature = () => {
    const refusal = refusals.shift();
    return refusal ? Promise.reject(refusal) : {};
  };
  const use = () => adapter.prop({ propType: 1, sequence: 7 });
  await expect(use()).rejects.toThrow('VOSK_PROP_COOLDOWN');
  await expect(use()).rejects.toThrow('REQUEST_TIMEOUT');
  await use();
  // After the refusal the same sequence 7 goes out as `~1`. After the timeout `~1` is sent again,
  // so that a use which did take place can be recognised and isn't made twice.
  expect(gateway.features.map(({ operationId }) => operationId)).toEqual([
    'vosk_prop_7',
    'vosk_prop_7~1',
    'vosk_prop_7~1',
  ]);
});

test('a bomb that waits in the backpack holds no cannon', async () => {
  const table = new FakeVoskTable(38001);
  table.grant({ type: 'vosk-item-bomb', sourceFeature: 'Bomb', sourceSymbolId: 29 });
  table.receive();
  expect(await table.adapter.equip({ cannonId: '3' })).toMatchObject({ cannonId: '3' });
});

test('a thrown bomb hops as its grant says where its event doesn’t', () => {
  const table = new FakeVoskTable(38001);
  const grant = { presentation: { flightMs: 700 } };
  // The event's own presentation has no `flightMs`, so the 700 must come from the grant inside it.
  table.room.happen('vosk-item-bomb-started', { grantId: 'grant_1', presentation: { p: [] }, grant } as object);
  expect(table.events()).toMatchObject([{ kind: 'item-bomb', flightMs: 700 }]);
});

test('a cannon that was chosen while shots were on their way stays chosen', async () => {
  const table = new FakeVoskTable(14003);
  const level = () => table.scene().sessions[0]!.weaponLevel;
  await table.adapter.fire({ ...shot, cannonId: '3' });
  expect(level()).toBe(3);
  // The choice notes shot 1 as the newest from before it, so what shot 1 brings later can't change
  // the cannon back.
  await table.adapter.equip({ cannonId: '4' });
  table.launch(1);
  // The shot is listed in flight too, with yet another cannon. `prime` takes it up from this row,
  // apart from its launch event, and must respect the choice as well.
  table.room.projectiles = [{ sessionId: 'session_0', shotSeq: 1, nativeWeaponType: 2 }];
  expect(level()).toBe(4);
  // The page learns of the choice with the next state only.
  await table.adapter.fire({ ...shot, seq: 5, cannonId: '3' });
  table.launch(2);
  expect(level()).toBe(4);
});

test('after free shots of another cannon the player goes on with the one that he has chosen', async () => {
  const table = new FakeVoskTable(38002);
  const levels = () => table.scene().members.map(({ weaponLevel }) => weaponLevel);
  await table.adapter.equip({ cannonId: '2' });
  table.launch(1, { free: true, nativeWeaponType: 9 });
  table.launch(1, { free: true, nativeWeaponType: 9, sessionId: 'session_1', seat: 1 });
  // The player's own free shot leaves his 2 alone. For another session the shot is all there is to
  // go by, free or not, so weapon 9 shows as level 7.
  expect(levels().slice(0, 2)).toEqual([2, 7]);
});
