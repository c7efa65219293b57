/*
 * Moves the boss through four visits, one from each side, as a pure step from one frozen state to
 * the next. Each step first moves the running glide, then finds the visit for the path time, and
 * starts an entrance or a departure when one is due. Path time picks the visits while delta time
 * drives the glides, so the caller must advance both together. Steps must be fine enough to land
 * in each visit and to finish its entrance glide before the departure. The events tell the caller
 * when to change clips.
 */
import { requireValue } from '../../primitives';
import type { Point } from '../../records/geometry';

/** The boss of 38003 looks into the scene from one side after the other. Its scene is centred on 0, with y upwards. */
export interface PelkoViewBox {
  readonly leftPoint: number;
  readonly rightPoint: number;
  readonly topPoint: number;
  readonly bottomPoint: number;
}

export interface PelkoPosition extends Point {
  readonly z: number;
}

interface Tween {
  readonly from: PelkoPosition;
  readonly to: PelkoPosition;
  readonly currentTimeSeconds: number;
  readonly durationSeconds: 1;
  /**
   * Set for the glide that leaves on the right, the last one. Its end sets `exited`.
   */
  readonly completesExit: boolean;
}

export interface PelkoBossMotion {
  readonly coordinateSpace: 'original-scene-world';
  readonly position: PelkoPosition;
  readonly tangentRadians: number;
  /**
   * Sides already entered, and below those already left. They make each side start and end at most
   * once, even if path time stays or goes back.
   */
  readonly entered: readonly PelkoBossSide[];
  readonly departed: readonly PelkoBossSide[];
  readonly tween?: Tween;
  readonly exited: boolean;
}

export type PelkoBossSide = 'bottom' | 'left' | 'top' | 'right';
export type PelkoBossEvent = 'start' | 'end' | 'exit-complete';

export interface PelkoBossStep extends PelkoViewBox {
  readonly pathTimeSeconds: number;
  readonly deltaSeconds: number;
}

interface Visit {
  readonly side: PelkoBossSide;
  /** In seconds of the boss's way, both included. */
  readonly from: number;
  readonly to: number;
  /**
   * One second before `to`, as long as a glide takes, so the boss keeps its heading until it has
   * left.
   */
  readonly leavesAt: number;
  readonly tangent: number;
  start(view: PelkoViewBox): Point;
  target(view: PelkoViewBox): Point;
  readonly leaving: Point;
}

const DEPTH = -500;
const OUTSIDE = 1000;

/**
 * The visits are in order and don't overlap. Between them, as from 19 to 20, no visit is found,
 * and the tangent falls back to 0.
 */
const VISITS: readonly Visit[] = [
  {
    side: 'bottom',
    from: 5,
    to: 19,
    leavesAt: 18,
    tangent: Math.PI / 2,
    start: ({ bottomPoint }) => ({ x: 0, y: bottomPoint - OUTSIDE }),
    // The root stops beyond the edge: for a bottom of -540 that is -756. The visit from the top
    // mirrors this, while left and right stop on the edge itself.
    target: ({ bottomPoint }) => ({ x: 0, y: 1.4 * bottomPoint }),
    leaving: { x: 0, y: -OUTSIDE },
  },
  {
    side: 'left',
    from: 20,
    to: 34,
    leavesAt: 33,
    tangent: 0,
    start: ({ leftPoint }) => ({ x: leftPoint - OUTSIDE, y: 0 }),
    target: ({ leftPoint }) => ({ x: leftPoint, y: 0 }),
    leaving: { x: -OUTSIDE, y: 0 },
  },
  {
    side: 'top',
    from: 35,
    to: 49,
    leavesAt: 48,
    tangent: -Math.PI / 2,
    start: ({ topPoint }) => ({ x: 0, y: topPoint + OUTSIDE }),
    target: ({ topPoint }) => ({ x: 0, y: 1.4 * topPoint }),
    leaving: { x: 0, y: OUTSIDE },
  },
  {
    side: 'right',
    from: 50,
    to: 66,
    leavesAt: 65,
    tangent: Math.PI,
    start: ({ rightPoint }) => ({ x: rightPoint + OUTSIDE, y: 0 }),
    target: ({ rightPoint }) => ({ x: rightPoint, y: 0 }),
    leaving: { x: 2 * OUTSIDE, y: 0 },
  },
];

const at = ({ x, y }: Point): PelkoPosition => Object.freeze({ x, y, z: DEPTH });

