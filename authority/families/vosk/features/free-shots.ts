/*
 * Keeps magazines of ten free shots, each backed by a budget from the grant book. A magazine is
 * filled from a backpack item or by the capture of a FreeSpin fish. An order that matches it is
 * armed at no cost, launched moves the shot from remaining to flying, prize limits the catch to
 * the budget, and after settles the shot. Once nothing is flying and the magazine is empty or
 * expired, step closes its budget.
 */
import type { Fields } from '../../../../v2/src/primitives';
import type { AuthorityFeatureGrant, ServerMs } from '../../../../v2/src/records/authority';
import type { VoskSourceId } from '../../../../v2/src/vosk/products';
import { FREE_SPIN_WEAPON } from '../../../../v2/src/vosk/weapons';
import type { FireOrder, Hit, Prize, Room, Seat, Shot, Weapon } from '../../../rooms/room';
import { bonusOf, OUT_OF_REACH, prizeOf } from '../bonuses';
import { multipleAt } from '../fish-row';
import { type Budget, type BudgetTerms, type GrantBook, grantRow, termsOf } from '../grants';
import { cannonShot } from '../gunnery';
import type { TablePart } from '../table';

const SHOTS = 10;
const LASTS_MS = 120_000;

interface Magazine {
  readonly budget: Budget;
  readonly nativeWeaponType: number;
  /** Of the backpack item that it came from. */
  readonly item: Fields | undefined;
  /**
   * Shots not fired yet. With flying it never adds up to more than 10: a launch moves one across
   * and a miss moves it back.
   */
  remaining: number;
  /**
   * Shots fired but not settled. While there are any, step keeps the magazine open, so that their
   * hits can still draw on the budget.
   */
  flying: number;
}

/**
 * Free spins and free bullets: ten shots that cost nothing and catch fish as long as the budget can pay them. A shot
 * that hits nothing comes back, and what is left after the last one is paid out.
 */
export class FreeShots implements TablePart {
  private magazines: Magazine[] = [];
  private readonly sourceId: VoskSourceId;

  constructor(
    private readonly room: Room,
    private readonly book: GrantBook,
  ) {
    this.sourceId = room.rules.sourceId as VoskSourceId;
  }

  /** Fills a magazine from the backpack. */
  give(terms: BudgetTerms, item: Fields): Budget {
    return this.fill(this.book.open(terms), terms.lockedWeapon, item).budget;
  }

  arm(seat: Seat, order: FireOrder): Weapon | undefined {
    // Weapon and power must both equal those of the budget; any other order gets no free shot
    // here. Of two magazines that match, the first in the list is used.
    const magazine = this.magazines.find(({ budget, remaining }) => {
      const { lockedWeapon, power } = budget;
      const isAsked = order.weapon === lockedWeapon && order.power === power;
      return budget.seat === seat && remaining > 0 && isAsked;
    });
    if (!magazine) return undefined;
    const { remaining, flying, budget } = magazine;
    const { shotIntervalMs, returnShare } = this.room.rules;
    const weapon = cannonShot(this.sourceId, budget.lockedWeapon, budget.power, shotIntervalMs);
    // A hit may win this shot's share of what is left.
    const stake = budget.left / (remaining + flying) / returnShare;
    // With 1080 left, 4 shots remaining and 2 flying, a shot's share is 180, and a returnShare of
    // 0.9 makes the stake 200. The divisor can't be zero, as arm takes a magazine with shots
    // remaining. The grantId leads the bullet back to its magazine.
    return { ...weapon, cost: 0, stake, grantId: budget.grantId };
  }

  launched({ weapon }: Shot): void {
    const magazine = this.magazineOf(weapon);
    if (!magazine) return;
    magazine.remaining -= 1;
    magazine.flying += 1;
  }

  prize(hit: Hit): Prize | undefined {
    const { weapon } = hit.shot;
    const magazine = this.magazineOf(weapon);
    // A free shot is priced by its budget whatever it hits, so a FreeSpin fish caught with one
    // opens no further magazine.
    if (magazine) return this.freePrize(hit, magazine.budget);
    const bonus = bonusOf(this.room, hit.fish);
    if (bonus?.kind !== 'FreeSpin') return undefined;
    const { fish } = hit;
    const total = fish.multiple * weapon.power;
    // The budget is opened inside win, so a hit that wins nothing leaves no grant behind. The fish
    // itself pays 0 units: its total, such as 30 * 10 = 300, goes into the terms of the budget.
    const win = () => {
      const budget = this.book.open(termsOf(hit, total, LASTS_MS));
      const opened = this.fill(budget, FREE_SPIN_WEAPON);
      return { sourceFeature: bonus.kind, grant: rowOf(opened) };
    };
    return prizeOf(this.room, bonus, { parts: [{ fish, units: 0 }], multiple: fish.multiple, win }, total);
  }

  after(shot: Shot, hit: Hit | undefined): Fields | undefined {
    const magazine = this.magazineOf(shot.weapon);
    if (!magazine) return undefined;
    // The shot has landed either way. A hit uses it up even if the fish gets away; a miss puts it
    // back into remaining.
    magazine.flying -= 1;
    if (hit) return undefined;
    magazine.remaining += 1;
    return { returnedFree: true };
  }

  step(now: ServerMs): void {
    const isOver = ({ remaining, flying, budget }: Magazine) =>
      flying === 0 && (remaining === 0 || now >= budget.expiresAt);
    for (const magazine of this.magazines) {
      // Expiry takes the unfired shots, so arm finds none, but those in flight are still settled.
      // If one of them misses and comes back, the next step takes it too.
      if (now >= magazine.budget.expiresAt) magazine.remaining = 0;
      if (isOver(magazine)) this.book.close(magazine.budget, now);
    }
    // The same test as in the loop, so what was closed is dropped and can't be closed again by the
    // next step.
    this.magazines = this.magazines.filter((magazine) => !isOver(magazine));
  }

  grants(): AuthorityFeatureGrant[] {
    return this.magazines.map(rowOf);
  }

  leave(seat: Seat, now: ServerMs): void {
    this.magazines = this.book.closeAll(this.magazines, seat, now);
  }

  private magazineOf({ grantId }: Weapon): Magazine | undefined {
    return grantId === undefined ? undefined : this.magazines.find(({ budget }) => budget.grantId === grantId);
  }

  private fill(budget: Budget, nativeWeaponType: number, item?: Fields): Magazine {
    const magazine = { budget, nativeWeaponType, item, remaining: SHOTS, flying: 0 };
    this.magazines.push(magazine);
    return magazine;
  }

  /** A fish that the budget can't pay gets away. */
  private freePrize({ fish, at }: Hit, budget: Budget): Prize {
    // At power 10, a multiple of 12 makes 120 units, which a budget of 150 can pay; a multiple of
    // 16 makes 160, which puts the fish out of reach.
    const units = multipleAt(this.sourceId, fish, at) * budget.power;
    return {
      parts: [{ fish, units }],
      multiple: fish.multiple,
      worth: units <= budget.left ? units : OUT_OF_REACH,
      win: () => {
        // The room pays a prize itself.
        budget.left -= units;
        return {};
      },
    };
  }
}

/**
 * The item comes last, so its fields replace those of the same name.
 */
const rowOf = ({ budget, nativeWeaponType, remaining, item }: Magazine): AuthorityFeatureGrant => ({
  type: 'free-magazine',
  ...grantRow(budget),
  nativeWeaponType,
  remaining,
  active: true,
  ...item,
});
