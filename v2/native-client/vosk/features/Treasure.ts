import type { VoskRoomEvent } from '../../../src/vosk/records';
import type { VoskPart } from '../room/joins';
import { LuckyChest } from '../room/seats/LuckyChest';
import type { VoskPond } from '../room/VoskPond';
import type { Awards } from './awards/Awards';

const PLACES = { left: { x: 200, y: 200 }, right: { x: 1755, y: 200 } };

interface TreasureNews extends VoskRoomEvent {
  readonly seat: number;
  readonly at: number;
  readonly lucky?: unknown;
  readonly reward?: unknown;
}

/** The treasure that the player's shots fill, and what it gives him. */
export class Treasure {
  /** Only rooms with a treasure have a chest. */
  readonly parts: readonly VoskPart[];
  private readonly chest: LuckyChest | undefined;

  constructor(
    private readonly room: VoskPond,
    private readonly awards: Awards,
  ) {
    const { art, init } = room;
    const hasChest = art.luckyTreasure && init.settings.luckyProgress > 0;
    this.chest = hasChest ? new LuckyChest(room, art.luckyTreasure!) : undefined;
    this.parts = this.chest ? [this.chest] : [];
  }

  follow(event: VoskRoomEvent): void {
    const { room, chest, awards } = this;
    const { kind, seat, at, lucky, reward } = event as TreasureNews;
    if (!room.seats.isOwn(seat)) return;
    chest?.update(lucky);
    if (kind !== 'lucky' || (chest && !chest.open(at))) return;
    awards.show(PLACES[seat === 0 || seat === 3 ? 'left' : 'right'], reward, seat);
  }
}
