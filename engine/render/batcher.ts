import {
  Batcher,
  Buffer,
  BufferUsage,
  colorBitGl,
  compileHighShaderGlProgram,
  ExtensionType,
  generateTextureBatchBitGl,
  Geometry,
  getBatchSamplersUniformGroup,
  Shader,
  Texture,
  type BatcherOptions,
  type IndexBufferArray,
} from 'pixi.js';
import { VERTEX_WORDS, type Piece } from './piece';

let builds = 0;

/**
 * The one batcher for all that is drawn. To PixiJS's own it adds a colour for each vertex, an added colour (most colour
 * filters need no pass of their own so), and additive pictures in the same draw call as ordinary ones.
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

  constructor(options: BatcherOptions) {
    super(options);
    this.shader = stageShader(options.maxTextures);
  }

  override begin(): void {
    super.begin();
    this.build = ++builds;
  }

  override packAttributes(piece: unknown, floats: Float32Array, words: Uint32Array, at: number, slot: number): void {
    (piece as Piece).pack(floats, words, at, slot);
  }

  override packIndex(piece: unknown, indices: IndexBufferArray, at: number, firstVertex: number): void {
    (piece as Piece).packIndices(indices, at, firstVertex);
  }

  /** For PixiJS's own sprites, which never come here. */
  override packQuadAttributes(): void {}

  /** Runs before each frame. */
  prepareFrame(): void {
    const batches = this.batches.slice(0, this.batchIndex);
    // Pictures may be released while drawings still show them.
    for (const { textures: slots } of batches) {
      for (let i = 0; i < slots.count; i++) {
        if (slots.textures[i]!.destroyed) slots.textures[i] = Texture.EMPTY.source;
      }
    }
    if (this.leftovers === 0) return;
    this.leftovers = 0;
    for (const { elements } of batches) for (const piece of elements) (piece as Piece).wipe();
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
