/*
 * Plays a room of game 38003 in which the boss is to be shown, firing a locked shot at him after
 * every step. It records the refusals, the height at which the first shot was accepted, and each
 * change of the room status.
 */
import { expect, test } from 'vitest';
import { codeOf } from '../../../v2/src/primitives';
import { openPurse } from '../../accounts/purse';
import { allGames } from '../../games';
import { openRoom, stepRoom } from '../../rooms/open-room';
import { takeSeat } from '../../rooms/seating';
import { fire } from '../../rooms/shooting';
import { firstStateFor } from '../../rooms/state';
import { keelVoskRoomState } from '../../../v2/src/vosk/room-state';

test('shots lock on the dragon while he can be seen, and the first hit catches him where he is to be shown', () => {
  const { rules, published } = allGames().find((game) => game.published.sourceId === 38003)!;
  const tier = published.tiers[0]!;
  // Chance never favours the player.
  const room = openRoom({ id: 'room', rules, tier, random: () => 0.999, show: 'boss' }, 0);
  const seat = takeSeat(room, { userId: 'me', displayId: '1', nickname: 'me' }, 'mine', openPurse(1e9));
  const order = { aim: { x: 0, y: 0 }, mode: 'lock', power: room.bets[0]!, weapon: undefined } as const;
  const dragon = () => [...room.fish.values()].find(({ species }) => species.kind === 'boss');
  const status = () => keelVoskRoomState(38003, firstStateFor(room, seat) as object).roomStatus?.s;
  const statuses = [status()];
  const refusals = new Set<string | undefined>();
  let now = 0;
  let shots = 0;
  let lockedAt = Infinity;
  // His absence ends the loop only after a shot was accepted; until then it waits for him to come,
  // for 60 seconds of room time at most.
  while (now < 60_000 && (shots === 0 || dragon())) {
    stepRoom(room, (now += 250));
    if (status() !== statuses.at(-1)) statuses.push(status());
    // Without a dragon both fields are undefined, and the step passes without a shot.
    const { id: targetFishId, generation: targetGeneration, place } = dragon() ?? {};
    if (!targetFishId) continue;
    try {
      fire(room, seat, { ...order, seq: now, targetFishId, targetGeneration }, now);
      // The place was read before firing, so it is still known if this shot removes him.
      if (++shots === 1) lockedAt = place!.y;
    } catch (error) {
      // A refused shot doesn't count in `shots`; the next step tries again.
      refusals.add(codeOf(error));
    }
  }
  // His middle lies below the picture, and the rest of him reaches in.
  expect([[...refusals], lockedAt > 720 && lockedAt < 1000]).toEqual([['VOSK_LOCK_UNAVAILABLE'], true]);
  // Status 2 appears once and is gone again by the end.
  expect(statuses).toEqual([undefined, 2, undefined]);
  expect(room.events.filter(({ captured }) => captured)).toHaveLength(1);
});
