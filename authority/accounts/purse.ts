import { requireValue } from '../../v2/src/primitives';

/**
 * A seat's money, in whole units. A stake is held while its shot flies; it is spent by the first hit, and a shot that
 * hits nothing gives it back. At any moment `balance + held = start - spent + won`.
 */
export interface Purse {
  readonly start: number;
  balance: number;
  held: number;
  spent: number;
  won: number;
}

export const openPurse = (start: number): Purse => ({ start, balance: start, held: 0, spent: 0, won: 0 });

/** What the player owns: stakes in flight are still his. */
export const owned = (purse: Purse) => purse.balance + purse.held;

export function hold(purse: Purse, stake: number): void {
  requireValue(purse.balance >= stake, 'INSUFFICIENT_BALANCE');
  purse.balance -= stake;
  purse.held += stake;
}

export function spend(purse: Purse, stake: number): void {
  purse.held -= stake;
  purse.spent += stake;
}

export function giveBack(purse: Purse, stake: number): void {
  purse.held -= stake;
  purse.balance += stake;
}

export function award(purse: Purse, reward: number): void {
  purse.balance += reward;
  purse.won += reward;
}
