import { getPositionByRotationReturnPoint, type Heading, type Spot } from '../geometry/angles';

/** The rectangle in which bullets fly. */
export interface Field {
  readonly left: number;
  readonly right: number;
  /** The far edge; it has the smaller number. */
  readonly top: number;
  readonly down: number;
}

interface Course {
  readonly at: Spot;
  readonly heading: Heading;
  /** It has met an edge, and flies back from there. */
  readonly isBounced: boolean;
}

/** One step of a bullet that flies straight on, and back from the edges. */
export function fly(from: Spot, heading: Heading, distance: number, { left, right, top, down }: Field): Course {
  const step = getPositionByRotationReturnPoint(heading, distance);
  let [x, y] = [from.x + step.x, from.y + step.y];
  let turned = heading;
  // Only outwards: a cannon may stand behind an edge.
  if ((x < left && step.x < 0) || (x > right && step.x > 0)) {
    x = 2 * (x < left ? left : right) - x;
    turned = -turned;
  }
  if ((y < top && step.y < 0) || (y > down && step.y > 0)) {
    y = 2 * (y < top ? top : down) - y;
    turned = 180 - turned;
  }
  return { at: { x, y }, heading: turned, isBounced: turned !== heading };
}
