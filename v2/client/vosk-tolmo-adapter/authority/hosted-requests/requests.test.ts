/*
 * Plays the hosted game's part against the adapter: cannons, strikes, steps of bonus games, items
 * and exchanges go in, and the messages that come out are compared. says() gives what the page has
 * sent since the last call, so tests call it once beforehand to drop earlier messages; told() does
 * the same for what was shown. withBackpack and withExchange add helpers that answer as the client
 * would. Requests are numbered, so the order of calls within a test matters.
 */
import { expect, test } from 'vitest';
import type { Fields } from '../../../../src/primitives';
import { readRoomCommand } from '../../../../src/records/commands/room';
import { PageAtTable } from '../testing/PageAtTable';

const EXCHANGE = { schema: 1, ratio: '1:5', bank: { wholeCoins: '9', remainderUnits: 4, version: 3 }, credit: '100' };

// An object is the one message to expect, a string the code to be thrown. Route 4 is looked up as
// WeaponChange, and a dotted route counts from its last dot, so fish.fishHandler.ExitGame becomes
// ExitGame. Number 11 has no name and is reported as Unknown. Asset is unsupported because this
// page was opened without an exchange.
test.each<[string, 14003 | 38001 | 38002, string | number, Fields, object | string]>([
  ['a cannon', 14003, 4, { t: 3 }, { type: 'vosk.intent.weapon', weaponLevel: 3 }],
  ['a cannon of another game', 14003, 4, { t: 5 }, 'VOSK_INVALID_INTEGER'],
  ['the way out', 38001, 'fish.fishHandler.ExitGame', {}, { type: 'vosk.intent.leave' }],
  ['a strike', 38002, 'Spin2', { r: 9, x: 5, y: 6 }, { type: 'vosk.intent.fire', aimX: 5, aimY: 6 }],
  ['a strike beyond the pond', 38002, 'Spin2', { r: 9, x: 1921, y: 6 }, 'VOSK_INVALID_NUMBER'],
  ['something unknown', 14003, 11, {}, { type: 'vosk.bridge.unsupported', feature: 'Unknown' }],
  ['an exchange that there isn’t', 38002, 'Asset', {}, { type: 'vosk.bridge.unsupported', feature: 'Asset' }],
  ['a backpack that there isn’t', 14003, 'InventoryList', {}, 'VOSK_INVENTORY_SCOPE'],
  ['a bonus game that there isn’t', 14003, 'Start', {}, 'VOSK_FEATURE_STATE'],
])('the hosted game asks for %s', (_, sourceId, route, payload, outcome) => {
  const page = new PageAtTable(sourceId);
  page.says();
  const ask = () => page.adapter.legacy(route, payload);
  if (typeof outcome === 'string') return expect(ask).toThrow(outcome);
  ask();
  expect(page.says()).toMatchObject([outcome]);
});

test('steps wait for one another, and a refusal drops those that are left', async () => {
  const page = new PageAtTable(38002);
  const { table, adapter } = page;
  const carrier = table.addFish(18);
  page.play();
  // The game may ask before it is told of the feature.
  adapter.queueAction('choose', 'RedEnvelope', 3);
  page.says();
  table.capture(1, carrier, { sourceFeature: 'RedEnvelope' });
  page.play();
  for (const choice of [3, 1, 2]) adapter.queueAction('choose', 'RedEnvelope', choice);
  adapter.legacy(6);
  const [first, ...others] = page.says();
  expect([first, others]).toMatchObject([{ op: 'choose', choice: 3, stage: 1 }, []]);
  // The step that the page sent is read as a room command and carried out at the table. Only when
  // the table's answers are back does the next step go out, choice 1 at stage 2.
  await table.adapter.action(readRoomCommand('room.vosk.action', first!));
  for (const { body } of table.adapter.presentation()) adapter.receive(body);
  expect(page.says()).toMatchObject([{ op: 'choose', choice: 1, stage: 2 }]);
  // This refusal names no shot, so the steps still waiting are dropped: choice 2 is never sent,
  // and choice 4 goes out at once.
  adapter.intentError('VOSK_FEATURE_PHASE');
  expect(page.says()).toEqual([{ type: 'vosk.bridge.notice', code: 'VOSK_FEATURE_PHASE' }]);
  adapter.queueAction('choose', 'RedEnvelope', 4);
  expect(page.says()).toMatchObject([{ choice: 4 }]);
  const tooMany = () => {
    for (let count = 0; count < 33; count++) adapter.queueAction('shoot', 'FreeSpin');
  };
  expect(tooMany).toThrow('VOSK_ACTION_QUEUE_LIMIT');
});

