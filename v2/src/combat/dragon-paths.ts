import { SOURCE_PACKS } from '../numeric/source-packs';
import { fail, requireValue } from '../primitives';
import type { Point } from '../records/geometry';
import { SOURCE_SCALE, type SourcePackPath } from '../records/source-pack';

const STEP = 0.2;
const TURN = 0.15;
const MAX_STEPS = 150_000;
const CHORDS = 100;
/** How near a steered fish comes to a point before it takes the next, and to its last one. */
const NEAR = 50;
const ARRIVED = 15;

type ControlPoints = SourcePackPath['controlPoints'];

interface Motion {
  length: number;
  /** World positions of a steered fish, x before y. */
  steps?: Float64Array;
}

const paths: ReadonlyMap<string, SourcePackPath> = new Map(
  [...SOURCE_PACKS].flatMap(([pack, record]) => record.paths.map((path) => [`dragon${pack}_p${path.id}`, path])),
);
const motions = new Map<string, Motion>();

/** Compass bearing: 0 up, 90 right. */
const bearing = (a: Point, b: Point) => (Math.atan2(b.y - a.y, b.x - a.x) * 180) / Math.PI + 90;

/** The target angle brought to the current one's sign. */
function redetect(target: number, current: number): number {
  if (current < 0 && target > 0) return target - 360;
  return current >= 0 && target < 0 ? target + 360 : target;
}

function steer(heading: number, wanted: number): number {
  let target = redetect(wanted, heading);
  if ((target - heading + 360) % 360 >= 180) {
    const turned = heading - TURN;
    target = redetect(target, turned);
    return (target - turned + 360) % 360 < 180 ? target : turned;
  }
  const turned = heading + TURN;
  target = redetect(target, turned);
  const rest = target - turned + 360;
  return rest % 360 >= 180 || rest < 0 ? target : turned;
}

const inPlane = ({ x, y }: Point) => x >= 0 && x <= 960 && y >= 0 && y <= 540;
const farOut = ({ x, y }: Point) => x < -500 || x > 1500 || y < -500 || y > 1500;

/** Steers a fish from point to point; authority and client must take the very same steps. */
export function follow(points: ControlPoints): Float64Array {
  const steps: number[] = [];
  let at: Point = points[0];
  let heading = bearing(points[0], points[1]);
  let next = 0;
  let entered = false;
  // The fish steers by the target of the step before, so it turns once more towards a point that it has just taken.
  let aimedAt: Point = points[0];
  for (let count = 0; count < MAX_STEPS; count++) {
    const target = points[next]!;
    if (next > 0) heading = steer(heading, bearing(at, aimedAt));
    const direction = ((heading - 90) * Math.PI) / 180;
    at = { x: at.x + Math.cos(direction) * STEP, y: at.y + Math.sin(direction) * STEP };
    steps.push(at.x * SOURCE_SCALE, at.y * SOURCE_SCALE);
    entered ||= inPlane(at);
    aimedAt = target;
    const distance = Math.hypot(target.x - at.x, target.y - at.y);
    if (next < 3) {
      if (distance < NEAR) next++;
      if (entered && farOut(at)) return Float64Array.from(steps);
    } else if (distance < ARRIVED) return Float64Array.from(steps);
  }
  return fail('7001_ORIGINAL_PATH_DID_NOT_TERMINATE');
}

/** World point of a Bézier path at the curve parameter t. */
export function cubic({ controlPoints: [a, b, c, d] }: Pick<SourcePackPath, 'controlPoints'>, t: number): Point {
  const u = 1 - t;
  const [p, q, r, s] = [u * u * u, 3 * u * u * t, 3 * u * t * t, t * t * t];
  return {
    x: (p * a.x + q * b.x + r * c.x + s * d.x) * SOURCE_SCALE,
    y: (p * a.y + q * b.y + r * c.y + s * d.y) * SOURCE_SCALE,
  };
}

function measure(path: SourcePackPath): Motion {
  if (path.type === 0) {
    const steps = follow(path.controlPoints);
    return { steps, length: (steps.length / 2) * STEP * SOURCE_SCALE };
  }
  let length = 0;
  for (let i = 1; i <= CHORDS; i++) {
    const from = cubic(path, (i - 1) / CHORDS);
    const to = cubic(path, i / CHORDS);
    length += Math.hypot(to.x - from.x, to.y - from.y);
  }
  return { length };
}

/** Measured when first asked for: start-up stays cheap, and a bad path harms only its own fish. */
function motionOf(pathKey: string, path: SourcePackPath): Motion {
  let motion = motions.get(pathKey);
  if (!motion) motions.set(pathKey, (motion = measure(path)));
  return motion;
}

/** A path's length in world units; nothing for a key that no pack holds. */
export function dragonPathLength(pathKey: string): number | undefined {
  const path = paths.get(pathKey);
  return path && motionOf(pathKey, path).length;
}

/** The world point at a share of the travel time, 0 to 1. On a curve that share is the curve's own parameter. */
export function sampleDragonPath(pathKey: string, t: number): Point {
  const path = paths.get(pathKey);
  requireValue(path, '7001_PATH_REQUIRED');
  const { steps } = motionOf(pathKey, path);
  if (!steps) return cubic(path, Math.min(1, Math.max(0, t)));
  const count = steps.length / 2;
  const step = Math.min(count - 1, Math.max(0, Math.floor(t * count)));
  return { x: steps[2 * step]!, y: steps[2 * step + 1]! };
}
