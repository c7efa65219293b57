/*
 * Runs bombs that wait in a list until their player throws them, then explode once per hop until
 * their budget is used up. Giving one opens a budget in the grant book, the start request sets its
 * clock, and each step lets due bombs explode or settles those that expired unthrown. Both ends go
 * through the same settlement, which pays the budget in full. The count of blasts drives it all:
 * it times the next blast, picks its place and marks a bomb as done.
 */
import { fail, type Fields } from '../../../../v2/src/primitives';
import type { AuthorityFeatureGrant, ServerMs } from '../../../../v2/src/records/authority';
import { VOSK_BLASTS } from '../../../../v2/src/vosk/blasts';
import { VOSK_CANNONS } from '../../../../v2/src/vosk/cannons';
import type { VoskSourceId } from '../../../../v2/src/vosk/products';
import { ofSeat, tell } from '../../../rooms/events';
import type { Fish, Prize, Room, Seat } from '../../../rooms/room';
import type { FeatureRequests } from '../../../rooms/requests';
import { multipleAt } from '../fish-row';
import { type Budget, type BudgetTerms, type GrantBook, grantRow } from '../grants';
import { fishAround, rewardParts } from '../parts';
import { toField } from '../pond';
import type { TablePart } from '../table';

const HOP_MS = 1000;
const BLAST = { reach: 420, most: 4, highestMultiple: 12 };

interface ThrownBomb {
  readonly budget: Budget;
  readonly item: Fields;
  /** Until then it waits for its player to throw it. */
  startedAt?: ServerMs;
  /**
   * How many have landed. At the length of VOSK_BLASTS the bomb is settled and the step drops it.
   */
  blasts: number;
}

/** Bombs from the backpack. Each hops through the pond and takes fish where it lands; its last blast pays the rest. */
export class ThrownBombs implements TablePart {
  private bombs: ThrownBomb[] = [];
  private readonly sourceId: VoskSourceId;

  constructor(
    private readonly room: Room,
    private readonly book: GrantBook,
  ) {
    this.sourceId = room.rules.sourceId as VoskSourceId;
  }

  readonly requests = {
    'vosk-item-bomb-start': (seat, { grantId }, now) => {
      const bomb = this.bombs.find(({ budget }) => budget.seat === seat && budget.grantId === grantId);
      // A second start is refused too, as it would set the clock back in the middle of the flight.
      if (!bomb || bomb.startedAt !== undefined) return fail('VOSK_ITEM_UNKNOWN');
      bomb.startedAt = now;
      // With the cannon in front, entry n is where hop n begins: the first at the player's seat,
      // each later one at the blast before it.
      const places = [VOSK_CANNONS[this.sourceId][seat.number]!, ...VOSK_BLASTS];
      const hops = VOSK_BLASTS.map((end, index) => ({ start: places[index]!, end }));
      this.tell(bomb, now, {
        kind: 'vosk-item-bomb-started',
        presentation: { p: hops },
        flightMs: HOP_MS,
        bombStartedAt: now,
      });
      return { grantId, at: now };
    },
  } satisfies FeatureRequests;

  give(terms: BudgetTerms, item: Fields): Budget {
    const budget = this.book.open(terms);
    this.bombs.push({ budget, item, blasts: 0 });
    return budget;
  }

  step(now: ServerMs): void {
    for (const bomb of this.bombs) {
      const { startedAt, budget, blasts } = bomb;
      // The first blast is due 1000 ms after the throw, the second after 2000. One step sets off
      // at most one blast per bomb, so a late step catches up over the next ones.
      if (startedAt !== undefined && now >= startedAt + (blasts + 1) * HOP_MS) this.explode(bomb, now);
      // Expiry counts only for bombs that were never thrown; a thrown one runs to its last blast.
      if (startedAt !== undefined || now < budget.expiresAt) continue;
      // Skipping to the full count makes the settlement final, so the whole budget is paid as the
      // tail, and the filter below removes the bomb.
      bomb.blasts = VOSK_BLASTS.length;
      this.settle(bomb, [], now, { reason: 'expiry' });
    }
    this.bombs = this.bombs.filter(({ blasts }) => blasts < VOSK_BLASTS.length);
  }

  /** Clients follow such a bomb by its events. */
  grants(): AuthorityFeatureGrant[] {
    return this.bombs.map(({ budget, item }) => ({
      type: 'vosk-item-bomb',
      ...grantRow(budget),
      sourceFeature: 'Bomb',
      ...item,
    }));
  }

  leave(seat: Seat, now: ServerMs): void {
    this.bombs = this.book.closeAll(this.bombs, seat, now);
  }

  private explode(bomb: ThrownBomb, now: ServerMs): void {
    const { room, sourceId } = this;
    const { budget, blasts } = bomb;
    const position = VOSK_BLASTS[blasts]!;
    const parts: { fish: Fish; units: number }[] = [];
    // A running copy: the budget itself only shrinks when the settlement pays.
    let { left } = budget;
    for (const fish of fishAround(room, toField(position), BLAST)) {
      const units = multipleAt(sourceId, fish, now) * budget.power;
      // Too dear a fish swims on, but a cheaper one after it may still fit. With 100 left, fish
      // worth 80, 50 and 20 give 80 and 20.
      if (units > left) continue;
      left -= units;
      parts.push({ fish, units });
      room.fish.delete(fish.id);
    }
    // Counted before settling, which compares the count with the number of blasts to find the last
    // one.
    bomb.blasts += 1;
    this.settle(bomb, parts, now, { position });
  }

  /** Pays for what a blast has taken, and with the last one what is left. */
  private settle(bomb: ThrownBomb, parts: Prize['parts'], now: ServerMs, fields: Fields): void {
    const { budget } = bomb;
    const final = bomb.blasts === VOSK_BLASTS.length;
    const caught = parts.reduce((sum, { units }) => sum + units, 0);
    // Worked out before the payment lowers what is left. With 100 left and 30 caught, the last
    // blast pays a tail of 70.
    const tail = final ? budget.left - caught : 0;
    this.book.pay(budget, caught + tail);
    this.tell(bomb, now, {
      kind: 'vosk-item-bomb-stage',
      stage: bomb.blasts,
      final,
      captured: true,
      parts: rewardParts(parts),
      reward: String(caught + tail),
      tailReward: String(tail),
      balanceUnits: String(budget.seat.purse.balance),
      ...fields,
    });
    if (final) this.book.list(budget, budget.total, now);
  }

  private tell({ budget }: ThrownBomb, at: ServerMs, fields: Fields & { readonly kind: string }): void {
    const { seat, grantId, lockedWeapon } = budget;
    tell(this.room, { ...ofSeat(seat), at, grantId, nativeWeaponType: lockedWeapon, ...fields });
  }
}
