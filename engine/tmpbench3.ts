/*
 * Compares Pixi sprites with scene nodes, 10000 of each, when all of them change before every
 * frame. Both trees are rendered by one renderer and show the same picture. The cases go from a
 * new position alone to size, alpha and rotation as well. The result holds the lowest milliseconds
 * per case for one frame, changes and `render` together.
 */
import { Container, Sprite, Texture as PixiTexture, WebGLRenderer } from 'pixi.js';
import { SceneNode } from './index';
import { textureFrom } from './texture';
export async function run() {
  const renderer = new WebGLRenderer<HTMLCanvasElement>();
  await renderer.init({ width: 320, height: 180, skipExtensionImports: true });
  // Draw calls through `drawElements` do nothing, so the times are those of the work in the script
  // rather than of filling pixels.
  renderer.gl.drawElements = () => {};
  const c = new OffscreenCanvas(8, 8);
  c.getContext('2d');
  const texture = textureFrom(c.transferToImageBitmap());
  const root = new SceneNode();
  const all = Array.from({ length: 10000 }, () => root.add(new SceneNode()));
  const sroot = new Container();
  const pt = new PixiTexture({ source: texture.picture });
  const sp = Array.from({ length: 10000 }, () => sroot.addChild(new Sprite(pt)));
  const best: Record<string, number> = {};
  // Renders the tree once before the clock starts, so that changes left over from an earlier case
  // aren't counted in this one. The `n` a case receives is the pass from 0 to 7, not the round of
  // the loop below: sizes thus go from 4 to 11 and alpha from 0 to 0.875.
  const t = (i: string, r: any, f: (i: number, n: number) => void) => {
    renderer.render(r);
    const s = performance.now();
    for (let k = 0; k < 8; k++) {
      for (let i = 0; i < 10000; i++) f(i, k);
      renderer.render(r);
    }
    best[i] = Math.min(best[i] ?? 1e9, (performance.now() - s) / 8);
  };
  for (let n = 0; n < 60; n++) {
    t('s pos', sroot, (i, n) => {
      sp[i]!.position.set((i % 320) + 0.5, n + 0.5);
    });
    t('s pos alpha', sroot, (i, n) => {
      sp[i]!.position.set((i % 320) + 0.5, n + 0.5);
      sp[i]!.alpha = n / 8;
    });
    t('s pos size alpha', sroot, (i, n) => {
      sp[i]!.position.set((i % 320) + 0.5, n + 0.5);
      sp[i]!.setSize(4 + n);
      sp[i]!.alpha = n / 8;
    });
    t('s pos size alpha rot', sroot, (i, n) => {
      sp[i]!.position.set((i % 320) + 0.5, n + 0.5);
      sp[i]!.setSize(4 + n);
      sp[i]!.alpha = n / 8;
      sp[i]!.rotation = n + i;
    });
    t('n moved', root.view, (i, n) => {
      all[i]!.at((i % 320) + 0.5, n + 0.5);
    });
    t('n plain', root.view, (i, n) => {
      all[i]!.draw.clear().image(texture, (i % 320) + 0.5, n + 0.5);
    });
    t('n size alpha', root.view, (i, n) => {
      all[i]!.draw.clear().image(texture, (i % 320) + 0.5, n + 0.5, 4 + n, 4 + n, { alpha: n / 8 });
    });
    t('n size alpha rot', root.view, (i, n) => {
      // The matrix turns by `n + i` radians as the sprites do, and carries the position too, which
      // is why the image itself is drawn at 0, 0. For `i` = 321 and `n` = 2 it moves to 1.5, 2.5.
      const a = Math.cos(n + i),
        b = Math.sin(n + i);
      all[i]!.draw.clear().image(texture, 0, 0, 4 + n, 4 + n, {
        alpha: n / 8,
        matrix: { a, b, c: -b, d: a, tx: (i % 320) + 0.5, ty: n + 0.5 },
      });
    });
  }
  renderer.destroy();
  return best;
}
