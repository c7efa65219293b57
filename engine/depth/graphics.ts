import type { TextureSource, WebGLRenderer } from 'pixi.js';
import { stage } from '../stage';

/** What the first WebGL calls otherwise, or has only once it was asked for. PixiJS brings it the arrays of vertices. */
function fillUp(gl: WebGLRenderingContext): void {
  gl.getExtension('EXT_blend_minmax');
  Object.assign(gl, { MIN: 0x8007, MAX: 0x8008, DEPTH24_STENCIL8: gl.DEPTH_STENCIL });
}

/**
 * The graphics card as meshes with materials use it, on the very context that PixiJS draws with. PixiJS remembers what it has
 * set, so whoever draws here ends with `giveBack`.
 */
export class Graphics {
  /** Old machines have the first WebGL behind it: take nothing of the second that `fillUp` doesn't bring. */
  readonly gl: WebGL2RenderingContext;
  /** Grows when the context was lost and came back: what was made before is gone then. */
  age = 0;

  constructor(private readonly renderer: WebGLRenderer) {
    this.gl = renderer.gl;
    const begin = () => {
      if (renderer.context.webGLVersion === 1) fillUp(renderer.gl);
    };
    begin();
    renderer.runners.contextChange.add({
      // PixiJS calls it by its name.
      contextChange: () => {
        this.age++;
        begin();
      },
    });
  }

  bindTexture(source: TextureSource, unit: number): void {
    this.renderer.texture.bindSource(source, unit);
  }

  /** The card's own texture, made if need be. */
  textureOf(source: TextureSource): WebGLTexture {
    return this.renderer.texture.getGlSource(source).texture;
  }

  /** In the midst of a frame: masks, scissors and the target stay as they are. */
  giveBack(): void {
    const { gl, renderer } = this;
    gl.depthFunc(gl.LESS);
    gl.cullFace(gl.BACK);
    for (const system of [renderer.geometry, renderer.buffer, renderer.shader, renderer.state]) system.resetState();
  }

  /** Between two frames. */
  giveBackAll(): void {
    this.giveBack();
    // PixiJS takes it for granted.
    this.gl.clearColor(0, 0, 0, 0);
    // Textures are bound by PixiJS itself: were they forgotten, it would bind them all anew in the next frame.
    for (const system of [this.renderer.renderTarget, this.renderer.stencil]) system.resetState();
  }
}

const known = new WeakMap<WebGLRenderer, Graphics>();

/** Nothing on a machine that can't number the corners of a large mesh; hardly any is so old. */
export function graphicsOf(renderer: WebGLRenderer): Graphics | undefined {
  if (!renderer.context.supports.uint32Indices) return undefined;
  let graphics = known.get(renderer);
  if (!graphics) known.set(renderer, (graphics = new Graphics(renderer)));
  return graphics;
}

/** The running stage's, which keeps its renderer from screens, not from the engine. */
export const stageGraphics = (): Graphics | undefined => graphicsOf(stage()['renderer']);

/** Whether meshes with materials can be drawn at all. */
export const drawsMeshes = (): boolean => stageGraphics() !== undefined;