const item = (id: string) => ({
  id,
  display_id: 'x',
  origin_id: 1,
  room_lv: 0,
  expired_time: 9,
  title: '',
  content: '',
});

function withBackpack(sourceId: 38001 | 38002 = 38001) {
  const page = new PageAtTable(sourceId);
  const { gameType, gamePack, roomId, epoch, ownSeat } = page.init;
  // An answer must name the page's own room and seat. The fields come last in the reply, so a test
  // can override the type or the scope.
  const header = { protocol: 1, gameType, gamePack, roomId, epoch, ownSeat };
  const reply = (requestId: number, fields: Fields) =>
    page.adapter.receive({ type: 'vosk.bridge.inventory', ...header, requestId, ...fields });
  // The page has asked for a first list by itself, as request 1, which is why the tests' own
  // requests begin at 2.
  page.says();
  return { page, reply };
}

test('an item is used under one number, however often its player asks', () => {
  const { page, reply } = withBackpack();
  const use = () => page.adapter.legacy('achieve.achieveHandler.activeProp', { pi: 'item_1' });
  // No list has come yet, so the item is unknown. The throw uses up no number: the two uses below
  // are requests 2 and 3 of one operation.
  expect(use).toThrow('VOSK_INVENTORY_ITEM');
  reply(1, { items: [item('item_1')] });
  use();
  use();
  const uses = page.says();
  expect(uses).toMatchObject([{ requestId: 2 }, { requestId: 3 }]);
  expect(uses[0]!.operationId).toBe(uses[1]!.operationId);
});

test.each([38001, 38002] as const)('%i: nothing is used while a bonus game goes on', (sourceId) => {
  const { page, reply } = withBackpack(sourceId);
  reply(1, { items: [item('item_1')] });
  const row = page.table.grant({
    type: 'free-magazine',
    nativeWeaponType: 2,
    lockedWeapon: 3,
    itemKind: 'FreeBullets',
  });
  page.play();
  const use = () => page.adapter.legacy('activeProp', { pi: 'item_1' });
  use();
  expect([page.says(), page.told('inventoryError')]).toEqual([[], [['请先完成当前的奖励游戏，再使用道具']]]);
  // Ends the bonus game at the table: it leaves the open features and is listed as completed, with
  // its whole budget paid.
  page.table.room.features = [];
  page.table.room.family.completedFeatures = [{ ...row, paidUnits: row.budgetTotal }];
  page.play();
  page.says();
  use();
  expect(page.says()).toMatchObject([{ op: 'use' }]);
});

test('a first list that got lost is asked for again, and later the player reads why none comes', () => {
  const { page, reply } = withBackpack();
  const lose = (requestId: number) =>
    reply(requestId, { type: 'vosk.bridge.inventory-error', code: 'REQUEST_TIMEOUT', text: '请重试' });
  lose(1);
  expect([page.says(), page.told('inventoryError')]).toMatchObject([[{ op: 'list', requestId: 2 }], []]);
  reply(2, { items: [] });
  page.adapter.inventory('list');
  page.says();
  page.adapter.inventory('list');
  page.says();
  // He has pressed again meanwhile, and that list may still come.
  lose(3);
  expect(page.told('inventoryError')).toEqual([]);
  // Nothing newer is open now and a list has arrived before, so the player gets the text and no
  // further request is sent. Losing request 1 was made good silently instead.
  lose(4);
  expect([page.says(), page.told('inventoryError')]).toEqual([[], [['请重试']]]);
});

test('the latest list counts, and a broken one doesn’t', () => {
  const { page, reply } = withBackpack();
  page.adapter.inventory('list');
  // The answers come in the wrong order: 2 is taken, then 1 is older than what is shown, returns
  // false and shows nothing.
  expect([reply(2, { items: [item('new')] }), reply(1, { items: [] })]).toEqual([true, false]);
  expect(page.told('inventory')).toHaveLength(1);
  expect(() => reply(2, { items: [item('a'), item('a')] })).toThrow('VOSK_INVENTORY_DUPLICATE');
  expect(() => reply(2, { items: [{ ...item('a'), title: 5 }] })).toThrow('VOSK_INVENTORY_TEXT');
  expect(() => reply(3, { items: [] })).toThrow('VOSK_INVALID_INTEGER');
  expect(() => reply(2, { items: [], ownSeat: 1 })).toThrow('VOSK_INVENTORY_SCOPE');
});

