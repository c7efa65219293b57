import type { Point3 } from '../../../../src/packages/model';

/** A place on the straight way from one to another. Shares below 0 and above 1 stay at its ends. */
export function between(from: Point3, to: Point3, share: number): Point3 {
  const part = Math.min(1, Math.max(0, share));
  const at = (axis: keyof Point3) => from[axis] + (to[axis] - from[axis]) * part;
  return { x: at('x'), y: at('y'), z: at('z') };
}
