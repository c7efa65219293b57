import { LAYERS } from '../../../v2/src/packages/layers';
import { trsInto, type Matrix4 } from '../../../v2/src/packages/model/space/matrix';
import { rotateInto, turnInto, type Turning } from '../../../v2/src/packages/model/space/vector';
import { Quat, Vec3, type XYZ, type XYZW } from '../math';
import { listed } from '../math/quat';
import { NodeView } from './node-view';
import type { Node } from './node';
import { Turn } from './turn';

const RADIANS = Math.PI / 180;

interface Point {
  x: number;
  y: number;
  /** Flat points have none, and get none. */
  z?: number;
}

// Points and turns on their way from node to node.
const at = [0, 0, 0];
const lengths = [1, 1, 1];
const world: Turning = [0, 0, 0, 1];
const own: Turning = [0, 0, 0, 1];
const target = new Vec3();

/**
 * Where and how a node stands in its parent: y upwards, angles anticlockwise. The stage draws it flat; what else depth and
 * turns out of the plane do is seen by cameras alone.
 */
export abstract class Placement {
  abstract readonly parent: Placement | null;
  readonly view: NodeView = new NodeView(this as unknown as Node);
  /** The bit by which cameras know whether they see it: one of `Layers`, or a game's own. */
  layer: number = LAYERS.UI_2D;

  private readonly place = new Vec3();
  private readonly size = new Vec3(1, 1, 1);
  private degrees = 0;
  private sine = 0;
  private cosine = 1;
  /** In place of these for a node that is turned out of the plane. */
  private turn: Turn | undefined;
  private opacityShare = 1;
  private pictureShare = 1;

  /** The node's own vector, which follows its moves: clone it to keep it. Setting takes over the values. */
  get position(): Readonly<Vec3> {
    return this.place;
  }
  set position(point: XYZ) {
    this.setPosition(point);
  }

  setPosition(x: number | XYZ, y?: number, z = this.place.z): void {
    this.place.set(x, y, z);
    this.view.at(this.place.x, -this.place.y);
  }

  get scale(): Readonly<Vec3> {
    return this.size;
  }
  set scale(size: XYZ) {
    this.setScale(size);
  }

  /** Negative mirrors. */
  setScale(x: number | XYZ, y?: number, z = this.size.z): void {
    this.size.set(x, y, z);
    this.view.scale(this.size.x, this.size.y);
  }

  // ── Turning ────────────────────────────────────────────────────────────────────────────────────────────────────

  /** Degrees, anticlockwise. Setting it lays the node back into the plane. */
  get angle(): number {
    return this.turn ? this.turn.angles.z : this.degrees;
  }
  set angle(degrees: number) {
    this.turn = undefined;
    this.degrees = degrees;
    this.sine = Math.sin(degrees * RADIANS);
    this.cosine = Math.cos(degrees * RADIANS);
    this.view.rotation = -degrees;
  }

  /** Of which only z turns a flat picture. */
  get eulerAngles(): Readonly<Vec3> {
    return this.turn?.angles ?? new Vec3(0, 0, this.degrees);
  }
  set eulerAngles({ x, y, z = 0 }: XYZ) {
    this.setRotationFromEuler(x, y, z);
  }

  setRotationFromEuler(x: number, y: number, z: number): void {
    this.angle = z;
    if (x || y) (this.turn = new Turn()).setAngles(x, y, z);
  }

  get rotation(): Quat {
    return new Quat().take(this.turning(own));
  }
  set rotation(turn: XYZW) {
    this.setRotation(turn);
  }

  setRotation(x: number | XYZW, y = 0, z = 0, w = 1): void {
    if (typeof x !== 'number') return this.setRotation(x.x, x.y, x.z, x.w);
    if (x || y) (this.turn ??= new Turn()).setQuat(x, y, z, w);
    else this.angle = (Math.atan2(z, w) * 2) / RADIANS;
  }

  private turning(out: Turning): Turning {
    const quat = this.turn?.quat;
    out[0] = quat ? quat[0] : 0;
    out[1] = quat ? quat[1] : 0;
    out[2] = quat ? quat[2] : Math.sin((this.degrees * RADIANS) / 2);
    out[3] = quat ? quat[3] : Math.cos((this.degrees * RADIANS) / 2);
    return out;
  }

  // ── In the world ───────────────────────────────────────────────────────────────────────────────────────────────

  /** From the lower left corner of the design. */
  get worldPosition(): Vec3 {
    return this.getWorldPosition();
  }
  set worldPosition(point: XYZ) {
    this.setWorldPosition(point);
  }

  getWorldPosition(out = new Vec3()): Vec3 {
    return this.toWorld(out.set(0));
  }

