import { Rect, Size, Vec2, type XY } from '../math';
import { Component } from './component';
import type { Node } from './node';

/** A node's box: what its picture fills, its text is laid out in, and the pointer hits. */
export class UITransform extends Component {
  static override readonly saved = ['enabled', 'contentSize', 'anchorPoint'];

  readonly #size = new Size(100, 100);
  readonly #anchor = new Vec2(0.5, 0.5);
  #area: { x: number; y: number; width: number; height: number } | undefined;

  get contentSize(): Readonly<Size> {
    return this.#size;
  }
  set contentSize({ width, height }: Readonly<Pick<Size, 'width' | 'height'>>) {
    this.setContentSize(width, height);
  }

  setContentSize(width: number | Readonly<Pick<Size, 'width' | 'height'>>, height = 0): void {
    if (typeof width !== 'number') return this.setContentSize(width.width, width.height);
    if (width === this.#size.width && height === this.#size.height) return;
    this.#size.set(width, height);
    this.#changed();
  }

  get width(): number {
    return this.#size.width;
  }
  set width(width: number) {
    this.setContentSize(width, this.height);
  }

  get height(): number {
    return this.#size.height;
  }
  set height(height: number) {
    this.setContentSize(this.width, height);
  }

  /** The share of the box that lies left of and below the node's origin. */
  get anchorPoint(): Readonly<Vec2> {
    return this.#anchor;
  }
  set anchorPoint({ x, y }: XY) {
    this.setAnchorPoint(x, y);
  }

  setAnchorPoint(x: number | XY, y?: number): void {
    const before = this.#anchor.clone();
    if (!this.#anchor.set(x, y).equals(before)) this.#changed();
  }

  /** The box as the stage draws it, y downwards from the node's origin. */
  get area(): { readonly x: number; readonly y: number; readonly width: number; readonly height: number } {
    const { width, height } = this.#size;
    return (this.#area ??= { x: -width * this.#anchor.x, y: height * (this.#anchor.y - 1), width, height });
  }

  /** Whether a point of the design lies in the box. */
  hitTest(point: XY): boolean {
    const { x, y } = this.node.fromWorld(new Vec2(point.x, point.y));
    const { area } = this;
    return x >= area.x && x <= area.x + area.width && -y >= area.y && -y <= area.y + area.height;
  }

  /** The upright rectangle of the design that the box lies in. */
  worldBounds(): Rect {
    const { x, y, width, height } = this.area;
    const corners = [0, 1, 2, 3].map((i) => this.node.toWorld(new Vec2(x + (i & 1) * width, -y - (i >> 1) * height)));
    const [left, right] = [Math.min(...corners.map((each) => each.x)), Math.max(...corners.map((each) => each.x))];
    const [bottom, top] = [Math.min(...corners.map((each) => each.y)), Math.max(...corners.map((each) => each.y))];
    return new Rect(left, bottom, right - left, top - bottom);
  }

  #changed(): void {
    this.#area = undefined;
    this.node?.boxChanged();
  }
}

/** A node's box, which it gets where it has none. */
export const boxOf = (node: Node): UITransform => node.getComponent(UITransform) ?? node.addComponent(UITransform);
