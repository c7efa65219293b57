/*
 * Runs `KeelGameGateway` over a real `KeelConnection`, with `ScriptedAuthority` at the far end and
 * a simple projection in place of the fetched ones. Requests go in through `request`, `answer` or
 * the gateway's own methods and are checked as frames in `authority.sent`. Room events come back
 * through the connection into `gateway.receive`, and what the gateway hands on is collected in
 * `packets`. Most tests enter a room first, then change `authority.answers`, push states or pass
 * time, and finally look at the events, the scope, the wallet and the reason of closing. Both the
 * retries and the judgement on a missing player depend on the scripted clock.
 */
import { expect, test, vi } from 'vitest';
import { codeOf, fail, type Fields } from '../../src/primitives';
import { familyOf } from '../../src/primitives/sources';
import type { RoomPacket } from '../../src/records/room-packet';
import { deferred } from './deferred';
import { m7011Room, nativeRoom, pymRoom, voskRoom } from './gateway/family-room';
import { hallRooms } from './KeelCatalog';
import { KeelConnection } from './KeelConnection';
import { KeelGameGateway } from './KeelGameGateway';
import { KeelPlayerApi } from './KeelPlayerApi';
import type { fetchProjection } from './gateway/projections';
import { catalogue } from './testing/catalogue';
import { SCOPE, ScriptedAuthority, settled } from './testing/ScriptedAuthority';

/**
 * Has neither scope nor number: the gateway adds both before the shot is sent.
 */
const shot = { betUnits: '1000', aimX: 1, aimY: 2 };
/**
 * The prefix and 32 hexadecimal digits stand for one page; `ask` appends the serial number of the
 * command.
 */
const page = `corvo_${'0123456789abcdef'.repeat(2)}`;

/** The body of a page's command. */
const ask = (templateId: string, serial: number, command: string) => ({
  templateId,
  operationId: `${page}_${serial}`,
  kind: 'extension' as const,
  command,
  body: {},
});

/**
 * Together with `shot` it fills one body that both `room.fire` and `room.feature` accept.
 */
const step = { operationId: 'a', featureId: 'b', stage: 0 };

/** A projection of every family that hands the gateway's answers on and shows what it was given. */
const project: typeof fetchProjection = async (sourceId) => (gateway, deliver) => {
  // These pass straight through to the gateway, so its refusals and numbers reach the test
  // unchanged. The casts to `never` only satisfy the types of the families.
  const fire = () => gateway.fire(shot);
  const feature = async ({ operationId }: { operationId: string }) =>
    (await gateway.feature({ kind: 'accumulator', operationId })) as never;
  // Puts the tick into the packet, so that a test can tell which state was shown.
  const receive = (state: { tick: number }): RoomPacket[] => [{ event: 'family', body: state.tick }];
  const snapshot = () => 'snapshot' as never;
  const common = { fire, feature, receive, snapshot };
  const request = async ({ command }: { command?: string }): Promise<never> => (await answerNative(command)) as never;
  // Three words are commands; any other text is taken as a number for a shot's extra bet mode, so
  // '2' fires with mode 2.
  const answerNative = async (command?: string) => {
    if (command === 'join') return { messages: [], ...(await gateway.join()) };
    if (command === 'leave') return { messages: [await gateway.leave()], leaveRequested: true };
    if (command === 'look') return { messages: [await gateway.snapshot()] };
    return { messages: [await gateway.fire({ ...shot, corvoExtraBetMode: Number(command) })] };
  };
  const native = { request, receive: () => [] };
  switch (familyOf(sourceId)) {
    case 'pym':
      return pymRoom({ ...common, collect: feature });
    case 'm7011':
      return m7011Room(common);
    case 'vosk': {
      const action = async () => 'done' as never;
      // Gives one packet whatever happens, which lets a test see whether packets come before the
      // reply.
      const presentation = () => [{ event: 'queued', body: 1 }];
      // Leaves the room in the middle of the command, so that the answer comes when its room is
      // gone.
      const prop = async () => gateway.leave();
      return voskRoom(
        { ...common, init: () => 'init' as never, equip: action, inventory: action, action, prop, presentation },
        gateway,
        deliver,
      );
    }
    case 'corvo':
      return nativeRoom('room.mirrorCorvo.request', native, gateway);
    default:
      return nativeRoom('room.mirrorMarl.request', native as never, gateway);
  }
};

/**
 * A test may pass a projection of its own, for instance one that fails or comes late.
 */
