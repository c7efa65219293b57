import type { AuthorityFeatureGrant, UnitText } from '../../../v2/src/records/authority';
import { award } from '../../accounts/purse';
import type { Feature, Room, Seat } from '../../rooms/room';

/** The room's one list of what players have won and hold; every feature adds its rows. */
export class GrantList implements Feature {
  private readonly rows: (() => readonly AuthorityFeatureGrant[])[] = [];
  private last = 0;

  /** The list comes first among a room's features. */
  static of(room: Room): GrantList {
    return room.features.find((feature) => feature instanceof GrantList)!;
  }

  add(rows: () => readonly AuthorityFeatureGrant[]): void {
    this.rows.push(rows);
  }

  /** Never used twice in a room. */
  nextId(): string {
    this.last += 1;
    return `grant_${this.last}`;
  }

  state() {
    return { features: this.rows.flatMap((rows) => rows()) };
  }
}

/** An amount that a player has won and isn't paid yet. */
export interface Debt {
  readonly seat: Seat;
  pending: number;
}

export const pendingOf = (debts: Iterable<Debt>, seat: Seat): number =>
  [...debts].reduce((sum, debt) => sum + (debt.seat === seat ? debt.pending : 0), 0);

/** Pays a part of it, and gives the event's fields. */
export function pay(debt: Debt, units: number): { reward: UnitText; balanceUnits: UnitText } {
  debt.pending -= units;
  award(debt.seat.purse, units);
  return { reward: String(units), balanceUnits: String(debt.seat.purse.balance) };
}
