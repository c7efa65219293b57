import { CORVO_GUN_BASES } from '../../../../src/mirror-corvo/geometry';
import { corvoMedalStack, type CorvoMedal, type CorvoMedalPlace } from '../../../../src/mirror-corvo/medal-stack';
import type { Point } from '../../../../src/records/geometry';
import type { SeatView } from '../stage/SeatView';

export interface MedalSlot {
  /** Moves when a medal before it goes. */
  position(): Point;
  release(): void;
}

/** Medals stand one behind the other, from their cannon towards the middle of the pond. */
export class MedalSlots {
  private readonly taken = new Map<number, { readonly medal: CorvoMedal }[]>();

  constructor(private readonly view: SeatView) {}

  reserve(seat: number, medal: CorvoMedal): MedalSlot {
    const slot = { medal };
    const row = this.taken.get(seat) ?? [];
    this.taken.set(seat, row);
    row.push(slot);
    const { x, y } = this.view.point(CORVO_GUN_BASES[seat]!);
    const isBottom = this.view.isBottom(seat);
    let place: CorvoMedalPlace = { x, distance: 0 };
    return {
      position() {
        const stack = corvoMedalStack(
          row.map((each) => each.medal),
          isBottom,
          x,
        );
        // Once it has been released it stays where it was.
        place = stack[row.indexOf(slot)] ?? place;
        return { x: place.x, y: isBottom ? y - place.distance : y + place.distance };
      },
      release() {
        const index = row.indexOf(slot);
        if (index >= 0) row.splice(index, 1);
      },
    };
  }
}
