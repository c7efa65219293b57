/*
 * Plays whole visits to Vosk rooms, with the test speaking for the page through `page.say` and for
 * the authority through `client`. `inHall` opens a client in the hall and `atTable` goes on
 * through the page's handshake, after which the tests send intents and read what the page is told,
 * in order. Because messages are read one after another, one that should not have been sent turns
 * up in place of the expected one. `calls` and `state` are shared by all the tests, as is the
 * document, so a test that changes them has to leave them fit for the next.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { DomainError, type Fields } from '../../../src/primitives';
import type { VoskSourceId } from '../../../src/vosk/products';
import { VOSK_BETS, voskGame } from '../../hosts/testing/vosk-game';
import type { TestPage } from '../../hosts/testing/TestPage';
import { catalogGame } from '../../keel/testing/catalogue';
import { calls, state } from '../../main';
import { addToPage, usePage } from '../../main/page';
import { registry } from '../../SubgameAssets';
import { HostedClient } from '../testing/HostedClient';

// Some tests end while the player still sits at the table, and that room must not reach into the
// next test.
afterEach(() => {
  calls.clearBattle();
  vi.restoreAllMocks();
});

/**
 * The keys also narrow the source ids that the helpers accept, so a test for another game needs
 * its row here first.
 */
const PRODUCTS = { 38001: 'fishing_00', 38002: 'fishing_11', 38003: 'fishing_03' } as const;

/**
 * Entering is handed back as a function, because the entry stays pending until the page has played
 * its part and the test needs the promise meanwhile. The bets become strings, the form in which
 * units travel.
 */
async function inHall(sourceId: VoskSourceId & keyof typeof PRODUCTS) {
  const productId = PRODUCTS[sourceId];
  const tiers = catalogGame(productId).tiers.map((tier) => ({ ...tier, betUnits: VOSK_BETS.map(String) }));
  const client = await HostedClient.open(productId, { ...voskGame(sourceId), tiers });
  return { client, enter: () => calls.enterVoskRoom(client.type, sourceId) };
}

/**
 * What a launch says besides its session and seat, which the test adds.
 */
const LAUNCH = {
  shotSeq: 1,
  nativeWeaponType: 2,
  position: { x: 576, y: 160 },
  direction: { x: 0, y: 1 },
  speed: 1000,
  free: false,
};

/** The player at the table, with the page showing. */
async function atTable(sourceId: keyof typeof PRODUCTS) {
  const { client, enter } = await inHall(sourceId);
  // Not awaited yet: the entry settles only after the page has said that it is ready, so waiting
  // here would hang.
  const entry = enter();
  const page = await client.page();
  page.say({ type: 'vosk.bridge.connected' });
  // Takes the two messages that answer the connection, so that a test's first read gets its own
  // message.
  await page.told(2);
  page.say({ type: 'vosk.bridge.ready' });
  await entry;
  return { client, page };
}

const escape = () => window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }));

// The first pause shows the maintenance message; the second, after play has gone on in between,
// has only the general words for a paused table. `textContent` runs the words and the button's
// caption together, hence the 离桌 at the end of each text.
test('while the table stands still the client offers the exit that a halted page can not', async () => {
  usePage(document);
  const line = addToPage('status')!;
  const { client } = await atTable(38001);
  const tick = (paused: boolean) => client.authority.push({ event: 'room', body: { ...client.room.next(), paused } });
  client.authority.push({ event: 'maintenance', body: { message: '维护到三点。' } });
  // The question is already open when the pause comes, so the maintenance message has to take its
  // place.
  escape();
  tick(true);
  await vi.waitFor(() => expect(line.textContent).toBe('维护到三点。离桌'));
  tick(false);
  await vi.waitFor(() => expect(line.hidden).toBe(true));
  escape();
  expect(line.textContent).toBe('要离桌返回大厅吗？离桌');
  tick(true);
  await vi.waitFor(() => expect(line.textContent).toBe('本桌暂停中，可以先结算离桌。离桌'));
  line.querySelector('button')!.click();
  await vi.waitFor(() => expect(state.screen).toBe('hall'));
  expect(line.hidden).toBe(true);
  // The line was added to the shared document and would otherwise still be there for later tests.
  line.remove();
});

