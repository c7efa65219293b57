/*
 * Sets aside a share of the cost of each paid hit in a chest that belongs to the seat. The hits
 * are counted in after, and step pays out a chest that has reached the threshold and starts it
 * again from zero. Until then owes reports what is in it, and leave pays that.
 */
import type { Fields } from '../../../../v2/src/primitives';
import type { ServerMs } from '../../../../v2/src/records/authority';
import { VOSK_FEATURES } from '../../../../v2/src/vosk/features/config';
import { award, payable } from '../../../accounts/purse';
import { ofSeat, tell } from '../../../rooms/events';
import { PerSeat } from '../../../rooms/PerSeat';
import type { Hit, Room, Seat, Shot } from '../../../rooms/room';
import { isShown } from '../bonuses';
import type { TablePart } from '../table';

const luckyRule = (sourceId: number) => VOSK_FEATURES.luckyBonus.find((rule) => rule.sourceId === sourceId);

/** What goes into the chests of every stake; the prizes return as much less. */
export const luckyShare = (sourceId: number) => (luckyRule(sourceId)?.budgetBps ?? 0) / 10_000;
export const luckyThreshold = (sourceId: number) => luckyRule(sourceId)?.meterShots ?? 0;

const SHOWN_THRESHOLD = 5;

interface Chest {
  progress: number;
  units: number;
}

/** A chest that each player's paid hits fill. When the meter is full it opens, and when he leaves it is paid out. */
export class LuckyChests implements TablePart {
  private readonly chests = new PerSeat<Chest>(() => ({ progress: 0, units: 0 }));
  private readonly share: number;

  constructor(private readonly room: Room) {
    this.share = luckyShare(room.rules.sourceId);
  }

  private get threshold(): number {
    return isShown(this.room, 'Lucky') ? SHOWN_THRESHOLD : luckyThreshold(this.room.rules.sourceId);
  }

  after({ seat, weapon }: Shot, hit: Hit | undefined): undefined {
    // Misses and free shots add neither units nor progress. The fish need not be caught.
    if (!hit || weapon.cost === 0) return;
    const chest = this.chests.of(seat);
    // At 500 basis points the share is 0.05, so a shot that costs 200 offers 10 units to payable.
    chest.units += payable(seat.purse, weapon.cost * this.share);
    chest.progress += 1;
  }

  step(now: ServerMs): void {
    // The chest is emptied in place, so the collection doesn't change while it is walked through.
    for (const [seat, chest] of this.chests) if (chest.progress >= this.threshold) this.open(seat, chest, now);
  }

  playerFields(seat: Seat): Fields {
    // Several hits may land before the next step, so progress is cut off at the threshold. Reading
    // with get creates no chest for a seat without one.
    const progress = Math.min(this.threshold, this.chests.get(seat)?.progress ?? 0);
    return { lucky: { schema: 1, progress, threshold: this.threshold } };
  }

  owes(seat: Seat): number {
    return this.chests.get(seat)?.units ?? 0;
  }

  leave(seat: Seat): void {
    // Pay first: owes reads the chest that the next line deletes.
    award(seat.purse, this.owes(seat));
    this.chests.delete(seat);
  }

  private open(seat: Seat, chest: Chest, now: ServerMs): void {
    const { units } = chest;
    award(seat.purse, units);
    // Hits beyond the threshold are not carried over. The units were read before this, and the
    // event after it shows an empty meter.
    Object.assign(chest, { progress: 0, units: 0 });
    tell(this.room, {
      kind: 'vosk-lucky',
      ...ofSeat(seat),
      at: now,
      reward: String(units),
      balanceUnits: String(seat.purse.balance),
      vosk: this.playerFields(seat),
    });
  }
}
