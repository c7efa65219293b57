import { TextureSource } from 'pixi.js';
import { freeTexture, Texture } from '../texture';
import { drawMeshes, type DrawList, type SharedNumbers } from './draw-meshes';
import { stageGraphics, type Graphics } from './graphics';

export type DepthFormat = 'depth24' | 'depth16';

/** A picture of its own with a depth buffer behind it: meshes are painted there, and nodes show it as a texture. */
export class DepthTarget {
  readonly texture: Texture;
  private readonly source: TextureSource;
  private age = -1;
  private attached: WebGLTexture | undefined;
  private framebuffer: WebGLFramebuffer | null = null;
  private depth: WebGLRenderbuffer | null = null;

  private constructor(
    private readonly graphics: Graphics,
    readonly width: number,
    readonly height: number,
    readonly format: DepthFormat,
  ) {
    this.source = new TextureSource({ width, height, autoGarbageCollect: false });
    // The graphics card keeps the lowest row first.
    this.texture = new Texture(this.source, width, height, [0, 1, 1, 1, 1, 0, 0, 0]);
  }

  /** Fails where the graphics card can't draw meshes, or not with that depth. */
  static create(width: number, height: number, format: DepthFormat): DepthTarget {
    const graphics = stageGraphics();
    if (!graphics) throw new Error('MESHES_MISSING');
    const target = new DepthTarget(graphics, width, height, format);
    try {
      target.attach();
      target.check();
    } catch (error) {
      target.destroy();
      throw error;
    } finally {
      graphics.giveBackAll();
    }
    return target;
  }

  /** Between two frames, never while the stage is drawn. */
  paint(draws: DrawList, shared?: SharedNumbers): void {
    const { graphics, width, height } = this;
    const { gl } = graphics;
    // All is made anew when it comes back.
    if (gl.isContextLost()) return;
    try {
      this.attach();
      gl.viewport(0, 0, width, height);
      gl.disable(gl.SCISSOR_TEST);
      gl.disable(gl.STENCIL_TEST);
      gl.depthMask(true);
      gl.clearColor(0, 0, 0, 0);
      gl.clear(gl.COLOR_BUFFER_BIT | gl.DEPTH_BUFFER_BIT);
      drawMeshes(graphics, draws, shared);
    } finally {
      gl.bindFramebuffer(gl.FRAMEBUFFER, null);
      graphics.giveBackAll();
    }
  }

  destroy(): void {
    const { graphics } = this;
    if (graphics.age === this.age) {
      graphics.gl.deleteFramebuffer(this.framebuffer);
      graphics.gl.deleteRenderbuffer(this.depth);
    }
    this.age = -1;
    freeTexture(this.texture);
  }

  /** Binds the target; after a lost context, or when PixiJS made its texture anew, it is put together again. */
  private attach(): void {
    const { gl, age } = this.graphics;
    const texture = this.graphics.textureOf(this.source);
    if (this.age !== age) {
      this.age = age;
      this.framebuffer = gl.createFramebuffer();
      this.depth = gl.createRenderbuffer();
      this.attached = undefined;
    }
    gl.bindFramebuffer(gl.FRAMEBUFFER, this.framebuffer);
    if (this.attached === texture) return;
    this.attached = texture;
    const [storage, place] = this.depthPlace;
    gl.bindRenderbuffer(gl.RENDERBUFFER, this.depth);
    gl.renderbufferStorage(gl.RENDERBUFFER, storage, this.width, this.height);
    gl.framebufferRenderbuffer(gl.FRAMEBUFFER, place, gl.RENDERBUFFER, this.depth);
    gl.framebufferTexture2D(gl.FRAMEBUFFER, gl.COLOR_ATTACHMENT0, gl.TEXTURE_2D, texture, 0);
  }

  private get depthPlace(): readonly [storage: number, place: number] {
    const { gl } = this.graphics;
    return this.format === 'depth24'
      ? [gl.DEPTH24_STENCIL8, gl.DEPTH_STENCIL_ATTACHMENT]
      : [gl.DEPTH_COMPONENT16, gl.DEPTH_ATTACHMENT];
  }

  private check(): void {
    const { gl } = this.graphics;
    const status = gl.checkFramebufferStatus(gl.FRAMEBUFFER);
    if (status !== gl.FRAMEBUFFER_COMPLETE) throw new Error(`FRAMEBUFFER_INCOMPLETE:${status}`);
    const [, place] = this.depthPlace;
    const kind: unknown = gl.getFramebufferAttachmentParameter(
      gl.FRAMEBUFFER,
      place,
      gl.FRAMEBUFFER_ATTACHMENT_OBJECT_TYPE,
    );
    if (kind === gl.NONE) throw new Error('FRAMEBUFFER_NO_DEPTH');
  }
}

/** Whether meshes that are drawn straight onto the stage can hide each other by depth. */
export function stageHasDepth(): boolean {
  const graphics = stageGraphics();
  if (!graphics) return false;
  const { gl } = graphics;
  gl.bindFramebuffer(gl.FRAMEBUFFER, null);
  const bits = gl.getParameter(gl.DEPTH_BITS) as number;
  graphics.giveBackAll();
  return bits > 0;
}
