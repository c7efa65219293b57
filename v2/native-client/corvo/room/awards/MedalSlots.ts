import { CORVO_GUN_BASES } from '../../../../src/mirror-corvo/geometry';
import type { Point } from '../../../../src/records/geometry';
import type { SeatView } from '../stage/SeatView';

export interface MedalSlot {
  /** Moves when a medal before it goes. */
  position(): Point;
  release(): void;
}

const STEP = 80;

/** Medals stand one behind the other, from their cannon towards the middle of the pond. */
export class MedalSlots {
  private readonly taken = new Map<number, object[]>();

  constructor(private readonly view: SeatView) {}

  reserve(seat: number): MedalSlot {
    const slot = {};
    const row = this.taken.get(seat) ?? [];
    this.taken.set(seat, row);
    row.push(slot);
    const { x, y } = this.view.point(CORVO_GUN_BASES[seat]!);
    const step = this.view.isBottom(seat) ? -STEP : STEP;
    return {
      position: () => ({ x, y: y + step * (Math.max(0, row.indexOf(slot)) + 1) }),
      release() {
        const place = row.indexOf(slot);
        if (place >= 0) row.splice(place, 1);
      },
    };
  }
}
