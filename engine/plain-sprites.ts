import { Container, Sprite, Texture, WebGLRenderer } from 'pixi.js';
import type { SceneNode } from './index';

/** How many pictures a tree shows. */
export function countPictures({ visible, draw, children }: SceneNode): number {
  return visible ? children.reduce((sum, child) => sum + countPictures(child), draw.pictures) : 0;
}

/** Only the processor's share counts in a benchmark, and a software rasterizer would hold it up. */
export function stopDrawing(gl: WebGL2RenderingContext): void {
  gl.drawElements = gl.clear = () => {};
}

/** Plain PixiJS with so many sprites. Each call of what comes back moves and turns them all, and draws a frame. */
export async function plainSprites(count: number): Promise<(frame: number) => void> {
  const renderer = new WebGLRenderer<HTMLCanvasElement>();
  await renderer.init({ width: 1280, height: 720, antialias: true, skipExtensionImports: true });
  stopDrawing(renderer.gl);
  const root = new Container();
  const all = Array.from({ length: count }, () => root.addChild(new Sprite(Texture.WHITE)));
  return (frame) => {
    all.forEach((sprite, i) => {
      sprite.position.set((i * 7 + frame) % 1280, (i * 3) % 720);
      sprite.rotation = i + frame / 30;
    });
    renderer.render(root);
  };
}
