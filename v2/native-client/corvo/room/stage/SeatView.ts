import { CORVO_PLANE } from '../../../../src/mirror-corvo/geometry';
import type { CorvoPose } from '../../../../src/mirror-corvo/world/pose';
import { FIRST_BOSS_PATH } from '../../../../src/mirror-corvo/world/curves';
import type { Point } from '../../../../src/records/geometry';

const DEGREES = 180 / Math.PI;

/**
 * The pond as the own player sees it: he always sits at the bottom, so for those at the top it is turned upside down. The
 * authority's plane has y upwards, what is drawn has y downwards.
 */
export class SeatView {
  readonly mirrored: boolean;

  constructor(readonly ownSeat: number) {
    this.mirrored = ownSeat >= 2;
  }

  /** From the authority's y to the one that is drawn, and back. */
  y(y: number): number {
    return this.mirrored ? y : CORVO_PLANE.height - y;
  }

  point({ x, y }: Point): Point {
    return { x, y: this.y(y) };
  }

  isBottom(seat: number): boolean {
    return seat < 2 !== this.mirrored;
  }

  /** Which of the four places on the screen a player has: 0 and 1 are at the bottom. */
  placeOf(seat: number): number {
    return (this.mirrored ? seat + 2 : seat) % 4;
  }

  /** Degrees by which something is turned that points along one of the authority's directions. */
  turn({ x, y }: Point): number {
    return Math.atan2(x, this.mirrored ? -y : y) * DEGREES;
  }

  /** A fish as it lies before the eye, whose y runs up. */
  pose(pose: CorvoPose, pathId: number): CorvoPose {
    if (!this.mirrored) return pose;
    const { position, right, up, forward } = pose;
    const placed = { ...position, y: CORVO_PLANE.height - position.y };
    if (pathId >= FIRST_BOSS_PATH) return { ...pose, position: placed };
    return {
      position: placed,
      right,
      up: { x: -up.x, y: up.y, z: -up.z },
      forward: { ...forward, y: -forward.y },
    };
  }
}
