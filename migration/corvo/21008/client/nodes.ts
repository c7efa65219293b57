import type { Point, Rect } from '../../../../v2/src/records/geometry';
import type { Box, CorvoEngine, EngineNode } from './engine';

/*
 * Where the game's nodes lie on its plane. An engine tells where a point of the plane lies in a node; the way back follows from it.
 */

/** Long enough that an engine's rounding doesn't count. */
const UNIT = 1000;
const FLAT = 1e-8;
const MIDDLE: Readonly<Point> = { x: 0.5, y: 0.5 };

/** At least a size. */
export type SomeBox = Pick<Box, 'width' | 'height'> & Partial<Box>;

export const pointOf = ({ x, y }: Readonly<Point>): Point => ({ x, y });

/** Where points of a node's own space lie on the plane; nothing where the node is scaled to nothing. */
function toPlaneFrom(node: EngineNode): ((point: Readonly<Point>) => Point) | undefined {
  const at = (x: number, y: number) => pointOf(node.convertToNodeSpaceAR({ x, y, z: 0 }));
  const [origin, right, up] = [at(0, 0), at(UNIT, 0), at(0, UNIT)];
  const [a, b] = [(right.x - origin.x) / UNIT, (right.y - origin.y) / UNIT];
  const [c, d] = [(up.x - origin.x) / UNIT, (up.y - origin.y) / UNIT];
  const size = a * d - b * c;
  if (!(Math.abs(size) > FLAT)) return undefined;
  return (point) => {
    const [x, y] = [point.x - origin.x, point.y - origin.y];
    return { x: (d * x - c * y) / size, y: (a * y - b * x) / size };
  };
}

export const toPlane = (node: EngineNode, point: Readonly<Point>): Point | undefined => toPlaneFrom(node)?.(point);

/** Where a node stands on the plane. */
export const placeOf = ({ parent, position }: EngineNode): Point | undefined =>
  parent ? toPlane(parent, position) : pointOf(position);

/** Puts a node to a point of the plane. */
export function putAt(node: EngineNode, point: Readonly<Point>): void {
  const { x, y } = node.parent?.convertToNodeSpaceAR({ ...pointOf(point), z: 0 }) ?? point;
  if (Number.isFinite(x + y)) moveTo(node, { x, y });
}

/** Within its parent. It stays at its depth. */
export const moveTo = (node: EngineNode, { x, y }: Readonly<Point>): void =>
  node.setPosition(x, y, node.position.z ?? 0);

export const scaleOf = ({ scale }: EngineNode): Point =>
  typeof scale === 'number' ? { x: scale, y: scale } : pointOf(scale);

export function boxOf(node: EngineNode, { UITransform }: CorvoEngine): SomeBox | undefined {
  const box = (UITransform && node.getComponent(UITransform)) ?? node;
  return box.width === undefined ? undefined : (box as SomeBox);
}

export function resize(box: SomeBox, width: number, height: number): void {
  if (box.setContentSize) box.setContentSize(width, height);
  else Object.assign(box, { width, height });
}

/** The upright rectangle of the plane that a node's box lies in. */
export function boundsOf(node: EngineNode, engine: CorvoEngine): Rect | undefined {
  const box = boxOf(node, engine);
  const out = box && toPlaneFrom(node);
  if (!out) return undefined;
  const { width, height, anchorPoint: anchor = MIDDLE } = box;
  const corners = [0, 1, 2, 3].map((i) => out({ x: ((i & 1) - anchor.x) * width, y: ((i >> 1) - anchor.y) * height }));
  const [across, up] = [corners.map(({ x }) => x), corners.map(({ y }) => y)];
  const [x, y] = [Math.min(...across), Math.min(...up)];
  return { x, y, width: Math.max(...across) - x, height: Math.max(...up) - y };
}
