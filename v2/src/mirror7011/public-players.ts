/*
 * Reduces the members of a table to what others may see of them. Each member is checked and
 * rebuilt on its own, then the list is checked for repeats and for secrets. One bad member refuses
 * the whole list.
 */
import { isInteger, isRecord, requireValue } from '../primitives';
import { assertMirror7011Public } from './public-data';

export interface Mirror7011PublicPlayer {
  userId: string;
  seat: number;
  walletCredit: number;
  power?: number;
}

const SEATS = 3;
const LONGEST_USER_ID = 128;
const DIGITS = /^(?:0|[1-9][0-9]*)$/;

/** What a presentation may see of the players at the table. */
export function publicPlayers(members: unknown): Mirror7011PublicPlayer[] {
  requireValue(Array.isArray(members) && members.length <= SEATS, 'MIRROR7011_PLAYERS');
  const players = members.map(publicPlayer);
  // Seats are numbers and user ids are texts, so seat 1 and user "1" stay apart in one set. Two
  // players need four entries; a shared seat leaves three.
  const taken = new Set(players.flatMap(({ seat, userId }) => [seat, userId]));
  requireValue(taken.size === 2 * players.length, 'MIRROR7011_PLAYERS');
  assertMirror7011Public(players);
  return players;
}

function publicPlayer(member: unknown): Mirror7011PublicPlayer {
  const { userId, seat, balance, power } = isRecord(member) ? member : {};
  const isUser = typeof userId === 'string' && userId !== '' && userId.length <= LONGEST_USER_ID;
  const isBalance = typeof balance === 'string' && DIGITS.test(balance);
  requireValue(isUser && isInteger(seat, 0, SEATS - 1) && isBalance, 'MIRROR7011_PLAYERS');
  const walletCredit = Number(balance);
  // Number rounds 9007199254740993 to a neighbour, so a balance that large is refused instead of
  // shown wrongly.
  requireValue(isInteger(walletCredit), 'MIRROR7011_WALLET_CREDIT');
  if (power === undefined) return { userId, seat, walletCredit };
  requireValue(isInteger(power, 1), 'MIRROR7011_POWER');
  return { userId, seat, walletCredit, power };
}
