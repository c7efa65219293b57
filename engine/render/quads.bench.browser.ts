import { Container, Sprite, Texture as PixiTexture, WebGLRenderer } from 'pixi.js';
import { SceneNode } from '../index';
import { textureFrom, type Texture } from '../texture';

const QUADS = 10_000;
const FRAMES = 12;
const ROUNDS = 60;

/** One way to show 10,000 quads that change from frame to frame. */
interface Way {
  root: Container;
  show(frame: number): void;
}

/**
 * Processor time of a frame with 10,000 textured quads, against the same picture in plain PixiJS sprites. The quads
 * either drift, or change in place, size and alpha as particles do. Each ratio is that of the best of many rounds.
 */
export async function measureQuads(): Promise<Record<string, { ratio: number; limit: number }>> {
  const renderer = new WebGLRenderer<HTMLCanvasElement>();
  await renderer.init({ width: 320, height: 180, skipExtensionImports: true });
  // Only the processor's share counts, and a software rasterizer would hold it up.
  renderer.gl.drawElements = () => {};
  const texture = textureFrom(blank());

  const ways = {
    driftingSprites: sprites(texture, (sprite, i, frame) => sprite.position.set(x(i, frame), y(i, frame))),
    changingSprites: sprites(texture, (sprite, i, frame) => {
      sprite.position.set(x(i, frame), y(i, frame));
      sprite.setSize(size(frame));
      sprite.alpha = alpha(frame);
    }),
    moved: nodes(
      (node) => node.draw.image(texture, 0, 0),
      (node, i, frame) => node.at(x(i, frame), y(i, frame)),
    ),
    redrawn: nodes(
      () => {},
      (node, i, frame) => drawQuad(node.draw.clear(), texture, i, frame),
    ),
    together: oneNode(texture),
  };
  const best = {
    driftingSprites: Infinity,
    changingSprites: Infinity,
    moved: Infinity,
    redrawn: Infinity,
    together: Infinity,
  };
  for (let round = 0; round < ROUNDS; round++) {
    for (const name of Object.keys(ways) as (keyof typeof ways)[]) {
      const { root, show } = ways[name];
      renderer.render(root); // builds what changed with the tree
      const start = performance.now();
      for (let frame = 1; frame <= FRAMES; frame++) {
        show(frame);
        renderer.render(root);
      }
      best[name] = Math.min(best[name], performance.now() - start);
    }
  }
  renderer.destroy();
  return {
    'nodes that move': { ratio: best.moved / best.driftingSprites, limit: 1.1 },
    'nodes that draw anew': { ratio: best.redrawn / best.changingSprites, limit: 0.7 },
    'one node that draws all': { ratio: best.together / best.changingSprites, limit: 0.55 },
  };
}

function blank(): ImageBitmap {
  const canvas = new OffscreenCanvas(8, 8);
  canvas.getContext('2d');
  return canvas.transferToImageBitmap();
}

// Cheap to work out, so that the drawing is measured and not the choreography.
const places = Float64Array.from({ length: QUADS * 2 }, () => Math.random() * 160);
const x = (i: number, frame: number) => places[i * 2]! + frame;
const y = (i: number, frame: number) => places[i * 2 + 1]! + frame;
const size = (frame: number) => 4 + frame / 2;
const alpha = (frame: number) => frame / FRAMES;

function drawQuad(draw: SceneNode['draw'], texture: Texture, i: number, frame: number): void {
  const side = size(frame);
  draw.image(texture, x(i, frame), y(i, frame), side, side, { alpha: alpha(frame) });
}

function sprites(texture: Texture, change: (sprite: Sprite, i: number, frame: number) => void): Way {
  const root = new Container();
  const pixiTexture = new PixiTexture({ source: texture.picture });
  const all = Array.from({ length: QUADS }, () => root.addChild(new Sprite(pixiTexture)));
  return { root, show: (frame) => all.forEach((sprite, i) => change(sprite, i, frame)) };
}

function nodes(prepare: (node: SceneNode) => void, change: (node: SceneNode, i: number, frame: number) => void): Way {
  const root = new SceneNode();
  const all = Array.from({ length: QUADS }, () => root.add(new SceneNode()));
  all.forEach(prepare);
  return { root: root.view, show: (frame) => all.forEach((node, i) => change(node, i, frame)) };
}

function oneNode(texture: Texture): Way {
  const root = new SceneNode();
  const { draw } = root.add(new SceneNode());
  const show = (frame: number) => {
    draw.clear();
    for (let i = 0; i < QUADS; i++) drawQuad(draw, texture, i, frame);
  };
  return { root: root.view, show };
}
