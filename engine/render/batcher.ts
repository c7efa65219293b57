import {
  Batch,
  Batcher,
  Buffer,
  BufferUsage,
  colorBitGl,
  compileHighShaderGlProgram,
  ExtensionType,
  generateTextureBatchBitGl,
  Geometry,
  getAdjustedBlendModeBlend,
  getBatchSamplersUniformGroup,
  Shader,
  Texture,
  type BatchableElement,
  type BatcherOptions,
  type BLEND_MODES,
  type InstructionSet,
} from 'pixi.js';
import { SCISSORS } from './clip-mask';
import { VERTEX_WORDS, type Piece } from './piece';
import { TextureSlots } from './texture-slots';

let builds = 0;

/**
 * The one batcher for all that is drawn. To PixiJS's own it adds a colour for each vertex, an added colour (most colour
 * filters need no pass of their own so), and additive pictures in the same draw call as ordinary ones. Pictures keep their
 * slots from batch to batch.
 */
export class StageBatcher extends Batcher {
  static readonly extension = { type: [ExtensionType.Batcher], name: 'stage' } as const;
  readonly name = 'stage';
  readonly geometry = stageGeometry();
  readonly shader: Shader;
  protected readonly vertexSize = VERTEX_WORDS;

  /** Tells the builds of all batchers apart. */
  build = 0;
  /**
   * How much the batch still shows of cleared drawings. Most of it is drawn over before the next frame; only when some is
   * left then, the batch is searched for it.
   */
  leftovers = 0;

  private readonly slots: TextureSlots;
  /** Those of the present build, in order, and how many of them lie in a batch. */
  private readonly pieces: Piece[] = [];
  private batched = 0;
  /** Corners that pieces have left since the build, and whether others have come. */
  private holes = 0;
  private hasGrown = false;

  constructor(options: BatcherOptions) {
    super(options);
    this.shader = stageShader(options.maxTextures);
    this.slots = new TextureSlots(options.maxTextures);
  }

  override begin(): void {
    this.indexSize = this.attributeSize = this.batchIndex = this.pieces.length = this.batched = this.holes = 0;
    this.hasGrown = false;
    this.dirty = true;
    this.build = ++builds;
    this.slots.clear();
  }

  override add(element: BatchableElement): void {
    const piece = element as Piece;
    this.list(piece);
    piece._batcher = this;
    piece._indexStart = this.indexSize;
    piece._attributeStart = this.attributeSize;
    this.indexSize += piece.indexSize;
    this.attributeSize += piece.attributeSize * VERTEX_WORDS;
  }

  /** Writes all pieces since the last break, in as few batches as their blend modes and pictures allow. */
  override break(instructions: InstructionSet): void {
    const { pieces, slots } = this;
    if (this.batched === pieces.length) return;
    this.ensureAttributeBuffer(this.attributeSize);
    this.ensureIndexBuffer(this.indexSize);
    const { float32View, uint32View } = this.attributeBuffer;
    let batch: Batch | undefined;
    for (; this.batched < pieces.length; this.batched++) {
      const piece = pieces[this.batched]!;
      const blend = getAdjustedBlendModeBlend(piece.blendMode, piece.source);
      let slot = blend === batch?.blendMode ? slots.take(piece.source) : undefined;
      if (!batch || slot === undefined) {
        if (batch) this.close(batch);
        batch = this.open(piece, blend, this.goesOn(instructions) ? 'renderBatch' : 'startBatch');
        instructions.add(batch);
        slot = slots.take(piece.source)!;
      }
      piece._batch = batch;
      piece._textureId = slot;
      batch.size += piece.indexSize;
      piece.pack(float32View, uint32View, piece._attributeStart, slot);
      piece.packIndices(this.indexBuffer, piece._indexStart, piece._attributeStart / VERTEX_WORDS);
    }
    if (batch) this.close(batch);
  }

  /** Whether the graphics card is still set up for this batcher: scissors leave all else as it was. */
  private goesOn({ instructions, instructionSize }: InstructionSet): boolean {
    let last = instructionSize - 1;
    while (instructions[last]?.renderPipeId === SCISSORS) last--;
    const before = instructions[last] as Partial<Batch> | undefined;
    return before?.renderPipeId === 'batch' && before.batcher === this;
  }

  private open(first: Piece, blend: BLEND_MODES, action: Batch['action']): Batch {
    const batch = (this.batches[this.batchIndex++] ??= new Batch());
    this.slots.beginBatch();
    return Object.assign(batch, {
      batcher: this,
      blendMode: blend,
      topology: first.topology,
      action,
      start: first._indexStart,
      size: 0,
    });
  }

  private close({ textures }: Batch): void {
    textures.clear();
    for (const source of this.slots.bound()) {
      textures.ids[source.uid] = textures.count;
      textures.textures[textures.count++] = source;
    }
  }

