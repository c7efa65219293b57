import type { Point } from '../../../v2/src/records/geometry';

/** Times are milliseconds since the shot's start. */
export interface FlightSegment {
  readonly from: Point;
  readonly to: Point;
  readonly start: number;
  readonly end: number;
  /** Degrees: 0 up, clockwise. */
  readonly angle: number;
}

/** The timed way of a shot. Each segment begins where and when the one before it ends. */
export interface FlightPath {
  readonly segments: readonly FlightSegment[];
  readonly duration: number;
}

export interface ProjectileSample extends Point {
  angle: number;
  ended: boolean;
}

/** How far a shot has come in a segment, 0 to 1. */
export const flownShare = ({ start, end }: FlightSegment, elapsed: number): number =>
  Math.min(1, Math.max(0, (elapsed - start) / (end - start)));

/** Where a shot is. Before its start it waits at the muzzle, after its end it stays where it has hit. */
export function sampleProjectile({ segments, duration }: FlightPath, elapsed: number): ProjectileSample {
  const segment = segments.find(({ end }) => end > elapsed) ?? segments.at(-1);
  if (!segment) return { x: 0, y: 0, angle: 0, ended: true };
  const { from, to, angle } = segment;
  const share = flownShare(segment, elapsed);
  return {
    x: from.x + (to.x - from.x) * share,
    y: from.y + (to.y - from.y) * share,
    angle,
    ended: elapsed >= duration,
  };
}
