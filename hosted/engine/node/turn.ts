import { eulerInto, type Turning } from '../../../v2/src/packages/model/space/vector';
import { Vec3 } from '../math';
import { eulerOf } from '../math/quat';

/** How a node is turned out of the plane: as a quaternion, and as angles where they are asked for. */
export class Turn {
  readonly quat: Turning = [0, 0, 0, 1];
  private readonly degrees = new Vec3();
  private hasAngles = true;

  /** Their own values stay readable as they were given. */
  get angles(): Readonly<Vec3> {
    if (!this.hasAngles) eulerOf(this.quat, this.degrees);
    this.hasAngles = true;
    return this.degrees;
  }

  setAngles(x: number, y: number, z: number): void {
    this.degrees.set(x, y, z);
    this.hasAngles = true;
    eulerInto(x, y, z, this.quat);
  }

  setQuat(x: number, y: number, z: number, w: number): void {
    const { quat } = this;
    quat[0] = x;
    quat[1] = y;
    quat[2] = z;
    quat[3] = w;
    this.hasAngles = false;
  }
}