  setWorldPosition(x: number | XYZ, y = 0, z = 0): void {
    target.set(x, y, z);
    this.setPosition(this.parent ? this.parent.fromWorld(target) : target);
  }

  get worldRotation(): Quat {
    return this.getWorldRotation();
  }
  set worldRotation(turn: XYZW) {
    this.setWorldRotation(turn);
  }

  getWorldRotation(out = new Quat()): Quat {
    this.turning(world);
    for (let each = this.parent; each; each = each.parent) turnInto(each.turning(own), world, world);
    return out.take(world);
  }

  setWorldRotation(turn: XYZW): void {
    const above = this.parent?.getWorldRotation();
    if (!above) return this.setRotation(turn);
    turnInto(listed(above.invert(), own), listed(turn, world), world);
    this.setRotation(...world);
  }

  /** Sizes multiply along each node's own sides. */
  get worldScale(): Vec3 {
    return this.getWorldScale();
  }
  set worldScale(size: XYZ) {
    this.setWorldScale(size);
  }

  getWorldScale(out = new Vec3()): Vec3 {
    out.set(this.size);
    for (let each = this.parent; each; each = each.parent)
      out.set(out.x * each.size.x, out.y * each.size.y, out.z * each.size.z);
    return out;
  }

  setWorldScale({ x, y, z = 1 }: XYZ): void {
    const above = this.parent?.getWorldScale();
    if (above) this.setScale(x / above.x, y / above.y, z / above.z);
    else this.setScale(x, y, z);
  }

  /** Turns a point of the node's own space into one of the design. */
  toWorld<Place extends Point>(point: Place): Place {
    at[0] = point.x;
    at[1] = point.y;
    at[2] = point.z ?? 0;
    this.raise();
    for (let each = this.parent; each; each = each.parent) each.raise();
    return placed(point);
  }

  private raise(): void {
    const { place, size, turn } = this;
    const x = at[0]! * size.x;
    const y = at[1]! * size.y;
    at[2]! *= size.z;
    if (turn) rotateInto(x, y, at[2]!, turn.quat, at);
    else {
      at[0] = this.cosine * x - this.sine * y;
      at[1] = this.sine * x + this.cosine * y;
    }
    at[0]! += place.x;
    at[1]! += place.y;
    at[2]! += place.z;
  }

  /** The way back. A node that is scaled to nothing has all points at its origin. */
  fromWorld<Place extends Point>(point: Place): Place {
    at[0] = point.x;
    at[1] = point.y;
    at[2] = point.z ?? 0;
    this.lower();
    return placed(point);
  }

  /** The same for a point that keeps its values. */
  convertToNodeSpaceAR({ x, y, z = 0 }: Readonly<Point>): Vec3 {
    return this.fromWorld(new Vec3(x, y, z));
  }

  private lower(): void {
    this.parent?.lower();
    const { place, size, turn } = this;
    const x = at[0]! - place.x;
    const y = at[1]! - place.y;
    at[2]! -= place.z;
    if (turn) {
      const [turnX, turnY, turnZ, w] = turn.quat;
      own[0] = -turnX;
      own[1] = -turnY;
      own[2] = -turnZ;
      own[3] = w;
      rotateInto(x, y, at[2]!, own, at);
    } else {
      at[0] = this.cosine * x + this.sine * y;
      at[1] = this.cosine * y - this.sine * x;
    }
    at[0] = size.x ? at[0]! / size.x : 0;
    at[1] = size.y ? at[1]! / size.y : 0;
    at[2] = size.z ? at[2]! / size.z : 0;
  }

  /** Writes the way from the node's own space to its parent's. */
  matrixInto(out: Matrix4): Matrix4 {
    const { place, size } = this;
    lengths[0] = size.x;
    lengths[1] = size.y;
    lengths[2] = size.z;
    at[0] = place.x;
    at[1] = place.y;
    at[2] = place.z;
    return trsInto(this.turning(own), lengths, at, out);
  }

  /** From 0 to 1. What the node's opacity and its picture's colour leave multiplies, for its children too. */
  fade(opacity: number | undefined, picture = this.pictureShare): void {
    this.opacityShare = opacity ?? this.opacityShare;
    this.pictureShare = picture;
    this.view.alpha = this.opacityShare * picture;
  }

  protected copyPlacement(other: Placement): void {
    this.layer = other.layer;
    this.setPosition(other.place);
    this.setScale(other.size);
    if (other.turn) this.setRotation(other.rotation);
    else this.angle = other.degrees;
  }
}

/** Writes the point that is under way. */
function placed<Place extends Point>(point: Place): Place {
  point.x = at[0]!;
  point.y = at[1]!;
  if (point.z !== undefined) point.z = at[2]!;
  return point;
}
