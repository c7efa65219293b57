/*
 * Plays whole visits, from entry through leave or eviction, with the real `state` and
 * `roomLifecycle` and a fake `calls`. Its `rpc` looks each reply up in `answers` and notes the
 * method in `asked`, so a test steers the server by changing one answer. Departures are fed in by
 * hand through `roomDeparture`, and what the player is told is read from the arguments of
 * `showHall`, `log` and `status`.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { HallRoom } from '../../../src/records/hall';
import type { LoadingHandle } from '../../SubgameAssets';
import { cancellation } from '../../SubgameAssets/waiting';
import { enterBattleRoom } from './battle-entry';
import { bindCalls } from '../calls';
import { leaveRoom, roomDeparture } from './room-leaving';
import { initialState, roomLifecycle, state, type BattleScene } from '../state';
import { PUT_OUT } from '../player-texts';
import { leaveWord } from '../status-line';
import { dispatchRoomPacket } from './packets';

const scope = { roomId: 'room_1', sessionId: 'session_1', epoch: 1 };
const type = {
  productId: 'fishing_08',
  roomTypeId: 'beginner',
  sceneId: 'dragon7001_beginner',
  name: '初级场',
  powers: [1000, 5000],
  currency: { kind: 'pym-credit', goldUnitsPerCoin: 10_000 },
} as HallRoom;

/** Answers of the room, by method; an error is a refusal. */
const answers: Record<string, unknown> = {};
const asked: string[] = [];
const calls = {
  rpc: async (method: string) => {
    // Noted before the answer is looked up, so that a refused request is listed too.
    asked.push(method);
    const answer = answers[method];
    if (answer instanceof Error) throw answer;
    return answer;
  },
  showHall: vi.fn(async () => {
    // Runs before `showHall` first yields. The visit that `roomDeparture` captures right after the
    // call is therefore the new one, and older captures are stale.
    roomLifecycle.reset();
    state.screen = 'hall';
  }),
  closeRoomSocket: vi.fn(),
  log: vi.fn(),
  fail: vi.fn(),
  install: vi.fn(),
  mountPymPresentation: vi.fn(),
  loadPymPack: async () => {},
  setPymCreditScale: vi.fn(),
  dragonBackground: () => undefined,
  updateMembers: () => {},
  stopFire: () => {},
  pauseHostedPage: () => {},
};
// The test has no socket behind it.
bindCalls(calls as unknown as Parameters<typeof bindCalls>[0]);

const view = { field: {}, setPymSource: vi.fn(), open: vi.fn(), setLeaving: vi.fn() };

beforeEach(() => {
  vi.clearAllMocks();
  // Emptied in place, because `rpc` pushes to this same array.
  asked.length = 0;
  const battle = { view, effects: {}, fish: new Map() } as unknown as BattleScene;
  Object.assign(state, initialState(), { screen: 'hall', me: 'user_1', battle });
  const own = { userId: 'user_1', sessionId: 'session_1' };
  // Written anew for each test, since tests overwrite single answers. The member's `userId`
  // matches `state.me`, and the template's powers differ from the hall's on purpose.
  Object.assign(answers, {
    'room.enter': { ...scope, template: { ...type, powers: [2000] } },
    'room.snapshot': {
      at: 1,
      room: { ...scope, members: [own] },
      world: { gamePack: 'dragon7001-v1' },
      fish: [],
      featureStates: [],
      paidBulletTypes: [],
    },
    'room.leave': { cashback: { delivery: 'pending', coins: '12' } },
  });
});

test('a room is entered as the server has it now', async () => {
  await enterBattleRoom(type, 7001);
  // 2000 is found only in the template that 'room.enter' returned; the hall's entry offered 1000
  // and 5000.
  expect(state).toMatchObject({ screen: 'battle', route: scope, power: 2000 });
  expect(calls.install).toHaveBeenCalledOnce();
  expect(calls.mountPymPresentation).toHaveBeenCalledOnce();
  expect(asked).toEqual(['room.enter', 'room.snapshot']);
});

test('an entry that fails half-way leaves the room again and says why in the hall', async () => {
  // A snapshot without a room can't be matched to the entered one, so the entry fails when the
  // seat is already taken.
  answers['room.snapshot'] = {};
  await expect(enterBattleRoom(type, 7001)).rejects.toThrow('PYM_ENTRY_SNAPSHOT_SCOPE');
  expect(asked.at(-1)).toBe('room.leave');
  expect(calls.showHall).toHaveBeenCalledWith('操作没有成功，请重试。');

  Object.assign(state, { screen: 'hall', route: undefined });
  // Now the leave is refused as well. The player stays seated with his route, and the error that
  // comes out is still the entry's, not REQUEST_TIMEOUT.
  answers['room.leave'] = new Error('REQUEST_TIMEOUT');
  await expect(enterBattleRoom(type, 7001)).rejects.toThrow('PYM_ENTRY_SNAPSHOT_SCOPE');
  expect(state).toMatchObject({ screen: 'battle', route: scope });
});

test('a player who calls it off while he takes his seat leaves it again', async () => {
  // The signal is aborted before the entry starts, yet the seat is taken and has to be given back.
  // The empty text tells him nothing, as he called it off himself.
  state.entryLoad = { signal: AbortSignal.abort(cancellation()) } as LoadingHandle;
  await expect(enterBattleRoom(type, 7001)).rejects.toThrow('已取消加载');
  expect(asked.at(-1)).toBe('room.leave');
  expect(calls.showHall).toHaveBeenCalledExactlyOnceWith('');
});