  /** Puts a piece behind another one without a new build. */
  insert(piece: Piece, previous: Piece): boolean {
    const batch = previous._batch;
    const slot = batch.textures.ids[piece.source.uid];
    const isFull = this.holes * VERTEX_WORDS > this.attributeSize / 3;
    if (!previous.placed || isFull || batch.blendMode !== 'normal' || slot == null) return false;
    const at = previous._indexStart + previous.indexSize;
    const { indexSize: size } = piece;
    this.ensureIndexBuffer(this.indexSize + size);
    if (at < this.indexSize) this.makeRoom(at, size);
    piece._batcher = this;
    piece._batch = batch;
    piece._textureId = slot;
    piece._indexStart = at;
    piece._attributeStart = this.attributeSize;
    this.indexSize += size;
    this.attributeSize += piece.attributeSize * VERTEX_WORDS;
    this.ensureAttributeBuffer(this.attributeSize);
    batch.size += size;
    const { float32View, uint32View } = this.attributeBuffer;
    piece.pack(float32View, uint32View, piece._attributeStart, slot);
    piece.packIndices(this.indexBuffer, at, piece._attributeStart / VERTEX_WORDS);
    this.list(piece);
    this.batched = this.pieces.length;
    this.hasGrown = true;
    return true;
  }

  /** Once, though it may leave and come back. */
  private list(piece: Piece): void {
    if (piece.listed !== this.build) this.pieces.push(piece);
    piece.listed = this.build;
  }

  /** Moves the triangles from a place on. */
  private makeRoom(at: number, size: number): void {
    this.indexBuffer.copyWithin(at + size, at, this.indexSize);
    for (const piece of this.pieces) if (piece._indexStart >= at) piece._indexStart += size;
    for (let i = 0; i < this.batchIndex; i++) if (this.batches[i]!.start >= at) this.batches[i]!.start += size;
  }

  remove({ _attributeStart: start, attributeSize }: Piece): void {
    this.attributeBuffer.float32View.fill(0, start, start + attributeSize * VERTEX_WORDS);
    this.holes += attributeSize;
    this.dirty = true;
  }

  override packAttributes(): void {}
  override packIndex(): void {}
  override packQuadAttributes(): void {}

  /** Runs before each frame. */
  prepareFrame(): void {
    if (this.hasGrown) {
      this.hasGrown = false;
      this.geometry.indexBuffer.setDataWithSize(this.indexBuffer, this.indexSize, true);
      this.geometry.buffers[0]!.setDataWithSize(this.attributeBuffer.float32View, this.attributeSize, false);
      this.dirty = true;
    }
    // Pictures may be released while drawings still show them.
    for (let i = 0; i < this.batchIndex; i++) {
      const { textures: slots } = this.batches[i]!;
      for (let slot = 0; slot < slots.count; slot++) {
        if (slots.textures[slot]!.destroyed) slots.textures[slot] = Texture.EMPTY.source;
      }
    }
    if (this.leftovers === 0) return;
    this.leftovers = 0;
    for (const piece of this.pieces) piece.wipe();
  }

  get destroyed(): boolean {
    return this.build < 0;
  }

  override destroy(): void {
    this.build = -1; // nobody writes here any more
    // The shader is shared by all batchers.
    super.destroy({ shader: false });
  }
}

function stageGeometry(): Geometry {
  const usage = BufferUsage.COPY_DST;
  const buffer = new Buffer({ data: new Float32Array(1), usage: BufferUsage.VERTEX | usage, shrinkToFit: false });
  const indexBuffer = new Buffer({ data: new Uint32Array(1), usage: BufferUsage.INDEX | usage, shrinkToFit: false });
  const stride = VERTEX_WORDS * 4;
  return new Geometry({
    attributes: {
      aPosition: { buffer, format: 'float32x2', stride, offset: 0 },
      aUV: { buffer, format: 'float32x2', stride, offset: 8 },
      aColor: { buffer, format: 'unorm8x4', stride, offset: 16 },
      aExtra: { buffer, format: 'unorm8x4', stride, offset: 20 },
    },
    indexBuffer,
  });
}

/** Reads the extra word. The added colour lies on the picture's own pixels alone; an additive picture hides nothing. */
const extraBit = {
  name: 'extra',
  vertex: {
    header: 'in vec4 aExtra; out vec4 vAdded; out float vTextureId;',
    main: `
      float flags = floor(aExtra.a * 255.0 + 0.5);
      float additive = step(128.0, flags);
      vTextureId = flags - additive * 128.0;
      vAdded = vec4(aExtra.rgb, additive);`,
  },
  fragment: {
    header: 'in vec4 vAdded;',
    end: `
      finalColor.rgb = min(finalColor.rgb + vAdded.rgb * finalColor.a, finalColor.a);
      finalColor.a *= 1.0 - vAdded.a;`,
  },
};

const shaders = new Map<number, Shader>();

function stageShader(maxTextures: number): Shader {
  let shader = shaders.get(maxTextures);
  if (!shader) {
    const { name, fragment } = generateTextureBatchBitGl(maxTextures);
    shader = new Shader({
      glProgram: compileHighShaderGlProgram({ name: 'stage', bits: [colorBitGl, extraBit, { name, fragment }] }),
      resources: { batchSamplers: getBatchSamplersUniformGroup(maxTextures) },
    });
    shaders.set(maxTextures, shader);
  }
  return shader;
}
