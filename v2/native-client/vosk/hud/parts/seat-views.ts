import type { Point } from '../../../../../engine/index';
import { SEATS, type CannonPlaces, type VoskSeatRow } from '../room-controls';

/** What a seat has to show. */
export interface SeatView {
  readonly row: VoskSeatRow | undefined;
  readonly cannon: Point | undefined;
  /** What a shot costs there; empty where that isn't known. */
  readonly cost: string;
}

/** The own weapon's cost is the room's: the player's row may be older than his last change of weapon. */
export const seatViews = (
  rows: readonly VoskSeatRow[],
  ownSeat: number,
  cannons: CannonPlaces,
  ownCost: string,
): SeatView[] =>
  SEATS.map((seat) => {
    const row = rows.find((each) => each.seat === seat);
    return { row, cannon: cannons[seat], cost: seat === ownSeat ? ownCost : (row?.cost ?? '') };
  });
