/*
 * Checks the adapter's answers to the page's requests: lobby, entering, firing and the lightning
 * cannon. The requests go through a fake gateway that records the shots and features it is sent,
 * so a test can compare both the reply and what got as far as the gateway. Refusals take two
 * forms, a rejected promise or a message that tells the game what was turned down, and the cases
 * pin down which one applies.
 */
import { expect, test } from 'vitest';
import { corvoGeometryVersion } from '../../../src/mirror-corvo/geometry';
import { LIGHTNING_CONTRACT } from '../../../src/mirror-corvo/room-state';
import { fail, type Fields } from '../../../src/primitives';
import { FakeGateway } from '../testing/FakeGateway';
import { FakeRoom } from '../testing/FakeRoom';
import { KeelCorvoAdapter } from './KeelCorvoAdapter';

function enter(family: Fields = { corvoPresentation: { extraBetEnabled: true } }) {
  const room = new FakeRoom();
  room.family = family;
  const gateway = new FakeGateway(21008, {}, room.scope);
  gateway.room = room.next();
  const corvo = new KeelCorvoAdapter(gateway);
  const { releaseId: templateId } = gateway.selected;
  let serial = 0;
  // Each call gets an operation id of its own. The extra fields are spread last, so a test can
  // replace the kind, template or scope, even with undefined.
  const ask = (command: string, body: Fields = {}, fields: Fields = {}) => {
    const operationId = `corvo_${'0'.repeat(32)}_${++serial}`;
    return corvo.request({ templateId, operationId, kind: 'extension', command, body, scope: room.scope, ...fields });
  };
  return { room, gateway, corvo, ask };
}

const shot = (fields: Fields = {}) => ({
  bulletID: 'n1',
  bulletType: '1',
  totalBet: 5000,
  fortAngle: 0,
  lockFishID: 'f7-1',
  ...fields,
});
/**
 * The power is the basis times the mode: 5000 * 1.5 = 7500.
 */
const grant = (fields: Fields = {}) => ({
  active: true,
  grantId: 'lightning_1',
  power: 7500,
  basisPower: 5000,
  extraBetMode: 1.5,
  ...fields,
});
const meterOf = (seat: number, fields: Fields) => ({
  sessionId: `session_${seat}`,
  seat,
  enabled: true,
  bankUnits: '9',
  bonusCumulativeRate: 250,
  bonusRateBase: 1,
  ...fields,
});

test('the lobby lists the tiers with their bets, and needs no room', async () => {
  const { gateway, ask } = enter();
  // A disabled tier stays in the list, marked as such.
  gateway.game.tiers[1]!.enabled = false;
  const login = { kind: 'login', scope: undefined };
  const { messages, scope } = await ask('login', { geometryVersion: corvoGeometryVersion }, login);
  expect(scope).toBeUndefined();
  // The login message has no command, so its kind takes that place.
  expect(messages.map(({ kind, command }) => command ?? kind)).toEqual(['login', 'LobbyInfo', 'EV_SG_LOBBY_INFO']);
  const tier = { minBet: 2500, maxBet: 10000, betValues: [2500, 5000, 10000] };
  expect(messages[2]!.body!.roomInfo).toEqual({
    0: { ...tier, enabled: true },
    1: { ...tier, enabled: false },
    2: { ...tier, enabled: true },
  });
  gateway.game.tiers[1]!.betUnits = ['100', '100'];
  await expect(ask('LobbyInfo')).rejects.toThrow('MIRROR_CORVO_CATALOG_TIERS');
});

