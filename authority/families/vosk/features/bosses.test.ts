/*
 * Plays a room of 38002 in steps of 40 ms, with a constant random value and nobody shooting, until
 * a boss lifecycle in phase 'ended' turns up among the room's events.
 */
import { expect, test } from 'vitest';
import type { VoskBossLifecycle } from '../../../../v2/src/vosk/room-state';
import { allGames } from '../../../games';
import { openRoom, stepRoom } from '../../../rooms/open-room';

test('a wave lets the boss of 38002 swim all his way, and he has escaped then', () => {
  const { rules, published } = allGames().find((game) => game.published.sourceId === 38002)!;
  const room = openRoom({ id: 'room', rules, tier: published.tiers[0]!, random: () => 0.5 }, 0);
  const ended = () =>
    room.events.flatMap(({ vosk }) => {
      const { bossLifecycle: boss } = (vosk ?? {}) as { bossLifecycle?: VoskBossLifecycle };
      return boss?.phase === 'ended' ? [boss] : [];
    });
  let now = 0;
  // At most 7500 steps: if no boss ever ends, the loop still stops and the next expectation fails
  // on an empty list.
  while (ended().length === 0 && now < 300_000) stepRoom(room, (now += 40));
  expect(ended()).toMatchObject([{ endedBy: 'escaped' }]);
  expect(room.events.some(({ kind }) => kind === 'vosk-wave')).toBe(true);
});
