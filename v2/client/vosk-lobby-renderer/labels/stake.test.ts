/*
 * Checks the stake text that a card shows, from a room's bets and the units that make a coin. Each
 * case takes a real room of the catalogue and replaces its bets and currency, so the room's tier
 * and product stay valid unless a case changes them.
 */
import { expect, test } from 'vitest';
import type { HallRoom } from '../../../src/records/hall';
import { hallRooms } from '../../keel/KeelCatalog';
import { catalogue } from '../../keel/testing/catalogue';
import { keelLobbyStake } from './stake';

const [room] = hallRooms(catalogue('fishing_07'));

/** What a card says of a room with these bets, in units of which so many make a coin. */
function stakeOf(goldUnitsPerCoin: number, powers: number[], more: Partial<HallRoom> = {}): string | undefined {
  const currency = { kind: 'pym-credit', goldUnitsPerCoin };
  return keelLobbyStake({
    visualSlot: 0,
    status: 'available',
    title: '',
    room: { ...room!, powers, currency, ...more },
  });
}

// Bets come unsorted on purpose: 100 of 10000 units is 0.01 and 10000 is 1. Equal ends, as with
// 250 twice, shrink to a single number.
test.each([
  { stake: '0.01-1', units: 10000, bets: [1000, 100, 10000] },
  { stake: '0.001-1', units: 1000, bets: [1, 1000] },
  { stake: '0.25', units: 1000, bets: [250, 250] },
  { stake: '2', units: 10000, bets: [20000] },
])('a card says $stake', ({ stake, units, bets }) => {
  expect(stakeOf(units, bets)).toBe(stake);
});

// The last case sets the tier to undefined explicitly, which overrides the catalogue room's own.
test('a room whose bets can’t be told is refused, and one from before the tiers has none', () => {
  expect(() => stakeOf(100, [1])).toThrow('VOSK_LOBBY_CURRENCY');
  expect(() => stakeOf(1000, [0])).toThrow('VOSK_LOBBY_POWERS');
  expect(stakeOf(1000, [1], { keel: undefined })).toBeUndefined();
});

// By the bets alone the upper end would be 50000 / 10000 = 5; the expected 0.8 shows that shot
// costs count instead.
test('where cannons cost several bets, a card says what they cost', () => {
  expect(stakeOf(10000, [1000, 50000], { productId: 'fishing_11' })).toBe('0.1-0.8');
});
