import { SceneNode, type Texture } from '../../../../../engine/index';

/** As wide as the widest table, and over the screen's edges above and below it. */
const WIDTH = 1760;
const HEIGHT = 840;

/** Light of the picture's colours over the whole table. */
export function torvaneAmbient(texture: Texture | undefined): SceneNode {
  const node = new SceneNode('ambient').at(640, 360);
  node.draw.image(texture, -WIDTH / 2, -HEIGHT / 2, WIDTH, HEIGHT);
  node.input = 'off';
  return node;
}