async function setUp(fetchRoom = project) {
  const authority = new ScriptedAuthority();
  const packets: RoomPacket[] = [];
  const api = new KeelPlayerApi(() => '');
  const catalog = catalogue('fishing_01', 'fishing_03', 'fishing_04', 'fishing_09', 'fishing_12');
  api.games = catalog.games;
  api.rooms = hallRooms(catalog);
  const onClosed = vi.fn<(reason: string) => void>();
  const connection = new KeelConnection({
    ...authority.platform,
    url: 'ws://authority/ws',
    token: '',
    games: api.games,
    deferEvents: true,
    // Names `gateway` before it is declared. That works because the function runs on an event, and
    // the connection is opened after the gateway exists.
    onEvent: (event, body) => gateway.receive(event, body),
    onClosed,
  });
  const gateway = new KeelGameGateway(connection, api, (packet) => packets.push(packet), fetchRoom);
  await connection.open();
  const enter = (productId: string) => gateway.request('room.enter', { productId, roomTypeId: 'beginner' });
  // Family packets are listed with their tick, as in 'family 5', all others by their name.
  const events = () => packets.map(({ event, body }) => (event === 'family' ? `family ${String(body)}` : event));
  const push = async (fields: Fields) => {
    // The gateway wants a user id for each player, and the connection looks for the own session; a
    // state needs both to be shown.
    const players = [{ sessionId: SCOPE.sessionId, userId: 'user_1' }];
    // The test's fields come last and may replace the scope, the clock value or the players.
    authority.push({ event: 'room', body: { ...SCOPE, at: 5, players, ...fields } });
    await settled();
  };
  return { authority, api, connection, gateway, packets, events, enter, push, onClosed };
}

test.each([
  ['fishing_01', {}],
  ['fishing_03', { vosk: 'init' }],
  ['fishing_12', { mirror7011: 'snapshot' }],
])('entering %s binds its published content and answers with the admission', async (productId, family) => {
  const { authority, enter, gateway } = await setUp();
  const admission = await enter(productId);
  expect(admission).toEqual({ ...SCOPE, template: gateway.selected, ...family });
  expect(authority.last('enter').body).toEqual({
    gameId: productId,
    tierId: 'beginner',
    expectedContentVersion: 'ab'.repeat(32),
    expectedRevision: 3,
  });
  // The first session is still open, so a second entry is refused.
  await expect(enter(productId)).rejects.toThrow('KEEL_SESSION_UNSETTLED');
});

test('a room event sets the clock first and never takes the state back', async () => {
  const { enter, events, gateway, push } = await setUp();
  // Comes before the entry and leaves no trace: without a scope the connection drops room states.
  await push({ tick: 9 });
  await enter('fishing_01');
  await push({ tick: 5 });
  // An older state with a newer clock: the clock packet goes out, while the room stays at tick 5.
  await push({ tick: 4, at: 6 });
  // The same tick is accepted and replaces the state, as `paused` shows below.
  await push({ tick: 5, paused: true });
  await push({ tick: 7, epoch: 2 });
  // Three of the five pushes count, with two packets each. The one before the entry and the one of
  // epoch 2 give nothing.
  expect(events()).toEqual(['source.clock', 'family 5', 'source.clock', 'family 5', 'source.clock', 'family 5']);
  expect(gateway.room).toMatchObject({ tick: 5, paused: true });
});

test('shots are numbered per selection, carry nothing empty, and are refused by name', async () => {
  const { authority, enter, gateway } = await setUp();
  await expect(gateway.fire(shot)).rejects.toThrow('NOT_IN_ROOM');
  await enter('fishing_01');
  authority.answers.fire = 'INSUFFICIENT_BALANCE';
  // The number is told before the shot is sent: the last frame at that moment is still the
  // snapshot of the entry.
  const onSequence = vi.fn(() => expect(authority.sent.at(-1)!.method).toBe('snapshot'));
  await expect(gateway.fire({ ...shot, weapon: 0, targetFishId: '' }, onSequence)).rejects.toThrow(
    'INSUFFICIENT_COINS',
  );
  expect(onSequence).toHaveBeenCalledWith(1);
  // The strict comparison proves that `weapon: 0` and the empty target were left out, not sent as
  // they were. The authority's code has also been turned into another one for the caller.
  expect(authority.last('fire').body).toStrictEqual({ ...SCOPE, seq: 1, ...shot });
  // Refused before it is sent, and it takes no number: the next shot has 2.
  await expect(gateway.fire({ ...shot, corvoExtraBetMode: 3 })).rejects.toThrow('KEEL_SOURCE_MISMATCH');

  authority.answers.fire = {};
  // Unlike `weapon`, a generation of 0 is a value of its own and must be sent.
  await gateway.fire({ ...shot, targetGeneration: 0 });
  expect(authority.last('fire').body).toMatchObject({ seq: 2, targetGeneration: 0 });
  await gateway.request('room.leave', SCOPE);
  await enter('fishing_01');
  await gateway.fire(shot);
  expect(authority.last('fire').body.seq).toBe(1);
});

