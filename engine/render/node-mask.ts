import { StencilMask, Texture, type Bounds, type Container, type Effect } from 'pixi.js';
import { NodeView } from './node-view';

/** Shows a node only where another view draws. */
export class NodeMask implements Effect {
  readonly priority = 0;
  /** What the alpha mask pipe reads. */
  readonly renderMaskToTexture = true;
  inverse = false;
  channel = 'alpha';
  private readonly stencil: StencilMask;

  constructor(readonly mask: NodeView) {
    this.stencil = new StencilMask({ mask });
    mask.maskUses++;
  }

  /** Shapes go through the stencil, which is cheap; pictures and texts mask by their own alpha. */
  get pipe(): string {
    return showsPictures(this.mask) ? 'alphaMask' : 'stencilMask';
  }

  addBounds(bounds: Bounds, skipUpdate?: boolean): void {
    this.stencil.addBounds(bounds, skipUpdate ?? false);
  }

  addLocalBounds(bounds: Bounds, root: Container): void {
    this.stencil.addLocalBounds(bounds, root);
  }

  destroy(): void {
    // The view draws itself again once it masks nothing.
    if (--this.mask.maskUses === 0) this.stencil.reset();
  }
}

function showsPictures(display: Container): boolean {
  if (!(display instanceof NodeView)) return true;
  return (
    display.drawing?.some((piece) => piece.filled && piece.source !== Texture.WHITE.source) ||
    display.children.some(showsPictures)
  );
}
