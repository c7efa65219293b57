import { beforeEach, expect, test, vi } from 'vitest';
import type { HallRoom } from '../../../src/records/hall';
import type { ViewFish } from '../../../src/records/view-fish';
import { bindCalls } from '../calls';
import { dispatchRoomPacket } from './packets';
import { initialState, state, type BattleScene, type PymFishActor } from '../state';

const scope = { roomId: 'room_1', sessionId: 'session_1', epoch: 2 };
const type = { productId: 'fishing_08', roomTypeId: 'beginner', sceneId: 'dragon7001_beginner' } as HallRoom;

const calls = {
  log: vi.fn(),
  fail: vi.fn(),
  addFish: vi.fn(),
  removeFish: vi.fn(),
  updateMembers: vi.fn(),
  launch: vi.fn(),
  stopFire: vi.fn(),
};
bindCalls(calls);

const fishAt = (id: string, x: number) =>
  ({ data: { id, position: { x, y: 50 } } as ViewFish, poseAt: 1000 }) as PymFishActor;

beforeEach(() => {
  vi.clearAllMocks();
  const fish = new Map([fishAt('fish_1', 100), fishAt('fish_2', 0)].map((actor) => [actor.data.id, actor]));
  const battle = { fish, view: { pymPack: 7001 }, effects: {} } as unknown as BattleScene;
  Object.assign(state, initialState(), { screen: 'battle', route: scope, currentType: type, battle });
});

const member = { sessionId: 'session_1', userId: 'user_1', seat: 0, balance: '5' };

test('poses move the fish, and the table goes on when one of them cannot be drawn', () => {
  const magazine = { type: 4, remaining: 3 };
  state.room = { ...scope, members: [{ ...member, magazine }] };
  calls.removeFish.mockImplementationOnce(() => {
    throw new Error('no picture');
  });
  const fish = [
    { id: 'fish_1', position: { x: 103, y: 50 } },
    { id: 'fish_9', position: { x: 0, y: 0 } },
  ];
  const body = { at: 1015, world: {}, room: { ...scope, members: [{ ...member, balance: '7' }] }, fish };
  dispatchRoomPacket({ event: 'poses', scope, body });

  expect(state.battle!.fish.get('fish_1')).toMatchObject({ poseAt: 1015, next: { x: 109, y: 50 } });
  expect(calls.removeFish.mock.calls).toEqual([['fish_2']]);
  expect(state.room.members).toEqual([{ ...member, balance: '7', magazine }]);
  expect(calls.updateMembers).toHaveBeenCalledOnce();
});

test.each([
  ['another room', { scope: { ...scope, roomId: 'room_2' }, body: {} }],
  ['another epoch', { scope: { ...scope, epoch: 3 }, body: {} }],
  ['no room', { body: {} }],
  ['a body of another room', { scope, body: { room: { roomId: 'room_2' } } }],
])('a packet of %s is dropped', (_, packet) => {
  dispatchRoomPacket({ event: 'launch', ...packet });
  expect(calls.launch).not.toHaveBeenCalled();
});

test('a fault of the presentation is reported once, reaches no connection, and tells the player of no failure', () => {
  const report = vi.spyOn(console, 'error').mockImplementation(() => {});
  calls.launch.mockImplementation(() => {
    throw new Error('no glyph');
  });
  for (let times = 0; times < 2; times++) dispatchRoomPacket({ event: 'launch', scope, body: {} });
  expect([report.mock.calls.length, calls.fail.mock.calls.length]).toEqual([1, 0]);
});

test('maintenance stops all fire in every room, hosted ones too', () => {
  state.currentType = { ...type, productId: 'fishing_09', roomTypeId: 'normal', sceneId: 'mirrorCorvo21008_normal' };
  dispatchRoomPacket({ event: 'maintenance', body: { message: '维护' } });
  expect(calls.stopFire).toHaveBeenCalledOnce();
  expect(calls.log).toHaveBeenCalledWith('维护');
});
