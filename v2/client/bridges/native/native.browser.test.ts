/*
 * Runs the bridge of the third and fourth families between a test page and a test authority, from
 * the game's own lobby into its room and back to the hall. `corvo` and `marl` hold what differs
 * between the two dialects, so that a common test can run once for each. `inLobby` and `atTable`
 * bring the player to the two starting points and read off what the page was told on the way. The
 * tests share `state` and `calls`, which is why the battle, the timers and the mocks are reset
 * after each.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { corvoGeometryVersion } from '../../../src/mirror-corvo/geometry';
import { marlFish } from '../../../src/mirror-marl/fish';
import { marlWorldDescriptor } from '../../../src/mirror-marl/world/contract';
import { DomainError, type Fields } from '../../../src/primitives';
import type { TestPage } from '../../hosts/testing/TestPage';
import { calls, playerApi, state } from '../../main';
import { usePage } from '../../main/page';
import { HostedClient } from '../testing/HostedClient';

afterEach(() => {
  calls.clearBattle();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * Thirty-two characters: the part of an operation id that stays the same while the serial counts
 * up.
 */
const NONCE = '0123456789abcdef'.repeat(2);

/**
 * This family announces no connections, so `greet` is empty: the login itself ties the stay to the
 * socket that it comes from.
 */
const corvo = {
  name: 'mirrorCorvo',
  open: () => HostedClient.open('fishing_09'),
  enter: ({ type }: HostedClient) => calls.enterMirrorCorvo(type),
  greet: [],
  operationId: (serial: number) => `corvo_${NONCE}_${serial}`,
  login: { kind: 'login', command: 'login', body: { gameId: 21008, geometryVersion: corvoGeometryVersion } },
  join: { kind: 'extension', command: 'EV_GS_JOIN_FISHING', body: { roomIndex: 0 } },
  leave: { type: 'mirrorCorvo.exit' },
  strangerCode: 'MIRROR_CORVO_SOCKET_SCOPE',
} as const;

const world = marlWorldDescriptor(5001);
const { version, pathCatalogHash } = world;
/**
 * The join names the version and the path hash of the same world that the room is opened with
 * below.
 */
const clientWorld = { version, pathCatalogHash };

/**
 * A connection has to be announced before its requests are admitted, hence the `socket.open` in
 * `greet`. The login goes to service 1, which does not count as part of the room; the join goes to
 * service 21, the game itself.
 */
const marl = {
  name: 'mirrorMarl',
  open: () =>
    HostedClient.open('fishing_04', {
      presentation: {
        family: 'marl',
        amountScale: 10000,
        world: { ...world },
        symbols: marlFish(5001).map(({ id, speed }) => ({ id, speed })),
      },
    }),
  enter: ({ type }: HostedClient) => calls.enterMirrorMarl(type, 5001),
  greet: [{ type: 'mirrorMarl.socket.open', socketId: 1 }],
  operationId: (serial: number) => `marl:${NONCE}:${serial}`,
  login: { service: 1, cmd: 0, body: {} },
  join: { service: 21, cmd: 0, body: { type: 1 }, clientWorld },
  leave: { type: 'mirrorMarl.intent.leave' },
  strangerCode: 'MIRROR_MARL_SOCKET_SCOPE',
} as const;

type Family = typeof corvo | typeof marl;

/**
 * The defaults describe a well-behaved page on socket 1. A test passes another socket to play a
 * stranger, or an old serial to repeat a request.
 */
const request = ({ name, operationId }: Family, serial: number, command: object, socketId = 1) => ({
  type: `${name}.request`,
  socketId,
  operationId: operationId(serial),
  ...command,
});

/** The player in the game's own lobby. */
async function inLobby(family: Family) {
  const client = await family.open();
  const entry = family.enter(client);
  const page = await client.page();
  for (const type of ['connected', 'ready']) page.say({ type: `${family.name}.${type}` });
  for (const word of family.greet) page.say(word);
  await entry;
  // Two messages for the third family, and three for the fourth with its one greeting. They are
  // read off so that the next read begins after them.
  await page.told(2 + family.greet.length);
  // Serial 1 belongs to the login and 2 to the join. Tests at the table go on from 3, because a
  // used id would count as a repeated request.
  page.say(request(family, 1, family.login));
  await toldMessages(page);
  return { client, page };
}

