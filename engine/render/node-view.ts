import {
  Bounds,
  Container,
  UPDATE_COLOR,
  type BLEND_MODES,
  type InstructionSet,
  type Renderer,
  type RenderLayer,
  type TextureSource,
} from 'pixi.js';
import { addColors, multiplyColors } from '../color';
import { shadeOf, type Shade } from '../color-filter';
import type { StageBatcher } from './batcher';
import { ColorPass } from './color-pass';
import type { Box, Piece } from './piece';

const NO_SHADE: Shade = { tint: 0xffffff, added: 0 };

/** A node as PixiJS sees it: a container that draws its own pieces beneath its children. */
export class NodeView extends Container {
  /** Empty until the first drawing: PixiJS takes a container without it for a mere group. */
  override renderPipeId = '';
  /** What to draw, in order. Pieces from `used` on are left from an earlier drawing and show nothing. */
  readonly pieces: Piece[] = [];
  used = 0;
  /** Where the last build put the pieces. */
  batcher: StageBatcher | undefined;
  /** The node's children, which come last among this view's, from the lowest to the topmost. */
  paintOrder: (() => readonly { view: NodeView }[]) | undefined;
  /** Nodes that this one masks at the moment. */
  maskUses = 0;
  /** Added to the colours of the node and its children, within their pictures. */
  private addedColor = 0;
  groupAddedColor = 0;
  /** PixiJS objects between the drawing and the children. */
  inner: Container | undefined;
  private colorPass: ColorPass | undefined;
  private readonly box = new Bounds();
  private boxDirty = true;

  /** The next piece of the drawing. One left from an earlier drawing serves again where its kind is right. */
  next<T extends Piece>(
    Kind: new (view: NodeView, source: TextureSource, blend: BLEND_MODES | undefined) => T,
    source: TextureSource,
    blend: BLEND_MODES | undefined,
  ): T {
    const left = this.pieces[this.used];
    let piece: T;
    if (left instanceof Kind) {
      piece = left;
      piece.source = source;
      piece.blend = blend;
    } else {
      piece = new Kind(this, source, blend);
      this.pieces[this.used] = piece;
      if (left) this.rebuild();
    }
    this.used++;
    this.redrawn();
    return piece;
  }

  /** The pieces changed. */
  redrawn(): void {
    this.boxDirty = true;
    this._didViewChangeTick++;
    if (this.didViewUpdate) return;
    this.didViewUpdate = true;
    if (!this.renderPipeId) {
      this.renderPipeId = 'drawing';
      this.rebuild();
    }
    (this.renderGroup ?? this.parentRenderGroup)?.onChildViewUpdate(this);
  }

  /** The batch can't be brought up to date in place. */
  rebuild(): void {
    const group = this.renderGroup ?? this.parentRenderGroup;
    if (group) group.structureDidChange = true;
  }

  /** Runs a colour matrix over the node and its children. Most matrices come to a shade, which costs nothing to draw. */
  recolor(matrix: readonly number[] | undefined): void {
    const shade = matrix ? shadeOf(matrix) : NO_SHADE;
    this.shade(shade ?? NO_SHADE);
    if (matrix && !shade) {
      this.colorPass ??= new ColorPass();
      this.colorPass.set(matrix);
    }
    const passes = shade ? [] : [this.colorPass!];
    if (passes.length !== (this.filters?.length ?? 0)) this.filters = passes;
  }

  private shade({ tint, added }: Shade): void {
    if (tint === this.localColor && added === this.addedColor) return;
    this.localColor = tint;
    this.addedColor = added;
    if (!this.parent) this.groupAddedColor = added;
    this._updateFlags |= UPDATE_COLOR;
    this._onUpdate();
  }

  /** Bounds of the own drawing; PixiJS reads them to size filters and masks. */
  get bounds(): Bounds {
    if (this.boxDirty) {
      this.boxDirty = false;
      const box: Box = [Infinity, Infinity, -Infinity, -Infinity];
      for (let i = 0; i < this.used; i++) this.pieces[i]!.measure(box);
      if (box[0] > box[2]) box.fill(0);
      this.box.set(...box);
    }
    return this.box;
  }

  /** Lets go of all that the node drew. The view can still be moved. */
  free(): void {
    this.inner?.destroy({ children: true });
    this.colorPass?.destroy();
    this.removeChildren();
    this.pieces.length = this.used = 0;
    this.renderPipeId = '';
    this.renderGroup?.destroy();
    this.renderGroup = null!;
  }

  /** PixiJS would forget the child index after the first sorting; the node knows both orders. */
  // @ts-expect-error PixiJS's types take the method for a property.
  override sortChildren(): void {
    if (!this.sortDirty || !this.paintOrder) return;
    this.sortDirty = false;
    const order = this.paintOrder();
    const first = this.children.length - order.length;
    order.forEach(({ view }, i) => (this.children[first + i] = view));
  }

  override updateLocalTransform(): void {
    super.updateLocalTransform();
    const above = this.parent as Partial<NodeView> | null;
    this.groupAddedColor =
      this.addedColor || above?.groupAddedColor
        ? addColors(multiplyColors(this.addedColor, above!.groupColor!), above!.groupAddedColor ?? 0)
        : 0;
  }

  override collectRenderablesSimple(instructions: InstructionSet, renderer: Renderer, layer: RenderLayer): void {
    if (this.renderPipeId) {
      (renderer.renderPipes as unknown as { drawing: DrawingPipeFace }).drawing.addRenderable(this, instructions);
    }
    this.didViewUpdate = false;
    super.collectRenderablesSimple(instructions, renderer, layer);
  }
}

interface DrawingPipeFace {
  addRenderable(view: NodeView, instructions: InstructionSet): void;
}

/** The added colour that a PixiJS object takes over from the node that it belongs to. */
export function addedColorOf(display: Container | null | undefined): number {
  let each = display;
  while (each && !(each instanceof NodeView)) each = each.parent;
  return each?.groupAddedColor ?? 0;
}