test.each([
  ['fire', 'fishing_01', 'room.fire'],
  ['feature', 'fishing_01', 'room.feature'],
])('a %s without an answer closes the connection, so that the room is settled', async (method, productId, request) => {
  const { authority, enter, gateway, onClosed } = await setUp();
  await enter(productId);
  // With no answer set, the authority stays silent.
  authority.answers[method] = undefined;
  const doubtful = gateway.answer(request, { ...SCOPE, ...shot, seq: 1, cannonId: '1', power: 1, ...step });
  authority.pass(10_000);
  await expect(doubtful).rejects.toThrow('REQUEST_TIMEOUT');
  // A request that times out doesn't close the connection by itself. Here it has to be closed,
  // since nobody knows whether the shot or step was taken.
  expect(onClosed).toHaveBeenCalledWith('REQUEST_TIMEOUT');
});

test('what a busy authority refuses goes out again, the steps of bonus games in their order', async () => {
  const { authority, enter, gateway, onClosed } = await setUp();
  const { answers } = authority;
  for (const method of ['enter', 'snapshot', 'feature', 'leave']) {
    // Keeps the scripted answer before it is replaced; the counter below is separate for each
    // method.
    const answer = answers[method];
    let calls = 0;
    answers[method] = (body) => {
      calls += 1;
      // The first and second calls are refused and the third is answered, then the same again:
      // calls 4 and 5 are refused, 6 is answered.
      if (calls % 3) return 'SERVER_BUSY';
      return typeof answer === 'function' ? answer(body) : answer;
    };
  }
  const collect = (operationId: string) => gateway.request('room.accumulator', { ...SCOPE, operationId });
  await authority.passUntil(enter('fishing_01'));
  // Both steps are asked for at once. Despite two refusals for each they keep their order and get
  // the numbers 1 and 2.
  const steps = await authority.passUntil(Promise.all([collect('a'), collect('b')]));
  expect(steps).toMatchObject([{ featureSeq: 1 }, { featureSeq: 2 }]);
  // From here on no snapshot succeeds, and the gateway answers with the state it already holds.
  answers.snapshot = 'SERVER_BUSY';
  expect(await authority.passUntil(gateway.snapshot())).toMatchObject({ ...SCOPE, tick: 1 });
  await authority.passUntil(gateway.request('room.leave', SCOPE));
  expect([gateway.scope, onClosed.mock.calls]).toEqual([undefined, []]);
});

test('a refusal that comes late doesn’t end a step that was refused in passing', async () => {
  const { authority, enter, gateway } = await setUp();
  await enter('fishing_01');
  const { feature } = authority.answers;
  authority.answers.feature = () => {
    // Passes six seconds before the refusal arrives. That delay must not count as time spent on
    // retries, or the step would end without a second try.
    authority.pass(6000);
    authority.answers.feature = feature;
    return 'SERVER_BUSY';
  };
  const step = gateway.request('room.accumulator', { ...SCOPE, operationId: 'a' });
  // The second try still has number 1, as a refused step hasn't used it.
  expect(await authority.passUntil(step)).toMatchObject({ featureSeq: 1 });
});

test('a step that is refused for too long fails alone: the next one takes its number', async () => {
  const { authority, enter, gateway } = await setUp();
  await enter('fishing_01');
  // Refuses the step 'a' each time and confirms any other under the number it came with.
  authority.answers.feature = ({ featureSeq, operationId }) =>
    operationId === 'a' ? 'NOT_NOW' : { featureSeq, featureSequenceConfirmed: true };
  const collect = (operationId: string) => gateway.request('room.accumulator', { ...SCOPE, operationId });
  // The expectation is attached at once, so that the rejection has a handler when it comes during
  // the wait for 'b'.
  const refused = expect(collect('a')).rejects.toThrow('NOT_NOW');
  // 'b' waits until 'a' is given up and then goes out as 1; a gap in the numbers would otherwise
  // remain.
  expect(await authority.passUntil(collect('b'))).toMatchObject({ featureSeq: 1 });
  await refused;

  // This step is still being tried when the room is left. It ends as stale and isn't sent into a
  // later room.
  const late = expect(collect('a')).rejects.toThrow('STALE_ROUTE');
  await gateway.request('room.leave', SCOPE);
  await authority.passUntil(late);
});

