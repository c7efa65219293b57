import { assets, type Texture } from '../../../engine/index';

/** A part of a picture, in its pixels. One that is stored turned takes `h` × `w` of them. */
export interface PictureFrame {
  readonly x: number;
  readonly y: number;
  readonly w: number;
  readonly h: number;
  readonly rotated?: boolean;
}

/** A picture, or a part of one. Nothing where it can't be had: a loading screen does without. */
export async function loadPicture(url: string, frame?: PictureFrame): Promise<Texture | undefined> {
  await assets.load([{ url, kind: 'image' }]);
  const picture = assets.texture(url);
  return picture && frame ? cutFrame(picture, frame) : picture;
}

export function cutFrame(picture: Texture, { x, y, w, h, rotated = false }: PictureFrame): Texture | undefined {
  const [right, bottom] = rotated ? [x + h, y + w] : [x + w, y + h];
  // Also false where a number is none.
  const isInside = x >= 0 && y >= 0 && w > 0 && h > 0 && right <= picture.width && bottom <= picture.height;
  return isInside ? picture.cut(x, y, w, h, rotated) : undefined;
}

/** The corners of the picture's left share, for a bar that is filled so far. */
export const leftShare = (picture: Texture, share: number): number[] =>
  picture.corners({ x: 0, y: 0, width: picture.width * share, height: picture.height });
