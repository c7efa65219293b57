import type { BLEND_MODES, Batch, BatchableElement, Batcher, IndexBufferArray, Texture, TextureSource } from 'pixi.js';
import type { NodeView } from './node-view';

/** Four-byte words of a vertex: x, y, u, v, colour, added colour with the additive share, texture slot. */
export const VERTEX_WORDS = 7;

export type Box = [left: number, top: number, right: number, bottom: number];

/** A part of a drawing with one picture and one blend mode. It is one entry of the batcher and writes its own vertices. */
export abstract class Piece implements BatchableElement {
  readonly batcherName = 'stage';
  readonly topology = 'triangle-list';
  readonly packAsQuad = false;
  /** The batcher reads the source alone. */
  readonly texture: Texture;
  blendMode: BLEND_MODES = 'normal';
  attributeSize = 0;
  indexSize = 0;
  /** The build of the batch that holds this piece. In any other build its place is another's. */
  build = 0;
  _textureId = 0;
  _attributeStart = 0;
  _indexStart = 0;
  _batcher!: Batcher;
  _batch!: Batch;

  constructor(
    protected readonly view: NodeView,
    public source: TextureSource,
    public blend: BLEND_MODES | undefined,
  ) {
    this.texture = { _source: source } as Texture;
  }

  /** Whether there is anything to draw. */
  abstract get filled(): boolean;
  /** Sets `attributeSize` and `indexSize` for a new build. */
  protected abstract reserve(): void;
  /** Whether the present content has room where the last build put this piece. */
  protected abstract hasRoom(): boolean;
  abstract clear(): void;
  abstract pack(floats: Float32Array, words: Uint32Array, at: number, slot: number): void;
  abstract packIndices(indices: IndexBufferArray, at: number, firstVertex: number): void;
  abstract measure(box: Box): void;

  /** Gets ready for a new build. False when the piece isn't part of it. */
  prepare(): boolean {
    if (!this.filled || this.source.destroyed) return false;
    this.reserve();
    this.texture._source = this.source;
    this.blendMode = this.batchBlend;
    return true;
  }

  /** Whether the batch can show the present content without a new build. */
  fits(build: number): boolean {
    if (this.build !== build) return !this.filled || this.source.destroyed;
    if (!this.hasRoom() || this.blendMode !== this.batchBlend) return false;
    if (this.texture._source !== this.source) {
      const slot = this._batch.textures.ids[this.source.uid];
      if (slot === undefined) return false;
      this.texture._source = this.source;
      this._textureId = slot;
    }
    return true;
  }

  /** The word of a vertex that adds to the picture's colours; its top byte tells an additive picture. */
  protected get addedWord(): number {
    return this.ownBlend === 'add' ? (this.view.groupAddedColor | 0xff000000) >>> 0 : this.view.groupAddedColor;
  }

  private get ownBlend(): BLEND_MODES {
    return this.blend ?? this.view.groupBlendMode;
  }

  /** Additive pictures are drawn among the ordinary ones. */
  private get batchBlend(): BLEND_MODES {
    return this.ownBlend === 'add' ? 'normal' : this.ownBlend;
  }
}

export function widen(box: Box, x: number, y: number): void {
  if (x < box[0]) box[0] = x;
  if (y < box[1]) box[1] = y;
  if (x > box[2]) box[2] = x;
  if (y > box[3]) box[3] = y;
}
