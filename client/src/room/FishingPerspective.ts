import type { Point } from '../../../v2/src/records/geometry';

/** How the player sees the table: one who sits at the top sees the field flipped, so that everybody's cannon is below. */
export class FishingPerspective {
  readonly ownSeat: number;
  readonly mirrored: boolean;

  constructor(ownSeat = 0) {
    this.ownSeat = [0, 1, 2, 3].includes(ownSeat) ? ownSeat : 0;
    this.mirrored = this.ownSeat >= 2;
  }

  point = ({ x, y }: Readonly<Point>): Point => ({ x, y: this.mirrored ? 720 - y : y });
  inverse = this.point;

  displaySeat = (seat: number): number => (this.mirrored ? 3 - seat : seat);
  worldSeat = this.displaySeat;

  /** Degrees, 0 pointing up the screen. */
  angle = (degrees: number): number => (this.mirrored ? 180 - degrees : degrees);
  inverseAngle = this.angle;
}
