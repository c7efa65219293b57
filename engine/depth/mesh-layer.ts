import { Bounds, Matrix, RenderContainer, type Renderer, type WebGLRenderer } from 'pixi.js';
import type { Rect } from '../geometry';
import type { SceneNode } from '../node/node';
import { drawMeshes, type DrawList, type SharedNumbers } from './draw-meshes';
import { graphicsOf } from './graphics';
import { ShaderError } from './program';

export interface MeshLayerOptions {
  /** Numbers for all shaders that ask for them. */
  readonly shared?: SharedNumbers;
  /** Forgets the depth of all that is there, so that nothing below hides the meshes. */
  readonly clearsDepth?: boolean;
  /** Where the meshes lie, for filters and masks; the node's box where nothing is given. */
  readonly bounds?: () => Rect;
}

/**
 * Draws meshes with materials in a node's place: above the node's drawing, beneath its children, within its masks. Their
 * shaders find the way to the screen in `STAGE_UNIFORMS`. The list may change at any time.
 */
export class MeshLayer {
  private readonly view: MeshView;

  constructor(node: SceneNode, draws: DrawList, options: MeshLayerOptions = {}) {
    this.view = new MeshView(node, draws, options);
    node.view.addChildAt(this.view, 0);
  }

  destroy(): void {
    this.view.removeFromParent();
  }
}

const sizeOf = ({ width, height }: SceneNode) => ({ width, height });

const complained = new Set<string>();

class MeshView extends RenderContainer {
  private readonly toScreen = new Matrix();
  private readonly stage = new Float32Array(9);
  private readonly alphaValue = new Float32Array(1);
  private readonly shared: SharedNumbers;

  constructor(
    private readonly owner: SceneNode,
    private readonly draws: DrawList,
    private readonly options: MeshLayerOptions,
  ) {
    super({});
    this.shared = new Map([...(options.shared ?? []), ['u_stage', this.stage], ['u_alpha', this.alphaValue]]);
  }

  override get bounds(): Bounds {
    const { x, y, width, height } = this.options.bounds?.() ?? { x: 0, y: 0, ...sizeOf(this.owner) };
    return new Bounds(x, y, x + width, y + height);
  }

  override render(renderer: Renderer): void {
    const graphics = graphicsOf(renderer as WebGLRenderer);
    if (!graphics || graphics.gl.isContextLost()) return;
    const { projectionMatrix, worldTransformMatrix, offset, worldColor } = renderer.globalUniforms.globalUniformData;
    const { a, b, c, d, tx, ty } = this.toScreen
      .copyFrom(this.groupTransform)
      .prepend(worldTransformMatrix)
      .translate(-offset.x, -offset.y)
      .prepend(projectionMatrix);
    const { stage } = this;
    stage[0] = a;
    stage[1] = b;
    stage[3] = c;
    stage[4] = d;
    stage[6] = tx;
    stage[7] = ty;
    stage[8] = 1;
    this.alphaValue[0] = (this.groupAlpha * (worldColor >>> 24)) / 255;
    const { gl } = graphics;
    if (this.options.clearsDepth) {
      gl.depthMask(true);
      gl.clear(gl.DEPTH_BUFFER_BIT);
    }
    try {
      // Mirrored nodes, and targets that stand on their head, turn every face around.
      drawMeshes(graphics, this.draws, this.shared, a * d - b * c > 0);
    } catch (error) {
      if (!(error instanceof ShaderError)) throw error;
      // A shader that doesn't work must not cost the whole picture.
      if (!complained.has(error.message)) console.error('A mesh can not be drawn', error);
      complained.add(error.message);
    } finally {
      graphics.giveBack();
    }
  }
}
