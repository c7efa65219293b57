import type { Texture } from '../texture';
import type { RenderState } from './render-state';
import type { Shader } from './shader';

/** A shader with its numbers and pictures, and how it meets what is there. Several meshes may share one. */
export class Material {
  state: RenderState = { depthWrite: false };

  /** Materials with the same numbers and textures change together, whatever their shaders are. */
  constructor(
    readonly shader: Shader,
    readonly numbers = new Map<string, Float32Array>(),
    readonly textures = new Map<string, Texture>(),
  ) {}

  /** Names that the shader doesn't know are left out. May be called in every frame. */
  set(name: string, ...values: number[]): this {
    const known = this.numbers.get(name);
    if (known?.length === values.length) known.set(values);
    else this.numbers.set(name, Float32Array.from(values));
    return this;
  }

  /** Without a picture the shader sees a white one. */
  setTexture(name: string, texture: Texture | undefined): this {
    if (texture) this.textures.set(name, texture);
    else this.textures.delete(name);
    return this;
  }
}
