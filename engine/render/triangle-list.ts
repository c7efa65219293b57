import type { IndexBufferArray } from 'pixi.js';
import { multiplyColors, WHITE, type PackedColor } from '../color';
import { compose, identity, type Matrix } from '../geometry';
import { Piece, VERTEX_WORDS, widen, type Box } from './piece';

const NOTHING = { positions: new Float32Array(), uvs: new Float32Array(), indices: new Uint16Array() };

/** Triangles read from the caller's own arrays at every change. */
export class TriangleList extends Piece {
  private arrays: { positions: Float32Array; uvs: Float32Array; indices: Uint16Array } = NOTHING;
  private matrix: Matrix | undefined;
  private color: PackedColor = WHITE;
  /** The indices that the last build took. */
  private built = NOTHING.indices;

  set(arrays: typeof this.arrays, color: PackedColor, matrix: Matrix | undefined): void {
    this.arrays = arrays;
    this.color = color;
    this.matrix = matrix && { ...matrix };
  }

  changed(): void {
    this.view.redrawn();
  }

  get filled(): boolean {
    return this.arrays.indices.length > 0;
  }

  clear(): void {
    this.arrays = NOTHING;
  }

  protected reserve(): void {
    this.attributeSize = this.arrays.positions.length >> 1;
    this.indexSize = this.arrays.indices.length;
    this.built = this.arrays.indices.slice();
  }

  protected hasRoom(): boolean {
    const { positions, indices } = this.arrays;
    return (
      positions.length >> 1 <= this.attributeSize &&
      indices.length === this.indexSize &&
      indices.every((index, i) => index === this.built[i])
    );
  }

  pack(floats: Float32Array, words: Uint32Array, at: number, slot: number): void {
    const { view, matrix } = this;
    const { positions, uvs } = this.arrays;
    const { a, b, c, d, tx, ty } = matrix ? compose(view.groupTransform, matrix) : view.groupTransform;
    const color = multiplyColors(this.color, view.groupColor, view.groupAlpha);
    const added = this.addedWord;
    const end = at + this.attributeSize * VERTEX_WORDS;
    for (let i = 0; i < positions.length; i += 2, at += VERTEX_WORDS) {
      const x = positions[i]!;
      const y = positions[i + 1]!;
      floats[at] = a * x + c * y + tx;
      floats[at + 1] = b * x + d * y + ty;
      floats[at + 2] = uvs[i]!;
      floats[at + 3] = uvs[i + 1]!;
      words[at + 4] = color;
      words[at + 5] = added;
      words[at + 6] = slot << 16;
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
