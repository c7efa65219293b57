import { requireValue } from '../../../../src/primitives';
import type { Point } from '../../../../src/records/geometry';
import type { StageNode } from '../../hosted/engine';

type Space = StageNode | undefined;

const CODE = 'PELKO_COORDINATE_NODES';

/** A point of the stage, in a node's own space. */
export function intoSpace({ x, y }: Point, to: Space): Point {
  requireValue(typeof to?.fromWorld === 'function', CODE);
  const point = to.fromWorld({ x, y, z: 0 });
  return { x: point.x, y: point.y };
}

/** A point of a node's own space, on the stage. */
export function ontoStage({ x, y }: Point, from: Space): Point {
  requireValue(typeof from?.toWorld === 'function', CODE);
  const point = from.toWorld({ x, y, z: 0 });
  return { x: point.x, y: point.y };
}

export const between = (point: Point, from: Space, to: Space): Point => intoSpace(ontoStage(point, from), to);
