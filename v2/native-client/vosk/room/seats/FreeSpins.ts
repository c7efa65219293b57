/*
 * Keeps a ring around each cannon whose player has an open FreeSpin. Each report of sessions
 * compares the seats with the rings that are there, makes new ones and disposes of those no longer
 * wanted; tick draws each by its own age.
 */
import { createVoskFreeSpinView, type VoskFreeSpinArt, type VoskFreeSpinView } from '../../art/effects/free-spin';
import type { VoskSceneSession } from '../../../../src/vosk/records';
import type { VoskPart } from '../joins';
import type { VoskPond } from '../VoskPond';
import { openFeature } from './open-feature';

interface Ring {
  readonly eventId: number;
  readonly born: number;
  readonly view: VoskFreeSpinView;
}

/** The ring of fire around the cannons that have free shots, in games 14003 and 38001. */
export class FreeSpins implements VoskPart {
  private readonly rings = new Map<number, Ring>();

  constructor(
    private readonly room: VoskPond,
    private readonly art: VoskFreeSpinArt,
  ) {}

  sessions(rows: readonly VoskSceneSession[], resume: boolean): void {
    const { layers, view, time, play } = this.room;
    const active = new Set<number>();
    for (const row of rows) {
      const state = openFeature(row, 'FreeSpin');
      const position = view.cannonAt(row.seat);
      if (!state || !position) continue;
      active.add(row.seat);
      // The same event keeps its ring, as a new one would start again from its beginning. Another
      // event in the same seat replaces it.
      if (this.rings.get(row.seat)?.eventId === state.eventId) continue;
      this.end(row.seat);
      // Past its first stage the game has been going on already, so the ring counts as resumed and
      // makes no sound, even at the player's own cannon.
      const resumed = resume || state.stage > 1;
      const ring = createVoskFreeSpinView(layers.fx, this.art, { position, seat: row.seat, resumed });
      this.rings.set(row.seat, { eventId: state.eventId, born: time.now(), view: ring });
      if (!resumed && row.seat === view.ownSeat) play(this.art.sound);
    }
    for (const seat of this.rings.keys()) if (!active.has(seat)) this.end(seat);
  }

  tick(now: number): void {
    for (const { born, view } of this.rings.values()) view.draw(now - born);
  }

  private end(seat: number): void {
    this.rings.get(seat)?.view.dispose();
    this.rings.delete(seat);
  }
}
