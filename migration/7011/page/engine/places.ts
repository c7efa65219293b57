import {
  inverse,
  rotate,
  turnInto,
  type Quaternion,
  type Turning,
} from '../../../../v2/src/packages/model/space/vector';
import type { Point } from '../../../../v2/src/records/geometry';
import type { Box, Node, Place, Turn } from './members';

const DEGREES = Math.PI / 180;

export const listed = ({ x, y, z, w }: Turn): Quaternion => [x, y, z, w];

/** The second turn, and then the first. */
export function turned(first: Turn, second: Turn): Turn {
  const out: Turning = [0, 0, 0, 1];
  turnInto(listed(first), listed(second), out);
  const [x, y, z, w] = out;
  return { x, y, z, w };
}

/** Degrees around the vertical axis. */
export function turnTo(node: Node, degrees: number): void {
  const half = (degrees * DEGREES) / 2;
  node.setRotation({ x: 0, y: Math.sin(half), z: 0, w: Math.cos(half) });
}

/** Where a place of the node's own space lies in the world. */
export function toWorld({ worldPosition, worldRotation, worldScale }: Node, { x, y, z }: Place): Place {
  const scaled = { x: x * worldScale.x, y: y * worldScale.y, z: z * worldScale.z };
  const turned = rotate(scaled, listed(worldRotation));
  return { x: turned.x + worldPosition.x, y: turned.y + worldPosition.y, z: turned.z + worldPosition.z };
}

/** The way back. */
export function fromWorld({ worldPosition, worldRotation, worldScale }: Node, { x, y, z }: Place): Place {
  const moved = { x: x - worldPosition.x, y: y - worldPosition.y, z: z - worldPosition.z };
  const turned = rotate(moved, inverse(listed(worldRotation)));
  return {
    x: turned.x / (worldScale.x || 1),
    y: turned.y / (worldScale.y || 1),
    z: turned.z / (worldScale.z || 1),
  };
}

/** A place of the world in the space of a node's parent, where its position counts. */
export const besides = ({ parent }: Node, place: Place): Place => (parent ? fromWorld(parent, place) : place);

/** The flat screen that a node lies on: the uppermost below the scene. */
const screenOf = (node: Node): Node => (node.parent?.parent ? screenOf(node.parent) : node);

/** Where a place of the world lies on a node's screen, from its middle; and back. */
export const toScreen = (node: Node, { x, y }: Point): Place => fromWorld(screenOf(node), { x, y, z: 0 });
export const fromScreen = (node: Node, { x, y }: Point): Place => toWorld(screenOf(node), { x, y, z: 0 });

/** Its lower left corner is its place. */
export interface Area extends Point {
  readonly width: number;
  readonly height: number;
}

/** A box in its node's own space. */
export const areaOf = ({ contentSize: { width, height }, anchorPoint }: Box): Area => ({
  x: -width * anchorPoint.x,
  y: -height * anchorPoint.y,
  width,
  height,
});

/** The upright rectangle in which all of a box lies on the flat screen. */
export function boundsOf(box: Box): Area {
  const { x, y, width, height } = areaOf(box);
  const corners = [0, 1, 2, 3].map((i) =>
    toScreen(box.node, toWorld(box.node, { x: x + (i & 1) * width, y: y + (i >> 1) * height, z: 0 })),
  );
  const [across, up] = [corners.map((corner) => corner.x), corners.map((corner) => corner.y)];
  const [left, below] = [Math.min(...across), Math.min(...up)];
  return { x: left, y: below, width: Math.max(...across) - left, height: Math.max(...up) - below };
}

export const contains = ({ x, y, width, height }: Area, point: Point): boolean =>
  point.x >= x && point.x <= x + width && point.y >= y && point.y <= y + height;
