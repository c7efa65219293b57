import { fillTexture, type Texture } from './texture';

/**
 * For pages of skeletons: many tools store their colours multiplied by their alpha, and no file tells. Multiplied once
 * more, glass turns grey and edges dark. Such a picture is read again, and shown as it is stored.
 */
export function showStoredColors(texture: Texture): void {
  if (texture.mayBeMultiplied) return;
  texture.mayBeMultiplied = true;
  void mendColors(texture);
}

export async function mendColors(texture: Texture): Promise<void> {
  const { resource } = texture.picture;
  if (!texture.file || !(resource instanceof ImageBitmap)) return;
  try {
    if (!isMultiplied(resource)) return;
    const picture = await createImageBitmap(await texture.file(), { premultiplyAlpha: 'none' });
    const isShown = texture.picture.resource === resource;
    if (isShown) fillTexture(texture, picture, true);
    (isShown ? resource : picture).close();
  } catch {
    // What can't be looked at or read again stays as it is.
  }
}

const ROWS = 64;
/** Packed files have some colours a little wrong. */
const WRONG = 0.001;

/** Colours that are multiplied by their alpha are never brighter than it. Looks at some rows of the picture. */
function isMultiplied(picture: ImageBitmap): boolean {
  const { width, height } = picture;
  if (!width) return false;
  const canvas = document.createElement('canvas');
  canvas.width = width;
  canvas.height = ROWS;
  const pen = canvas.getContext('2d', { willReadFrequently: true })!;
  for (let row = 0; row < ROWS; row++)
    pen.drawImage(picture, 0, Math.floor(((row + 0.5) * height) / ROWS), width, 1, 0, row, width, 1);
  const { data } = pen.getImageData(0, 0, width, ROWS);
  let clear = 0;
  let brighter = 0;
  for (let i = 0; i < data.length; i += 4) {
    const alpha = data[i + 3]!;
    if (alpha < 8 || alpha > 250) continue;
    clear++;
    // Canvases keep faint colours only roughly.
    if (Math.max(data[i]!, data[i + 1]!, data[i + 2]!) > alpha + Math.max(8, 255 / alpha)) brighter++;
  }
  return clear > 0 && brighter < clear * WRONG;
}