const requireFinite = (...values: number[]) => requireValue(values.every(Number.isFinite), 'PELKO_BOSS_NONFINITE');

export function initialPelkoBossMotion({
  leftPoint,
  rightPoint,
  topPoint,
  bottomPoint,
}: PelkoViewBox): PelkoBossMotion {
  // A NaN or an infinity would otherwise be carried from state to state by the sums.
  requireFinite(leftPoint, rightPoint, topPoint, bottomPoint);
  return Object.freeze({
    coordinateSpace: 'original-scene-world',
    position: at({ x: leftPoint - OUTSIDE, y: 0 }),
    tangentRadians: 0,
    entered: Object.freeze([]),
    departed: Object.freeze([]),
    exited: false,
  });
}

export function stepPelkoBossMotion(
  previous: PelkoBossMotion,
  input: PelkoBossStep,
): { state: PelkoBossMotion; animationEvents: PelkoBossEvent[] } {
  const { pathTimeSeconds, deltaSeconds, leftPoint, rightPoint, topPoint, bottomPoint } = input;
  requireFinite(pathTimeSeconds, deltaSeconds, leftPoint, rightPoint, topPoint, bottomPoint);
  requireValue(pathTimeSeconds >= 0 && deltaSeconds >= 0, 'PELKO_BOSS_NEGATIVE_TIME');
  const animationEvents: PelkoBossEvent[] = [];
  let { position, entered, departed, tween, exited } = previous;

  // The old glide moves before a new one can begin, so a glide that starts in this step stands at
  // 0 until the next.
  if (tween) {
    const moved = advance(tween, deltaSeconds);
    position = moved.position;
    // The glide is over when none comes back. Only the last departure then counts as the exit.
    if (!moved.tween && tween.completesExit) {
      exited = true;
      animationEvents.push('exit-complete');
    }
    tween = moved.tween;
  }
  const visit = VISITS.find(({ from, to }) => pathTimeSeconds >= from && pathTimeSeconds <= to);
  if (visit && !entered.includes(visit.side)) {
    entered = Object.freeze([...entered, visit.side]);
    // The boss jumps to its start outside the view; the glide covers only the way in. For the
    // bottom of a view at -540 it runs from -1540 to -756.
    position = at(visit.start(input));
    animationEvents.push('start');
    // A glide that still runs is kept, not replaced.
    tween ??= glide(position, at(visit.target(input)));
  }
  if (visit && pathTimeSeconds >= visit.leavesAt && !departed.includes(visit.side)) {
    departed = Object.freeze([...departed, visit.side]);
    animationEvents.push('end');
    const { x, y } = visit.leaving;
    // The way out is measured from where the boss stands: at the bottom from -756 to -1756. On the
    // right it is twice as long, from 960 to 2960.
    tween ??= glide(position, at({ x: position.x + x, y: position.y + y }), visit.side === 'right');
  }
  const state: PelkoBossMotion = Object.freeze({
    coordinateSpace: previous.coordinateSpace,
    position,
    tangentRadians: visit?.tangent ?? 0,
    entered,
    departed,
    ...(tween && { tween }),
    exited,
  });
  return { state, animationEvents };
}

const glide = (from: PelkoPosition, to: PelkoPosition, completesExit = false): Tween =>
  Object.freeze({ from, to, currentTimeSeconds: 0, durationSeconds: 1, completesExit });

/** The tween ends on its target exactly. */
function advance(tween: Tween, seconds: number): { position: PelkoPosition; tween?: Tween } {
  const { from, to } = tween;
  const elapsed = tween.currentTimeSeconds + seconds;
  // Time beyond the full second is dropped, and the missing tween tells the caller that the boss
  // has arrived.
  if (elapsed >= 1) return { position: to };
  const eased = easeInOutQuad(elapsed);
  // A quarter of a second into the entrance from -1540 to -756, the eased share is 0.125, so y is
  // -1540 + 784 * 0.125 = -1442.
  const position = at({ x: from.x + (to.x - from.x) * eased, y: from.y + (to.y - from.y) * eased });
  return { position, tween: Object.freeze({ ...tween, currentTimeSeconds: elapsed }) };
}

function easeInOutQuad(share: number): number {
  // Doubling splits the way into two halves that meet at 0.5: the first speeds up, the second
  // slows down. A share of 0.25 gives 0.125, and 0.75 gives 0.875.
  const u = 2 * share;
  return u < 1 ? (u * u) / 2 : -((u - 1) * (u - 3) - 1) / 2;
}