async function atTable(family: Family) {
  const { client, page } = await inLobby(family);
  page.say(request(family, 2, family.join));
  await toldMessages(page);
  // The room is entered by the time that the game has the answer to its join.
  expect(state).toMatchObject({ screen: 'battle', route: client.room.scope });
  return { client, page };
}

/** What the page has been told, up to its next game messages. */
async function toldMessages(page: TestPage): Promise<unknown[]> {
  const told: unknown[] = [];
  // Other messages may come before the game's. They are returned as well, so that a test can count
  // them and see whether anything else was told.
  while (!told.some((message) => String((message as Fields).type).endsWith('.messages')))
    told.push(...(await page.told()));
  return told;
}

test.each([corvo, marl])(
  '$name: the game joins its room by its own commands, and hears what happens there',
  async (family) => {
    const { client, page } = await inLobby(family);
    // The login alone enters no room: there is no route before the join.
    expect(state).toMatchObject({ screen: 'entering', route: undefined });
    expect(state.semantic!.textContent).toBe('原版捕鱼选厅');
    page.say(request(family, 2, family.join));
    page.say(request(family, 2, family.join));
    await toldMessages(page);
    expect(state).toMatchObject({ screen: 'battle', route: client.room.scope });
    expect(state.semantic!.textContent).toBe('原版捕鱼房间');

    client.push();
    // The repeated command got no answer of its own.
    expect((await toldMessages(page)).length).toBe(1);
    page.say(family.leave);
    await vi.waitFor(() => expect(state.screen).toBe('hall'));
    expect(client.authority.last('leave').body).toEqual(client.room.scope);
    expect([document.querySelector('iframe'), client.fail.mock.calls]).toEqual([null, []]);
  },
);

test.each([corvo, marl])('$name: Escape leads out of the game’s lobby, but not out of its room', async (family) => {
  const press = (page: Window) => page.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }));
  const { client } = await atTable(family);
  // At the table `back` finds a route and does nothing, since the room has an exit of its own.
  press(window);
  // Clears the table without changing the screen or sending a leave, so either of these below
  // could come from Escape alone.
  calls.clearBattle();
  expect([state.screen, client.authority.sent.some(({ method }) => method === 'leave')]).toEqual(['battle', false]);
  await inLobby(family);
  // Pressed inside the frame, whose key events do not reach the window around it; `onEscapeInPage`
  // has to listen there.
  press(document.querySelector('iframe')!.contentWindow!);
  await vi.waitFor(() => expect(state.screen).toBe('hall'));
});

test.each([corvo, marl])('$name: a connection that has not introduced itself is refused', async (family) => {
  const { client, page } = await inLobby(family);
  // Socket 2 is a stranger to both: the third family is bound to socket 1 by its login, and the
  // fourth has announced 1 alone.
  page.say(request(family, 2, family.join, 2));
  await vi.waitFor(() => expect(client.fail).toHaveBeenCalledOnce());
  expect(client.fail.mock.lastCall).toEqual([new DomainError(family.strangerCode)]);
  // The one call dates from the lobby; the refused join was stopped before it was sent.
  expect(client.rpc).toHaveBeenCalledOnce();
});

test.each([corvo, marl])('$name: an exit waits for the room that is being joined, and leaves it', async (family) => {
  const { client, page } = await inLobby(family);
  const { authority, room } = client;
  // The answer is held back, so that the exit comes while the join is still under way.
  authority.answers.enter = undefined;
  page.say(request(family, 2, family.join));
  await vi.waitFor(() => authority.last('enter'));
  page.say(family.leave);
  // The page is stopped at once, but the leave has to wait: before the authority answers, there is
  // no room to name in it.
  expect(await page.told()).toEqual([{ type: `${family.name}.stop` }]);
  authority.reply(authority.last('enter'), { ...room.scope });
  await vi.waitFor(() => expect(state.screen).toBe('hall'));
  expect(authority.last('leave').body).toEqual(room.scope);
});

