import { Container, Sprite, Texture, WebGLRenderer } from 'pixi.js';

const SPRITES = 10_000;
const FRAMES = 12;
const ROUNDS = 40;

/**
 * For benchmarks: the processor time of a frame, as a share of that of a frame in which 10,000 plain PixiJS sprites move. Both
 * are the best of many rounds. Whoever measures keeps the software rasterizer out of it: `drawElements` may do nothing.
 */
export async function inSprites(showFrame: (frame: number) => void): Promise<number> {
  const renderer = new WebGLRenderer<HTMLCanvasElement>();
  await renderer.init({ width: 320, height: 180, skipExtensionImports: true });
  renderer.gl.drawElements = () => {};
  const root = new Container();
  const sprites = Array.from({ length: SPRITES }, () => root.addChild(new Sprite(Texture.WHITE)));
  const moveSprites = (frame: number) => {
    for (let i = 0; i < SPRITES; i++) sprites[i]!.position.set((i % 160) + frame, (i % 90) + frame);
    renderer.render(root);
  };
  const best = (show: (frame: number) => void, before: number, round: number) => {
    const start = performance.now();
    for (let frame = 0; frame < FRAMES; frame++) show(round * FRAMES + frame);
    return Math.min(before, performance.now() - start);
  };
  let [plain, measured] = [Infinity, Infinity];
  for (let round = 0; round < ROUNDS; round++) {
    plain = best(moveSprites, plain, round);
    measured = best(showFrame, measured, round);
  }
  renderer.destroy();
  return measured / plain;
}