test('who comes back under the name of his old session begins anew, and nothing of the first visit counts', async () => {
  const { authority, enter, events, gateway } = await setUp();
  for (let visit = 0; visit < 2; visit++) {
    await enter('fishing_01');
    await gateway.request('room.accumulator', { ...SCOPE, operationId: 'a' });
    authority.answers.fire = undefined;
    gateway.fire(shot).catch(() => {});
    // Kept now, because a later `fire` would take its place as the last one.
    const late = authority.last('fire');
    await gateway.request('room.leave', SCOPE);
    await enter('fishing_01');
    // Refuses the shot of the earlier visit. The connection compares scope objects, not their
    // fields, so the same ids don't turn this into a loss of the present room.
    authority.push({ id: late.id, ok: false, error: 'NOT_IN_ROOM' });
    await settled();
    expect([gateway.scope, events()]).toEqual([SCOPE, visit ? ['room.departing', 'room.left'] : []]);

    authority.answers.fire = 'NOT_IN_ROOM';
    // The same code for a shot of the present visit does lead out of the room.
    await expect(gateway.fire(shot)).rejects.toThrow('NOT_IN_ROOM');
    await settled();
  }
  expect(events()).toEqual(['room.departing', 'room.left', 'room.departing', 'room.left']);
  const steps = authority.sent.filter(({ method }) => method === 'feature');
  // One step in each turn of the loop, both numbered 1: the count starts again with each entry.
  expect(steps.map(({ body }) => body.featureSeq)).toEqual([1, 1]);
});

test('an entry without an answer leaves no seat behind', async () => {
  const { authority, enter, onClosed } = await setUp();
  authority.answers.enter = undefined;
  const entry = enter('fishing_01');
  // The first entry is still unanswered and already blocks another.
  await expect(enter('fishing_01')).rejects.toThrow('KEEL_SESSION_UNSETTLED');
  authority.pass(10_000);
  await expect(entry).rejects.toThrow('REQUEST_TIMEOUT');
  // The authority may have given the seat although its answer never came, so the connection is
  // closed.
  expect(onClosed).toHaveBeenCalledWith('REQUEST_TIMEOUT');
});

test('a room whose state cannot be had is left again, or the connection closed', async () => {
  const { authority, connection, enter, onClosed } = await setUp();
  authority.answers.snapshot = 'ROOM_BROKEN';
  // The entry itself was granted; reading the state fails afterwards, and the seat has to be given
  // back.
  await expect(enter('fishing_01')).rejects.toThrow('ROOM_BROKEN');
  expect(connection.scope).toBeUndefined();
  authority.answers.leave = 'BUSY';
  await expect(enter('fishing_01')).rejects.toThrow('ROOM_BROKEN');
  // With the leave refused as well, the session can't be settled in any other way than by closing.
  // The caller still gets the first error.
  expect(onClosed).toHaveBeenCalledWith('ENTRY_SETTLEMENT_REQUIRED');
});

test('a room that its family cannot show is left again', async () => {
  const { connection, enter } = await setUp(async () => () => ({
    methods: {},
    // Fails after the authority has granted the seat, which is the late moment this test is about.
    admission: () => fail('VOSK_STATE_INVALID'),
    receive: () => [],
  }));
  await expect(enter('fishing_03')).rejects.toThrow('VOSK_STATE_INVALID');
  expect(connection.scope).toBeUndefined();
});

test.each([
  ['room.fire', 'fishing_09', 'KEEL_SOURCE_ADAPTER_PENDING'],
  ['room.accumulator', 'fishing_12', 'SOURCE_ACCUMULATOR_DISABLED'],
  ['room.mirror7011.special', 'fishing_01', 'KEEL_SOURCE_MISMATCH'],
  ['room.equip', 'fishing_01', 'KEEL_SOURCE_ADAPTER_PENDING'],
  ['room.vosk.exchange', 'fishing_03', 'KEEL_SOURCE_ADAPTER_PENDING'],
])('%s is refused in %s', async (method, productId, code) => {
  const { enter, gateway } = await setUp();
  await enter(productId);
  await expect(gateway.answer(method, SCOPE)).rejects.toThrow(code);
  // The scope is checked ahead of the family: 'fishing_09' refuses `room.fire` with another code
  // as long as the scope is right.
  await expect(gateway.answer('room.fire', { ...SCOPE, epoch: 2 })).rejects.toThrow('STALE_ROUTE');
});

