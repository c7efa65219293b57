import type { IndexBufferArray } from 'pixi.js';
import { multiplyColors, type PackedColor } from '../color';
import { Piece, VERTEX_WORDS, widen, type Box } from './piece';

/** Numbers of a quad: x, y, u and v of its four corners, then its colour. */
const QUAD = 17;
const CORNERS = 16;

/** Quads of one picture and one blend mode that follow each other in a drawing. */
export class QuadRun extends Piece {
  /** Begins with a fraction so that the list holds plain doubles from the first, which V8 reads fastest. */
  private readonly numbers: number[] = [0.5];
  private end = 0;
  /** Quads that the batch has room for, and those that it may still show. */
  private room = 0;
  private written = 0;

  get filled(): boolean {
    return this.end > 0;
  }

  clear(): void {
    this.end = 0;
  }

  add(
    x0: number,
    y0: number,
    x1: number,
    y1: number,
    x2: number,
    y2: number,
    x3: number,
    y3: number,
    uvs: ArrayLike<number>,
    color: PackedColor,
  ): void {
    const { numbers, end } = this;
    numbers[end] = x0;
    numbers[end + 1] = y0;
    numbers[end + 2] = uvs[0]!;
    numbers[end + 3] = uvs[1]!;
    numbers[end + 4] = x1;
    numbers[end + 5] = y1;
    numbers[end + 6] = uvs[2]!;
    numbers[end + 7] = uvs[3]!;
    numbers[end + 8] = x2;
    numbers[end + 9] = y2;
    numbers[end + 10] = uvs[4]!;
    numbers[end + 11] = uvs[5]!;
    numbers[end + 12] = x3;
    numbers[end + 13] = y3;
    numbers[end + 14] = uvs[6]!;
    numbers[end + 15] = uvs[7]!;
    numbers[end + 16] = color;
    this.end = end + QUAD;
  }

  protected reserve(): void {
    const quads = this.end / QUAD;
    // A drawing that has grown will grow again: some spare room saves it the next build.
    if (quads > this.room) this.room = this.room ? quads + (quads >> 1) : quads;
    else if (quads * 4 < this.room) this.room = quads;
    this.written = this.room;
    this.attributeSize = this.room * 4;
    this.indexSize = this.room * 6;
  }

  protected hasRoom(): boolean {
    return this.end <= this.room * QUAD;
  }

  pack(floats: Float32Array, words: Uint32Array, at: number, slot: number): void {
    const { view, numbers, end } = this;
    const { a, b, c, d, tx, ty } = view.groupTransform;
    const plain = view.groupAlpha === 1 && view.groupColor === 0xffffff;
    const added = this.addedWord;
    const texture = slot << 16;
    for (let i = 0; i < end; i++) {
      const own = numbers[i + CORNERS]!;
      const color = plain ? own : multiplyColors(own, view.groupColor, view.groupAlpha);
      for (const last = i + CORNERS; i < last; i += 4) {
        const x = numbers[i]!;
        const y = numbers[i + 1]!;
        floats[at] = a * x + c * y + tx;
        floats[at + 1] = b * x + d * y + ty;
        floats[at + 2] = numbers[i + 2]!;
        floats[at + 3] = numbers[i + 3]!;
        words[at + 4] = color;
        words[at + 5] = added;
        words[at + 6] = texture;
        at += VERTEX_WORDS;
      }
    }
    const quads = end / QUAD;
    if (quads < this.written) floats.fill(0, at, at + (this.written - quads) * 4 * VERTEX_WORDS);
    this.written = quads;
  }

  packIndices(indices: IndexBufferArray, at: number, firstVertex: number): void {
    for (let quad = 0; quad < this.room; quad++, firstVertex += 4) {
      indices[at++] = firstVertex;
      indices[at++] = firstVertex + 1;
      indices[at++] = firstVertex + 2;
      indices[at++] = firstVertex;
      indices[at++] = firstVertex + 2;
      indices[at++] = firstVertex + 3;
    }
  }

  measure(box: Box): void {
    for (let i = 0; i < this.end; i++) {
      for (const last = i + CORNERS; i < last; i += 4) widen(box, this.numbers[i]!, this.numbers[i + 1]!);
    }
  }
}
