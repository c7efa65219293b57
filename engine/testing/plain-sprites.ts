import { Container, MeshPlane, Sprite, Texture, WebGLRenderer } from 'pixi.js';
import type { SceneNode } from '../index';

/** How many pictures a tree shows. */
export function countPictures({ visible, draw, children }: SceneNode): number {
  return visible ? children.reduce((sum, child) => sum + countPictures(child), draw.pictures) : 0;
}

/** Only the processor's share counts in a benchmark, and a software rasterizer would hold it up. */
export function stopDrawing(gl: WebGL2RenderingContext): void {
  gl.drawElements = gl.clear = () => {};
}

const RENDERERS = 6;

/**
 * Plain PixiJS with so many sprites, and so many meshes of 225 corners. Each call of what comes back moves and turns them
 * all, and draws a frame. Several renderers take turns: how quickly one draws depends on where its data came to lie in
 * memory, and on average they are alike in every run.
 */
export async function plainSprites(count: number, meshes = 0): Promise<(frame: number) => void> {
  const renderers: ((frame: number) => void)[] = [];
  for (let i = 0; i < RENDERERS; i++) renderers.push(await plainRenderer(count, meshes));
  return (frame) => renderers[frame % RENDERERS]!(frame);
}

async function plainRenderer(count: number, meshes = 0): Promise<(frame: number) => void> {
  const renderer = new WebGLRenderer<HTMLCanvasElement>();
  await renderer.init({ width: 1280, height: 720, antialias: true, skipExtensionImports: true });
  stopDrawing(renderer.gl);
  const root = new Container();
  const all: Container[] = Array.from({ length: count }, () => root.addChild(new Sprite(Texture.WHITE)));
  const options = { texture: Texture.WHITE, verticesX: 15, verticesY: 15 };
  for (let i = 0; i < meshes; i++) all.push(root.addChild(new MeshPlane(options)));
  return (frame) => {
    all.forEach((sprite, i) => {
      sprite.position.set((i * 7 + frame) % 1280, (i * 3) % 720);
      sprite.rotation = i + frame / 30;
    });
    renderer.render(root);
  };
}

const FRAMES = 12;
const ROUNDS = 40;

/** The processor time of a frame, as a share of that of 10,000 plain sprites. Both are the best of many rounds. */
export async function inSprites(showFrame: (frame: number) => void): Promise<number> {
  const timed = (show: (frame: number) => void, round: number) => {
    const start = performance.now();
    for (let frame = 0; frame < FRAMES; frame++) show(round * FRAMES + frame);
    return performance.now() - start;
  };
  const showSprites = await plainRenderer(10_000);
  let [plain, measured] = [Infinity, Infinity];
  for (let round = 0; round < ROUNDS; round++) {
    plain = Math.min(plain, timed(showSprites, round));
    measured = Math.min(measured, timed(showFrame, round));
  }
  return measured / plain;
}
