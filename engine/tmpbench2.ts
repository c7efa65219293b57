import { WebGLRenderer } from 'pixi.js';
import { SceneNode } from './index';
import { textureFrom } from './texture';
import { PieceList } from './render/piece-list';
export async function run() {
  const renderer = new WebGLRenderer<HTMLCanvasElement>();
  await renderer.init({ width: 320, height: 180, skipExtensionImports: true });
  renderer.gl.drawElements = () => {};
  const c = new OffscreenCanvas(8, 8); c.getContext('2d');
  const texture = textureFrom(c.transferToImageBitmap());
  const root = new SceneNode();
  const all = Array.from({ length: 10000 }, () => root.add(new SceneNode()));
  const best = [1e9, 1e9, 1e9, 1e9, 1e9];
  const t = (i: number, f: () => void) => { const s = performance.now(); f(); f(); f(); f(); best[i] = Math.min(best[i]!, (performance.now() - s) / 4); };
  for (let n = 0; n < 300; n++) {
    t(0, () => { for (let i = 0; i < 10000; i++) all[i]!.draw.clear(); });
    t(1, () => { for (let i = 0; i < 10000; i++) all[i]!.draw.clear().image(texture, i % 320 + 0.5, n + 0.5, 8, 8, { alpha: (n % 8) / 8 }); });
    t(2, () => { for (let i = 0; i < 10000; i++) all[i]!.draw.empty;  });
    t(3, () => renderer.render(root.view));
    t(4, () => { for (let i = 0; i < 10000; i++) all[i]!.draw.clear().image(texture, i % 320 + 0.5, n + 0.5, 8, 8, { alpha: (n % 8) / 8 });  });
  }
  renderer.destroy();
  return best;
}
