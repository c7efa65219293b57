/*
 * Draws a caller's triangles without copying their points. `set` keeps the arrays by reference,
 * with the colour and its own copy of the matrix; `pack` later reads them and writes finished
 * vertices into the batch's buffers, and `measure` reads the same arrays for the box. Whoever
 * writes into the arrays afterwards has to call `changed`.
 */
import { multiplyRgb, paintOf, WHITE } from '../color';
import { compose, identity, type Matrix } from '../geometry';
import { MeshPiece } from './mesh-piece';
import { vertexColor, VERTEX_WORDS, widen, type Box, type PieceStyle } from './piece';

interface Arrays {
  positions: Float32Array;
  uvs: Float32Array;
  indices: Uint16Array;
}

const NOTHING: Arrays = { positions: new Float32Array(), uvs: new Float32Array(), indices: new Uint16Array() };

/** Triangles read from the caller's own arrays at every change. */
export class TriangleList extends MeshPiece {
  private arrays = NOTHING;
  private matrix: Matrix | undefined;
  private rgb = WHITE;
  private alpha = 1;

  set(arrays: Arrays, { alpha = 1, tint = '#ffffff', matrix }: PieceStyle): void {
    this.arrays = arrays;
    const paint = paintOf(tint);
    this.rgb = paint.rgb;
    // The given alpha is held between 0 and 1 before the tint's own multiplies it: 1.5 with a tint
    // of alpha 0.5 gives 0.5.
    this.alpha = paint.alpha * Math.min(Math.max(alpha, 0), 1);
    this.matrix = matrix && { ...matrix };
    this.changed();
  }

  changed(): void {
    this.renew();
  }

  get pictures(): number {
    return this.filled ? 1 : 0;
  }
  protected get corners(): number {
    return this.arrays.positions.length >> 1;
  }
  protected get indices(): Uint16Array {
    return this.arrays.indices;
  }
  protected keep(indices: Uint16Array): Uint16Array {
    return indices.slice();
  }
  protected forget(): void {
    this.arrays = NOTHING;
  }

  pack(floats: Float32Array, words: Uint32Array, at: number, slot: number): void {
    const { view, matrix } = this;
    const { positions, uvs } = this.arrays;
    const { a, b, c, d, tx, ty } = matrix ? compose(view.groupTransform, matrix) : view.groupTransform;
    const color = vertexColor(multiplyRgb(this.rgb, view.groupColor), this.alpha * view.groupAlpha);
    // The slot goes into the top eight bits, so slot 3 adds 0x03000000.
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
    // Where the arrays hold fewer points than `attributeSize` counts, the rest may still carry old
    // numbers. Zeroed, those corners fall on one point and cover nothing.
    if (at < end) floats.fill(0, at, end);
  }

  /**
   * Goes by the indices, so a point that no triangle uses doesn't widen the box. The group's
   * transform is left out.
   */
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
