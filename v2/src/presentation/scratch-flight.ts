import { clamped } from './easing';
import type { Point } from '../records/geometry';
import { segmentHeading } from './shot-heading';

interface Reach {
  readonly origin: Point;
  /** Degrees: 0 up, clockwise. */
  readonly angle: number;
  readonly length: number;
}

/** A shot that is a stroke over the field, at one moment. */
export interface ScratchPose {
  /** How far the sweep has come. */
  readonly head: Point;
  /** From the muzzle a little past the head, while it sweeps. */
  readonly beam: Reach & { readonly visible: boolean };
  /** The whole stroke, which fades once it is done. */
  readonly net: Reach & { readonly alpha: number };
}

const PAST_HEAD = 1.1;

const distance = (from: Point, to: Point) => Math.hypot(to.x - from.x, to.y - from.y);

export function scratchPresentation(
  start: Point,
  end: Point,
  muzzle: Point,
  ageMs: number,
  growMs = 300,
  activeMs = 300,
): ScratchPose {
  const share = clamped(ageMs / growMs);
  const head = { x: start.x + (end.x - start.x) * share, y: start.y + (end.y - start.y) * share };
  return {
    head,
    beam: {
      origin: { ...muzzle },
      angle: segmentHeading(muzzle, head),
      length: PAST_HEAD * distance(muzzle, head),
      visible: ageMs >= 0 && ageMs < growMs,
    },
    net: {
      origin: { ...start },
      angle: segmentHeading(start, end),
      length: distance(start, end),
      alpha: clamped(1 - (ageMs - growMs) / activeMs),
    },
  };
}
