/*
 * Plays the client's own protocol and seat modules against a scripted game server, in one process
 * and on a fake clock. Each test enters a room, then fires and hits by the same notifications that
 * the game sends, and reads credits from the own seat and the server's balance. What the client
 * announces lands in two shared lists, by way of a listener registered with the other modules.
 * Nothing moves unless the clock is advanced, so each helper ends by letting some time pass.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { REGISTRATIONS as SEATS } from '../../assets/main/battle/seats/modules';
import { SeatProxy } from '../../assets/main/battle/seats/SeatProxy';
import { ErrorMessageEvent, TypeErrorMessageEnum } from '../../assets/main/errors/events';
import {
  InsufficientBalanceMediator,
  InsufficientBalanceProxy,
} from '../../assets/main/errors/InsufficientBalanceProxy';
import { MaintenanceMediator, MaintenanceProxy } from '../../assets/main/errors/MaintenanceProxy';
import { registerModules } from '../../assets/main/framework/modules';
import { BaseProxy, notify, RootMediator } from '../../assets/main/framework/mvc';
import { CSProtocolEvent, ProtocolEvent } from '../../assets/main/protocol/events';
import { GameServerProxy } from '../../assets/main/protocol/GameServerProxy';
import { REGISTRATIONS as PROTOCOL } from '../../assets/main/protocol/modules';
import { ProtocolProxy } from '../../assets/main/protocol/ProtocolProxy';
import type { SCSyncProtocolData } from '../../assets/main/protocol/sync';
import { SceneEnum, SceneEvent } from '../../assets/main/scene/events';
import { TableProxy } from '../../assets/main/tables/TableProxy';
import { ScriptedGameServer } from './ScriptedGameServer';
import type { TableOptions, TableServer } from './TableServer';

const PLAYER = { playerId: 7, name: 'Nia' };
/**
 * A target with id 5 has odds of 6, so a kill at the stake of 100 pays 600.
 */
const TARGET = { tableEntityID: 5, sn: 4711 };
const STAKE = 100;

/**
 * The least that the modules look up: one room type, one attack mode, and a normal bullet beside a
 * free one. Only targets 5 and 100 have a symbol here, so a test with another target needs a row
 * for it.
 */
class Tables extends TableProxy {
  override obj = {
    Config: [{ id: 1, playerCountInRoom: 3, betLevelDivide: 3, keepAliveDelay: 10 }],
    Battle: [{ id: 0, defaultBetCentIndex: 0 }],
    AttackMode: [{ id: 1, betLevelFortIDs: [11, 12, 13] }],
    Fort: [11, 12, 13].map((id) => ({ id, bulletType: 0 })),
    BulletType: [
      { id: 0, enumName: 'NormalBullet', betRatio: 1, isFree: false, csFireType: 1 },
      { id: 5, enumName: 'Bazooka', betRatio: 1, isFree: true, csFireType: 1 },
    ],
    CSFireType: [{ id: 1, className: 'NormalFireCSProtocolStrategy' }],
    CSHitType: [{ id: 2, className: 'TI02HitCSProtocolStrategy' }],
    SymbolBulletTiMapping: [5, 100].map((id) => ({ id, key0: ['TI_02'], key5: ['TI_02'] })),
    ExtraDataConfig: [{ id: 1, className: 'NewExtraDataProtocolData' }],
  };
}

/**
 * Registered under the bullet proxy's name. Its ids count up from 1, which is why the tests can
 * speak of their first shot as 1 and their second as 2.
 */
class Bullets extends BaseProxy {
  static override readonly NAME = 'BulletProxy';
  private shots = 0;
  getBulletId = () => (this.shots += 1);
  getBulletInfo = () => undefined;
  onInsufficientBalanceError = () => {};
}

/**
 * Names no target and no odds.
 */
class AttackModes extends BaseProxy {
  static override readonly NAME = 'AttackModeProxy';
  getStrategyTarget = () => undefined;
  getOdds = () => 0;
}

const results: SCSyncProtocolData[] = [];
const errors: unknown[] = [];

/**
 * Keeps what the client announces, so that a test can look at it afterwards.
 */
