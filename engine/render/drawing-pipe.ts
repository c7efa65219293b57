import { ExtensionType, extensions, type InstructionSet, type Renderer, type RenderPipe } from 'pixi.js';
import { StageBatcher } from './batcher';
import type { NodeView } from './node-view';

/** Hands the drawings of nodes to the batcher, and rewrites them there in place while the batch has room for them. */
export class DrawingPipe implements RenderPipe<NodeView> {
  static readonly extension = { type: [ExtensionType.WebGLPipes], name: 'drawing' } as const;

  private joined = false;

  constructor(private readonly renderer: Renderer) {}

  addRenderable(view: NodeView, instructions: InstructionSet): void {
    if (!this.joined) this.join();
    const { batch } = this.renderer.renderPipes;
    for (let i = 0; i < view.used; i++) {
      const piece = view.pieces[i]!;
      if (!piece.prepare()) continue;
      batch.addToBatch(piece, instructions);
      view.batcher = piece._batcher as StageBatcher;
      piece.build = view.batcher.build;
    }
  }

  /** True asks PixiJS for a new build. */
  validateRenderable(view: NodeView): boolean {
    const build = view.batcher?.build ?? 0;
    for (let i = 0; i < view.used; i++) if (!view.pieces[i]!.fits(build)) return true;
    return false;
  }

  updateRenderable(view: NodeView): void {
    const { batcher, pieces } = view;
    if (!batcher) return;
    const { float32View, uint32View } = batcher.attributeBuffer;
    for (const piece of pieces) {
      if (piece.build === batcher.build) piece.pack(float32View, uint32View, piece._attributeStart, piece._textureId);
    }
    batcher.dirty = true;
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
    };
  }
}

extensions.add(StageBatcher, DrawingPipe);
