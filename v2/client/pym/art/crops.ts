import type { Texture } from '../../../../engine/index';

const crops = new Set<Texture>();

/** A part of a picture, made once for each rectangle of each loaded picture. `turned`: stored a quarter turn clockwise. */
export function crop(image: Texture, x: number, y: number, width: number, height: number, turned = false): Texture {
  const part = image.cut(x, y, width, height, turned);
  crops.add(part);
  return part;
}

/** For the diagnostics. */
export const cropCount = (): number => crops.size;
