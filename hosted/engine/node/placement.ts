import { Vec3, type XYZ } from '../math';
import { NodeView } from './node-view';
import type { Node } from './node';

const RADIANS = Math.PI / 180;

/** Where and how a node stands in its parent: y upwards, angles anticlockwise. */
export abstract class Placement {
  abstract readonly parent: Placement | null;
  readonly view: NodeView = new NodeView(this as unknown as Node);

  private readonly place = new Vec3();
  private readonly size = new Vec3(1, 1, 1);
  private readonly turn = new Vec3();
  private sine = 0;
  private cosine = 1;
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

  /** Degrees, anticlockwise. */
  get angle(): number {
    return this.turn.z;
  }
  set angle(degrees: number) {
    this.turn.z = degrees;
    this.sine = Math.sin(degrees * RADIANS);
    this.cosine = Math.cos(degrees * RADIANS);
    this.view.rotation = -degrees;
  }

  /** Of which only z turns a flat picture. */
  get eulerAngles(): Readonly<Vec3> {
    return this.turn;
  }
  set eulerAngles({ x, y, z = 0 }: XYZ) {
    this.setRotationFromEuler(x, y, z);
  }

  setRotationFromEuler(x: number, y: number, z: number): void {
    this.turn.x = x;
    this.turn.y = y;
    this.angle = z;
  }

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

  setWorldPosition(x: number | XYZ, y = 0): void {
    const point = new Vec3().set(x, y);
    this.setPosition(this.parent ? this.parent.fromWorld(point) : point);
  }

  /** Turns a point of the node's own space into one of the design. */
  toWorld<Point extends { x: number; y: number }>(point: Point): Point {
    const x = point.x * this.size.x;
    const y = point.y * this.size.y;
    point.x = this.cosine * x - this.sine * y + this.place.x;
    point.y = this.sine * x + this.cosine * y + this.place.y;
    return this.parent ? this.parent.toWorld(point) : point;
  }

  /** The way back. A node that is scaled to nothing has all points at its origin. */
  fromWorld<Point extends { x: number; y: number }>(point: Point): Point {
    this.parent?.fromWorld(point);
    const x = point.x - this.place.x;
    const y = point.y - this.place.y;
    point.x = this.size.x ? (this.cosine * x + this.sine * y) / this.size.x : 0;
    point.y = this.size.y ? (this.cosine * y - this.sine * x) / this.size.y : 0;
    return point;
  }

  /** From 0 to 1. What the node's opacity and its picture's colour leave multiplies, for its children too. */
  fade(opacity: number | undefined, picture = this.pictureShare): void {
    this.opacityShare = opacity ?? this.opacityShare;
    this.pictureShare = picture;
    this.view.alpha = this.opacityShare * picture;
  }

  protected copyPlacement(other: Placement): void {
    this.setPosition(other.place);
    this.setScale(other.size);
    this.setRotationFromEuler(other.turn.x, other.turn.y, other.turn.z);
  }
}
