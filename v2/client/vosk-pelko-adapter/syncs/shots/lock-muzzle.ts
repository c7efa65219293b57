import type { Point } from '../../../../src/records/geometry';

/** A cannon: what it turns about, and the end of its barrel. */
export interface Muzzle {
  readonly pivot: Point;
  readonly tip: Point;
}

/** How a homing shot leaves the barrel before it is where the authority has it. */
export interface PelkoLaunchLead {
  readonly tip: Point;
  readonly velocity: Point;
  /** In seconds. */
  readonly duration: number;
  /** Milliseconds by the authority's clock. */
  readonly bornAt: number;
}

export interface Course {
  readonly point: Point;
  /** Per second. */
  readonly velocity: Point;
}

const TINY = 0.001;
const SHORTEST = 0.12;
/** The lead lasts so much longer than the flight from the authority's start to the muzzle. */
const STRETCH = 1.8;

const isLength = (length: number) => Number.isFinite(length) && length >= TINY;

/** `origin` and `velocity` are the authority's. Without a usable cannon the shot simply starts there. */
export function pelkoLaunchLead(
  { pivot, tip }: Muzzle,
  origin: Point,
  velocity: Point,
  bornAt: number,
): PelkoLaunchLead | undefined {
  const barrel = { x: tip.x - pivot.x, y: tip.y - pivot.y };
  const length = Math.hypot(barrel.x, barrel.y);
  const speed = Math.hypot(velocity.x, velocity.y);
  if (!isLength(length) || !isLength(speed) || !Number.isFinite(bornAt)) return undefined;
  const distance = Math.hypot(origin.x - tip.x, origin.y - tip.y);
  return {
    tip: { x: tip.x, y: tip.y },
    velocity: { x: (barrel.x / length) * speed, y: (barrel.y / length) * speed },
    duration: Math.max(SHORTEST, (STRETCH * distance) / speed),
    bornAt,
  };
}

/** Blends the way out of the barrel into the authority's course, smoothly in place and speed. */
export function samplePelkoLaunchLead(lead: PelkoLaunchLead | undefined, instant: number, course: Course): Course {
  if (!lead) return course;
  const seconds = Math.max(0, (instant - lead.bornAt) / 1000);
  const share = seconds / lead.duration;
  if (share >= 1) return course;
  const weight = share * share * (3 - 2 * share);
  const rate = (6 * share * (1 - share)) / lead.duration;
  const { point, velocity } = course;
  const along = (axis: 'x' | 'y') => {
    const start = lead.tip[axis] + lead.velocity[axis] * seconds;
    const offset = point[axis] - start;
    return {
      place: start + offset * weight,
      speed: lead.velocity[axis] + (velocity[axis] - lead.velocity[axis]) * weight + offset * rate,
    };
  };
  const [x, y] = [along('x'), along('y')];
  return { point: { x: x.place, y: y.place }, velocity: { x: x.speed, y: y.speed } };
}