// Escape works as a toggle: the first press asks, the second takes the question back, and the
// third asks again so that the button can be pressed.
test('Escape asks whether to leave, whatever the page shows', async () => {
  usePage(document);
  const line = addToPage('status')!;
  await atTable(38001);
  escape();
  expect(line.textContent).toBe('要离桌返回大厅吗？离桌');
  escape();
  expect(line.hidden).toBe(true);
  escape();
  line.querySelector('button')!.click();
  await vi.waitFor(() => expect(state.screen).toBe('hall'));
  expect(line.hidden).toBe(true);
  line.remove();
});

/**
 * `sequence` is the page's own count of its requests, not the number under which the authority
 * gets the shot.
 */
const shot = (sequence: number, fields = {}) => ({
  type: 'vosk.intent.fire',
  sequence,
  weaponLevel: 1,
  rotation: 90,
  ...fields,
});
/**
 * Compared with `toEqual`, so a field that nobody expected, such as a target, fails the test too.
 */
const refusal = (code: string, fields = {}) => ({ type: 'vosk.bridge.intent-error', code, ...fields });
const next = async (page: TestPage) => (await page.told())[0];

test('a room is entered, played and left on its own page', async () => {
  const { client, enter } = await inHall(38001);
  const entry = enter();
  const page = await client.page();
  page.say({ type: 'vosk.bridge.connected' });
  expect((await page.told(2))[1]).toMatchObject({ gamePack: 'vosk38001-v1', ownSeat: 0, roomId: 'room_1' });
  // A shot before the page is ready is refused at once and not kept for later.
  page.say(shot(1));
  expect(await next(page)).toEqual(refusal('ROOM_NOT_READY', { requestSequence: 1 }));
  page.say({ type: 'vosk.bridge.ready' });
  await entry;
  expect(state).toMatchObject({ screen: 'battle', route: client.room.scope });
  expect(document.activeElement).toBe(document.querySelector('#vosk-original-host iframe'));

  const { authority } = client;
  // Without a prepared answer the shot stays under way until `reply`, so the next one finds the
  // room busy.
  authority.answers.fire = undefined;
  page.say(shot(2));
  page.say(shot(3));
  expect(await next(page)).toEqual(refusal('VOSK_FIRE_BUSY', { requestSequence: 3 }));
  const fired = authority.last('fire');
  // The page's request 2 is the authority's shot 1, since request 1 never got that far.
  expect(fired.body).toMatchObject({ seq: 1, betUnits: '2000' });
  authority.reply(fired, { seq: 1 });
  await vi.waitFor(() => expect(state.seq).toBe(1));

  // There are 10000 units to a coin, so 1234500 units read as 123.45 both on the page and in the
  // client's own text.
  client.room.players[0]!.balanceUnits = '1234500';
  client.push();
  expect(await next(page)).toMatchObject({ type: 'vosk.authority.state', members: [{ balance: '123.45' }, {}] });
  expect(state.semantic!.textContent).toBe('原版捕鱼房间 · 金币 123.45');

  page.say({ type: 'vosk.intent.leave' });
  await vi.waitFor(() => expect(state.screen).toBe('hall'));
  expect(authority.last('leave').body).toEqual(client.room.scope);
  expect(document.getElementById('vosk-original-host')).toBeNull();
  expect(client.fail).not.toHaveBeenCalled();
});

// Launches happen before the page connects, between connecting and ready, and after that. The two
// messages after ready are both whole states, which shows that no launch from the loading time was
// kept and sent in between.
test('while the page loads nothing piles up for it: it is shown the room when it can show it', async () => {
  const { client, enter } = await inHall(38001);
  const entry = enter();
  const page = await client.page();
  const { room } = client;
  const push = () => {
    room.happen('launch', { sessionId: 'session_1', seat: 1, ...LAUNCH });
    client.push();
  };
  push();
  page.say({ type: 'vosk.bridge.connected' });
  expect(await page.told(2)).toHaveLength(2);
  push();
  page.say({ type: 'vosk.bridge.ready' });
  await entry;
  push();
  expect((await page.told(2)).map((message) => (message as Fields).type)).toEqual(
    Array(2).fill('vosk.authority.state'),
  );
});