class Listener extends RootMediator {
  static override readonly NAME = 'Listener';
  override registerNotification = () => ({
    [ProtocolEvent.ON_SET_SC_SYNC_DONE]: (sync: SCSyncProtocolData) => void results.push(sync),
    [ErrorMessageEvent.SHOW_ERROR]: (error: unknown) => void errors.push(error),
  });
}

/** Logs in and enters the room of the lowest bets. */
function enter(options: Partial<TableOptions> = {}) {
  // Options come last and so win over the player's defaults.
  const server = new ScriptedGameServer({ ...PLAYER, ...options });
  // A plain function, since an arrow function can't be called with new. As it returns an object,
  // new gives that very server instead of a fresh one.
  function GameServer() {
    return server;
  }
  vi.stubGlobal('GSX', { GameServer });
  GameServerProxy.getInstance().connect();
  vi.advanceTimersByTime(1000);
  notify(CSProtocolEvent.LOGIN, 0);
  vi.advanceTimersByTime(100);
  return server.table;
}

/**
 * Without a seat this is undefined in spite of the mark, and some tests check just that.
 */
const own = () => SeatProxy.getInstance().getSelfSeatData()!;
const fire = () => {
  notify(CSProtocolEvent.FIRE, -30);
  vi.advanceTimersByTime(100);
};

/**
 * The bullet must be named by the id that its shot got. The target is the ordinary one unless the
 * test gives another.
 */
function hit(bulletID: number, { bulletType = 0, target = TARGET } = {}) {
  const data = { bulletID, bulletType, playerID: PLAYER.playerId, betCent: STAKE, attackModeEnum: 1, bundleID: -1 };
  notify(CSProtocolEvent.HIT, {
    bulletComponent: { data: { ...data, bulletInfo: { bulletType: 'NormalBullet', credit: STAKE }, odds: [] } },
    masterSymbolComponent: { data: target },
  });
  vi.advanceTimersByTime(100);
}

// The clock is faked before any module is registered, so that no real timer is started. The tables
// are filled before the command that follows them.
beforeEach(() => {
  vi.useFakeTimers();
  // Emptied in place, because the listener pushes into these same arrays.
  results.length = errors.length = 0;
  registerModules({ tables: { proxy: Tables }, ...PROTOCOL, ...SEATS });
  registerModules({ bullets: { proxy: Bullets }, modes: { proxy: AttackModes }, listener: { mediator: Listener } });
  TableProxy.getInstance().injectData();
  notify('InitKVMapJsonCommand');
});