// A plain lookup of 'constructor' in an object literal would find an inherited member, so that
// weapon name tests more than an ordinary unknown one would. The index '1' is refused rather than
// turned into a number.
test.each<[string, string, Fields, Fields, string]>([
  ['another template', 'LobbyInfo', {}, { templateId: 'other' }, 'MIRROR_CORVO_TEMPLATE_CHANGED'],
  ['another world', 'login', { geometryVersion: 'v1' }, { kind: 'login' }, 'MIRROR_CORVO_GEOMETRY_MISMATCH'],
  ['a room index of text', 'EV_GS_JOIN_FISHING', { roomIndex: '1' }, {}, 'MIRROR_CORVO_ROOM_INDEX'],
  ['no scope', 'EV_GS_FIRE', shot(), { scope: undefined }, 'STALE_ROUTE'],
  ['an unknown command', 'EV_GS_CHAT', {}, {}, 'MIRROR_CORVO_COMMAND_UNSUPPORTED'],
  ['an unknown weapon', 'EV_GS_FIRE', shot({ bulletType: 'constructor' }), {}, 'MIRROR_CORVO_WEAPON_DISABLED'],
  ['a bet of another room', 'EV_GS_FIRE', shot({ totalBet: 7000 }), {}, 'MIRROR_CORVO_SHOT'],
  ['an angle beyond a turn', 'EV_GS_FIRE', shot({ fortAngle: 360.5 }), {}, 'MIRROR_CORVO_SHOT'],
  ['no angle', 'EV_GS_FIRE', shot({ fortAngle: undefined }), {}, 'MIRROR_CORVO_SHOT'],
  ['a broken extension', 'EV_GS_FIRE', shot({ extension: '{' }), {}, 'MIRROR_CORVO_SHOT'],
  ['a beam without a grant', 'EV_GS_FIRE', shot({ bulletType: '4' }), {}, 'MIRROR_CORVO_LIGHTNING_NOT_GRANTED'],
])('%s is refused', async (_, command, body, fields, code) => {
  const { gateway, ask } = enter();
  await expect(ask(command, body, fields)).rejects.toThrow(code);
  // A refusal must come before a shot or feature is sent to the gateway.
  expect([gateway.shots, gateway.features]).toEqual([[], []]);
});

test('a bullet is fired once, at the stake of its extra bet', async () => {
  const { gateway, ask } = enter();
  const first = await ask('EV_GS_FIRE', shot({ bulletType: '2' }));
  // The same request again gets the first answer without a second shot; the same id with another
  // angle is an error.
  expect(await ask('EV_GS_FIRE', shot({ bulletType: '2' }))).toEqual(first);
  await expect(ask('EV_GS_FIRE', shot({ bulletType: '2', fortAngle: 1 }))).rejects.toThrow('BULLET_REUSED');
  // The bullet is gauss, so the mode comes from the extension: code 8 is mode 3, and 5000 * 3 =
  // 15000.
  await ask('EV_GS_FIRE', shot({ bulletID: 'n2', bulletType: '3', extension: '{"extraBetBulletType":"8"}' }));
  const aim = { corvoExtraBetMode: 1.5, aimX: 120, aimY: 1062, targetFishId: 'f7-1' };
  // Two entries for four requests; toMatchObject would fail on a third.
  expect(gateway.shots).toMatchObject([
    { betUnits: '7500', ...aim },
    { betUnits: '15000', corvoExtraBetMode: 3, weapon: 'gauss' },
  ]);
});

test('the game takes a refused shot back, but not one whose end is unknown', async () => {
  const { room, gateway, corvo, ask } = enter();
  gateway.onFire = () => fail('INSUFFICIENT_COINS');
  const refusal = { bulletID: 'n1', bulletType: '1', error: 'INSUFFICIENT_COINS' };
  expect((await ask('EV_GS_FIRE', shot())).messages).toMatchObject([{ command: 'V2_FIRE_REJECTED', body: refusal }]);
  // A timeout leaves open whether the shot was taken, so the request fails and the shot is kept
  // for a later end.
  gateway.onFire = () => fail('REQUEST_TIMEOUT');
  await expect(ask('EV_GS_FIRE', shot({ bulletID: 'n2' }))).rejects.toThrow('REQUEST_TIMEOUT');
  // Both shots get an end, but n1 was forgotten with its refusal, so n2 alone is told.
  for (const shotSeq of [1, 2]) room.happen('remove', { shotSeq, refundCost: '5000' });
  const ends = corvo.receive(room.next()).filter(({ command }) => command === 'V2_BULLET_END');
  expect(ends.map(({ body }) => body)).toMatchObject([{ bulletID: 'n2', refund: true }]);
});