// After a timeout nobody knows whether the shot was paid. The second request therefore sends the
// first shot once more, under `shotSeq` 1 and with its old level, and is itself told
// VOSK_FIRE_RECONCILED.
test('a shot whose answer never came is fired again, never another one beside it', async () => {
  const { client, page } = await atTable(38002);
  client.rpc.mockRejectedValueOnce(new DomainError('REQUEST_TIMEOUT'));
  page.say(shot(1));
  const announced = { type: 'vosk.bridge.fire-request', shotSeq: 1, weaponLevel: 1 };
  expect(await page.told(2)).toMatchObject([announced, refusal('REQUEST_TIMEOUT', { requestSequence: 1 })]);
  page.say(shot(2, { rotation: 10, weaponLevel: 3 }));
  expect(await page.told(2)).toMatchObject([announced, refusal('VOSK_FIRE_RECONCILED', { requestSequence: 2 })]);
  // The first call was made before the shots. Comparing the other two whole proves that rotation
  // 10 and level 3 of the second request went nowhere.
  const [, lost, again] = client.rpc.mock.calls;
  expect(again).toEqual(lost);
});

// A lock that is gone reaches the page under the bridge's own code, with the target, and raises no
// failure in the client. Other refusals keep their code, carry no target and are reported once.
test.each([
  [38001, 'VOSK_LOCK_UNAVAILABLE', 'VOSK_LOCK_TARGET_UNAVAILABLE', true],
  [38003, 'VOSK_LOCK_UNAVAILABLE', 'VOSK_LOCK_TARGET_UNAVAILABLE', true],
  [38003, 'INSUFFICIENT_COINS', 'INSUFFICIENT_COINS', false],
] as const)('%s: a shot refused with %s is told as %s', async (sourceId, code, told, isQuiet) => {
  const { client, page } = await atTable(sourceId);
  client.rpc.mockRejectedValueOnce(new DomainError(code));
  const target = { id: 'fish_9', generation: 9 };
  page.say(shot(1, { target }));
  expect(await next(page)).toEqual(refusal(told, { requestSequence: 1, ...(isQuiet && { target }) }));
  expect(client.fail.mock.calls.length).toBe(isQuiet ? 0 : 1);
});

test('a step in a bonus game that news of it have crossed is no failure', async () => {
  const { client, page } = await atTable(38001);
  // The real failure comes last on purpose: had either crossed step been told to the page, the
  // read below would get that refusal first.
  for (const code of ['VOSK_FEATURE_STAGE', 'OPERATION_REUSED', 'VOSK_FEATURE_PHASE']) {
    client.rpc.mockRejectedValueOnce(new DomainError(code));
    page.say({ type: 'vosk.intent.special', eventId: 1, stage: 1, op: 'finish' });
  }
  expect(await next(page)).toEqual(refusal('VOSK_FEATURE_PHASE'));
  expect(client.fail.mock.calls.length).toBe(1);
});

/** The player's props, and what is asked for when he uses them. */
async function withProps() {
  const { client, page } = await atTable(38003);
  const use = (propType: number) => page.say({ type: 'vosk.intent.special', action: 'prop', propType });
  // Each use as a pair of prop and number, in the order of the requests.
  const uses = () =>
    client.rpc.mock.calls
      .filter(([method]) => method === 'room.vosk.prop')
      .map(([, body]) => [(body as Fields).propType, (body as Fields).sequence]);
  return { client, page, use, uses };
}

