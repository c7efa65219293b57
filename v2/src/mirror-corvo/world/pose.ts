import { requireValue } from '../../primitives';
import type { ServerMs } from '../../records/authority';
import { CORVO_PLANE } from '../geometry';
import { MIRROR_CORVO_GAUSS_SYMBOL, type Vector3 } from '../source';
import { axesAlong, identityAxes, type CorvoAxes } from './axes';
import { FIRST_BOSS_PATH } from './curves';

/** How one fish takes its path. */
export interface CorvoMotion {
  /** Seconds of the path that it swims in one second. */
  speed: number;
  reverse: boolean;
  mirror: boolean;
  invert: boolean;
  /** 100 units each, towards the viewer. */
  zLayer: number;
  /** Beside the path, along the fish's own up. */
  rowOffset: number;
}

export interface CorvoPathPoint extends Vector3 {
  /** Seconds from the path's start at speed 1. */
  elapsed: number;
}

export interface CorvoWorldPath {
  id: number;
  points: CorvoPathPoint[];
  /** One entry a point: how a fish lies on the piece that ends there. */
  axes?: CorvoAxes[];
}

interface Swimmer {
  readonly bornAt: ServerMs;
  readonly symbolId: number;
  readonly pathId: number;
  readonly motion?: Partial<CorvoMotion>;
}

export interface CorvoPose extends CorvoAxes {
  position: Vector3;
}

const LAYER_DEPTH = 100;

/** The gauss fish that nobody leads needs no path that tells how it lies. */
export const isUpright = ({ symbolId, motion }: Pick<Swimmer, 'symbolId' | 'motion'>): boolean =>
  symbolId === MIRROR_CORVO_GAUSS_SYMBOL.id && !motion;

/** Where a fish is at a moment, and how it lies. Authority, pages and the app's room all take it from here. */
export function mirrorCorvoPose(fish: Swimmer, path: CorvoWorldPath, at: ServerMs, defaultSpeed: number): CorvoPose {
  const { motion } = fish;
  const { points } = path;
  const speed = motion?.speed ?? defaultSpeed;
  const canMove = Number.isFinite(speed) && speed > 0 && Number.isFinite(at) && points.length >= 2;
  requireValue(canMove, 'MIRROR_CORVO_MOTION');
  const swum = Math.max(0, ((at - fish.bornAt) / 1000) * speed);
  const reached = motion?.reverse ? Math.max(0, points.at(-1)!.elapsed - swum) : swum;

  const index = pieceAt(points, reached);
  const position = between(points[index - 1]!, points[index]!, reached);
  const axes = isUpright(fish) ? identityAxes() : path.axes?.[index];
  requireValue(axes, 'MIRROR_CORVO_MOTION_AXES');
  return motion ? moved(fish.pathId, position, axes, motion) : { position, ...copiedAxes(axes) };
}

/** Number of the point that ends the piece. */
function pieceAt(points: readonly CorvoPathPoint[], elapsed: number): number {
  let low = 1;
  let high = points.length - 1;
  while (low < high) {
    const middle = (low + high) >> 1;
    if (points[middle]!.elapsed < elapsed) low = middle + 1;
    else high = middle;
  }
  return low;
}

function between(a: CorvoPathPoint, b: CorvoPathPoint, elapsed: number): Vector3 {
  const share = Math.min(1, Math.max(0, (elapsed - a.elapsed) / (b.elapsed - a.elapsed || 1)));
  return { x: a.x + (b.x - a.x) * share, y: a.y + (b.y - a.y) * share, z: a.z + (b.z - a.z) * share };
}

function moved(pathId: number, { x, y, z }: Vector3, own: CorvoAxes, motion: Partial<CorvoMotion>): CorvoPose {
  const { reverse, mirror, invert, zLayer = 0, rowOffset = 0 } = motion;
  const turn = reverse ? -1 : 1;
  const { forward } = own;
  const heading = {
    x: forward.x * turn * (mirror ? -1 : 1),
    y: forward.y * turn * (invert ? -1 : 1),
    z: forward.z * turn,
  };
  const axes = pathId < FIRST_BOSS_PATH ? axesAlong(heading) : copiedAxes(own);
  const { up } = axes;
  const position = {
    x: (mirror ? CORVO_PLANE.width - x : x) + up.x * rowOffset,
    y: (invert ? CORVO_PLANE.height - y : y) + up.y * rowOffset,
    z: z + zLayer * LAYER_DEPTH + up.z * rowOffset,
  };
  return { position, ...axes };
}

const copiedAxes = ({ right, up, forward }: CorvoAxes): CorvoAxes => ({
  right: { ...right },
  up: { ...up },
  forward: { ...forward },
});