test('a refusal brings the newest balance, be it of the state or of the shot before', async () => {
  const { room, gateway, ask } = enter();
  const refused = async (bulletID: string) => {
    gateway.onFire = () => fail('FIRE_TOO_FAST');
    return (await ask('EV_GS_FIRE', shot({ bulletID }))).messages[0]!.body;
  };
  expect(await refused('n1')).toMatchObject({ userPoint: 1_000_000, timeStamp: room.at });
  // The answer is 20 ms newer than the state, so its balance holds until a later state arrives.
  const answer = { balanceUnits: '995000', at: room.at + 20 };
  gateway.onFire = () => answer;
  await ask('EV_GS_FIRE', shot({ bulletID: 'n2' }));
  expect(await refused('n3')).toMatchObject({ userPoint: 995_000, timeStamp: answer.at });
  // The fake room hasn't charged the shot, hence the old balance at a newer time.
  gateway.room = room.next();
  expect(await refused('n4')).toMatchObject({ userPoint: 1_000_000, timeStamp: room.at });
});

test('without extra bets in the room none is sent', async () => {
  // The empty family leaves out corvoPresentation, and with it the switch for extra bets.
  const { gateway, ask } = enter({});
  const { messages } = await ask('EV_GS_FIRE', shot({ bulletType: '5' }));
  expect(messages[0]!.body!.error).toBe('MIRROR_CORVO_EXTRA_BET_DISABLED');
  expect(gateway.shots).toEqual([]);
});

test('a lightning cannon that is not ready answers with the true meter, as long as the player is there', async () => {
  const { room, gateway, ask } = enter();
  room.family = { lightningStates: [meterOf(0, {})] };
  // The gateway's room was made before the meter was set, so the meter can come from the fresh
  // snapshot alone.
  gateway.readSnapshot = async () => room.next();
  gateway.onFeature = () => fail('MIRROR_CORVO_LIGHTNING_NOT_READY');
  const activation = { bulletType: '4', fishID: '204', lightningBet: 7500, extraBetBulletType: '2' };
  const meter = { location: 0, bonusCumulativeRate: 2500, bonusRateBase: 1, rejected: true, active: false };
  const { messages } = await ask('EV_GS_HIT', activation);
  expect(messages).toEqual([{ kind: 'public', command: 'V2_LIGHTNING_METER', body: meter }]);
  expect(gateway.features).toMatchObject([{ kind: 'activateLightning', power: 7500, corvoExtraBetMode: 1.5 }]);
  // With the player gone there is no meter to tell, and the original error goes through.
  room.players = [];
  await expect(ask('EV_GS_HIT', activation)).rejects.toThrow('MIRROR_CORVO_LIGHTNING_NOT_READY');
});

test('who comes in sees running cannons once, and no expired ones', async () => {
  const { room, gateway, corvo, ask } = enter();
  // The grant of seat 0 expires at the present moment and counts as over; that of seat 1 has nine
  // seconds left.
  const fired = { firedAt: room.at, bulletID: 'b1', angle: 5, expiresAt: room.at + 9000 };
  room.family = {
    lightningStates: [
      meterOf(0, { grant: grant({ grantId: 'lightning_2', expiresAt: room.at }) }),
      meterOf(1, { grant: grant(fired) }),
    ],
  };
  const record = { ...grant(), contract: LIGHTNING_CONTRACT, angle: 5, bulletId: 'b1', firedAt: room.at };
  for (const phase of ['grant', 'launch']) {
    const fields = { sessionId: 'session_1', seat: 1, lightning: { ...record, phase } };
    room.happen(`corvo-lightning-${phase}`, fields);
  }
  gateway.room = room.next();
  const { messages } = await ask('EV_GS_JOIN_FISHING', { roomIndex: 0 });
  const { weapons } = messages.find(({ command }) => command === 'V2_LIGHTNING_STATE')!.body!;
  expect(weapons).toMatchObject([
    { location: 0, grant: { active: false } },
    { location: 1, grant: { active: true, ...fired } },
  ]);
  // This state may repeat the two events, yet entering has already shown the cannon, so the world
  // alone is left to tell.
  expect(corvo.receive(room.next()).map(({ command }) => command)).toEqual(['V2_WORLD']);
});
