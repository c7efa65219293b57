import { ExtensionType, extensions, type InstructionSet, type Renderer, type RenderPipe } from 'pixi.js';
import { placeWaiting } from './batch-edit';
import { StageBatcher } from './batcher';
import type { NodeView } from './node-view';

/** What PixiJS calls to bring the drawings of nodes up to date. */
export class DrawingPipe implements RenderPipe<NodeView> {
  static readonly extension = { type: [ExtensionType.WebGLPipes], name: 'drawing' } as const;
  private readonly batchers = new Set<StageBatcher>();

  constructor(private readonly renderer: Renderer) {
    renderer.runners.prerender.add(this);
  }

  /** Runs before each frame. */
  prerender(): void {
    placeWaiting();
    for (const batcher of this.batchers) {
      if (batcher.destroyed) this.batchers.delete(batcher);
      else batcher.prepareFrame();
    }
  }

  addRenderable({ drawing }: NodeView, instructions: InstructionSet): void {
    const batcher = drawing?.build(this.renderer.renderPipes.batch, instructions);
    if (batcher) this.batchers.add(batcher);
  }

  /** The node, or one above it, moved or changed its colour. */
  updateRenderable({ drawing }: NodeView): void {
    drawing?.repack();
  }

  /** Drawings ask for a new build by themselves. */
  validateRenderable(): boolean {
    return false;
  }

  destroy(): void {}
}

extensions.add(StageBatcher, DrawingPipe);