test('the packets of a first-family action come before its reply, and an answer dies with its room', async () => {
  const { enter, events, gateway } = await setUp();
  await enter('fishing_03');
  expect(await gateway.request('room.vosk.action', { ...SCOPE, eventId: 1, stage: 1, op: 'aim' })).toBe('done');
  // The packet is already there when the reply has been awaited.
  expect(events()).toEqual(['queued']);
  // The command left the room while it ran, so its result is withheld.
  await expect(gateway.request('room.vosk.prop', { ...SCOPE, propType: 1, sequence: 1 })).rejects.toThrow(
    'STALE_ROUTE',
  );
});

test('a page binds its template, and each of its commands runs once', async () => {
  const { api, authority, events, gateway, push } = await setUp();
  const { releaseId } = api.rooms.find(({ keel }) => keel?.sourceId === 21008)!;
  const send = (serial: number, command: string, fields: Fields = {}) => {
    return gateway.answer('room.mirrorCorvo.request', { ...ask(releaseId, serial, command), ...fields });
  };
  await send(1, 'join');
  // The same serial and command again: it is answered without a second entry on the wire.
  await send(1, 'join');
  expect(authority.sent.filter(({ method }) => method === 'enter')).toHaveLength(1);
  // The same serial with another command can't be a repetition and is refused.
  await expect(send(1, 'leave')).rejects.toThrow('SEQ_REUSED');
  await expect(send(2, 'join', { templateId: 'other' })).rejects.toThrow('KEEL_TEMPLATE_CHANGED');
  // Another page, with other digits in its id, can't join the session that the first one holds.
  await expect(send(2, 'join', { operationId: `corvo_${'f'.repeat(32)}_1` })).rejects.toThrow('KEEL_SESSION_UNSETTLED');
  // Uses serial 2 again without being told that it is taken, so the refused joins above didn't use
  // it up.
  await expect(send(2, '2')).rejects.toThrow('MIRROR_CORVO_EXTRA_BET_MODE');

  await push({ tick: 1 });
  await send(3, 'leave');
  // A departure that the page asked for has no 'room.departing' before it.
  expect(events()).toEqual(['source.clock', 'mirrorCorvo', 'room.left']);
});

test('a page whose room had to be left, since it could not be shown any more, hears that it is out', async () => {
  const { api, authority, events, gateway } = await setUp();
  const { releaseId } = api.rooms.find(({ keel }) => keel?.sourceId === 21008)!;
  await gateway.request('room.mirrorCorvo.request', ask(releaseId, 1, 'join'));
  authority.answers.snapshot = 'ROOM_BROKEN';
  // The page gets the original error for its command, and the event below for the lost room.
  await expect(gateway.request('room.mirrorCorvo.request', ask(releaseId, 2, 'look'))).rejects.toThrow('ROOM_BROKEN');
  expect([events(), gateway.scope]).toEqual([['room.left'], undefined]);
});

test('a projection that is slow to come holds up later requests, and one that does not come fails its own', async () => {
  const slow = deferred<undefined>();
  const { api, authority, enter, gateway } = await setUp(async (sourceId) => {
    // Holds up this one family until the test lets it go.
    if (familyOf(sourceId) === 'corvo') await slow.promise;
    return familyOf(sourceId) === 'vosk' ? fail('FILE_LOST') : project(sourceId);
  });
  const { releaseId: templateId } = api.rooms.find(({ keel }) => keel?.sourceId === 21008)!;
  const send = (serial: number, command: string) =>
    gateway.request('room.mirrorCorvo.request', ask(templateId, serial, command));
  const outcomes = Promise.allSettled([enter('fishing_03'), send(1, 'join'), send(2, 'join'), enter('fishing_01')]);
  await settled();
  // Nothing but the login was sent: no seat is taken while the projection is still missing, and
  // later requests wait behind it.
  expect(authority.sent.map(({ method }) => method)).toEqual(['auth']);
  slow.resolve(undefined);
  // The failed first entry leaves the way free for the page. Once the page is seated, the last
  // entry finds the session taken.
  expect((await outcomes).map((outcome) => ('reason' in outcome ? codeOf(outcome.reason) : 'done'))).toEqual([
    'FILE_LOST',
    'done',
    'done',
    'KEEL_SESSION_UNSETTLED',
  ]);
});

