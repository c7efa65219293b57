import { Vec3 } from './vectors';

/** A half line in space. */
export class Ray {
  constructor(
    readonly origin = new Vec3(),
    /** Of length 1. */
    readonly direction = new Vec3(0, 0, -1),
  ) {}

  /** The point at a distance from the origin. */
  at(distance: number, out = new Vec3()): Vec3 {
    return out.set(this.direction).times(distance).add(this.origin);
  }
}
