import type { M7011Camera, M7011MeshPart, Point3 } from '../../../v2/src/packages/model';
import type { M7011DepthTarget } from './depth-world';
import { LAYOUTS, strideOf, UV_OFFSET } from './vertex-layouts';

/** How a model stands in the world: turned by degrees about the upright axis. */
export interface BodyPlace {
  readonly position: Point3;
  readonly yaw: number;
  readonly scale: number;
}

const FIRST = UV_OFFSET + 2;
const WORLD = strideOf(LAYOUTS.world);
const LIT = strideOf(LAYOUTS.lit);
const COIN = strideOf(LAYOUTS.coin);
const turned = new Float64Array(3);

/**
 * Writes a part's vertices as the camera sees them, with all that its layout asks for, and gives how far away they are:
 * that is for `upload`. Points and normals are those of the part at rest where a skin gives no others.
 */
export function writeM7011Body(
  { vertices, stride }: Pick<M7011DepthTarget, 'vertices' | 'stride'>,
  camera: M7011Camera,
  { position, yaw, scale }: BodyPlace,
  part: Pick<M7011MeshPart, 'points' | 'normals' | 'tangents'>,
  points = part.points,
  normals = part.normals,
): number {
  const cos = Math.cos((yaw * Math.PI) / 180);
  const sin = Math.sin((yaw * Math.PI) / 180);
  const { tangents } = part;
  const { position: eye } = camera;
  let depth = 0;
  let ahead = 0;
  /** Turns a direction as the model is turned; of metal, into the camera's axes too. */
  const direct = (from: Float32Array, i: number, at: number) => {
    const x = from[i]! * cos + from[i + 2]! * sin;
    const z = from[i + 2]! * cos - from[i]! * sin;
    if (stride === COIN) camera.directionInto(x, from[i + 1]!, z, turned);
    vertices[at] = stride === COIN ? turned[0]! : x;
    vertices[at + 1] = stride === COIN ? turned[1]! : from[i + 1]!;
    vertices[at + 2] = stride === COIN ? turned[2]! : z;
  };
  for (let i = 0, at = 0; i < points.length; i += 3, at += stride) {
    const x = position.x + (points[i]! * cos + points[i + 2]! * sin) * scale;
    const y = position.y + points[i + 1]! * scale;
    const z = position.z + (points[i + 2]! * cos - points[i]! * sin) * scale;
    const w = camera.clipInto(x, y, z, vertices, at);
    if (w > 0) {
      depth += w;
      ahead++;
    }
    const own = at + FIRST;
    if (stride === WORLD) {
      vertices[own] = x;
      vertices[own + 1] = y;
      vertices[own + 2] = z;
    } else if (stride === LIT && normals) {
      direct(normals, i, own);
      vertices[own + 3] = eye.x - x;
      vertices[own + 4] = eye.y - y;
      vertices[own + 5] = eye.z - z;
    } else if (stride === COIN && normals && tangents) {
      const tangent = (i / 3) * 4;
      direct(normals, i, own);
      direct(tangents, tangent, own + 3);
      vertices[own + 6] = tangents[tangent + 3]!;
    }
  }
  return ahead ? depth / ahead : -camera.viewZ(position.x, position.y, position.z);
}
