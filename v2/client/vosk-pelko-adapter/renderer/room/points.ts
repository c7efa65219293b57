import { fail } from '../../../../src/primitives';
import type { Point } from '../../../../src/records/geometry';
import type { Point3, StageNode, Transform } from '../../hosted/engine';

type Space = StageNode | undefined;

const CODE = 'PELKO_COORDINATE_NODES';

const transformOf = (node: Space) => node?.getComponent<Transform>('cc.UITransform');

const flat = (point: Point3 | undefined): Point | undefined => point && { x: point.x, y: point.y };

/** A point of a node's own space, on the stage. Nothing where the engine can't tell. */
export function onStage({ x, y }: Point, from: Space): Point | undefined {
  const point = { x, y, z: 0 };
  return flat(transformOf(from)?.convertToWorldSpaceAR?.(point) ?? from?.toWorld?.(point));
}

export function between(place: Point, from: Space, to: Space): Point {
  return intoSpace(ontoStage(place, from), to);
}

export const ontoStage = (place: Point, from: Space): Point => onStage(place, from) ?? fail(CODE);

/** A point of the stage, in a node's own space. */
export function intoSpace({ x, y }: Point, to: Space): Point {
  const point = { x, y, z: 0 };
  return flat(transformOf(to)?.convertToNodeSpaceAR?.(point) ?? to?.fromWorld?.(point)) ?? fail(CODE);
}
