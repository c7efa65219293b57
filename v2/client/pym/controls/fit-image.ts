import type { SceneNode, Texture } from '../../../../engine/index';

/** Draws a picture as large as the box allows, in its middle. */
export function fitImage(node: SceneNode, texture: Texture, width: number, height: number): void {
  const scale = Math.min(width / texture.width, height / texture.height);
  const [across, down] = [texture.width * scale, texture.height * scale];
  node.draw.image(texture, (width - across) / 2, (height - down) / 2, across, down);
}
