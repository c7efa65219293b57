import type { BLEND_MODES, InstructionSet, Renderer, TextureSource } from 'pixi.js';
import type { NodeView } from './node-view';
import { leftovers, type Box, type Piece } from './piece';

/** The drawings cleared since the last frame. */
const cleared: PieceList[] = [];
let frame = 1;

/** The pieces of one drawing in order. */
export class PieceList {
  /** From `used` on they are left from an earlier drawing and show nothing. */
  private readonly pieces: Piece[] = [];
  protected used = 0;
  private clearedIn = 0;

  constructor(protected readonly view: NodeView) {}

  get empty(): boolean {
    return this.used === 0;
  }

  /** The next piece. One left from an earlier drawing serves again where its kind is right. */
  protected next<T extends Piece>(
    Kind: new (view: NodeView, source: TextureSource, blend: BLEND_MODES | undefined) => T,
    source: TextureSource,
    blend: BLEND_MODES | undefined,
  ): T {
    const left = this.pieces[this.used];
    if (left instanceof Kind) {
      if (left.source !== source || left.blend !== blend) left.restart(source, blend);
      this.used++;
      return left;
    }
    const piece = new Kind(this.view, source, blend);
    this.pieces[this.used++] = piece;
    this.view.show(this);
    return piece;
  }

  protected reset(): void {
    for (let i = 0; i < this.used; i++) this.pieces[i]!.clear();
    this.used = 0;
    if (this.clearedIn === frame) return;
    this.clearedIn = frame;
    cleared.push(this);
  }

  some(test: (piece: Piece) => boolean): boolean {
    return this.pieces.some(test);
  }

  measure(box: Box): void {
    for (let i = 0; i < this.used; i++) this.pieces[i]!.measure(box);
  }

  /** Takes part in a new build of the batch. */
  build({ renderPipes }: Renderer, instructions: InstructionSet): void {
    for (let i = 0; i < this.used; i++) {
      this.pieces[i]!.enter((piece) => renderPipes.batch.addToBatch(piece, instructions));
    }
  }

  /** The node moved or changed its colour. */
  place(): void {
    for (const piece of this.pieces) {
      piece.place();
      piece.repack();
    }
  }

  /** Runs before each frame. */
  static wipeLeftovers(): void {
    if (leftovers.count > 0) {
      for (const list of cleared) for (const piece of list.pieces) piece.wipe();
    }
    leftovers.count = 0;
    cleared.length = 0;
    frame++;
  }
}
