/*
 * Sets aside a share of the cost of each shot that hits, per seat, and pays it back by the boss's
 * clock. While shots feed the hoards, the step watches for the start of a roar and pays a portion
 * from those that hold a whole coin. A player who leaves gets the remainder. Both payments lower
 * the hoard and credit the purse together.
 */
import { AMOUNT_SCALE } from '../../../../v2/src/numeric/money';
import { swumMs } from '../../../../v2/src/projection/frozen-time';
import type { AuthorityRoomEvent, ServerMs } from '../../../../v2/src/records/authority';
import { samplePelkoBossClock } from '../../../../v2/src/vosk/boss/boss-clock';
import { award, payable } from '../../../accounts/purse';
import { ofSeat, tell } from '../../../rooms/events';
import { PerSeat } from '../../../rooms/PerSeat';
import type { Hit, Room, Seat, Shot } from '../../../rooms/room';
import type { TablePart } from '../table';
import type { Bosses } from './bosses';

/** What goes into the dragon's hoard of every stake; the prizes return as much less. */
export const HOARD_SHARE = 0.02;
/** He doesn't spit everything out at once. */
const PORTIONS = 3;

/** The dragon's hoard: each player's own, in units. He gives it back in whole coins as he roars, or when the player leaves. */
export class Roars implements TablePart {
  private readonly hoards = new PerSeat<{ units: number }>(() => ({ units: 0 }));
  private isRoaring = false;
  private count = 0;

  constructor(
    private readonly room: Room,
    private readonly bosses: Bosses,
  ) {}

  after({ seat, weapon }: Shot, hit: Hit | undefined): undefined {
    if (hit) this.hoards.of(seat).units += payable(seat.purse, weapon.cost * HOARD_SHARE);
  }

  step(now: ServerMs): void {
    const { boss } = this.bosses;
    const wasRoaring = this.isRoaring;
    // Set before the early return, so the end of a roar or the loss of the boss resets it. Only
    // the first step of a roar gets past, however long it lasts.
    this.isRoaring = boss !== undefined && samplePelkoBossClock(swumMs(boss, now)).clip === 'roar';
    if (!boss || !this.isRoaring || wasRoaring) return;
    this.count++;
    for (const [seat, hoard] of this.hoards) {
      // A third of the whole coins, rounded up: 7.5 coins give 3, the remaining 4.5 give 2, then 1
      // and 1, and half a coin stays.
      const units = Math.ceil(Math.floor(hoard.units / AMOUNT_SCALE) / PORTIONS) * AMOUNT_SCALE;
      if (units > 0) this.give(seat, units, { kind: 'vosk-roar', at: now, fishId: boss.id, index: this.count });
    }
  }

  owes(seat: Seat): number {
    return this.hoards.get(seat)?.units ?? 0;
  }

  leave(seat: Seat, now: ServerMs): void {
    // Fractions of a coin are paid here too. The entry is deleted last because the payment still
    // subtracts from it.
    const units = this.owes(seat);
    if (units > 0) this.give(seat, units, { kind: 'vosk-hoard', at: now });
    this.hoards.delete(seat);
  }

  private give(
    seat: Seat,
    units: number,
    news: Pick<AuthorityRoomEvent, 'kind' | 'at' | 'fishId'> & { readonly index?: number },
  ): void {
    this.hoards.of(seat).units -= units;
    award(seat.purse, units);
    tell(this.room, { ...news, ...ofSeat(seat), reward: String(units), balanceUnits: String(seat.purse.balance) });
  }
}
