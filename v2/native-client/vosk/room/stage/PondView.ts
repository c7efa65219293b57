import type { Point, SceneNode } from '../../../../../engine/index';
import { STAGE } from '../../art/stage';

const { width, height } = STAGE;

/** Where things stand in a layer that has y downwards. */
export const place = (node: SceneNode, { x, y }: Point): SceneNode => node.at(x, height - y);

/**
 * How the player sees the pond, whose points have y upwards. In game 38003 it is turned and mirrored until his own cannon
 * stands at the bottom left; effects and controls then go where the pond's points show.
 */
export class PondView {
  readonly isTurned: boolean;
  readonly isMirrored: boolean;

  constructor(
    /** Cannons by seat. */
    readonly cannons: readonly Point[],
    readonly ownSeat: number,
    turns = false,
  ) {
    const own = cannons[ownSeat];
    const follows = turns && own !== undefined;
    this.isTurned = follows && ownSeat < 2;
    this.isMirrored = follows && (this.isTurned ? width - own.x : own.x) > width / 2;
  }

  cannonAt(seat: number): Point | undefined {
    return this.cannons[seat];
  }

  /** Where a point of the pond shows, y still upwards. It is also the way back. */
  viewPoint({ x, y }: Point): Point {
    const [across, up] = this.isTurned ? [width - x, height - y] : [x, y];
    return { x: this.isMirrored ? width - across : across, y: up };
  }

  /** For nodes outside of the pond. */
  placeFx(node: SceneNode, point: Point): SceneNode {
    return place(node, this.viewPoint(point));
  }

  /** Turns the pond's own layer. */
  layoutPond(pond: SceneNode): void {
    pond.pivot(width / 2, height / 2).at(width / 2, height / 2);
    pond.scale(this.isMirrored ? -1 : 1, 1);
    pond.rotation = this.isTurned ? 180 : 0;
  }

  /** How far a node in the pond's layers that points along a direction is turned, in degrees. */
  static heading({ x, y }: Point): number {
    return (Math.atan2(x, y) * 180) / Math.PI;
  }

  /** The same for a cannon, which stands outside of them. */
  cannonHeading(direction: Point): number {
    const degrees = PondView.heading(direction) + (this.isTurned ? 180 : 0);
    return this.isMirrored ? -degrees : degrees;
  }
}
