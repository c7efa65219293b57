import type { AuthorityFeatureGrant, ServerMs } from '../../../v2/src/records/authority';
import { award } from '../../accounts/purse';
import { ofSeat, tell } from '../../rooms/events';
import type { Hit, Room, Seat } from '../../rooms/room';
import { RULE_VERSION, type TablePart } from './table';

/** Paid grants stay listed so that every client hears of their end. */
const LISTED_MS = 5000;

/** Money that a capture has won and that is still to be played for. All of it is paid in the end. */
export interface Budget {
  readonly grantId: string;
  readonly seat: Seat;
  readonly total: number;
  left: number;
  /** The capturing shot's weapon, which the client locks meanwhile, and its bet. */
  readonly lockedWeapon: number;
  readonly power: number;
  readonly expiresAt: ServerMs;
}

export interface BudgetTerms {
  readonly seat: Seat;
  readonly total: number;
  readonly lockedWeapon: number;
  readonly power: number;
  readonly expiresAt: ServerMs;
}

export const termsOf = ({ shot, at }: Hit, total: number, lastsMs: number): BudgetTerms => ({
  seat: shot.seat,
  total,
  lockedWeapon: shot.weapon.type,
  power: shot.weapon.power,
  expiresAt: at + lastsMs,
});

/** The budgets that one room has given out. */
export class GrantBook implements TablePart {
  private lastGrant = 0;
  private readonly unpaid = new Set<Budget>();
  private ended: { row: AuthorityFeatureGrant; until: ServerMs }[] = [];

  constructor(private readonly room: Room) {}

  open(terms: BudgetTerms): Budget {
    const budget = { ...terms, grantId: `grant_${++this.lastGrant}`, left: terms.total };
    this.unpaid.add(budget);
    return budget;
  }

  owes(seat: Seat): number {
    return [...this.unpaid].reduce((sum, budget) => sum + (budget.seat === seat ? budget.left : 0), 0);
  }

  pay(budget: Budget, units: number): void {
    budget.left -= units;
    award(budget.seat.purse, units);
  }

  /** Pays what is left with an event of its own. */
  close(budget: Budget, now: ServerMs): void {
    const { grantId, seat, left, total } = budget;
    this.pay(budget, left);
    if (left > 0) {
      tell(this.room, {
        kind: 'beam',
        ...ofSeat(seat),
        at: now,
        grantId,
        reason: 'finish',
        parts: [],
        reward: String(left),
        balanceUnits: String(seat.purse.balance),
      });
    }
    this.list(budget, total, now);
  }

  /** Closes what a player who leaves has open, and gives what the others have. */
  closeAll<Game extends { readonly budget: Budget }>(games: readonly Game[], seat: Seat, now: ServerMs): Game[] {
    for (const { budget } of games) if (budget.seat === seat) this.close(budget, now);
    return games.filter(({ budget }) => budget.seat !== seat);
  }

  /** Lists a budget as paid. */
  list(budget: Budget, total: number, now: ServerMs): void {
    const { grantId, seat } = budget;
    this.unpaid.delete(budget);
    const row = { grantId, sessionId: seat.sessionId, paidUnits: String(total), ruleVersion: RULE_VERSION };
    this.ended.push({ row, until: now + LISTED_MS });
  }

  completed(): AuthorityFeatureGrant[] {
    this.ended = this.ended.filter(({ until }) => until > this.room.now);
    return this.ended.map(({ row }) => row);
  }
}

/** What all grant rows share. */
export const grantRow = ({ grantId, seat, total, left, lockedWeapon, power, expiresAt }: Budget) => ({
  grantId,
  ...ofSeat(seat),
  lockedWeapon,
  power,
  budgetTotal: String(total),
  budgetRemaining: String(left),
  expiresAt,
  ruleVersion: RULE_VERSION,
});