test.each([corvo, marl])(
  '$name: who is refused in the lobby stays there, unless its rooms are published otherwise by now',
  async (family) => {
    const { client, page } = await inLobby(family);
    const { games } = await client.publish();
    // The refusal leaves the player in the lobby, but the list of games is brought up to date
    // after it.
    client.authority.answers.enter = 'E3001';
    page.say(request(family, 2, family.join));
    await vi.waitFor(() => expect(client.fail).toHaveBeenCalledOnce());
    await vi.waitFor(() => expect(playerApi.games).toEqual(games));
    expect(state.screen).toBe('entering');
    // Now the rooms are published under another revision than the page was opened with, so the
    // next refused join leads back to the hall.
    await client.publish({ revision: 9 });
    page.say(request(family, 3, family.join));
    await vi.waitFor(() => expect(client.fail.mock.lastCall).toEqual([new DomainError('KEEL_TEMPLATE_CHANGED')]));
    expect(state.screen).toBe('hall');
  },
);

test.each([corvo, marl])('$name: a command without an answer ends the session', async (family) => {
  const { client, page } = await inLobby(family);
  client.authority.answers.enter = undefined;
  page.say(request(family, 2, family.join));
  await vi.waitFor(() => client.authority.last('enter'));
  // Ten seconds without an answer end the wait, and the room's socket is closed once.
  client.authority.pass(10_000);
  await vi.waitFor(() => expect(client.closeRoomSocket).toHaveBeenCalledOnce());
});

test('a game of the third family that has started may load as long as its files take, and can be called off', async () => {
  const client = await corvo.open();
  const entry = corvo.enter(client);
  const page = await client.page();
  page.say({ type: 'mirrorCorvo.connected' });
  await page.told(2);
  // Timers are faked from here on: the page has connected, and the test is about the loading that
  // follows its 'ready'.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  page.say({ type: 'mirrorCorvo.ready' });
  await entry;
  // One hour. A limit on the loading would have struck by now and changed the screen or reported a
  // failure.
  await vi.advanceTimersByTimeAsync(3_600_000);
  vi.useRealTimers();
  expect([state.screen, client.fail.mock.calls]).toEqual(['entering', []]);
  // The button of the loading view is the player's way out while the files are still on their way.
  document.querySelector<HTMLElement>('.entry-loading button')!.click();
  await vi.waitFor(() => expect(state.screen).toBe('hall'));
});

test('a refused shot of the third family is taken back, whatever the reason', async () => {
  const { client, page } = await atTable(corvo);
  // Each row has the code that the rpc throws and the `error` that the page is told. The timeout
  // has none, as the shot may have counted after all; SERVER_DRAINING goes out as the bullet
  // limit, a code that the page knows.
  const refusals = [
    ['REQUEST_TIMEOUT', undefined],
    ['MIRROR_CORVO_BULLET_LIMIT', 'MIRROR_CORVO_BULLET_LIMIT'],
    ['SERVER_DRAINING', 'MIRROR_CORVO_BULLET_LIMIT'],
  ] as const;
  for (const [index, [code]] of refusals.entries()) {
    client.rpc.mockRejectedValueOnce(new DomainError(code));
    const body = { bulletID: `b${index}`, bulletType: '2' };
    page.say(request(corvo, 3 + index, { kind: 'extension', command: 'EV_GS_FIRE', body }));
  }
  // All three are reported as failures, also the timeout that the page hears nothing of.
  await vi.waitFor(() => expect(client.fail).toHaveBeenCalledTimes(refusals.length));
  const told = refusals.flatMap(([, error], index) => {
    const body = { bulletID: `b${index}`, bulletType: '2', error };
    const messages = [{ kind: 'public', command: 'V2_FIRE_REJECTED', body }];
    // The empty list makes `flatMap` drop the timeout, which leaves two messages to wait for.
    return error ? { type: 'mirrorCorvo.messages', socketId: 1, messages } : [];
  });
  expect(await page.told(told.length)).toEqual(told);
});

