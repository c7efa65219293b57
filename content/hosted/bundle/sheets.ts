import type { AssetLink, BundleWriter, FrameOptions } from '../../../v2/src/packages/write';
import { packSheet, type Canvas, type Sheet } from '../../kit';
import type { AssetType } from './find';
import type { PictureRow, SameRow } from './rows';

const LARGEST = 2048;

/** Writes the pictures of a bundle, those of one sheet into as few images as hold them. */
export function writePictures(
  writer: BundleWriter,
  rows: readonly PictureRow[],
  same: readonly SameRow[],
): [type: AssetType, path: string, link: AssetLink][] {
  const images: [AssetType, string, AssetLink][] = [];
  const places = new Map<string, { image: AssetLink; options: FrameOptions }>();
  for (const sheet of new Set(rows.map((row) => row.sheet))) {
    const own = rows.filter((row) => row.sheet === sheet);
    const [first] = own;
    if (first!.alone) {
      const drawn = first!.draw();
      const image = writer.image(first!.path, drawn.encodeSync('jpeg', 88), 'jpg');
      images.push(['cc.ImageAsset', first!.path, image]);
      places.set(first!.path, { image, options: { rect: { x: 0, y: 0, width: drawn.width, height: drawn.height } } });
      continue;
    }
    const drawn = new Map(own.map((row) => [row.path, row.draw()]));
    const borders = new Map(own.map((row) => [row.path, row.borders]));
    for (const [i, { image: sheetImage, frames }] of packed([...drawn]).entries()) {
      const image = writer.image(`${sheet}/sheet${i + 1}`, encoded(sheetImage), 'webp');
      for (const [path, { x, y, w, h, offX, offY, sourceW, sourceH }] of Object.entries(frames)) {
        const options = {
          rect: { x, y, width: w, height: h },
          offset: { x: offX + (w - sourceW) / 2, y: (sourceH - h) / 2 - offY },
          originalSize: { width: sourceW, height: sourceH },
          capInsets: borders.get(path),
        };
        places.set(path, { image, options });
      }
    }
  }
  for (const { path, same: original } of same) places.set(path, places.get(original)!);
  const frames = Array.from(places, ([path, { image, options }]): (typeof images)[number] => [
    'cc.SpriteFrame',
    path,
    writer.frame(path, image, options),
  ]);
  return [...images, ...frames];
}

/** Transparency is stored without loss, and soft light would take most of the room: some steps are enough for it. */
const STEP = 10;
const QUALITY = 76;

function encoded(image: Canvas): Buffer {
  const pen = image.getContext('2d');
  const pixels = pen.getImageData(0, 0, image.width, image.height);
  const { data } = pixels;
  for (let i = 3; i < data.length; i += 4) data[i] = Math.min(255, Math.round(data[i]! / STEP) * STEP);
  pen.putImageData(pixels, 0, 0);
  return image.encodeSync('webp', QUALITY);
}

/** As many sheets as it takes. */
function packed(pictures: readonly [string, Canvas][]): Sheet[] {
  const sheet = packSheet(Object.fromEntries(pictures), { maxWidth: LARGEST });
  if (sheet.image.height <= LARGEST || pictures.length === 1) return [sheet];
  const half = Math.ceil(pictures.length / 2);
  return [...packed(pictures.slice(0, half)), ...packed(pictures.slice(half))];
}
