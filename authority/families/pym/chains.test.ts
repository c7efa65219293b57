/*
 * Checks that a chain fish without victims has its total rounded up to equal parts: 70 over three
 * becomes 24 each, 72 bets in all.
 */
import { expect, test } from 'vitest';
import type { Hit, Room } from '../../rooms/room';
import { Chains } from './chains';

test('a firecracker that takes no other fish shows as much at each of its three explosions', () => {
  const chains = new Chains({ fish: new Map() } as Room);
  // Type 0 keeps the critical factor at 1, so the room needs no random source.
  const hit = { fish: { species: { symbolId: 105 }, multiple: 70 }, shot: { weapon: { type: 0, power: 1000 } } };
  expect(chains.prize(hit as Hit)!.parts).toEqual([{ fish: hit.fish, units: 3 * 24_000 }]);
});