test.each([
  ['fish: "none"', { fish: 'none' }],
  ['no row', { features: [null] }],
  ['a nameless player', { players: [{ sessionId: SCOPE.sessionId }] }],
])('a state that nobody can read ends the connection before anybody tries: %s', async (_why, fields) => {
  const { enter, events, gateway, onClosed, push } = await setUp();
  await enter('fishing_01');
  await push({ tick: 2 });
  // A readable state first, to show below that the broken one at tick 3 changes nothing.
  expect(gateway.room).toMatchObject({ tick: 2, events: [] });
  await push({ tick: 3, ...fields });
  // There is no second 'source.clock': the state is checked before even its clock is used.
  expect([gateway.room!.tick, events()]).toEqual([2, ['source.clock', 'family 2']]);
  expect(onClosed).toHaveBeenCalledWith('PRESENTATION_PROTOCOL_INVALID');
});

test.each([
  ['another room', 'room_2'],
  ['its old one', SCOPE.roomId],
])('a page that leaves and joins %s sees that room, however young it is', async (_, roomId) => {
  const { api, authority, gateway, push } = await setUp();
  const { releaseId } = api.rooms.find(({ keel }) => keel?.sourceId === 21008)!;
  const send = (serial: number, command: string) =>
    gateway.request('room.mirrorCorvo.request', ask(releaseId, serial, command));
  await send(1, 'join');
  await push({ tick: 900 });
  await send(2, 'leave');
  authority.answers.enter = { ...SCOPE, roomId };
  await send(3, 'join');
  // Tick 1 comes after 900 and is still accepted. That a state isn't taken back holds within one
  // visit, even if the room has the same id.
  await push({ tick: 1, roomId });
  expect(gateway.room).toMatchObject({ roomId, tick: 1 });
});

test('a fourth-family room is joined by its page only', async () => {
  const { enter, gateway } = await setUp();
  await expect(enter('fishing_04')).rejects.toThrow('KEEL_SOURCE_ADAPTER_PENDING');
  const body = ask('none', 1, 'join');
  await expect(gateway.request('room.mirrorCorvo.request', body)).rejects.toThrow('KEEL_TEMPLATE_NOT_PUBLISHED');
  await expect(gateway.answer('room.mirrorMarl.request', { ...body, service: 1, cmd: 0 })).rejects.toThrow(
    'KEEL_NATIVE_INSTANCE_INVALID',
  );
});

test('whoever is out of his room already has left it with what he had there, and may enter the next one', async () => {
  const { api, authority, enter, gateway, push } = await setUp();
  api.wallet = { userId: 'user_1', displayId: '', nickname: '', balanceUnits: '50', version: 1 };
  await enter('fishing_01');
  await push({ tick: 2, players: [{ sessionId: SCOPE.sessionId, userId: 'user_1', balanceUnits: '90' }] });
  // The player is already out, so this refusal counts as having left.
  authority.answers.leave = 'NOT_IN_ROOM';
  await gateway.request('room.leave', SCOPE);
  // No settlement came, so the balance of the last state is kept: 90, not the 50 from before the
  // entry.
  expect(gateway.walletUnits()).toBe('90');
  // Leaving once more without a room does no harm.
  await gateway.request('room.leave', SCOPE);
  await enter('fishing_01');
  authority.answers.leave = 'SERVER_DRAINING';
  await expect(gateway.request('room.leave', SCOPE)).rejects.toThrow('SERVER_DRAINING');
  // This refusal doesn't say that he is out, so he keeps his seat.
  expect(gateway.scope).toEqual(SCOPE);
});

