import type { VoskMember } from '../records';
import { displayBalance } from './balance';
import { identity, integer } from './checks';

/** Checks a player as an envelope lists him, and hands him on. */
export function member(value: unknown): VoskMember {
  const row = (value ?? {}) as VoskMember;
  identity(row.playerId);
  integer(row.visualId, 1);
  integer(row.seat, 0, 3);
  identity(row.displayName);
  displayBalance(row.balance);
  integer(row.weaponLevel, -1, 10);
  return row;
}
