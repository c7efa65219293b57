import { multiplyRgb, WHITE } from '../color';
import { NO_FRAME, type FilmFrame } from './film-frames';
import { MeshPiece } from './mesh-piece';
import { vertexColor, VERTEX_WORDS, widen, type Box } from './piece';

/** Shows one frame of a film at a time. Its corners are taken over as they are; only their place and shade are the node's. */
export class FilmPiece extends MeshPiece {
  private frames: readonly FilmFrame[] = [];
  private frame = NO_FRAME;

  play(frames: readonly FilmFrame[]): void {
    this.frames = frames;
    this.show(0);
  }

  /** Past the end the last frame stays. */
  show(index: number): void {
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
  protected keep(indices: Uint16Array): Uint16Array {
    return indices;
  }
  protected forget(): void {
    this.frames = [];
    this.frame = NO_FRAME;
  }

  pack(floats: Float32Array, words: Uint32Array, at: number, slot: number): void {
    const { view, frame } = this;
    const { a, b, c, d, tx, ty } = view.groupTransform;
    const { groupAlpha: alpha, groupColor: tint } = view;
    const isShaded = alpha !== 1 || tint !== WHITE;
    const extra = this.extra | (slot << 24);
    const end = at + this.attributeSize * VERTEX_WORDS;
    const { floats: from, words: colors } = frame;
    for (let i = 0; i < from.length; i += VERTEX_WORDS, at += VERTEX_WORDS) {
      const x = from[i]!;
      const y = from[i + 1]!;
      const color = colors[i + 4]!;
      floats[at] = a * x + c * y + tx;
      floats[at + 1] = b * x + d * y + ty;
      floats[at + 2] = from[i + 2]!;
      floats[at + 3] = from[i + 3]!;
      words[at + 4] = isShaded ? vertexColor(multiplyRgb(color & WHITE, tint), ((color >>> 24) / 255) * alpha) : color;
      words[at + 5] = extra | colors[i + 5]!;
    }
    if (at < end) floats.fill(0, at, end);
  }

  measure(box: Box): void {
    const { floats, indices } = this.frame;
    for (const index of indices) {
      const at = index * VERTEX_WORDS;
      if (at < floats.length) widen(box, floats[at]!, floats[at + 1]!);
    }
  }
}
