/*
 * Times the steps of redrawing one image in each of 10000 nodes, in Chromium or another browser
 * with WebGL and OffscreenCanvas. Each case runs in 200 rounds, and the result holds the lowest
 * time per case, in milliseconds for one pass over all nodes. Nothing is rendered after the first
 * time, so the cases cover the recording of drawings alone.
 */
import { WebGLRenderer } from 'pixi.js';
import { SceneNode } from './index';
import { textureFrom } from './texture';
export async function run() {
  const renderer = new WebGLRenderer<HTMLCanvasElement>();
  await renderer.init({ width: 320, height: 180, skipExtensionImports: true });
  renderer.gl.drawElements = () => {};
  const c = new OffscreenCanvas(8, 8); c.getContext('2d');
  const texture = textureFrom(c.transferToImageBitmap());
  const root = new SceneNode();
  const all = Array.from({ length: 10000 }, () => root.add(new SceneNode()));
  for (const n of all) n.draw.image(texture, 0, 0);
  renderer.render(root.view);
  const runs = all.map((n) => (n.draw as any).last);
  const draws = all.map((n) => n.draw);
  const best: Record<string, number> = {};
  // Averages eight passes and keeps the lowest average; 1e9 merely loses against the first one.
  const t = (i: string, f: () => void) => { const s = performance.now(); for (let k = 0; k < 8; k++) f(); best[i] = Math.min(best[i] ?? 1e9, (performance.now() - s) / 8); };
  const uvs = texture.uvs;
  for (let n = 0; n < 200; n++) {
    t('clear image', () => { for (let i = 0; i < 10000; i++) all[i]!.draw.clear().image(texture, i + 0.5, n + 0.5); });
    t('draw.clear image', () => { for (let i = 0; i < 10000; i++) draws[i]!.clear().image(texture, i + 0.5, n + 0.5); });
    // Setting the count back by hand leaves the cost of `clear` out of this case.
    t('image', () => { for (let i = 0; i < 10000; i++) { runs[i].count = 0; draws[i]!.image(texture, i + 0.5, n + 0.5); } });
    t('add', () => { for (let i = 0; i < 10000; i++) { runs[i].count = 0; runs[i].add(uvs, undefined); } });
    t('pack', () => { for (let i = 0; i < 10000; i++) { runs[i].repack(); } });
  }
  renderer.destroy();
  return best;
}
