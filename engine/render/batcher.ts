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

  constructor(options: BatcherOptions) {
    super(options);
    this.shader = stageShader(options.maxTextures);
    this.slots = slotsOf(options.maxTextures);
  }

  override begin(): void {
    this.indexSize = this.attributeSize = this.batchIndex = this.pieces.length = this.batched = 0;
    this.dirty = true;
    this.build = ++builds;
    this.slots.begin(this);
  }

  override add(element: BatchableElement): void {
    const piece = element as Piece;
    this.pieces.push(piece);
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

  override packAttributes(): void {}
  override packIndex(): void {}
  override packQuadAttributes(): void {}

  /** Runs before each frame. */
  prepareFrame(): void {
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

const allSlots = new Map<number, TextureSlots>();

function slotsOf(maxTextures: number): TextureSlots {
  let slots = allSlots.get(maxTextures);
  if (!slots) allSlots.set(maxTextures, (slots = new TextureSlots(maxTextures)));
  return slots;
}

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