function withExchange() {
  const page = new PageAtTable(38002, { wdExchange: EXCHANGE });
  const { gameType, gamePack, roomId, epoch, ownSeat } = page.init;
  const header = { protocol: 1, gameType, gamePack, roomId, epoch, ownSeat };
  // Earlier messages are emptied first, so the operation is undefined when nothing was sent.
  const exchange = (points: string) => {
    page.says();
    const isSent = page.adapter.exchange(points);
    return { isSent, operationId: page.says()[0]?.operationId };
  };
  const answer = (operationId: unknown, fields: Fields) =>
    page.adapter.receive({ type: 'vosk.bridge.exchange-error', ...header, operationId, ...fields });
  const bank = (version: number, wholeCoins = '8') => ({
    ...EXCHANGE,
    bank: { wholeCoins, remainderUnits: 0, version },
  });
  return { page, exchange, answer, bank, modes: () => page.told('wdExchange').map(([, mode]) => mode) };
}

test('an exchange whose outcome is unknown is asked for again as the same one', () => {
  const { page, exchange, answer, bank, modes } = withExchange();
  expect(page.says()[0]).toMatchObject({ unsupported: ['achievement-remote-service', 'wd-weapon-9-10'] });
  const first = exchange('10');
  expect([first.isSent, exchange('10').isSent]).toEqual([true, false]);
  // A timeout leaves open whether the coins were exchanged. Until that is settled 20 is held back,
  // and 10 goes out again under its first operation, so the repeat can be recognised.
  answer(first.operationId, { code: 'REQUEST_TIMEOUT' });
  expect(exchange('20').isSent).toBe(false);
  const again = exchange('10');
  expect(again.operationId).toBe(first.operationId);
  modes();
  expect(answer('wd_other', { type: 'vosk.bridge.exchange', wdExchange: bank(4) })).toBe(false);
  answer(again.operationId, { type: 'vosk.bridge.exchange', wdExchange: bank(4) });
  expect(modes()).toEqual(['complete']);
  expect(exchange('20').operationId).not.toBe(first.operationId);
});

test.each(['WD_BANK_INSUFFICIENT', 'ROOM_NOT_READY'])('after %s another amount may be asked for', (code) => {
  const { page, exchange, answer, modes } = withExchange();
  const { operationId } = exchange('10');
  modes();
  // Before the room shows, the client answers as it answers steps.
  if (code === 'ROOM_NOT_READY') page.adapter.intentError(code);
  else answer(operationId, { code });
  // ROOM_NOT_READY withdraws the pending exchange, the other code answers it. Either way the error
  // shows once, and 20 may follow.
  expect(modes()).toEqual(['error']);
  expect(exchange('20').isSent).toBe(true);
});

test('the bank only gets newer', () => {
  const { page, bank, modes, exchange, answer } = withExchange();
  const { roomId } = page.init;
  const news = (wdExchange: object) => page.adapter.receive({ type: 'vosk.authority.bank', roomId, wdExchange });
  modes();
  expect([news(bank(3)), news(bank(5))]).toEqual([false, true]);
  page.play();
  // Version 3 is what the page already has and shows nothing. Version 5 shows sync, as no exchange
  // is pending, and the scene after it shows credit.
  expect(modes()).toEqual(['sync', 'credit']);
  expect(() => news({ ...bank(6), ratio: '1:1' })).toThrow('WD_EXCHANGE_RATIO_CHANGED');
  const answerNext = (wdExchange: object) =>
    answer(exchange('10').operationId, { type: 'vosk.bridge.exchange', wdExchange });
  // Version 5 is known with 8 coins, so the same version with 7 contradicts it.
  expect(() => answerNext(bank(5, '7'))).toThrow('WD_BANK_VERSION_CONFLICT');
  // An older answer still completes its exchange, while the bank shown stays at version 5.
  answerNext(bank(4));
  expect(page.told('wdExchange')).toMatchObject([[{ bank: { version: 5 } }, 'complete', undefined]]);
});
