import { clipMatrix, clipPoint, type Lens } from './lens';
import { fromAxes, uprightAxes } from './upright';
import { fromEuler, inverse, rotate, rotateInto, type Numbers, type Point3, type Quaternion } from './vector';

export interface ScreenPoint {
  readonly x: number;
  readonly y: number;
  /** How far in front of the camera. */
  readonly depth: number;
}

/** Nearer points have no place on the screen. */
const LEAST_DEPTH = 1;
const LEVEL = 0.000001;

/**
 * Shows the 3D scene on a plane of 1564 × 640 pixels, y downwards. It looks along its own -z. Operations whose names end in
 * "Into" and `viewZ` take and give plain numbers: they run for every vertex in every frame.
 */
export class M7011Camera implements Lens {
  readonly width = 1564;
  readonly height = 640;
  readonly perspective = true;
  readonly aspect = this.width / this.height;
  readonly halfHeight: number;
  /** In pixels of that plane. */
  readonly focal: number;
  position: Point3;
  rotation: Quaternion;
  inverse: Quaternion;
  /** Away from its rest, posed by an animation. */
  moving = false;
  /** Grows with every change of pose: whoever keeps projected points compares it. */
  revision = 0;
  private readonly seen = new Float64Array(3);
  private readonly axes = new Float64Array(9);
  private readonly clips = new Float64Array(16);

  /** The field of view is vertical, in degrees. */
  constructor(
    readonly p: Point3,
    readonly q: Quaternion,
    fov: number,
    readonly near: number,
    readonly far: number,
  ) {
    this.halfHeight = Math.tan((fov * Math.PI) / 180 / 2);
    this.focal = this.height / 2 / this.halfHeight;
    this.position = p;
    this.rotation = q;
    this.inverse = inverse(q);
    clipMatrix(this, p, q, this.clips);
  }

  /** Moves the camera, or back to its rest where a part is missing. Angles are degrees. */
  pose(position?: Point3, euler?: Point3): void {
    const isPosed = position !== undefined && euler !== undefined;
    if (!isPosed && !this.moving) return;
    const to = isPosed ? position : this.p;
    const turn = isPosed ? fromEuler(euler) : this.q;
    if (isPosed && this.moving && samePoint(to, this.position) && sameTurn(turn, this.rotation)) return;
    this.moving = isPosed;
    // The caller may go on to change its own.
    this.position = { x: to.x, y: to.y, z: to.z };
    this.rotation = turn;
    this.inverse = inverse(turn);
    clipMatrix(this, to, turn, this.clips);
    this.revision++;
  }

  view({ x, y, z }: Point3): Point3 {
    return rotate(this.eyeVector({ x, y, z }), this.inverse);
  }

  viewDirection(direction: Point3): Point3 {
    return rotate(direction, this.inverse);
  }

  project({ x, y, z }: Point3): ScreenPoint | undefined {
    const at = [0, 0, 0];
    return this.projectInto(x, y, z, at) ? { x: at[0]!, y: at[1]!, depth: at[2]! } : undefined;
  }

  /** Writes x, y, z and w for the graphics card, which clips and divides. */
  clip({ x, y, z }: Point3, vertices: Numbers, offset: number): void {
    this.clipInto(x, y, z, vertices, offset);
  }

  viewInto(x: number, y: number, z: number, out: Numbers): void {
    const { position } = this;
    rotateInto(x - position.x, y - position.y, z - position.z, this.inverse, out);
  }

  /** Negative in front of the camera. */
  viewZ(x: number, y: number, z: number): number {
    this.viewInto(x, y, z, this.seen);
    return this.seen[2]!;
  }

  /** Writes x, y and depth and gives the depth; zeros where the point lies behind or too near. */
  projectInto(x: number, y: number, z: number, out: Numbers): number {
    const { seen } = this;
    this.viewInto(x, y, z, seen);
    const depth = -seen[2]!;
    if (depth < LEAST_DEPTH) {
      out[0] = out[1] = out[2] = 0;
      return 0;
    }
    out[0] = this.width / 2 + (seen[0]! * this.focal) / depth;
    out[1] = this.height / 2 - (seen[1]! * this.focal) / depth;
    out[2] = depth;
    return depth;
  }

  /** As `clip`, and gives w, which is the depth. */
  clipInto(x: number, y: number, z: number, vertices: Numbers, offset: number): number {
    return clipPoint(this.clips, x, y, z, vertices, offset);
  }

  eyeInto(x: number, y: number, z: number, out: Numbers): void {
    out[0] = x - this.position.x;
    out[1] = y - this.position.y;
    out[2] = z - this.position.z;
  }

  directionInto(x: number, y: number, z: number, out: Numbers): void {
    rotateInto(x, y, z, this.inverse, out);
  }

  /** From the camera's own axes to the world's. */
  billboardAxis(vector: Point3): Point3 {
    return rotate(vector, this.rotation);
  }

  eyeVector({ x, y, z }: Point3): Point3 {
    return { x: x - this.position.x, y: y - this.position.y, z: z - this.position.z };
  }

  /** The same for what faces the camera and keeps its right side level. */
  facingMeshAxis({ x, y, z }: Point3): Point3 {
    const { seen, axes } = this;
    uprightAxes(this.rotation, axes);
    fromAxes(axes, x, y, z, seen);
    return { x: seen[0]!, y: seen[1]!, z: seen[2]! };
  }

  /** The point of a horizontal plane that lies under a point of the screen. */
  plane(x: number, y: number, height: number): Point3 | undefined {
    const { position, focal } = this;
    const onScreen = { x: (x - this.width / 2) / focal, y: -(y - this.height / 2) / focal, z: -1 };
    const ray = rotate(onScreen, this.rotation);
    if (ray.y >= -LEVEL) return undefined;
    const t = (height - position.y) / ray.y;
    return t < 0 ? undefined : { x: position.x + ray.x * t, y: height, z: position.z + ray.z * t };
  }
}

const samePoint = (one: Point3, other: Point3) => one.x === other.x && one.y === other.y && one.z === other.z;
const sameTurn = (one: Quaternion, other: Quaternion) => one.every((value, i) => value === other[i]);
