import type { Page } from 'playwright-core';
import { inEachPage } from './in-each-page';

/** What the script below leaves in each page. */
interface CountingPage extends Window {
  textureBytes?(): number;
}

/** Counts the graphics memory of every page and frame that is opened from now on. */
export const countPictureMemory = (page: Page): Promise<unknown> => inEachPage(page, countTextures);

const LOOKS = 12;

/** The most that the pictures of the page and its frames take within some seconds of play, in bytes, mip maps and all. */
export async function mostPictureMemory(page: Page): Promise<number> {
  let most = 0;
  for (let look = 0; look < LOOKS; look++) {
    await page.waitForTimeout(1000);
    most = Math.max(most, await pictureMemory(page));
  }
  return most;
}

async function pictureMemory(page: Page): Promise<number> {
  const frames = await Promise.all(
    page.frames().map((frame) => frame.evaluate(() => (window as CountingPage).textureBytes?.() ?? 0).catch(() => 0)),
  );
  return frames.reduce((sum, bytes) => sum + bytes, 0);
}

/** Runs in the page, before its own scripts: it can't use anything from here. */
function countTextures(): void {
  const CUBE = 0x8513;
  const TEXEL = 4;
  /** Bytes of each level of each live texture. */
  const contexts = new Map<WebGLRenderingContext, Map<WebGLTexture, Map<string, number>>>();

  const textureAt = (gl: WebGLRenderingContext, target: number) => {
    const isFlat = target === gl.TEXTURE_2D;
    const texture = gl.getParameter(isFlat ? gl.TEXTURE_BINDING_2D : gl.TEXTURE_BINDING_CUBE_MAP) as WebGLTexture;
    let textures = contexts.get(gl);
    if (!textures) contexts.set(gl, (textures = new Map()));
    let levels = textures.get(texture);
    if (!levels) textures.set(texture, (levels = new Map()));
    return levels;
  };
  type Method = (this: WebGLRenderingContext, ...values: never[]) => unknown;
  const follow = (
    type: { prototype: object },
    name: string,
    note: (gl: WebGLRenderingContext, ...values: number[]) => void,
  ) => {
    const methods = type.prototype as Record<string, Method>;
    const own = methods[name];
    if (!own) return;
    methods[name] = function (...values) {
      note(this, ...(values as number[]));
      return own.apply(this, values);
    };
  };

  for (const type of [WebGLRenderingContext, WebGL2RenderingContext]) {
    follow(type, 'texImage2D', (gl, target, level, _format, ...rest) => {
      // Either a size and pixels, or a picture that has its own.
      const picture = rest.at(-1) as unknown as { width: number; height: number };
      const [width = 0, height = 0] = rest.length > 3 ? rest : [picture.width, picture.height];
      textureAt(gl, target).set(`${target} ${level}`, width * height * TEXEL);
    });
    follow(type, 'texStorage2D', (gl, target, levels, _format, width, height) => {
      const sides = target === CUBE ? 6 : 1;
      const texture = textureAt(gl, target);
      for (let level = 0; level < levels; level++) {
        texture.set(`${target} ${level}`, sides * Math.max(1, width >> level) * Math.max(1, height >> level) * TEXEL);
      }
    });
    follow(type, 'generateMipmap', (gl, target) => {
      const texture = textureAt(gl, target);
      let whole = 0;
      for (const [level, bytes] of texture) if (level.endsWith(' 0')) whole += bytes;
      texture.set('smaller levels 1', whole / 3);
    });
    follow(type, 'deleteTexture', (gl, texture) => contexts.get(gl)?.delete(texture));
  }

  (window as CountingPage).textureBytes = () => {
    let sum = 0;
    for (const [gl, textures] of contexts) {
      if (gl.isContextLost()) continue;
      for (const levels of textures.values()) for (const bytes of levels.values()) sum += bytes;
    }
    return sum;
  };
}
