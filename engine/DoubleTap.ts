import type { Point } from './geometry';

/** From press to press: a double tap is no slower, and no wider. */
export const DOUBLE_TAP_MS = 350;
const REACH = 30;

/** In pixels of the page, as the stage counts them too. */
export const isNear = (one: Point, other: Point): boolean => Math.hypot(one.x - other.x, one.y - other.y) < REACH;

interface Press<Met> {
  readonly finger: number;
  readonly at: number;
  readonly place: Point;
  readonly met: Met;
}

const placeOf = ({ clientX: x, clientY: y }: PointerEvent): Point => ({ x, y });

/**
 * Tells the second press of a double tap whose first one has changed what lies there. It would be a shot where a panel has
 * closed, and a choice where one has opened. Quick presses on what stays all count.
 */
export class DoubleTap<Met> {
  private before: Press<Met> | undefined;

  constructor(
    /** What a press at a place of the page meets. */
    private readonly metAt: (place: Point) => Met,
    private readonly isSame: (one: Met, other: Met) => boolean = Object.is,
  ) {}

  isSecond(event: PointerEvent): boolean {
    const { before, metAt, isSame } = this;
    const place = placeOf(event);
    const met = metAt(place);
    const isDouble = before && event.timeStamp - before.at < DOUBLE_TAP_MS && isNear(place, before.place);
    // Where the first one's button is left, its neighbour is meant.
    if (isDouble && !isSame(met, before.met) && !isSame(metAt(before.place), before.met)) return true;
    this.before = { finger: event.pointerId, at: event.timeStamp, place, met };
    return false;
  }

  /** Whoever has pushed a list on may push it again at once. */
  lift(event: PointerEvent): void {
    const { before } = this;
    if (before?.finger === event.pointerId && !isNear(placeOf(event), before.place)) this.before = undefined;
  }
}

/** For a button that stays in its place and takes back what it has done: the second press of a double tap does nothing. */
export function unlessDoubled(act: () => void): () => void {
  let actedAt = -Infinity;
  return () => {
    const now = performance.now();
    if (now - actedAt < DOUBLE_TAP_MS) return;
    actedAt = now;
    act();
  };
}
