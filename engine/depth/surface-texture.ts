import { ImageSource } from 'pixi.js';
import { assets } from '../assets';
import { Texture } from '../texture';

export interface TextureUse {
  /** Whether colours are stored multiplied by their alpha, as the stage's own pictures are. */
  readonly premultiplied?: boolean;
  readonly smooth?: boolean;
  readonly wrapU?: 'repeat' | 'mirror' | 'clamp';
  readonly wrapV?: 'repeat' | 'mirror' | 'clamp';
  readonly mipmaps?: 'none' | 'nearest' | 'smooth';
}

const WRAPS = { repeat: 'repeat', mirror: 'mirror-repeat', clamp: 'clamp-to-edge' } as const;

/** A picture for meshes, made from the bytes of an image file. The owner frees it with `freeSurfaceTexture`. */
export async function surfaceTexture(bytes: BlobPart, use: TextureUse = {}): Promise<Texture> {
  const { premultiplied = true, smooth = true, wrapU = 'clamp', wrapV = 'clamp', mipmaps = 'none' } = use;
  const picture = await createImageBitmap(new Blob([bytes]), {
    premultiplyAlpha: premultiplied ? 'premultiply' : 'none',
    colorSpaceConversion: 'none',
  });
  const scaleMode = smooth ? 'linear' : 'nearest';
  const source = new ImageSource({
    resource: picture,
    alphaMode: premultiplied ? 'premultiplied-alpha' : 'no-premultiply-alpha',
    addressModeU: WRAPS[wrapU],
    addressModeV: WRAPS[wrapV],
    minFilter: scaleMode,
    magFilter: scaleMode,
    mipmapFilter: mipmaps === 'smooth' ? 'linear' : 'nearest',
    autoGenerateMipmaps: mipmaps !== 'none',
  });
  return new Texture(source, source.width, source.height, [0, 0, 1, 0, 1, 1, 0, 1]);
}

const BLACK = 'black surface';

/** For materials that want black where they have no picture; without any they show white. */
export function blackTexture(): Texture {
  const known = assets.texture(BLACK);
  if (known && !known.destroyed) return known;
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = 1;
  canvas.getContext('2d')!.fillRect(0, 0, 1, 1);
  return assets.adopt(BLACK, canvas);
}

/** Whether the picture's colours are multiplied by their alpha. */
export const isPremultiplied = ({ picture }: Texture): boolean => picture.alphaMode !== 'no-premultiply-alpha';

export { freeTexture as freeSurfaceTexture } from '../texture';