// The connection ends while the clock is still fake, so that timers it may clear belong to that
// clock.
afterEach(() => {
  GameServerProxy.getInstance().disconnect();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('a shot is paid when it flies, and settled when it hits', () => {
  const server = enter({ balance: 10_000, seat: 1 });
  expect(SeatProxy.getInstance().selfSeatID).toBe(1);
  fire();
  // The client takes the 100 off at once, while the server's figure stays at 10,000 until the hit.
  expect([own().getClientCreditCent(), own().serverCreditCent, own().isSelfIdle]).toEqual([9900, 10_000, false]);
  server.next('kill');
  hit(1);
  // Target 5 pays six bets.
  expect([own().getClientCreditCent(), server.balance, own().isSelfIdle]).toEqual([10_500, 10_500, true]);
  // Who hits it once more has paid nothing.
  fire();
  // The second shot brings the client to 10,400. The target with this serial number is dead
  // already, so the hit gives the 100 back and pays no win.
  hit(2);
  expect(own().getClientCreditCent()).toBe(10_500);
});

test('the boss pays whoever hits him again', () => {
  const server = enter({ balance: 10_000, next: 'kill,kill' });
  const target = { tableEntityID: 100, sn: 4712 };
  // Target 100 has odds of 60, so each round takes 100 and pays 6000: 10,000 becomes 15,900, then
  // 21,800. The serial number stays the same, which would bring nothing with an ordinary target.
  for (const [bullet, balance] of [
    [1, 15_900],
    [2, 21_800],
  ] as const) {
    fire();
    hit(bullet, { target });
    expect(server.balance).toBe(balance);
  }
});

test.each<{ why: string; interrupt(server: TableServer): void }>([
  { why: 'a maintenance', interrupt: (server) => server.maintain() },
  {
    why: 'want of money',
    interrupt(server) {
      // With nothing left, even the lowest bet of 100 is too much.
      server.balance = 0;
      fire();
    },
  },
])('$why takes a player out of his room, though he has left the last one while he was busy', ({ interrupt }) => {
  registerModules({
    maintenance: { proxy: MaintenanceProxy, mediator: MaintenanceMediator },
    balance: { proxy: InsufficientBalanceProxy, mediator: InsufficientBalanceMediator },
  });
  const server = enter();
  // A bullet still counted as flying makes the player busy as he logs out. He then enters again,
  // and the interruption must clear this second seat.
  own().setSelfBulletCount(1);
  notify(CSProtocolEvent.LOGOUT);
  vi.advanceTimersByTime(1000);
  notify(CSProtocolEvent.LOGIN, 0);
  vi.advanceTimersByTime(100);
  notify(SceneEvent.ON_CHANGE_DONE, [SceneEnum.Lobby, SceneEnum.Battle]);
  expect(own()).toBeDefined();
  interrupt(server);
  vi.advanceTimersByTime(100);
  expect(own()).toBeUndefined();
});

test('free bullets cost nothing, and lock the bet', () => {
  const server = enter({ balance: 10_000, next: 'bullets' });
  fire();
  hit(1);
  // The kill pays 600 beside the free bullets: 10,000 - 100 + 600.
  expect([own().isLockBetCentBySelf, server.balance]).toEqual([true, 10_500]);
  // Type 5 is the free one in the tables, and the type of bullet that this result awards.
  own().bulletType = 5;
  fire();
  expect(own().getClientCreditCent()).toBe(10_500);
  expect(errors).toEqual([]);
});

test('a player without money for a shot is told so', () => {
  // The first shot leaves 50 of the 150 and the miss adds nothing, so the second can't be paid.
  enter({ balance: 150, next: 'miss' });
  fire();
  hit(1);
  fire();
  expect(errors).toEqual([[TypeErrorMessageEnum.ServerErrorCode, 10]]);
});

test('a hit that is held keeps its place behind those that go first', () => {
  enter({ next: 'miss,miss' });
  fire();
  fire();
  const sent = vi.spyOn(GameServerProxy.getInstance(), 'sendExtensionRequest');
  const store = ProtocolProxy.getInstance();
  // Read after both shots, so that the next number is the one for the first hit sent.
  const first = store.protocolOrder + 1;
  notify(ProtocolEvent.ENABLE_CS_HIT_SEND_NOTIFICATION, false);
  // This hit is held back. It gets its order number only when it goes out, so bullet 2 is sent
  // with the lower one.
  hit(1);
  notify(ProtocolEvent.ENABLE_CS_HIT_SEND_NOTIFICATION, true);
  hit(2);
  // Long enough for the held hit to go out too.
  vi.advanceTimersByTime(10_000);
  const hits = sent.mock.calls.filter(([command]) => command === 'EV_GS_HIT');
  expect(hits.map(([, values]) => [values.get('iBulletID'), values.get('sExtraData')])).toEqual([
    [2, `{"3":1,"7":${first}}`],
    [1, `{"3":1,"7":${first + 1}}`],
  ]);
});

test('a message that makes no sense costs nothing but itself', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const server = enter({ balance: 10_000, next: 'kill' });
  const session = GameServerProxy.getInstance();
  // JSON that breaks off in the middle, so it can't be parsed. The shot after it must still be
  // paid as ever.
  const data = { getUtfString: () => '[{"playerId":7', getLong: () => 1 };
  session.onPublicMessage({ message: 'EV_SG_SYNC', data: data as never });
  fire();
  hit(1);
  expect([own().getClientCreditCent(), server.balance]).toEqual([10_500, 10_500]);
});

test('whoever leaves the room has no seat, and gets no results', () => {
  enter({ next: 'kill' });
  fire();
  notify(CSProtocolEvent.LOGOUT);
  vi.advanceTimersByTime(1000);
  expect(own()).toBeUndefined();
  hit(1);
  // The others at the table may still have results, so only the own ones are counted.
  expect(results.filter(({ isSelf }) => isSelf)).toEqual([]);
});
