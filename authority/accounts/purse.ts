import { HUNDREDTH } from '../../v2/src/numeric/money';
import { requireValue } from '../../v2/src/primitives';

/** Something that a player owns in one game and uses there when he likes. */
export interface Item {
  readonly id: string;
  readonly sourceId: number;
  readonly itemKind: string;
  /** The bet that it plays with. */
  readonly power: number;
}

/**
 * What a player has at his seat, in whole units. A stake is held while its shot flies; it is spent by the first hit, and a
 * shot that hits nothing gives it back. At any moment `balance + held = start - spent + won`.
 */
export interface Purse {
  readonly start: number;
  balance: number;
  held: number;
  spent: number;
  won: number;
  /** Less than a hundredth of a coin, which is won already and waits until it makes a whole one. */
  change: number;
  items: readonly Item[];
}

export const openPurse = (start: number, change = 0, items: readonly Item[] = []): Purse => ({
  start,
  balance: start,
  held: 0,
  spent: 0,
  won: 0,
  change,
  items,
});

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

/** A share of a stake as it can be paid: in whole hundredths of a coin. What is left over comes with the next one. */
export function payable(purse: Purse, share: number): number {
  const units = purse.change + Math.floor(share);
  purse.change = units % HUNDREDTH;
  return units - purse.change;
}
