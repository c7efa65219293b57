import { requireValue, type Fields } from '../../primitives';
import type { VoskMember } from '../records';
import { pelkoDisplayBalance } from './balance';
import { PELKO_CHECKS } from './checks';

const { id, integer, number } = PELKO_CHECKS;
const SEATS = [0, 1, 2, 3];
export const PELKO_TOP_LEVEL = 4;

/** A player as the page of 38003 knows him. */
export interface PelkoMember extends VoskMember {
  /** What he has put in, by the game's own keys. */
  readonly put?: Readonly<Record<string, number>>;
}

/** Checks the players that an envelope lists, each on a seat of his own, and hands them on by their seats. */
export function pelkoMembers(rows: unknown): Map<number, PelkoMember> {
  requireValue(Array.isArray(rows) && rows.length <= SEATS.length, 'PELKO_MEMBERS');
  const members = rows as PelkoMember[];
  members.forEach(requireMember);
  const seats = new Map(members.map((member) => [member.seat, member]));
  requireValue(seats.size === members.length, 'PELKO_SEATS');
  return seats;
}

function requireMember(member: unknown): void {
  const { seat, playerId, displayName, visualId, weaponLevel, balance, put } = (member ?? {}) as Fields;
  integer(seat, 0, 3);
  id(playerId);
  id(displayName);
  integer(visualId, 1);
  integer(weaponLevel, 0, PELKO_TOP_LEVEL);
  pelkoDisplayBalance(balance);
  for (const value of Object.values(put ?? {})) number(value);
}

/** The game's own table of its seats, empty ones included. */
export function pelkoSourceSeats(members: Iterable<PelkoMember>): Record<number, Fields> {
  const players = new Map(Array.from(members, (member) => [member.seat, member]));
  return Object.fromEntries(
    SEATS.map((seat) => {
      const { visualId = 0, displayName = '', balance = '0', weaponLevel = 0, put = {} } = players.get(seat) ?? {};
      const name = { a: displayName, n: displayName };
      return [
        seat,
        { s: seat, p: visualId, ...name, po: pelkoDisplayBalance(balance), w: weaponLevel, bt: 0, si: null, put },
      ];
    }),
  );
}
