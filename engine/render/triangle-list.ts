import type { IndexBufferArray } from 'pixi.js';
import { multiplyRgb, paintOf, WHITE } from '../color';
import { compose, identity, type Matrix } from '../geometry';
import { Piece, vertexColor, VERTEX_WORDS, widen, type Box, type PieceStyle } from './piece';

interface Arrays {
  positions: Float32Array;
  uvs: Float32Array;
  indices: Uint16Array;
}

const NOTHING: Arrays = { positions: new Float32Array(), uvs: new Float32Array(), indices: new Uint16Array() };

/** Triangles read from the caller's own arrays at every change. */
export class TriangleList extends Piece {
  private arrays = NOTHING;
  private matrix: Matrix | undefined;
  private rgb = WHITE;
  private alpha = 1;
  /** The indices that the last build took. */
  private built = NOTHING.indices;
  /** The batch still shows what was cleared. */
  private stale = false;

  set(arrays: Arrays, { alpha = 1, tint = '#ffffff', matrix }: PieceStyle): void {
    this.arrays = arrays;
    const paint = paintOf(tint);
    this.rgb = paint.rgb;
    this.alpha = paint.alpha * Math.min(Math.max(alpha, 0), 1);
    this.matrix = matrix && { ...matrix };
    this.changed();
  }

  changed(): void {
    const { positions, indices } = this.arrays;
    const fits =
      this.placed &&
      positions.length >> 1 <= this.attributeSize &&
      indices.length === this.indexSize &&
      indices.every((index, i) => index === this.built[i]);
    if (!fits) return this.view.rebuild();
    this.repack();
    if (!this.stale) return;
    this.stale = false;
    this._batcher.leftovers--;
  }

  get filled(): boolean {
    return this.arrays.indices.length > 0;
  }

  clear(): void {
    this.arrays = NOTHING;
    if (this.stale || !this.placed) return;
    this.stale = true;
    this._batcher.leftovers++;
  }

  wipe(): void {
    if (!this.stale || !this.placed) return;
    const start = this._attributeStart;
    this._batcher.attributeBuffer.float32View.fill(0, start, start + this.attributeSize * VERTEX_WORDS);
    this._batcher.dirty = true;
    this.stale = false;
  }

  protected reserve(): void {
    this.attributeSize = this.arrays.positions.length >> 1;
    this.indexSize = this.arrays.indices.length;
    this.built = this.arrays.indices.slice();
    this.stale = false;
  }

  pack(floats: Float32Array, words: Uint32Array, at: number, slot: number): void {
    const { view, matrix } = this;
    const { positions, uvs } = this.arrays;
    const { a, b, c, d, tx, ty } = matrix ? compose(view.groupTransform, matrix) : view.groupTransform;
    const color = vertexColor(multiplyRgb(this.rgb, view.groupColor), this.alpha * view.groupAlpha);
    const extra = this.extra | (slot << 24);
    const end = at + this.attributeSize * VERTEX_WORDS;
    for (let i = 0; i < positions.length; i += 2, at += VERTEX_WORDS) {
      const x = positions[i]!;
      const y = positions[i + 1]!;
      floats[at] = a * x + c * y + tx;
      floats[at + 1] = b * x + d * y + ty;
      floats[at + 2] = uvs[i]!;
      floats[at + 3] = uvs[i + 1]!;
      words[at + 4] = color;
      words[at + 5] = extra;
    }
    floats.fill(0, at, end);
  }

  packIndices(indices: IndexBufferArray, at: number, firstVertex: number): void {
    for (const index of this.built) indices[at++] = firstVertex + index;
  }

  measure(box: Box): void {
    const { positions, indices } = this.arrays;
    const { a, b, c, d, tx, ty } = this.matrix ?? identity();
    for (const index of indices) {
      const x = positions[index * 2]!;
      const y = positions[index * 2 + 1]!;
      widen(box, a * x + c * y + tx, b * x + d * y + ty);
    }
  }
}
