/*
 * Feeds hand-made packets to `dispatchRoomPacket` and checks which of the mocked calls they reach.
 * The router reads the shared `state`, so the player is first seated in room_1 at epoch 2, and a
 * battle packet has to carry that scope to get through.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { HallRoom } from '../../../src/records/hall';
import { bindCalls } from '../calls';
import { initialState, state } from '../state';
import { dispatchRoomPacket } from './packets';

const scope = { roomId: 'room_1', sessionId: 'session_1', epoch: 2 };
const type = { productId: 'fishing_08', roomTypeId: 'beginner', sceneId: 'dragon7001_beginner' } as HallRoom;

const calls = {
  log: vi.fn(),
  fail: vi.fn(),
  receiveBattle: vi.fn(),
  stopFire: vi.fn(),
};
bindCalls(calls);

beforeEach(() => {
  vi.clearAllMocks();
  Object.assign(state, initialState(), { screen: 'battle', route: scope, currentType: type });
});

// The last case carries the right scope, so it passes the first check and falls only where
// `body.room.roomId` is held against the route.
test.each([
  ['another room', { scope: { ...scope, roomId: 'room_2' }, body: {} }],
  ['another epoch', { scope: { ...scope, epoch: 3 }, body: {} }],
  ['no room', { body: {} }],
  ['a body of another room', { scope, body: { room: { roomId: 'room_2' } } }],
])('a packet of %s is dropped', (_, packet) => {
  dispatchRoomPacket({ event: 'launch', ...packet });
  expect(calls.receiveBattle).not.toHaveBeenCalled();
});

test('a fault of the presentation is reported once, reaches no connection, and tells the player of no failure', () => {
  const report = vi.spyOn(console, 'error').mockImplementation(() => {});
  calls.receiveBattle.mockImplementation(() => {
    throw new Error('no glyph for a launch');
  });
  // Both launches throw the same error. The second adds no report, and neither throw comes out of
  // the dispatch.
  for (let times = 0; times < 2; times++) dispatchRoomPacket({ event: 'launch', scope, body: {} });
  expect([report.mock.calls.length, calls.fail.mock.calls.length]).toEqual([1, 0]);
});

test('maintenance stops all fire in every room, hosted ones too', () => {
  state.currentType = { ...type, productId: 'fishing_09', roomTypeId: 'normal', sceneId: 'mirrorCorvo21008_normal' };
  // No scope is needed here: maintenance is handled before the scope check and before a hosted
  // page is chosen.
  dispatchRoomPacket({ event: 'maintenance', body: { message: '维护' } });
  expect(calls.stopFire).toHaveBeenCalledOnce();
  expect(calls.log).toHaveBeenCalledWith('维护');
});