// VOSK_PROP_EMPTY is an answer, so number 1 is done with and the next use gets 2. A timeout leaves
// 2 open, and using the same prop asks for 2 again. Prop 3 is a different use and takes 3.
test('each use of a prop has its own number, and only one without an answer is asked for again', async () => {
  const { client, page, use, uses } = await withProps();
  for (const code of ['VOSK_PROP_EMPTY', 'REQUEST_TIMEOUT', 'REQUEST_TIMEOUT']) {
    client.rpc.mockRejectedValueOnce(new DomainError(code));
    use(2);
    expect(await next(page)).toEqual(refusal(code));
  }
  use(3);
  await vi.waitFor(() =>
    expect(uses()).toEqual([
      [2, 1],
      [2, 2],
      [2, 2],
      [3, 3],
    ]),
  );
});

test('another prop comes after the one that is under way, and a double tap is one use', async () => {
  const { client, use, uses } = await withProps();
  let answer = () => {};
  // `answer` gets its real function only when the request is made, so the test waits for that
  // request before calling it.
  client.rpc.mockImplementationOnce(() => new Promise<void>((done) => (answer = done)));
  for (const propType of [2, 2, 3]) use(propType);
  await vi.waitFor(() => expect(uses()).toEqual([[2, 1]]));
  answer();
  // Exactly one more request follows, so the second tap on prop 2 was never sent, nor did it use
  // up a number.
  await vi.waitFor(() => expect(uses().slice(1)).toEqual([[3, 2]]));
});

// Each reply carries the id of its request. A refused exchange is told to the page alone and is no
// failure of the client.
test('the backpack and the exchange answer each request', async () => {
  const { client, page } = await atTable(38001);
  client.room.players[0]!.vosk = { inventory: { schema: 1, items: [] } };
  page.say({ type: 'vosk.intent.inventory', op: 'list', requestId: 4 });
  expect(await next(page)).toMatchObject({ type: 'vosk.bridge.inventory', requestId: 4, items: [] });
  page.say({ type: 'vosk.intent.exchange', operationId: 'wd_1', points: '5' });
  const told = { type: 'vosk.bridge.exchange-error', operationId: 'wd_1', code: 'WD_EXCHANGE_SCOPE' };
  expect(await next(page)).toMatchObject(told);
  expect(client.fail).not.toHaveBeenCalled();
});

// The seat is taken before the page runs, so a page that breaks off must lead to a leave request
// as well as to the removal of its frame.
test('a page that fails to start gives its seat back, and the player learns why', async () => {
  const { client, enter } = await inHall(38001);
  const entry = enter();
  const page = await client.page();
  page.say({ type: 'vosk.bridge.error', code: 'NO_SCENE' });
  await expect(entry).rejects.toThrow('NO_SCENE');
  expect(client.authority.last('leave').body).toEqual(client.room.scope);
  expect([state.screen, document.querySelector('iframe')]).toEqual(['hall', null]);
  expect(client.fail).toHaveBeenLastCalledWith(expect.objectContaining({ code: 'NO_SCENE' }));
});

test('the player can call off the wait for a page, and his seat is given back', async () => {
  // Looked up anew each time, as the button is there only while a page loads.
  const cancel = () => document.querySelector<HTMLButtonElement>('#vosk-original-host button');
  const { client, enter } = await inHall(38001);
  const entry = enter();
  await client.page();
  cancel()!.click();
  await expect(entry).rejects.toThrow('已取消加载');
  expect(client.authority.last('leave').body).toEqual(client.room.scope);
  expect([state.screen, document.querySelector('iframe')]).toEqual(['hall', null]);

  // A called-off entry must not stand in the way of a new one.
  await atTable(38001);
  expect(cancel()).toBeNull();
});

test('a game whose release holds no page is refused before anything is entered', async () => {
  const { client, enter } = await inHall(38001);
  vi.mocked(registry.holds).mockReturnValue(false);
  await expect(enter()).rejects.toThrow('FEATURE_NOT_AVAILABLE');
  expect(registry.holds).toHaveBeenCalledWith('/games/vosk/brann/index.html');
  // No request at all was made, so there is no seat to give back.
  expect([state.screen, client.rpc.mock.calls]).toEqual(['hall', []]);
});
