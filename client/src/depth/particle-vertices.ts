import type { M7011Camera, Point3 } from '../../../v2/src/packages/model';
import type { M7011DepthTarget } from './depth-world';
import { UV_OFFSET } from './vertex-layouts';

/** Red, green, blue and alpha from 0 to 1. */
type Color = ArrayLike<number>;

/** Writes vertices of particles: for each pair of the list the point, the pair itself and a colour. */
export function writeM7011DepthParticle(
  { vertices, stride }: Pick<M7011DepthTarget, 'vertices' | 'stride'>,
  camera: M7011Camera,
  uvs: ArrayLike<number>,
  pointOf: (index: number) => Point3,
  color: Color | ((index: number) => Color),
  first = 0,
): void {
  for (let i = 0, at = first * stride; i * 2 < uvs.length; i++, at += stride) {
    camera.clip(pointOf(i), vertices, at);
    vertices[at + UV_OFFSET] = uvs[i * 2]!;
    vertices[at + UV_OFFSET + 1] = uvs[i * 2 + 1]!;
    const tint = typeof color === 'function' ? color(i) : color;
    for (let channel = 0; channel < 4; channel++) vertices[at + UV_OFFSET + 2 + channel] = tint[channel]!;
  }
}

/** Writes all vertices of a part and shows them, sorted by the depth of a point in their middle. */
export function updateM7011DepthParticle(
  target: M7011DepthTarget,
  camera: M7011Camera,
  uvs: ArrayLike<number>,
  pointOf: (index: number) => Point3,
  color: Color,
  center: Point3,
): void {
  writeM7011DepthParticle(target, camera, uvs, pointOf, color);
  target.upload(-camera.viewZ(center.x, center.y, center.z));
}
