import { Drawing } from '../drawing';
import type { Rect } from '../geometry';
import type { SceneNode } from './node';
import { ClipMask } from '../render/clip-mask';
import { NodeMask } from '../render/node-mask';
import { NodeView } from '../render/node-view';

/** What limits the picture of a node: its clip rectangle and its mask. */
export class NodeMasks {
  private clipRect: Rect | undefined;
  private clipShape: { view: NodeView; draw: Drawing; effect: ClipMask } | undefined;
  private maskNode: { node: SceneNode; effect: NodeMask } | undefined;

  constructor(private readonly view: NodeView) {}

  get clip(): Rect | undefined {
    return this.clipRect;
  }
  set clip(rect: Rect | undefined) {
    this.clipRect = rect && { ...rect };
    if (!rect) {
      if (this.clipShape) this.drop(this.clipShape.effect);
      this.clipShape?.view.removeFromParent();
      this.clipShape = undefined;
      return;
    }
    if (!this.clipShape) {
      const view = new NodeView();
      this.clipShape = { view, draw: new Drawing(view), effect: new ClipMask(view, this.view) };
      this.view.addChildAt(view, 0);
      this.view.addEffect(this.clipShape.effect);
    }
    this.clipShape.effect.area = this.clipRect!;
    // Only the corners change from frame to frame, so the batch stays as it is.
    this.clipShape.draw.clear().rect(rect.x, rect.y, rect.width, rect.height, { fill: '#ffffff' });
  }

  get mask(): SceneNode | undefined {
    return this.maskNode?.node;
  }
  set mask(node: SceneNode | undefined) {
    if (node === this.mask) return;
    const before = this.maskNode;
    this.maskNode = undefined;
    if (before) {
      this.drop(before.effect);
      before.node.stopMasking(this);
    }
    if (!node || node.destroyed) return;
    this.maskNode = { node, effect: new NodeMask(node.view) };
    this.maskNode.effect.inverse = !!this.view._maskOptions?.inverse;
    this.view.addEffect(this.maskNode.effect);
    node.startMasking(this);
  }

  /** Shows the node where the mask doesn't draw. */
  set inverted(inverse: boolean) {
    const { view } = this;
    if (!!view._maskOptions?.inverse === inverse) return;
    view._maskOptions = { ...view._maskOptions, inverse };
    if (this.maskNode) this.maskNode.effect.inverse = inverse;
    view.rebuild();
  }

  /** A mask that has no parent lies in the space of the node that it masks. */
  adopt(mask: NodeView): void {
    this.view.addChildAt(mask, 0);
  }

  private drop(effect: NodeMask): void {
    this.view.removeEffect(effect);
    effect.destroy();
  }
}
