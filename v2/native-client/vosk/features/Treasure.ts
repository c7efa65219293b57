import type { ServerMs } from '../../../src/records/authority';
import type { VoskRoomEvent } from '../../../src/vosk/records';
import type { VoskPart } from '../room/joins';
import { cornerOf, LuckyChest, type Corners } from '../room/seats/LuckyChest';
import type { VoskPond } from '../room/VoskPond';
import type { Awards } from './awards/Awards';

/** Where the chest's prize begins, with y upwards. */
const PRIZE: Corners = { left: 200, right: 1755, bottom: 200, top: 890 };

interface TreasureNews extends VoskRoomEvent {
  readonly seat: number;
  readonly at: ServerMs;
  readonly lucky?: unknown;
  readonly reward?: unknown;
}

/** The treasure that the player's shots fill, and what it gives him. */
export class Treasure {
  /** Only rooms with a treasure have a chest. */
  readonly parts: readonly VoskPart[];
  private readonly chest: LuckyChest | undefined;
  private lastAwardAt: ServerMs = -Infinity;

  constructor(
    private readonly room: VoskPond,
    private readonly awards: Awards,
  ) {
    const { art, game, init } = room;
    const { luckyTreasure } = art;
    const isSeen = luckyTreasure && game.chest && init.settings.luckyProgress > 0;
    this.chest = isSeen ? new LuckyChest(room, luckyTreasure, game.chest) : undefined;
    this.parts = this.chest ? [this.chest] : [];
  }

  follow(event: VoskRoomEvent): void {
    const { room, chest, awards } = this;
    const { kind, seat, at, lucky, reward } = event as TreasureNews;
    if (!room.seats.isOwn(seat)) return;
    chest?.update(lucky);
    // An award that has been shown before doesn't come again.
    if (kind !== 'lucky' || !(at > this.lastAwardAt)) return;
    this.lastAwardAt = at;
    chest?.open();
    awards.show(cornerOf(PRIZE, room.ownCannon), reward, seat);
  }
}
