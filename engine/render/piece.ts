import type {
  Batch,
  BatchableElement,
  BatchPipe,
  BLEND_MODES,
  IndexBufferArray,
  InstructionSet,
  Texture,
  TextureSource,
} from 'pixi.js';
import type { Color, Rgb } from '../color';
import type { Matrix } from '../geometry';
import type { StageBatcher } from './batcher';
import type { NodeView } from './node-view';

/** Four-byte words of a vertex: x, y, u, v, colour and the extra word. */
export const VERTEX_WORDS = 6;

export interface PieceStyle {
  alpha?: number;
  tint?: Color;
  matrix?: Matrix;
}

export const vertexColor = (rgb: Rgb, alpha: number) => rgb | ((alpha * 255 + 0.5) << 24);

/** The extra word holds the added colour; above it the texture slot and this flag. */
const ADDITIVE = 0x80000000;

export type Box = [left: number, top: number, right: number, bottom: number];

/** A part of a drawing with one picture and one blend mode. It is one entry of the batch and writes its own vertices. */
export abstract class Piece implements BatchableElement {
  readonly batcherName = 'stage';
  readonly topology = 'triangle-list';
  readonly packAsQuad = false;
  /** The one after it in its drawing. */
  next: Piece | undefined;
  /** The batcher reads the source alone. */
  readonly texture: Texture;
  blendMode: BLEND_MODES = 'normal';
  attributeSize = 0;
  indexSize = 0;
  _textureId = 0;
  _attributeStart = 0;
  _indexStart = 0;
  _batcher!: StageBatcher;
  _batch!: Batch;
  /** The build whose list of pieces has this one. */
  listed = 0;
  /** The build that gave this piece its place in the batch. After any other build the place is another's. */
  private build = 0;

  constructor(
    protected readonly view: NodeView,
    public source: TextureSource,
    public blend: BLEND_MODES | undefined,
  ) {
    this.texture = { _source: source } as Texture;
  }

  /** Whether there is anything to draw. */
  abstract get filled(): boolean;
  abstract get pictures(): number;
  abstract clear(): void;
  /** Hides what the batch still shows from before `clear`. */
  abstract wipe(): void;
  /** Sets `attributeSize` and `indexSize` for a new build. */
  protected abstract reserve(): void;
  abstract pack(floats: Float32Array, words: Uint32Array, at: number, slot: number): void;
  abstract packIndices(indices: IndexBufferArray, at: number, firstVertex: number): void;
  abstract measure(box: Box): void;

  /** Whether the piece can be written where the last build put it. */
  get placed(): boolean {
    return this.build !== 0 && this.build === this._batcher.build;
  }

  /** Serves for another picture. The batch may have it already. */
  restart(source: TextureSource, blend: BLEND_MODES | undefined): void {
    if (source !== this.source && this.placed) {
      const slot = this._batch.textures.ids[source.uid];
      if (slot == null) this.leave();
      else this._textureId = slot;
    }
    if (blend !== this.blend) this.leave();
    this.source = source;
    this.texture._source = source;
    this.blend = blend;
  }

  /** Counts its corners and triangles, for whoever packs it outside of a batch. */
  size(): void {
    this.reserve();
  }

  /** Takes part in a new build. */
  enter(batch: BatchPipe, instructions: InstructionSet): StageBatcher | undefined {
    if (!this.filled || this.source.destroyed) return undefined;
    // Additive pictures are drawn among the ordinary ones.
    this.blendMode = this.blending === 'add' ? 'normal' : this.blending;
    this.reserve();
    batch.addToBatch(this, instructions);
    this.build = this._batcher.build;
    return this._batcher;
  }

  /** Takes a place in a built batch, right behind another piece. False where there is none. */
  follow(piece: Piece): boolean {
    if (this.blend !== undefined && this.blend !== 'normal' && this.blend !== 'add') return false;
    this.reserve();
    if (!piece._batcher.insert(this, piece)) return false;
    this.build = this._batcher.build;
    return true;
  }

  /** Gives up its place. */
  leave(): void {
    if (!this.placed) return;
    this._batcher.remove(this);
    this.build = 0;
  }

  /** Writes everything anew. */
  repack(): void {
    if (!this.placed) return;
    const { float32View, uint32View } = this._batcher.attributeBuffer;
    this.pack(float32View, uint32View, this._attributeStart, this._textureId);
    this._batcher.dirty = true;
  }

  /** The extra word without its texture slot. */
  protected get extra(): number {
    return this.blending === 'add' ? this.view.groupAddedColor | ADDITIVE : this.view.groupAddedColor;
  }

  get blending(): BLEND_MODES {
    return this.blend ?? this.view.groupBlendMode;
  }
}

export function widen(box: Box, x: number, y: number): void {
  if (x < box[0]) box[0] = x;
  if (y < box[1]) box[1] = y;
  if (x > box[2]) box[2] = x;
  if (y > box[3]) box[3] = y;
}
