import { StencilMask, Texture, type Bounds, type Container, type Effect } from 'pixi.js';
import { NodeView } from './node-view';

/** Shows a node only where another view draws. */
export class NodeMask implements Effect {
  readonly priority = 0;
  /** What the alpha mask pipe reads. */
  readonly renderMaskToTexture = true;
  /** Then the node shows beyond the mask as well. */
  inverse = false;
  private readonly stencil: StencilMask;

  constructor(readonly mask: NodeView) {
    this.stencil = new StencilMask({ mask });
    mask.maskUses++;
  }

  /** PixiJS would have it red: dark pictures and shapes would hide all. */
  get channel(): string {
    return 'alpha';
  }
  set channel(_: string) {}

  /**
   * A single shape goes through the stencil, which is cheap. Several would cancel each other there where they overlap, so
   * they mask by their alpha, as pictures and texts do.
   */
  get pipe(): string {
    return figuresOf(this.mask) > 1 ? 'alphaMask' : 'stencilMask';
  }

  addBounds(bounds: Bounds, skipUpdate?: boolean): void {
    if (!this.inverse) this.stencil.addBounds(bounds, skipUpdate ?? false);
  }

  addLocalBounds(bounds: Bounds, root: Container): void {
    if (!this.inverse) this.stencil.addLocalBounds(bounds, root);
  }

  destroy(): void {
    // The view draws itself again once it masks nothing.
    if (--this.mask.maskUses === 0) this.stencil.reset();
  }
}

/** Pictures count as many. */
function figuresOf(display: Container): number {
  if (!(display instanceof NodeView)) return Infinity;
  const { drawing, children } = display;
  const hasPicture = drawing?.some((piece) => piece.filled && piece.source !== Texture.WHITE.source);
  if (hasPicture) return Infinity;
  return children.reduce((sum, child) => sum + figuresOf(child), drawing?.figures ?? 0);
}
