/*
 * Follows items from one room's purse into another room, where one is used up and pays out.
 */
import { expect, test } from 'vitest';
import { openPurse } from '../../../accounts/purse';
import { allGames } from '../../../games';
import { openRoom, stepRoom } from '../../../rooms/open-room';
import type { Room } from '../../../rooms/room';
import { leaveSeat, takeSeat } from '../../../rooms/seating';
import { stateFor } from '../../../rooms/state';

const { rules, published } = allGames().find((game) => game.published.sourceId === 38001)!;

/**
 * The tier picks the room and its bets; the rest goes to the purse as it is.
 */
const sitDown = (tier: number, ...purse: Parameters<typeof openPurse>) => {
  const room = openRoom({ id: `room${tier}`, rules, tier: published.tiers[tier]!, random: () => 0.5 }, 0);
  return { room, seat: takeSeat(room, { userId: 'me', displayId: '1', nickname: 'me' }, 'mine', openPurse(...purse)) };
};

/**
 * Only the feature that answers `vosk-item` is wanted, whatever its place in the list.
 */
const use = ({ features }: Room, itemId: string) => {
  const request = features.map(({ requests }) => requests?.['vosk-item']).find(Boolean)!;
  return (seat: Parameters<typeof request>[0]) => request(seat, { itemId }, 0);
};

test('an item waits for its player when he leaves, and plays with its own bet in any room of the game', () => {
  const item = { id: 'item_1', sourceId: 38001, itemKind: 'Secret', power: 1000 };
  // The copy differs only in its game, and shares the id.
  const first = sitDown(0, 0, 0, [item, { ...item, sourceId: 38002 }]);
  leaveSeat(first.room, first.seat, 0);
  const { won, items } = first.seat.purse;
  expect([won, items.length]).toEqual([0, 2]);

  const { room, seat } = sitDown(1, 0, 0, items);
  const [player] = stateFor(room, seat, 0).players;
  // `toMatchObject` wants arrays of equal length, so this also shows that the item of 38002 isn't
  // listed.
  expect(player).toMatchObject({ vosk: { inventory: { items: [{ id: item.id, display_id: 'KEEL_Lucky' }] } } });
  use(room, item.id)(seat);
  expect(() => use(room, item.id)(seat)).toThrow('VOSK_ITEM_UNKNOWN');
  // Stepping the room for 30 seconds lets the opened game play out.
  for (let now = 0; now < 30_000; now += 100) stepRoom(room, now);
  // That is 20 × 1000 = 20000, from the item's own power and not from this room's bets.
  expect(seat.purse.won).toBe(20 * item.power);
});