test('the fourth family leaves for want of coins once its page has shown that', async () => {
  const { client, page } = await atTable(marl);
  client.rpc.mockRejectedValueOnce(new DomainError('INSUFFICIENT_COINS'));
  // The `uid` is sent as the number 100 and told as the text '100'.
  page.say(request(marl, 3, { service: 21, cmd: 8, body: { uid: 100, bulletid: '7' } }));
  const shot = { operationId: marl.operationId(3), uid: '100', bulletId: '7', code: 'INSUFFICIENT_COINS' };
  expect(await page.told()).toEqual([{ type: 'mirrorMarl.fire.rejected', service: 21, cmd: 8, ...shot }]);
  // The id of another bullet: this confirmation must not count.
  page.say({ type: 'mirrorMarl.fire.refusal.applied', ...shot, bulletId: '8' });
  // A heartbeat there and back gives the wrong confirmation time to take effect before the screen
  // is looked at.
  page.say(request(marl, 4, { service: 0, cmd: 0, body: { id: '1' } }));
  await toldMessages(page);
  expect(state.screen).toBe('battle');
  page.say({ type: 'mirrorMarl.fire.refusal.applied', ...shot });
  await vi.waitFor(() => expect(state.screen).toBe('hall'));
});

test('the fourth family learns that a chained weapon found no way on', async () => {
  const { client, page } = await atTable(marl);
  client.rpc.mockRejectedValueOnce(new DomainError('MIRROR_MARL_CHAIN_POINT'));
  // Service, command and type together mark a chained weapon; `refused` would tell the page
  // nothing if one of them differed. The bullet's number 7 comes back as the text '7'.
  page.say(request(marl, 3, { service: 38, cmd: 3, body: { type: 52, weapon: { bulletid: 7 } } }));
  const refusal = { service: 38, cmd: 3, operationId: marl.operationId(3), bulletId: '7' };
  const told = { type: 'mirrorMarl.request.rejected', ...refusal, code: 'MIRROR_MARL_CHAIN_POINT' };
  expect(await page.told()).toEqual([told]);
});

test('a page that draws another world than the room is closed', async () => {
  const { client, page } = await atTable(marl);
  // This error of the page has to end the stay, not just be reported.
  page.say({ type: 'mirrorMarl.error', code: 'MIRROR_MARL_WORLD_HASH' });
  await vi.waitFor(() => expect(state.screen).toBe('hall'));
  await vi.waitFor(() => expect(client.fail).toHaveBeenCalledTimes(2));
});

test('the game stops firing when the player turns away, and when the table is under maintenance', async () => {
  const { page } = await atTable(marl);
  const stop = { type: 'mirrorMarl.stop' };
  window.dispatchEvent(new Event('blur'));
  calls.stopFire();
  // One stop for both calls: the next list begins with 'pause' and not with a second stop.
  expect(await page.told()).toEqual([stop]);
  // The clock says so again and again.
  for (const isStill of [true, true, false]) calls.pauseHostedPage(isStill);
  // Two calls with true give a single 'pause'.
  expect(await page.told(3)).toEqual(['pause', 'resume', stop]);
  // With the focus taken from the active element, the window's blur yields a stop by itself.
  (document.activeElement as HTMLElement).blur();
  window.dispatchEvent(new Event('blur'));
  expect(await page.told()).toEqual([stop]);
});

test('a player whose leaving failed is offered another way out', async () => {
  // The offer appears in this element, which is added before `usePage` takes the document.
  document.body.insertAdjacentHTML('beforeend', '<p id="status"></p>');
  usePage(document);
  const { client, page } = await atTable(corvo);
  // Fails once: the first leave is refused, and the second one, from the click, goes through.
  client.rpc.mockRejectedValueOnce(new DomainError('REQUEST_TIMEOUT'));
  page.say(corvo.leave);
  const way = await vi.waitUntil(() => document.querySelector<HTMLElement>('#status button'));
  // After the failed leave the player still sits at the table, with a button to try again.
  expect([way.textContent, state.screen]).toEqual(['重新离桌', 'battle']);
  way.click();
  await vi.waitFor(() => expect(state.screen).toBe('hall'));
});
