import { assets, type Texture } from '../../../../engine';
import type { RecoveredSpriteFrame, SpriteMap } from '../../shared/records/sprite';

/** By sprite id: an id means the same picture in every library. */
const textures = new Map<string, Texture>();

/** The frame's part of its image, upright, or nothing while the image isn't loaded. Never loads it. */
export function recoveredTexture(frame: RecoveredSpriteFrame): Texture | undefined {
  const known = textures.get(frame.uuid);
  if (known && !known.destroyed) return known;
  const texture = assets.texture(frame.url)?.cut(frame.x, frame.y, frame.width, frame.height, frame.rotated);
  if (texture) textures.set(frame.uuid, texture);
  return texture;
}

/** Cuts all frames whose images are loaded, so that no first draw has to. */
export function warmRecoveredTextures(sprites: SpriteMap): void {
  for (const frame of Object.values(sprites)) recoveredTexture(frame);
}
