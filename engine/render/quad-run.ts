import type { IndexBufferArray } from 'pixi.js';
import { multiplyRgb, paintOf, WHITE } from '../color';
import { placeLater } from './batch-edit';
import { Piece, vertexColor, VERTEX_WORDS, widen, type Box, type PieceStyle } from './piece';

/** Numbers of a quad: x, y, u and v of its four corners, then its colour and alpha. */
const QUAD = 18;
const CORNERS = 16;
const QUAD_WORDS = 4 * VERTEX_WORDS;
/** Before the quads stands what the node's place comes to: its matrix, alpha, tint and extra word. */
const HEAD = 9;

/**
 * Quads of one picture and one blend mode that follow each other in a drawing. This is the engine's hottest code. The
 * numbers of a quad go through an array, because V8 allocates memory for each fraction that it passes to a function, and
 * they are written to the batch at once, while they are at hand in the processor's cache.
 */
export class QuadRun extends Piece {
  numbers = new Float64Array(HEAD + QUAD);
  private count = 0;
  /** Quads that the batch has room for, and those that it shows. */
  private room = 0;
  private shown = 0;

  get filled(): boolean {
    return this.count > 0;
  }
  get pictures(): number {
    return this.count;
  }

  clear(): void {
    this.count = 0;
    if (this.shown > 0 && this.placed) this._batcher.leftovers += this.shown;
  }

  wipe(): void {
    const { count, shown } = this;
    if (shown <= count || !this.placed) return;
    const start = this._attributeStart;
    this._batcher.attributeBuffer.float32View.fill(0, start + count * QUAD_WORDS, start + shown * QUAD_WORDS);
    this._batcher.dirty = true;
    this.shown = count;
  }

  /** Where the corners of a new quad go: x and y at every fourth number. `add` does the rest. */
  get end(): number {
    const end = HEAD + this.count * QUAD;
    if (end + QUAD > this.numbers.length) {
      const numbers = new Float64Array(HEAD + QUAD * 2 * (this.count + 1));
      numbers.set(this.numbers);
      this.numbers = numbers;
    }
    return end;
  }

  add(uvs: ArrayLike<number>, style: PieceStyle | undefined): void {
    const { count, numbers } = this;
    const i = HEAD + count * QUAD;
    numbers[i + 2] = uvs[0]!;
    numbers[i + 3] = uvs[1]!;
    numbers[i + 6] = uvs[2]!;
    numbers[i + 7] = uvs[3]!;
    numbers[i + 10] = uvs[4]!;
    numbers[i + 11] = uvs[5]!;
    numbers[i + 14] = uvs[6]!;
    numbers[i + 15] = uvs[7]!;
    numbers[i + CORNERS] = WHITE;
    numbers[i + CORNERS + 1] = 1;
    if (style) this.restyle(i, style);
    this.count = count + 1;
    if (count >= this.room || !this.placed) {
      return placeLater(this.view);
    }
    const { _batcher: batcher } = this;
    const { float32View, uint32View } = batcher.attributeBuffer;
    this.write(float32View, uint32View, this._attributeStart + count * QUAD_WORDS, this._textureId, count);
    batcher.dirty = true;
    if (count < this.shown) batcher.leftovers--;
    else this.shown = count + 1;
  }

  private restyle(i: number, { tint, alpha, matrix }: PieceStyle): void {
    const { numbers } = this;
    if (alpha !== undefined) numbers[i + CORNERS + 1] = Math.min(Math.max(alpha, 0), 1);
    if (tint) {
      const paint = paintOf(tint);
      numbers[i + CORNERS] = paint.rgb;
      numbers[i + CORNERS + 1]! *= paint.alpha;
    }
    if (!matrix) return;
    const { a, b, c, d, tx, ty } = matrix;
    for (const end = i + CORNERS; i < end; i += 4) {
      const x = numbers[i]!;
      const y = numbers[i + 1]!;
      numbers[i] = a * x + c * y + tx;
      numbers[i + 1] = b * x + d * y + ty;
    }
  }

  pack(floats: Float32Array, words: Uint32Array, at: number, slot: number): void {
    this.place();
    this.write(floats, words, at, slot, 0);
    floats.fill(0, at + this.count * QUAD_WORDS, at + this.room * QUAD_WORDS);
    this.shown = this.count;
  }