test('who leaves over a silent line gets his settlement when it speaks again, or the connection closes', async () => {
  const { authority, enter, gateway, onClosed } = await setUp();
  await enter('fishing_01');
  Object.assign(authority.answers, { fire: undefined, leave: undefined });
  const lost = expect(gateway.fire(shot)).rejects.toThrow('REQUEST_TIMEOUT');
  const leaving = gateway.request('room.leave', SCOPE);
  // The shot's limit of 10 s is over, but `leave` may take twice as long, 20 s, and still waits at
  // 15 s. The lost shot doesn't close the connection while the settlement may yet come.
  authority.pass(15_000);
  await lost;
  const settlement = { sessionId: SCOPE.sessionId, balanceUnits: '80' };
  authority.reply(authority.last('leave'), settlement);
  expect(await leaving).toEqual(settlement);
  expect([gateway.scope, onClosed.mock.calls]).toEqual([undefined, []]);

  await enter('fishing_01');
  const unsettled = expect(gateway.request('room.leave', SCOPE)).rejects.toThrow('REQUEST_TIMEOUT');
  // Reaches the 20 s exactly, and now there is no settlement to hope for.
  authority.pass(20_000);
  await unsettled;
  expect(onClosed).toHaveBeenCalledExactlyOnceWith('REQUEST_TIMEOUT');
});

test.each([
  ['a shot', 'fire', 'NOT_IN_ROOM', (gateway: KeelGameGateway) => gateway.fire(shot)],
  ['a look at the room', 'snapshot', 'SESSION_CLOSED', ({ connection }: KeelGameGateway) => connection.ask()],
])('%s that is refused since the player is out leads him out with his settlement', async (_, method, code, ask) => {
  const { api, authority, enter, events, gateway, onClosed } = await setUp();
  api.wallet = { userId: 'user_1', displayId: '', nickname: '', balanceUnits: '50', version: 1 };
  await enter('fishing_01');
  Object.assign(authority.answers, {
    [method]: code,
    leave: { sessionId: SCOPE.sessionId, balanceUnits: '80' },
  });
  // Two refusals come at once, but one departure must follow, as the single pair of events below
  // shows.
  const refusals = await Promise.allSettled([ask(gateway), ask(gateway)]);
  expect(refusals.map((refusal) => 'reason' in refusal && codeOf(refusal.reason))).toEqual([code, code]);
  await settled();
  expect(events()).toEqual(['room.departing', 'room.left']);
  expect([gateway.scope, gateway.walletUnits(), onClosed.mock.calls]).toEqual([undefined, '80', []]);
});

test('a room that its authority refuses to show for a moment goes on; after that nobody stays, whatever the refusal is called', async () => {
  const { authority, connection, enter, events, push } = await setUp();
  await enter('fishing_01');
  // A code that by itself doesn't say that the player is out, so only the time can decide.
  authority.answers.snapshot = authority.answers.leave = 'SEAT_UNKNOWN';
  const look = async (times: number) => {
    for (let second = 0; second < times; second++) {
      await expect(connection.ask()).rejects.toThrow('SEAT_UNKNOWN');
      authority.pass(1000);
    }
    await settled();
    return events().at(-1);
  };
  expect(await look(7)).toBeUndefined();
  // A state with his seat ends the absence, and the counting starts from nothing.
  await push({ tick: 2 });
  expect(await look(7)).toBe('family 2');
  // The second run of seven looks spans 6 s from its first refusal to its last; these two come at
  // 7 s and 8 s. That is long enough to lead him out, though `leave` is refused too.
  expect(await look(2)).toBe('room.left');
});

test.each([
  ['goes on without him', { players: [] }],
  ['has begun anew', { epoch: 2 }],
])('whose room %s is led out of it, whatever his refusals are called', async (_, fields) => {
  const { authority, enter, events, push } = await setUp();
  await enter('fishing_01');
  authority.answers.leave = 'SEAT_UNKNOWN';
  // Nine states one second apart make 8 s without his seat.
  for (let second = 0; second < 9; second++) {
    await push({ tick: 2, ...fields });
    authority.pass(1000);
  }
  // No presentation can show a table without its player.
  expect(events()).not.toContain('family 2');
  expect(events().at(-1)).toBe('room.left');
});

test('who has no seat any more comes to the hall as soon as he asks for it', async () => {
  const { authority, enter, gateway, push } = await setUp();
  await enter('fishing_01');
  authority.answers.leave = 'SEAT_UNKNOWN';
  await push({ tick: 2, players: [] });
  // One state without him isn't enough yet to take an unknown refusal as a departure.
  await expect(gateway.request('room.leave', SCOPE)).rejects.toThrow('SEAT_UNKNOWN');
  authority.pass(1000);
  await push({ tick: 3, players: [] });
  // After a second state a second later the same refusal counts as having left. He needn't wait
  // until he would be led out.
  await gateway.request('room.leave', SCOPE);
  expect(gateway.scope).toBeUndefined();
});

