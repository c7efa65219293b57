/*
 * Arms a cannon for an order in a freshly opened room and reduces the outcome to one value, the
 * weapon's type or the code of the refusal. The rows cover a named weapon, a bet alone, a weapon
 * of another bet, and weapons that match no level.
 */
import { expect, test } from 'vitest';
import { codeOf } from '../../../v2/src/primitives';
import { allGames } from '../../games';
import { openRoom } from '../../rooms/open-room';
import { armCannon } from './gunnery';

const games = allGames();

test.each([
  { why: 'its own bet', sourceId: 14003, weapon: 4, bet: 2, shot: 4 },
  { why: 'a bet alone', sourceId: 14003, weapon: undefined, bet: 2, shot: 4 },
  { why: 'the bet of another', sourceId: 14003, weapon: 1, bet: 4, shot: 'BET_NOT_ALLOWED' },
  { why: 'half a level', sourceId: 38002, weapon: 8.5, bet: 0, shot: 'VOSK_UNKNOWN_WEAPON' },
  { why: 'a level in words', sourceId: 38001, weapon: '3', bet: 1, shot: 'VOSK_UNKNOWN_WEAPON' },
])('a cannon of $sourceId with $why: $shot', ({ sourceId, weapon, bet, shot }) => {
  const { rules, published } = games.find((game) => game.published.sourceId === sourceId)!;
  const room = openRoom({ id: 'room', rules, tier: published.tiers[0]!, random: () => 0.5 }, 0);
  const order = { seq: 1, aim: { x: 0, y: 0 }, mode: 'normal', targetFishId: undefined } as const;
  const arm = () => armCannon({ ...order, targetGeneration: undefined, power: room.bets[bet]!, weapon }, room);
  // A refusal is caught rather than thrown, so one column of the table can expect a number or a
  // code.
  const outcome = () => {
    try {
      return arm().type;
    } catch (error) {
      return codeOf(error);
    }
  };
  expect(outcome()).toBe(shot);
});
