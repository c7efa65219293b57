import {
  eulerInto,
  rotateInto,
  turnInto,
  type Quaternion,
  type Turning,
} from '../../../v2/src/packages/model/space/vector';
import { Vec3 } from './vectors';

export interface XYZW {
  readonly x: number;
  readonly y: number;
  readonly z: number;
  readonly w: number;
}

const numbers: Turning = [0, 0, 0, 1];
const others: Turning = [0, 0, 0, 1];
const turned = [0, 0, 0];

/** A turn in space. Methods that calculate change the turn itself and return it. */
export class Quat {
  static readonly IDENTITY: Readonly<Quat> = Object.freeze(new Quat());

  constructor(
    public x = 0,
    public y = 0,
    public z = 0,
    public w = 1,
  ) {}

  /** Degrees: first about x, then about z, then about y. */
  static fromEuler(x: number, y: number, z: number): Quat {
    eulerInto(x, y, z, numbers);
    return new Quat().take(numbers);
  }

  clone(): Quat {
    return new Quat(this.x, this.y, this.z, this.w);
  }

  set({ x, y, z, w }: XYZW): this {
    this.x = x;
    this.y = y;
    this.z = z;
    this.w = w;
    return this;
  }

  take([x, y, z, w]: Quaternion): this {
    this.x = x;
    this.y = y;
    this.z = z;
    this.w = w;
    return this;
  }

  /** Turns by the other one first. */
  multiply(other: XYZW): this {
    turnInto(listed(this, numbers), listed(other, others), numbers);
    return this.take(numbers);
  }

  invert(): this {
    return this.set({ x: -this.x, y: -this.y, z: -this.z, w: this.w });
  }

  /** Turns a vector, which it changes and returns. */
  rotate(vector: Vec3): Vec3 {
    rotateInto(vector.x, vector.y, vector.z, listed(this, numbers), turned);
    return vector.set(turned[0]!, turned[1]!, turned[2]!);
  }

  /** On the shorter way. */
  lerp(to: XYZW, share: number): this {
    const { x, y, z, w } = this;
    const side = x * to.x + y * to.y + z * to.z + w * to.w < 0 ? -1 : 1;
    const mixed = [x, y, z, w].map((from, i) => from + ([to.x, to.y, to.z, to.w][i]! * side - from) * share);
    const length = Math.hypot(...mixed) || 1;
    return this.take(mixed.map((each) => each / length) as Turning);
  }

  /** Degrees, as `fromEuler` takes them. */
  toEuler(): Vec3 {
    return eulerOf(listed(this, numbers), new Vec3());
  }
}

export function listed({ x, y, z, w }: XYZW, out: Turning): Turning {
  out[0] = x;
  out[1] = y;
  out[2] = z;
  out[3] = w;
  return out;
}

const DEGREES = 180 / Math.PI;
/** Of a sine that leaves x and y one angle together. */
const UPRIGHT = 0.999999;

/** Writes the angles of a turn. */
export function eulerOf([x, y, z, w]: Quaternion, out: Vec3): Vec3 {
  const sine = Math.min(Math.max(2 * (x * y + w * z), -1), 1);
  const isUpright = Math.abs(sine) > UPRIGHT;
  const aboutX = isUpright ? 0 : Math.atan2(-2 * (y * z - w * x), 1 - 2 * (x * x + z * z));
  const aboutY = isUpright
    ? Math.atan2(2 * (x * z + w * y), 1 - 2 * (x * x + y * y))
    : Math.atan2(-2 * (x * z - w * y), 1 - 2 * (y * y + z * z));
  return out.set(aboutX * DEGREES, aboutY * DEGREES, Math.asin(sine) * DEGREES);
}
