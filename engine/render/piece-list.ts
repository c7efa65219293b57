import type { BatchPipe, BLEND_MODES, InstructionSet, TextureSource } from 'pixi.js';
import type { StageBatcher } from './batcher';
import type { NodeView } from './node-view';
import { isBlank } from '../texture';
import type { Box, Piece } from './piece';

/**
 * The pieces of one drawing in order: what the renderer needs of it. They are linked, not listed: drawing anew then reads
 * little memory.
 */
export class PieceList {
  private first: Piece | undefined;
  /** The last one in use. Those after it are left from an earlier drawing and show nothing. */
  protected last: Piece | undefined;
  /** Outlines, filled shapes and lines that it is made of. */
  figures = 0;

  constructor(protected readonly view: NodeView) {}

  get empty(): boolean {
    return !this.last;
  }

  /** How many pictures it shows; texts and shapes count as the quads that they are made of. */
  get pictures(): number {
    let sum = 0;
    for (let piece = this.last && this.first; piece; piece = piece === this.last ? undefined : piece.next) {
      sum += piece.pictures;
    }
    return sum;
  }

  /** One of its pictures is still to come. */
  get lacksPicture(): boolean {
    for (let piece = this.last && this.first; piece; piece = piece === this.last ? undefined : piece.next) {
      if (isBlank(piece.source)) return true;
    }
    return false;
  }

  /** A new last piece. One left from an earlier drawing serves again where its kind is right. */
  protected append<T extends Piece>(
    Kind: new (view: NodeView, source: TextureSource, blend: BLEND_MODES | undefined) => T,
    source: TextureSource,
    blend: BLEND_MODES | undefined,
  ): T {
    const { last } = this;
    const left = last ? last.next : this.first;
    if (left?.constructor === Kind) {
      if (left.source !== source || left.blend !== blend) left.restart(source, blend);
      this.last = left;
      return left as T;
    }
    const piece = new Kind(this.view, source, blend);
    if (last) last.next = piece;
    else this.first = piece;
    this.last = piece;
    this.view.show(this);
    return piece;
  }

  protected reset(): void {
    const { last } = this;
    for (let piece = this.first; piece; piece = piece.next) {
      piece.clear();
      if (piece === last) break;
    }
    this.last = undefined;
    this.figures = 0;
  }

  /** Takes part in a new build of the batch. */
  build(batch: BatchPipe, instructions: InstructionSet): StageBatcher | undefined {
    let batcher: StageBatcher | undefined;
    for (let piece = this.first; piece; piece = piece.next) batcher = piece.enter(batch, instructions) ?? batcher;
    return batcher;
  }

  get lastPlaced(): Piece | undefined {
    let last: Piece | undefined;
    for (let piece = this.first; piece; piece = piece.next) if (piece.placed) last = piece;
    return last;
  }

  /** The batch shows nothing of it any more. */
  leave(): void {
    for (let piece = this.first; piece; piece = piece.next) piece.leave();
  }

  /** The node moved or changed its colour. */
  repack(): void {
    for (let piece = this.first; piece; piece = piece.next) piece.repack();
  }

  measure(box: Box): void {
    for (let piece = this.first; piece; piece = piece.next) piece.measure(box);
  }

  some(test: (piece: Piece) => boolean): boolean {
    for (let piece = this.first; piece; piece = piece.next) if (test(piece)) return true;
    return false;
  }
}
