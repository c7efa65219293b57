import { Container, Sprite, Texture as PixiTexture, WebGLRenderer } from 'pixi.js';
import { SceneNode } from './index';
import { textureFrom } from './texture';

const QUADS = 10_000;
const FRAMES = 12;
const ROUNDS = 12;

/** One way to show the same moving quads. `move` takes them to their places of a frame. */
interface Way {
  root: Container;
  move(frame: number): void;
}

/**
 * Processor time of a frame with 10,000 textured quads that all change, against the same picture in plain PixiJS
 * sprites, both measured in turn. Each ratio is that of the best rounds.
 */
export async function measureQuads(): Promise<Record<string, { ratio: number; limit: number }>> {
  const renderer = new WebGLRenderer<HTMLCanvasElement>();
  await renderer.init({ width: 320, height: 180, skipExtensionImports: true });
  const picture = new OffscreenCanvas(2, 2);
  picture.getContext('2d')!.fillRect(0, 0, 1, 1);
  const texture = textureFrom(picture.transferToImageBitmap());

  const ways = {
    sprites: sprites(new PixiTexture({ source: texture.picture })),
    moved: nodes((node, x, y) => node.at(x, y), (node) => node.draw.image(texture, 0, 0)),
    redrawn: nodes((node, x, y) => node.draw.clear().image(texture, x, y)),
    together: oneNode((node, x, y) => node.draw.image(texture, x, y)),
  };
  const pixel = new Uint8Array(4);
  const best = { sprites: Infinity, moved: Infinity, redrawn: Infinity, together: Infinity };
  for (let round = 0; round < ROUNDS; round++) {
    for (const name of Object.keys(ways) as (keyof typeof ways)[]) {
      const { root, move } = ways[name];
      let spent = 0;
      for (let frame = 0; frame <= FRAMES; frame++) {
        const start = performance.now();
        move(frame);
        renderer.render(root);
        // The first frame after another picture also rebuilds what the graphics card holds.
        if (frame > 0) spent += performance.now() - start;
        // Waits for the graphics process, which would hold up the next frame otherwise.
        renderer.gl.readPixels(0, 0, 1, 1, renderer.gl.RGBA, renderer.gl.UNSIGNED_BYTE, pixel);
      }
      best[name] = Math.min(best[name], spent);
    }
  }
  renderer.destroy();
  console.info('ms a frame', JSON.stringify(Object.fromEntries(Object.entries(best).map(([name, ms]) => [name, ms / FRAMES]))));
  const against = (name: keyof typeof ways, limit: number) => ({ ratio: best[name] / best.sprites, limit });
  return {
    'nodes that move': against('moved', 1.3),
    'nodes that draw anew': against('redrawn', 0.7),
    'one node that draws all': against('together', 0.8),
  };
}

const placeX = (index: number, frame: number) => ((index * 7 + frame) % 320) + 0.5;
const placeY = (index: number, frame: number) => ((index * 13 + frame) % 180) + 0.5;

function sprites(texture: PixiTexture): Way {
  const root = new Container();
  const all = Array.from({ length: QUADS }, () => root.addChild(new Sprite(texture)));
  return {
    root,
    move(frame) {
      for (let i = 0; i < QUADS; i++) all[i]!.position.set(placeX(i, frame), placeY(i, frame));
    },
  };
}

function nodes(move: (node: SceneNode, x: number, y: number) => void, prepare?: (node: SceneNode) => void): Way {
  const root = new SceneNode();
  const all = Array.from({ length: QUADS }, () => root.add(new SceneNode()));
  if (prepare) all.forEach(prepare);
  return {
    root: root.view,
    move(frame) {
      for (let i = 0; i < QUADS; i++) move(all[i]!, placeX(i, frame), placeY(i, frame));
    },
  };
}

function oneNode(draw: (node: SceneNode, x: number, y: number) => void): Way {
  const root = new SceneNode();
  const node = root.add(new SceneNode());
  return {
    root: root.view,
    move(frame) {
      node.draw.clear();
      for (let i = 0; i < QUADS; i++) draw(node, placeX(i, frame), placeY(i, frame));
    },
  };
}
