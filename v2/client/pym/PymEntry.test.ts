/*
 * Runs the entry into a room with a stubbed request and a spy for the installation. The sound
 * snapshot passes every check, and the failing cases change one thing in it or in the game asked
 * for. They cover a player who leaves at different moments and replies that have to be refused,
 * each with its code.
 */
import { expect, test, vi } from 'vitest';
import { initializePymEntry } from './PymEntry';

const scope = { roomId: 'r', sessionId: 's', epoch: 1 };
const me = { userId: 'me', sessionId: 's' };
const snapshot = {
  at: 5,
  room: { roomId: 'r', epoch: 1, members: [me, { userId: 'other', sessionId: 't' }] },
  world: { gamePack: 'dragon7004-v1' },
  fish: [{}, {}],
  featureStates: [],
  paidBulletTypes: [] as number[],
};

function entry(reply: unknown, more: { leaveAfter?: number; sourceId?: number } = {}) {
  // Counts the questions whether the room is still current. With `leaveAfter` 0 the first one,
  // before the request, already says no; with 1 it is the one after the reply or the failure.
  let asked = 0;
  const install = vi.fn();
  const result = initializePymEntry({
    scope,
    userId: 'me',
    sourceId: more.sourceId ?? 7004,
    isCurrent: () => asked++ < (more.leaveAfter ?? Infinity),
    requestSnapshot: async () => {
      // Thrown inside the async function, the error reaches the entry as a rejected request.
      if (reply instanceof Error) throw reply;
      return reply;
    },
    install,
  });
  return { install, result };
}

test('a sound snapshot opens the room', async () => {
  const { install, result } = entry(snapshot);
  expect(await result).toEqual({ installed: true, fish: 2 });
  expect(install).toHaveBeenCalledExactlyOnceWith(snapshot);
});

// In the last case leaving outweighs the failure: the entry resolves as stale instead of rejecting
// with TIMEOUT.
test.each([
  { why: 'has left at once', reply: snapshot, leaveAfter: 0 },
  { why: 'leaves while the snapshot is on its way', reply: snapshot, leaveAfter: 1 },
  { why: 'leaves before the request fails', reply: new Error('TIMEOUT'), leaveAfter: 1 },
])('a player who $why gets no room', async ({ reply, leaveAfter }) => {
  const { install, result } = entry(reply, { leaveAfter });
  expect(await result).toEqual({ installed: false, reason: 'stale' });
  expect(install).not.toHaveBeenCalled();
});

const room = (members: unknown) => ({ ...snapshot, room: { ...snapshot.room, members } });
// The checks run in a fixed order, and the code names the first that failed. A reply of null is
// read as an empty record, so it fails as the wrong room and not as an incomplete snapshot.
test.each([
  { why: 'a failed request', reply: new Error('TIMEOUT'), code: 'TIMEOUT' },
  { why: 'another game', reply: snapshot, sourceId: 7003, code: 'PYM_ENTRY_SNAPSHOT_SCOPE' },
  { why: 'no game of the family', reply: snapshot, sourceId: 7011, code: 'PYM_ENTRY_SCOPE_INVALID' },
  { why: 'nothing', reply: null, code: 'PYM_ENTRY_SNAPSHOT_SCOPE' },
  { why: 'no fish list', reply: { ...snapshot, fish: null }, code: 'PYM_ENTRY_SNAPSHOT_INVALID' },
  { why: 'the player twice', reply: room([me, me]), code: 'PYM_ENTRY_SNAPSHOT_OWNER' },
  { why: 'an older session', reply: room([{ ...me, sessionId: 'old' }]), code: 'PYM_ENTRY_SNAPSHOT_OWNER' },
  { why: 'a cannon twice', reply: { ...snapshot, paidBulletTypes: [11, 11] }, code: 'PYM_ENTRY_CAPABILITIES_INVALID' },
  { why: 'an unknown cannon', reply: { ...snapshot, paidBulletTypes: [9] }, code: 'PYM_ENTRY_CAPABILITIES_INVALID' },
])('$why fails the entry with $code', async ({ reply, sourceId, code }) => {
  // Cases without a `sourceId` pass undefined, which `entry` turns into 7004.
  await expect(entry(reply, { sourceId }).result).rejects.toThrow(code);
});
