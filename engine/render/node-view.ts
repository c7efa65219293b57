import {
  Bounds,
  Container,
  UPDATE_COLOR,
  type ObservablePoint,
  type InstructionSet,
  type Renderer,
  type RenderLayer,
} from 'pixi.js';
import { addRgb, multiplyRgb, WHITE } from '../color';
import { shadeOf, type Shade } from './color-filter';
import { ColorPass } from './color-pass';
import { placeLater } from './batch-edit';
import type { Box } from './piece';
import type { PieceList } from './piece-list';

const NO_SHADE: Shade = { tint: WHITE, added: 0 };

/** Whether any node has added a colour yet: until then none inherits one. */
let addedColors = false;

/** A node as PixiJS sees it: a container that draws its own pieces beneath its children. */
export class NodeView extends Container {
  /** Empty while there is no drawing: PixiJS takes a container without it for a mere group. */
  override renderPipeId = '';
  drawing: PieceList | undefined;
  /** Its children come last among this view's; `painted` has them from the lowest to the topmost. */
  node: { readonly painted: readonly { view: NodeView }[] } | undefined;
  /** Nodes that this one masks at the moment. */
  maskUses = 0;
  /** More than the position changed since the matrix was worked out. */
  private reshaped = true;
  /** PixiJS resets it once the change is written. */
  override didViewUpdate = false;
  private offsetX = 0;
  private offsetY = 0;
  /** Added to the colours of the node and its children, within their pictures. */
  private addedColor = 0;
  groupAddedColor = 0;
  private colorPass: ColorPass | undefined;

  /** The drawing has a new piece. */
  show(drawing: PieceList): void {
    this.drawing = drawing;
    this.renderPipeId = 'drawing';
    placeLater(this);
  }

  /** The batch can't be brought up to date in place. A hidden view waits: showing it builds the batch anyway. */
  rebuild(): void {
    const group = this.renderGroup ?? this.parentRenderGroup;
    if (group && this.isSeen) group.structureDidChange = true;
  }

  /** PixiJS's own word on it is that of the last frame. */
  get isSeen(): boolean {
    return this.visible && ((this.parent as NodeView | null)?.isSeen ?? true);
  }

  /** The drawing has changed in place. Several changes, and a move besides, are written together with the next frame. */
  renew(): void {
    const group = this.renderGroup ?? this.parentRenderGroup;
    if (!group || this.didViewUpdate) return;
    this.didViewUpdate = true;
    group.onChildViewUpdate(this as unknown as Parameters<typeof group.onChildViewUpdate>[0]);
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
    addedColors ||= added > 0;
    this._updateFlags |= UPDATE_COLOR;
    this._onUpdate();
    if (this.parent) return;
    // PixiJS never updates the outermost view itself.
    this.groupAddedColor = added;
    for (const child of this.children) child._onUpdate();
  }

  /** Bounds of the own drawing; PixiJS reads them to size filters and masks. */
  get bounds(): Bounds {
    const box: Box = [Infinity, Infinity, -Infinity, -Infinity];
    this.drawing?.measure(box);
    return box[0] > box[2] ? new Bounds(0, 0, 0, 0) : new Bounds(...box);
  }

  /** Lets go of all that the node drew. The view can still be moved. */
  free(): void {
    this.colorPass?.destroy();
    this.removeChildren();
    // Its pipe stays: PixiJS may have it on a list for this frame.
    this.drawing = undefined;
    this.renderGroup?.destroy();
    this.renderGroup = null!;
  }

  /** PixiJS would forget the child index after the first sorting; the node knows both orders. */
  // @ts-expect-error PixiJS's types take the method for a property.
  override sortChildren(): void {
    if (!this.sortDirty || !this.node) return;
    this.sortDirty = false;
    const order = this.node.painted;
    const first = this.children.length - order.length;
    order.forEach(({ view }, i) => (this.children[first + i] = view));
  }

  override _onUpdate(point?: ObservablePoint): void {
    if (point !== this._position) this.reshaped = true;
    super._onUpdate(point);
  }

  /** Most nodes only move from frame to frame; the rest of their matrix stays then. */
  override updateLocalTransform(): void {
    const { localTransform: matrix, _position: position } = this;
    if (this.reshaped) {
      super.updateLocalTransform();
      this.reshaped = false;
      this.offsetX = matrix.tx - position._x;
      this.offsetY = matrix.ty - position._y;
    } else {
      matrix.tx = position._x + this.offsetX;
      matrix.ty = position._y + this.offsetY;
    }
    if (!addedColors) return;
    const above = this.parent as Partial<NodeView> | null;
    const inherited = above?.groupAddedColor ?? 0;
    this.groupAddedColor = this.addedColor
      ? addRgb(multiplyRgb(this.addedColor, above?.groupColor ?? WHITE), inherited)
      : inherited;
  }

  override collectRenderablesSimple(instructions: InstructionSet, renderer: Renderer, layer: RenderLayer): void {
    if (this.drawing) (renderer.renderPipes as unknown as StagePipes).drawing.addRenderable(this, instructions);
    this.didViewUpdate = false;
    super.collectRenderablesSimple(instructions, renderer, layer);
  }
}

interface StagePipes {
  drawing: { addRenderable(view: NodeView, instructions: InstructionSet): void };
}
