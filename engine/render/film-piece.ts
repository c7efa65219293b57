/*
 * Plays recorded frames as one mesh: corners run through the node's group transform, paint words
 * are copied and then tinted. `show` picks a frame and hands over to `renew` in `MeshPiece`, which
 * has it written in place or asks for a new placing. `pack` writes everything; `repack` writes the
 * corners, but the colours only where they differ from what `color` last remembered.
 */
import { multiplyRgb, WHITE } from '../color';
import { NO_FRAME, PAINT_WORDS, type FilmFrame } from './film-frames';
import { MeshPiece } from './mesh-piece';
import { vertexColor, VERTEX_WORDS, widen, type Box } from './piece';

/** Shows one frame of a film at a time. Its corners are taken over as they are; only their place and shade are the node's. */
export class FilmPiece extends MeshPiece {
  private frames: readonly FilmFrame[] = [];
  private frame = NO_FRAME;
  // What the batch shows it in.
  private paint = NO_FRAME.paint;
  private paintAt = 0;
  private alpha = 1;
  private tint = WHITE;
  private shine = 0;

  play(frames: readonly FilmFrame[]): void {
    this.frames = frames;
    this.show(0);
  }

  /** Past the end the last frame stays. */
  show(index: number): void {
    // Without frames the upper limit is -1, which finds nothing and falls back to `NO_FRAME`.
    const frame = this.frames[Math.min(Math.max(0, index), this.frames.length - 1)] ?? NO_FRAME;
    if (frame === this.frame) return;
    this.frame = frame;
    this.renew();
  }

  get pictures(): number {
    return this.frame.pictures;
  }
  protected get corners(): number {
    return this.frame.corners;
  }
  protected get indices(): Uint16Array {
    return this.frame.indices;
  }
  /**
   * Needs no copy: a frame's indices stay as they were read, and frames that share one array
   * compare as equal at once.
   */
  protected keep(indices: Uint16Array): Uint16Array {
    return indices;
  }
  protected forget(): void {
    this.frames = [];
    this.frame = NO_FRAME;
    // The batch may be wiped before the next film.
    this.paint = NO_FRAME.paint;
  }

  pack(floats: Float32Array, words: Uint32Array, at: number, slot: number): void {
    this.place(floats, at);
    this.color(words, at, slot);
  }

  /** Most films only move their corners. */
  override repack(): void {
    if (!this.placed) return;
    const { view, _batcher: batcher, _attributeStart: at } = this;
    const { float32View, uint32View } = batcher.attributeBuffer;
    this.place(float32View, at);
    // Equal paint in successive frames has one `paintAt`; an empty frame has -1, so the frame
    // after it still gets its colours written.
    const isSame =
      this.paintAt === this.frame.paintAt &&
      this.paint === this.frame.paint &&
      this.alpha === view.groupAlpha &&
      this.tint === view.groupColor &&
      this.shine === this.extra;
    if (!isSame) this.color(uint32View, at, this._textureId);
    batcher.dirty = true;
  }

  private place(floats: Float32Array, at: number): void {
    const { a, b, c, d, tx, ty } = this.view.groupTransform;
    const { points, pointsAt, pointsEnd, corners } = this.frame;
    for (let i = pointsAt; i < pointsEnd; i += 2, at += VERTEX_WORDS) {
      const x = points[i]!;
      const y = points[i + 1]!;
      floats[at] = a * x + c * y + tx;
      floats[at + 1] = b * x + d * y + ty;
    }
    // Shared triangles also use corners this frame lacks. With 8 numbers in `points` and room for
    // 12 corners, corners 4 to 11 collapse into one point.
    for (let i = (pointsEnd - pointsAt) >> 1; i < corners; i++, at += VERTEX_WORDS) floats[at] = floats[at + 1] = 0;
  }

  private color(words: Uint32Array, at: number, slot: number): void {
    const { pointsAt, pointsEnd } = this.frame;
    const paint = (this.paint = this.frame.paint);
    const paintAt = (this.paintAt = this.frame.paintAt);
    const paintEnd = paintAt + ((pointsEnd - pointsAt) / 2) * PAINT_WORDS;
    const alpha = (this.alpha = this.view.groupAlpha);
    const tint = (this.tint = this.view.groupColor);
    // Frames were packed with slot 0, so the batch's texture slot is put into the top byte here.
    const own = (this.shine = this.extra) | (slot << 24);
    const start = at;
    for (let i = paintAt; i < paintEnd; i += PAINT_WORDS, at += VERTEX_WORDS) {
      words[at + 2] = paint[i]!;
      words[at + 3] = paint[i + 1]!;
      words[at + 4] = paint[i + 2]!;
      words[at + 5] = own | paint[i + 3]!;
    }
    if (alpha === 1 && tint === WHITE) return;
    for (let i = start + 4; i < at; i += VERTEX_WORDS) {
      // Tints the batch's copy, since other frames may share `paint`.
      const color = words[i]!;
      words[i] = vertexColor(multiplyRgb(color & WHITE, tint), ((color >>> 24) / 255) * alpha);
    }
  }

  measure(box: Box): void {
    const { points, pointsAt, pointsEnd, indices } = this.frame;
    for (const index of indices) {
      // From `pointsAt` 8 to `pointsEnd` 16, index 4 gives 16: that corner belongs to the next
      // frame and is skipped.
      const i = pointsAt + index * 2;
      if (i < pointsEnd) widen(box, points[i]!, points[i + 1]!);
    }
  }
}
