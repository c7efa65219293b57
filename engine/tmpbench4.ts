/*
 * Measures one case alone: 10000 nodes that each clear their drawing and draw an image anew. It
 * returns the mean milliseconds of a round over 1000 rounds, with no rendering in between.
 */
import { WebGLRenderer } from 'pixi.js';
import { SceneNode } from './index';
import { textureFrom } from './texture';
export async function run() {
  const renderer = new WebGLRenderer<HTMLCanvasElement>();
  await renderer.init({ width: 320, height: 180, skipExtensionImports: true });
  renderer.gl.drawElements = () => {};
  const c = new OffscreenCanvas(8, 8);
  c.getContext('2d');
  const texture = textureFrom(c.transferToImageBitmap());
  const root = new SceneNode();
  const all = Array.from({ length: 10000 }, () => root.add(new SceneNode()));
  // Every node has drawn and been rendered once before the clock starts, so first-time work stays
  // out of the mean.
  for (const n of all) n.draw.image(texture, 0, 0);
  renderer.render(root.view);
  const s = performance.now();
  for (let n = 0; n < 1000; n++)
    for (let i = 0; i < 10000; i++) all[i]!.draw.clear().image(texture, (i % 320) + 0.5, n + 0.5);
  const r = (performance.now() - s) / 1000;
  renderer.destroy();
  return r;
}