test('nobody loses his seat by a long sleep, nor while the authority is too busy to show it', async () => {
  const { authority, connection, enter, events, gateway, push } = await setUp();
  await enter('fishing_01');
  for (let night = 0; night < 3; night++) {
    await push({ tick: 2, players: [] });
    // The states without him lie a minute apart. Such gaps aren't counted as absence, or the
    // second state would already cost him the seat.
    authority.pass(60_000);
  }
  authority.answers.snapshot = 'SERVER_BUSY';
  for (let second = 0; second < 12; second++) {
    // Being busy says nothing about the seat, so twelve refusals in a row don't add to the
    // absence.
    await expect(connection.ask()).rejects.toThrow('SERVER_BUSY');
    authority.pass(1000);
  }
  await settled();
  expect([gateway.scope, events()]).toEqual([SCOPE, expect.not.arrayContaining(['room.departing'])]);
});

test.each([
  { why: 'in two steps', phases: ['settling'] },
  { why: 'at once', phases: [] },
])('a removal by the house that comes $why is announced, settled and shown as a departure', async ({ phases }) => {
  const { api, authority, connection, enter, events, gateway } = await setUp();
  api.wallet = { userId: 'user_1', displayId: '', nickname: '', balanceUnits: '50', version: 1 };
  await enter('fishing_01');
  const settlement = { sessionId: SCOPE.sessionId, balanceUnits: '95' };
  // Concerns another user and must have no effect on this player.
  authority.push({ event: 'kicked', body: { userId: 'user_2', phase: 'settling' } });
  for (const phase of phases) authority.push({ event: 'kicked', body: { userId: 'user_1', phase } });
  await settled();
  // An announcement alone keeps the room; it is given up with the settled phase.
  expect(connection.scope).toEqual(SCOPE);
  authority.push({ event: 'kicked', body: { userId: 'user_1', phase: 'settled', settlement } });
  await settled();
  expect(events()).toEqual(['room.departing', 'room.left']);
  // The balance comes from the settlement in the notice, not from the wallet's earlier 50.
  expect([connection.scope, gateway.room, gateway.walletUnits()]).toEqual([undefined, undefined, '95']);
});

test('a removal that cannot be settled ends the connection', async () => {
  const { authority, enter, onClosed } = await setUp();
  await enter('fishing_01');
  // The settlement names no session, so the connection can't match it to the room. It merely
  // rejects such a notice; closing is up to the gateway.
  authority.push({ event: 'kicked', body: { userId: 'user_1', phase: 'settled', settlement: {} } });
  await settled();
  expect(onClosed).toHaveBeenCalledWith('FINANCE_ADMIN_SCOPE_INVALID');
});

test("the player's own fresh view is checked and left uninstalled", async () => {
  const { authority, enter, gateway } = await setUp();
  await enter('fishing_01');
  const own = { sessionId: SCOPE.sessionId, userId: 'user_1', balanceUnits: '7' };
  const view = { ...SCOPE, tick: 9, mySessionId: SCOPE.sessionId, players: [own] };
  authority.answers.snapshot = view;
  expect(await gateway.readSnapshot()).toMatchObject(view);
  // The view had tick 9, yet the gateway's room remains at the tick of the entry.
  expect(gateway.room?.tick).toBe(1);
  // The own session under another user's id isn't accepted as the player's view.
  authority.answers.snapshot = { ...view, players: [{ ...own, userId: 'user_2' }] };
  await expect(gateway.readSnapshot()).rejects.toThrow('STALE_ROUTE');
});

test('time and balance are known before a room is entered', async () => {
  const { api, authority, enter, gateway } = await setUp();
  authority.answers['time.probe'] = { serverSendMonoMs: 77 };
  // Without a room the time comes from the probe, and without a wallet the balance is '0'.
  expect([await gateway.now(), gateway.walletUnits()]).toEqual([77, '0']);
  api.wallet = { userId: 'user_1', displayId: '', nickname: '', balanceUnits: '50', version: 1 };
  expect(gateway.walletUnits()).toBe('50');
  await enter('fishing_01');
  expect(await gateway.now()).toBe(1000);
  authority.answers.leave = { sessionId: SCOPE.sessionId, balanceUnits: '80' };
  await gateway.leave();
  // After leaving, the probe gives the time again, and the settlement has replaced the wallet's
  // 50.
  expect([await gateway.now(), gateway.walletUnits()]).toEqual([77, '80']);
});
