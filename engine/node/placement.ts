import type { BlendMode } from '../drawing';
import { poseOf, type Matrix } from '../geometry';
import { edited, enterBatch, leaveBatch } from '../render/batch-edit';
import { NodeView } from '../render/node-view';

const DEGREES = 180 / Math.PI;

/** Where and how a node stands in its parent. */
export class Placement {
  /** PixiJS's side of the node. Only engine/ touches it. */
  readonly view = new NodeView();
  private boxWidth = 0;
  private boxHeight = 0;
  private turned = 0;

  get x(): number {
    return this.view.position.x;
  }
  set x(value: number) {
    this.view.position.x = value;
  }

  get y(): number {
    return this.view.position.y;
  }
  set y(value: number) {
    this.view.position.y = value;
  }

  /** The layout and hit box. Setting it never scales, clips or moves anything. */
  get width(): number {
    return this.boxWidth;
  }
  set width(value: number) {
    this.boxWidth = value;
  }

  get height(): number {
    return this.boxHeight;
  }
  set height(value: number) {
    this.boxHeight = value;
  }

  /** The point of the node that lies at x and y, and that scale and rotation leave in place. */
  get pivotX(): number {
    return this.view.pivot.x;
  }
  set pivotX(value: number) {
    this.view.pivot.x = value;
  }

  get pivotY(): number {
    return this.view.pivot.y;
  }
  set pivotY(value: number) {
    this.view.pivot.y = value;
  }

  /** Negative mirrors. */
  get scaleX(): number {
    return this.view.scale.x;
  }
  set scaleX(value: number) {
    this.view.scale.x = value;
  }

  get scaleY(): number {
    return this.view.scale.y;
  }
  set scaleY(value: number) {
    this.view.scale.y = value;
  }

  /** Degrees, clockwise. */
  get rotation(): number {
    return this.turned;
  }
  set rotation(value: number) {
    this.turned = value;
    this.view.rotation = value / DEGREES;
  }

  /** Multiplies down the tree. */
  get alpha(): number {
    return this.view.alpha;
  }
  set alpha(value: number) {
    this.view.alpha = value;
  }

  get visible(): boolean {
    return this.view.visible;
  }
  set visible(value: boolean) {
    const { view } = this;
    if (value === view.visible) return;
    edited(
      view,
      () => (view.visible = value),
      () => (value ? enterBatch(view) : leaveBatch(view)),
    );
  }

  /** Holds for the node's drawing and for children that set none of their own. */
  get blend(): BlendMode {
    const mode = this.view.blendMode;
    return mode === 'inherit' ? 'normal' : (mode as BlendMode);
  }
  set blend(value: BlendMode) {
    this.view.blendMode = value;
  }

  at(x: number, y: number): this {
    this.view.position.set(x, y);
    return this;
  }

  size(width: number, height: number): this {
    this.width = width;
    this.height = height;
    return this;
  }

  scale(x: number, y = x): this {
    this.view.scale.set(x, y);
    return this;
  }

  pivot(x: number, y: number): this {
    this.view.pivot.set(x, y);
    return this;
  }

  /** From this node's space to its parent's. */
  get matrix(): Matrix {
    this.view.updateLocalTransform();
    const { a, b, c, d, tx, ty } = this.view.localTransform;
    return { a, b, c, d, tx, ty };
  }

  /** Makes this the node's `matrix`: position, scale, rotation and skew follow. Its values are copied. */
  setMatrix(matrix: Matrix): void {
    const { scaleX, scaleY, rotation, skew } = poseOf(matrix);
    const { pivot, skew: slant } = this.view;
    this.rotation = rotation * DEGREES;
    if (slant.x !== -skew) slant.x = -skew;
    this.scale(scaleX, scaleY);
    this.at(matrix.tx + matrix.a * pivot.x + matrix.c * pivot.y, matrix.ty + matrix.b * pivot.x + matrix.d * pivot.y);
  }
}
