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
  roundPixelsBitGl,
  Shader,
  type BatchableMeshElement,
  type BatchableQuadElement,
  type BatcherOptions,
  type Container,
  type DefaultBatchableMeshElement,
  type DefaultBatchableQuadElement,
  type IndexBufferArray,
} from 'pixi.js';
import { addedColorOf } from './node-view';
import { Piece, ROUNDED, VERTEX_WORDS, writeVertex } from './piece';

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

  override packAttributes(
    element: BatchableMeshElement | Piece,
    floats: Float32Array,
    words: Uint32Array,
    at: number,
    slot: number,
  ): void {
    if (element instanceof Piece) element.pack(floats, words, at, slot);
    else packForeign(element as DefaultBatchableMeshElement, element, floats, words, at, slot);
  }

  override packIndex(
    element: BatchableMeshElement | Piece,
    indices: IndexBufferArray,
    at: number,
    firstVertex: number,
  ): void {
    if (element instanceof Piece) element.packIndices(indices, at, firstVertex);
    else super.packIndex(element, indices, at, firstVertex);
  }

  /** PixiJS's own quads: the texts of labels. */
  override packQuadAttributes(
    element: BatchableQuadElement,
    floats: Float32Array,
    words: Uint32Array,
    at: number,
    slot: number,
  ): void {
    const { minX, minY, maxX, maxY } = element.bounds;
    const { x0, y0, x1, y1, x2, y2, x3, y3 } = element.texture.uvs;
    const positions = [minX, minY, maxX, minY, maxX, maxY, minX, maxY];
    const quad = { positions, uvs: [x0, y0, x1, y1, x2, y2, x3, y3], attributeOffset: 0, attributeSize: 4 };
    packForeign(element as DefaultBatchableQuadElement, quad, floats, words, at, slot);
  }

  /** Hides what cleared drawings have left. */
  wipeLeftovers(): void {
    if (this.leftovers === 0) return;
    this.leftovers = 0;
    for (let i = 0; i < this.batchIndex; i++) {
      for (const element of this.batches[i]!.elements) if (element instanceof Piece) element.wipe();
    }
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

type Vertices = Pick<BatchableMeshElement, 'positions' | 'uvs' | 'attributeOffset' | 'attributeSize'>;

/** An entry of PixiJS's own; `renderable` is the display object that it stands for. */
type Foreign = (DefaultBatchableMeshElement | DefaultBatchableQuadElement) & { renderable?: Container };

function packForeign(
  element: Foreign,
  { positions, uvs, attributeOffset, attributeSize }: Vertices,
  floats: Float32Array,
  words: Uint32Array,
  at: number,
  slot: number,
): void {
  const { transform, color, roundPixels, renderable } = element;
  const { a, b, c, d, tx, ty } = transform;
  const extra = addedColorOf(renderable) | (slot << 24) | (roundPixels ? ROUNDED : 0);
  for (let i = attributeOffset; i < attributeOffset + attributeSize; i++) {
    const x = positions[i * 2]!;
    const y = positions[i * 2 + 1]!;
    const u = uvs[i * 2]!;
    const v = uvs[i * 2 + 1]!;
    writeVertex(floats, words, at, a * x + c * y + tx, b * x + d * y + ty, u, v, color, extra);
    at += VERTEX_WORDS;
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
      flags -= additive * 128.0;
      float rounded = step(64.0, flags);
      vTextureId = flags - rounded * 64.0;
      vAdded = vec4(aExtra.rgb, additive);`,
    end: 'if (rounded > 0.0) gl_Position.xy = roundPixels(gl_Position.xy, uResolution);',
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
    const bits = [colorBitGl, extraBit, { name, fragment }, roundPixelsBitGl];
    shader = new Shader({
      glProgram: compileHighShaderGlProgram({ name: 'stage', bits }),
      resources: { batchSamplers: getBatchSamplersUniformGroup(maxTextures) },
    });
    shaders.set(maxTextures, shader);
  }
  return shader;
}
