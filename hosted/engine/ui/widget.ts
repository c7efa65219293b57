import { view } from '../frame/view';
import { Vec2, type Rect } from '../math';
import { Component } from '../node/component';
import type { Node } from '../node/node';
import { boxOf, UITransform } from '../node/ui-transform';

/** Keeps a node at the edges of its parent's box, or of the design's. */
export class Widget extends Component {
  /** Distances inwards from the edges that it keeps to. A node that keeps to both sides is stretched between them. */
  left: number | null = null;
  right: number | null = null;
  top: number | null = null;
  bottom: number | null = null;
  /** Distances from the middle, to the right and upwards. */
  centerX: number | null = null;
  centerY: number | null = null;
  /** Whose box it keeps to, in place of its parent's. */
  target: Node | null = null;

  override onEnable(): void {
    this.updateAlignment();
  }

  override onBoxChanged(): void {
    if (this.enabledInHierarchy) this.updateAlignment();
  }

  updateAlignment(): void {
    const box = boxOf(this.node);
    const outer = this.#outer();
    const { scale, position } = this.node;
    const across = align(
      { start: outer.x, length: outer.width },
      { length: box.width, scale: Math.abs(scale.x), anchor: box.anchorPoint.x, at: position.x },
      { start: this.left, end: this.right, middle: this.centerX },
    );
    const up = align(
      { start: outer.y, length: outer.height },
      { length: box.height, scale: Math.abs(scale.y), anchor: box.anchorPoint.y, at: position.y },
      { start: this.bottom, end: this.top, middle: this.centerY },
    );
    this.node.setPosition(across.at, up.at);
    box.setContentSize(across.length, up.length);
  }

  /** The box to keep to, in the parent's space. */
  #outer(): Pick<Rect, 'x' | 'y' | 'width' | 'height'> {
    const { target, node } = this;
    const { parent } = node;
    const box = (target ?? parent)?.getComponent(UITransform);
    // A parent without a box is the scene, whose origin is the design's corner.
    if (!box) return { x: 0, y: 0, width: view.designSize.width, height: view.designSize.height };
    const { area } = box;
    const [left, bottom, right, top] = [area.x, -area.y - area.height, area.x + area.width, -area.y];
    if (!target || !parent) return { x: left, y: bottom, width: right - left, height: top - bottom };
    const low = parent.fromWorld(target.toWorld(new Vec2(left, bottom)));
    const high = parent.fromWorld(target.toWorld(new Vec2(right, top)));
    return { x: low.x, y: low.y, width: high.x - low.x, height: high.y - low.y };
  }
}

interface Distances {
  readonly start: number | null;
  readonly end: number | null;
  readonly middle: number | null;
}

interface Extent {
  readonly length: number;
  readonly scale: number;
  readonly anchor: number;
  readonly at: number;
}

/** One axis: where the node comes to lie, and its length. */
function align(
  outer: { readonly start: number; readonly length: number },
  own: Extent,
  { start, end, middle }: Distances,
): { at: number; length: number } {
  const { anchor, scale } = own;
  const first = outer.start + (start ?? 0);
  const last = outer.start + outer.length - (end ?? 0);
  const length = start !== null && end !== null && scale ? (last - first) / scale : own.length;
  const shown = length * scale;
  if (start !== null) return { at: first + shown * anchor, length };
  if (end !== null) return { at: last - shown * (1 - anchor), length };
  if (middle === null) return { at: own.at, length };
  return { at: outer.start + outer.length / 2 + middle + shown * (anchor - 0.5), length };
}
