import { ExtensionType, extensions, type InstructionSet, type Renderer, type RenderPipe } from 'pixi.js';
import { StageBatcher } from './batcher';
import type { NodeView } from './node-view';

/** What PixiJS calls to bring the drawings of nodes up to date. */
export class DrawingPipe implements RenderPipe<NodeView> {
  static readonly extension = { type: [ExtensionType.WebGLPipes], name: 'drawing' } as const;
  private joined = false;
  private readonly batchers = new Set<StageBatcher>();

  constructor(private readonly renderer: Renderer) {
    renderer.runners.prerender.add(this);
  }

  /** Runs before each frame. */
  prerender(): void {
    for (const batcher of this.batchers) {
      if (batcher.destroyed) this.batchers.delete(batcher);
      else batcher.wipeLeftovers();
    }
  }

  /** The node, or one above it, moved or changed its colour. */
  updateRenderable({ drawing }: NodeView): void {
    drawing?.repack();
  }

  addRenderable({ drawing }: NodeView, instructions: InstructionSet): void {
    if (!this.joined) this.join();
    drawing?.build(this.renderer.renderPipes.batch, instructions);
  }

  /** Drawings ask for a new build by themselves. */
  validateRenderable(): boolean {
    return false;
  }

  destroy(): void {}

  /** Sends what PixiJS draws by itself to the same batcher, so that texts between pictures don't split the draw calls. */
  private join(): void {
    this.joined = true;
    const { batch } = this.renderer.renderPipes;
    const add = batch.addToBatch.bind(batch);
    batch.addToBatch = (element, instructions) => {
      if (element.batcherName === 'default') element.batcherName = 'stage';
      add(element, instructions);
      if (element._batcher instanceof StageBatcher) this.batchers.add(element._batcher);
    };
  }
}

extensions.add(StageBatcher, DrawingPipe);