test('leaving waits for the settlement, and a refused one keeps the player in the room', async () => {
  await enterBattleRoom(type, 7001);
  const settlement = answers['room.leave'];
  answers['room.leave'] = new Error('REQUEST_TIMEOUT');
  await leaveRoom();
  expect(state).toMatchObject({ screen: 'battle', route: scope });
  // The view is locked before the request goes out and unlocked by the refusal. The route is kept,
  // so the next `leaveRoom` can ask again.
  expect(view.setLeaving.mock.calls).toEqual([[true], [false]]);

  answers['room.leave'] = settlement;
  await leaveRoom();
  expect(state.screen).toBe('hall');
  expect(calls.log).toHaveBeenLastCalledWith('本次累计返水 12 金币，可到大厅提取。');
});

test('a hall that fails after the settlement says so', async () => {
  await enterBattleRoom(type, 7001);
  // The settlement has come and the route is gone, so this error is only reported; there is no
  // room to go back to.
  calls.showHall.mockRejectedValueOnce(new Error('HALL_LOST'));
  await leaveRoom();
  expect(calls.fail).toHaveBeenCalledExactlyOnceWith(new Error('HALL_LOST'));
});

test('a player who is put out learns of it, also when the end of his own leave is all that comes', async () => {
  await enterBattleRoom(type, 7001);
  // He never asked to leave, so the screen is still 'battle' and the departure is kept with
  // `isAsked` false. That makes the 'manual' end read as an eviction.
  roomDeparture('room.departing', { ...scope, reason: 'manual' });
  roomDeparture('room.left', { ...scope, reason: 'manual' });
  expect(calls.showHall).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('该账号在别处进入了游戏'));

  calls.showHall.mockClear();
  Object.assign(state, { screen: 'hall' });
  await enterBattleRoom(type, 7001);
  // `leaveRoom` runs up to its request before it yields, so the packet falls between request and
  // reply. No 'room.left' follows: the reply itself ends the departure, with the reason 'idle'
  // that came first.
  const leaving = leaveRoom();
  roomDeparture('room.departing', { ...scope, reason: 'idle' });
  await leaving;
  expect(calls.showHall).toHaveBeenCalledExactlyOnceWith('长时间未操作，已返回大厅');
});

test('whoever leaves by the way out of the game’s own page is told nothing', async () => {
  await enterBattleRoom(type, 7001);
  // With no departure before it, `isAsked` defaults to true, and 'manual' then has no text.
  roomDeparture('room.left', { ...scope, reason: 'manual' });
  expect(calls.showHall).toHaveBeenCalledExactlyOnceWith('');
});

test('the first reason why a player is put out stays', async () => {
  const status = vi.fn();
  // The packets are sent by the returned function, so that a test can put something between the
  // entry and the eviction, or right after it.
  const putOut = async () => {
    Object.assign(state, { screen: 'hall', nativeBattleHost: { status } });
    await enterBattleRoom(type, 7001);
    return () => {
      for (const event of ['room.departing', 'room.left']) roomDeparture(event, { ...scope, reason: 'manual' });
    };
  };
  (await putOut())();
  // The word is left only after the hall's promise has settled, hence the wait.
  await vi.waitFor(() => expect(status).toHaveBeenLastCalledWith(PUT_OUT));

  // A server that stops breaks the line while the hall is still being read.
  const stop = await putOut();
  stop();
  // The reset makes the visit stale before the hall's promise settles. The timer below lets that
  // promise run, and PUT_OUT must not overwrite the newer word.
  roomLifecycle.reset();
  leaveWord('连接已断开');
  await new Promise((resolve) => setTimeout(resolve));
  expect(status).toHaveBeenLastCalledWith('连接已断开');

  const close = await putOut();
  dispatchRoomPacket({ event: 'maintenance', body: { message: '服务器正在维护' } });
  // The order matters: the clock can hold a notice only once maintenance has given its text. A
  // held notice then goes before PUT_OUT.
  dispatchRoomPacket({ event: 'source.clock', body: { paused: true }, scope });
  close();
  expect(calls.showHall).toHaveBeenLastCalledWith('服务器正在维护');
});

test('a settlement that never ends closes the connection', async () => {
  vi.useFakeTimers();
  await enterBattleRoom(type, 7001);
  roomDeparture('room.departing', { ...scope, reason: 'room_closed' });
  // Exactly `SETTLEMENT_MS`. Since no 'room.left' has come, the generation is still the one the
  // timer captured.
  vi.advanceTimersByTime(20_000);
  vi.useRealTimers();
  expect(calls.closeRoomSocket).toHaveBeenCalledOnce();
});

test('a room that closes says so, and the late reply to a leave request changes nothing', async () => {
  await enterBattleRoom(type, 7001);
  const leaving = leaveRoom();
  // Another epoch is not this visit. Were it accepted, the idle text would turn up in the list at
  // the end.
  roomDeparture('room.departing', { ...scope, epoch: 2, reason: 'idle' });
  expect(state.screen).toBe('leaving');
  roomDeparture('room.departing', { ...scope, reason: 'room_closed' });
  roomDeparture('room.left', { ...scope, reason: 'room_closed' });
  // The reply is handled only now, after 'room.left' has cleared the departure, so there is
  // nothing left for it to end and the hall is shown once.
  await leaving;
  expect(calls.showHall.mock.calls).toEqual([['该场次已关闭，已结算并返回大厅']]);
});
