/*
 * Paints a loading screen in two coordinate systems. The background is laid out in canvas pixels
 * and covers the whole canvas. After that the context is mapped to a centred box, where the
 * character, the logo and the bar are placed in box units, later ones over earlier ones. Pictures
 * may be whole images or frames of a sheet, and their common drawing step handles both.
 */
import type { ArtLayer, LoadingFrame } from './SourceLoadingArt';

export interface ArtPicture {
  image: ImageBitmap;
  frame?: LoadingFrame;
}

export type LoadedArt = Partial<Record<ArtLayer, ArtPicture>>;

/** All but the background lie in a box of this size, fitted into the canvas. */
const BOX = { width: 960, height: 540 };
const BAR_TOP = 486;
const CENTRE = { x: 480, y: 180 };
const LARGEST_HEIGHT = 250;

const sizeOf = ({ image, frame }: ArtPicture) => ({
  width: frame?.w ?? image.width,
  height: frame?.h ?? image.height,
});

export function paintLoadingArt(canvas: HTMLCanvasElement, art: LoadedArt, sourceId: number): void {
  // Not the window's size: on an upright phone the art lies on its side.
  const width = Math.max(1, canvas.clientWidth);
  const height = Math.max(1, canvas.clientHeight);
  // Setting the size also clears the canvas and resets its transform, so a repaint starts in plain
  // pixels again.
  Object.assign(canvas, { width, height });
  const context = canvas.getContext('2d');
  if (!context) return;

  const { background, bar } = art;
  if (background) {
    const size = sizeOf(background);
    // The larger ratio covers: an 800x600 picture on a 1000x500 canvas grows by 1.25 to 1000x750,
    // and 125 pixels are cut off above and below.
    const scale = Math.max(width / size.width, height / size.height);
    const [w, h] = [size.width * scale, size.height * scale];
    drawPicture(context, background, (width - w) / 2, (height - h) / 2, w, h);
  }
  const fit = Math.min(width / BOX.width, height / BOX.height);
  context.setTransform(fit, 0, 0, fit, (width - BOX.width * fit) / 2, (height - BOX.height * fit) / 2);
  for (const picture of [art.character, art.logo]) if (picture) drawFigure(context, picture, sourceId);
  if (bar) {
    const size = sizeOf(bar);
    drawPicture(context, bar, CENTRE.x - size.width / 2, BAR_TOP, size.width, size.height);
  }
}

function drawFigure(context: CanvasRenderingContext2D, picture: ArtPicture, sourceId: number): void {
  const { frame } = picture;
  const { width, height } = sizeOf(picture);
  // Frames that know their untrimmed size keep their place in it, unscaled; without one they are
  // centred and shrunk like the rest.
  if (sourceId >= 7001 && sourceId <= 7004 && frame?.sourceW && frame.sourceH) {
    const x = (BOX.width - frame.sourceW) / 2 + (frame.offX ?? 0);
    const y = (BOX.height - frame.sourceH) / 2 - 30 + (frame.offY ?? 0);
    return drawPicture(context, picture, x, y, width, height);
  }
  const widest = sourceId === 14003 ? 420 : 735;
  // Shrinks but never enlarges: 1470x400 with a widest of 735 gives 0.5, so 735x200.
  const scale = Math.min(1, widest / width, LARGEST_HEIGHT / height);
  const [w, h] = [width * scale, height * scale];
  drawPicture(context, picture, CENTRE.x - w / 2, CENTRE.y - h / 2, w, h);
}

function drawPicture(
  context: CanvasRenderingContext2D,
  { image, frame }: ArtPicture,
  x: number,
  y: number,
  width: number,
  height: number,
): void {
  if (!frame) return context.drawImage(image, x, y, width, height);
  if (!frame.rotated) return context.drawImage(image, frame.x, frame.y, frame.w, frame.h, x, y, width, height);
  // A rotated frame lies in the sheet with its sides swapped. One of 100x40 is read as 40x100,
  // drawn around the centre and turned back a quarter to cover 100x40.
  context.save();
  context.translate(x + width / 2, y + height / 2);
  context.rotate(-Math.PI / 2);
  context.drawImage(image, frame.x, frame.y, frame.h, frame.w, -height / 2, -width / 2, height, width);
  context.restore();
}