  override repack(): void {
    if (!this.placed || this.count > this.room) return;
    const { numbers, view, _batcher: batcher, _attributeStart: at } = this;
    const { float32View, uint32View } = batcher.attributeBuffer;
    const sameColor = numbers[6] === view.groupAlpha && numbers[7] === view.groupColor && numbers[8] === this.extra;
    this.place();
    if (sameColor) this.move(float32View, at);
    else this.write(float32View, uint32View, at, this._textureId, 0);
    batcher.dirty = true;
  }

  private place(): void {
    const { numbers, view } = this;
    const { a, b, c, d, tx, ty } = view.groupTransform;
    numbers[0] = a;
    numbers[1] = b;
    numbers[2] = c;
    numbers[3] = d;
    numbers[4] = tx;
    numbers[5] = ty;
    numbers[6] = view.groupAlpha;
    numbers[7] = view.groupColor;
    numbers[8] = this.extra;
  }

  /** Most of what is drawn only moves from frame to frame: two words of a vertex change then, and four stay. */
  private move(floats: Float32Array, at: number): void {
    const { numbers } = this;
    const a = numbers[0]!;
    const b = numbers[1]!;
    const c = numbers[2]!;
    const d = numbers[3]!;
    const tx = numbers[4]!;
    const ty = numbers[5]!;
    const end = HEAD + this.count * QUAD;
    for (let i = HEAD; i < end; i += QUAD - CORNERS) {
      for (const last = i + CORNERS; i < last; i += 4, at += VERTEX_WORDS) {
        const x = numbers[i]!;
        const y = numbers[i + 1]!;
        floats[at] = a * x + c * y + tx;
        floats[at + 1] = b * x + d * y + ty;
      }
    }
  }

  /** Writes the quads from one of them on. */
  private write(floats: Float32Array, words: Uint32Array, at: number, slot: number, from: number): void {
    const { numbers } = this;
    const a = numbers[0]!;
    const b = numbers[1]!;
    const c = numbers[2]!;
    const d = numbers[3]!;
    const tx = numbers[4]!;
    const ty = numbers[5]!;
    const alpha = numbers[6]!;
    const tint = numbers[7]!;
    const extra = numbers[8]! | (slot << 24);
    const end = HEAD + this.count * QUAD;
    for (let i = HEAD + from * QUAD; i < end; i += QUAD, at += QUAD_WORDS) {
      const own = numbers[i + CORNERS]!;
      const color = vertexColor(tint === WHITE ? own : multiplyRgb(own, tint), numbers[i + CORNERS + 1]! * alpha);
      let x = numbers[i]!;
      let y = numbers[i + 1]!;
      floats[at] = a * x + c * y + tx;
      floats[at + 1] = b * x + d * y + ty;
      floats[at + 2] = numbers[i + 2]!;
      floats[at + 3] = numbers[i + 3]!;
      words[at + 4] = color;
      words[at + 5] = extra;
      x = numbers[i + 4]!;
      y = numbers[i + 5]!;
      floats[at + 6] = a * x + c * y + tx;
      floats[at + 7] = b * x + d * y + ty;
      floats[at + 8] = numbers[i + 6]!;
      floats[at + 9] = numbers[i + 7]!;
      words[at + 10] = color;
      words[at + 11] = extra;
      x = numbers[i + 8]!;
      y = numbers[i + 9]!;
      floats[at + 12] = a * x + c * y + tx;
      floats[at + 13] = b * x + d * y + ty;
      floats[at + 14] = numbers[i + 10]!;
      floats[at + 15] = numbers[i + 11]!;
      words[at + 16] = color;
      words[at + 17] = extra;
      x = numbers[i + 12]!;
      y = numbers[i + 13]!;
      floats[at + 18] = a * x + c * y + tx;
      floats[at + 19] = b * x + d * y + ty;
      floats[at + 20] = numbers[i + 14]!;
      floats[at + 21] = numbers[i + 15]!;
      words[at + 22] = color;
      words[at + 23] = extra;
    }
  }

  protected reserve(): void {
    // A drawing that has grown will grow again: some spare room saves it the next build.
    if (this.count > this.room) this.room = this.room ? this.count + (this.count >> 1) : this.count;
    else if (this.count * 4 < this.room) this.room = this.count;
    this.attributeSize = this.room * 4;
    this.indexSize = this.room * 6;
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
    const end = HEAD + this.count * QUAD;
    for (let i = HEAD; i < end; i += 2) {
      for (const last = i + CORNERS; i < last; i += 4) widen(box, this.numbers[i]!, this.numbers[i + 1]!);
    }
  }
}
