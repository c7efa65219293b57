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
  const one = root.add(new SceneNode()); one.draw.image(texture, 0, 0);
  renderer.render(root.view);
  const best: Record<string, number> = {};
  const t = (i: string, f: () => void) => { const s = performance.now(); for (let k = 0; k < 8; k++) f(); best[i] = Math.min(best[i] ?? 1e9, (performance.now() - s) / 8); };
  let sink = 0;
  for (let n = 0; n < 200; n++) {
    t('render idle', () => renderer.render(root.view));
    t('render upload', () => { one.draw.clear().image(texture, n, 0); renderer.render(root.view); });
    t('loop', () => { for (let i = 0; i < 10000; i++) sink += all[i]!.x; });
    t('clear', () => { for (let i = 0; i < 10000; i++) all[i]!.draw.clear(); });
    t('clear image', () => { for (let i = 0; i < 10000; i++) all[i]!.draw.clear().image(texture, i % 320 + 0.5, n + 0.5); });
    t('clear image 500', () => { for (let k = 0; k < 20; k++) for (let i = 0; i < 500; i++) all[i]!.draw.clear().image(texture, i % 320 + 0.5, n + 0.5); });
    t('clear image alpha', () => { for (let i = 0; i < 10000; i++) all[i]!.draw.clear().image(texture, i % 320 + 0.5, n + 0.5, 8, 8, { alpha: (n % 8) / 8 }); });
    t('one', () => { one.draw.clear(); for (let i = 0; i < 10000; i++) one.draw.image(texture, i % 320 + 0.5, n + 0.5, 8, 8, { alpha: (n % 8) / 8 }); });
    one.draw.clear();
    renderer.render(root.view);
  }
  renderer.destroy();
  return best;
}
