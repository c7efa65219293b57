import type { AssetLink, BundleWriter, FrameOptions } from '../../../v2/src/packages/write';
import { packSheet, picture, webp, type Canvas, type Sheet } from '../../kit';
import type { AssetType } from './find';
import type { PictureRow, Row, SameRow } from './rows';

const LARGEST = 2048;
/** Of sheets, whose pictures move, and of what fills the screen and stands still. */
const QUALITY = 74;
const BACKDROP_QUALITY = 84;
/** The light around fish is narrow. */
const CLEAR_STEP = 15;

/** An image, and where the pictures lie in it. */
export interface SheetImage {
  readonly path: string;
  /** Left out where the file is there already. */
  readonly bytes?: Uint8Array;
  /** Of one that games ask for by an id. */
  readonly id?: string;
  readonly frames: Readonly<Record<string, FrameOptions>>;
}

export type DrawSheet = (rows: readonly PictureRow[]) => readonly SheetImage[];

/** Draws the pictures of one sheet into as few images as hold them. */
export const drawSheet: DrawSheet = (rows) => {
  const [{ path, sheet, alone, isLight, id, draw }] = rows as [PictureRow];
  if (alone) {
    const drawn = draw();
    const rect = { x: 0, y: 0, width: drawn.width, height: drawn.height };
    return [
      { path, bytes: webp(drawn, BACKDROP_QUALITY), frames: { [path]: { rect } }, ...(id !== undefined && { id }) },
    ];
  }
  const borders = new Map(rows.map((row) => [row.path, row.borders]));
  return packed(rows.map((row) => [row.path, row.draw()])).map(({ image, frames }, i) => ({
    path: `${sheet}/sheet${i + 1}`,
    bytes: webp(isLight ? onBlack(image) : image, QUALITY, CLEAR_STEP),
    frames: Object.fromEntries(
      Object.entries(frames).map(([name, { x, y, w, h, offX, offY, sourceW, sourceH }]) => {
        const options = {
          rect: { x, y, width: w, height: h },
          offset: { x: offX + (w - sourceW) / 2, y: (sourceH - h) / 2 - offY },
          originalSize: { width: sourceW, height: sourceH },
          capInsets: borders.get(name),
        };
        return [name, options];
      }),
    ),
  }));
};

const onBlack = (image: Canvas): Canvas =>
  picture(image.width, image.height, (pen) => {
    pen.fillRect(0, 0, image.width, image.height);
    pen.drawImage(image, 0, 0);
  });

export const imageFile = (writer: BundleWriter, { path, bytes, id }: SheetImage): AssetLink =>
  writer.native(path, 'cc.ImageAsset', { suffix: '.webp', bytes, id });

export function sheetsOf(rows: readonly Row[]): PictureRow[][] {
  const sheets = new Map<string, PictureRow[]>();
  for (const row of rows) if ('draw' in row) sheets.set(row.sheet, [...(sheets.get(row.sheet) ?? []), row]);
  return [...sheets.values()];
}

/** Writes the pictures of a bundle, sheet by sheet. */
export function writePictures(
  writer: BundleWriter,
  rows: readonly PictureRow[],
  same: readonly SameRow[],
  draw: DrawSheet,
): [type: AssetType, path: string, link: AssetLink][] {
  const images: [AssetType, string, AssetLink][] = [];
  const places = new Map<string, { image: AssetLink; options: FrameOptions }>();
  for (const own of sheetsOf(rows)) {
    for (const drawn of draw(own)) {
      const image = imageFile(writer, drawn);
      if (own[0]!.alone) images.push(['cc.ImageAsset', drawn.path, image]);
      for (const [path, options] of Object.entries(drawn.frames)) places.set(path, { image, options });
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

/** As many sheets as it takes. */
function packed(pictures: readonly [string, Canvas][]): Sheet[] {
  const sheet = packSheet(Object.fromEntries(pictures), { largest: LARGEST, faintest: CLEAR_STEP / 2 });
  if (sheet.image.height <= LARGEST || pictures.length === 1) return [sheet];
  const half = Math.ceil(pictures.length / 2);
  return [...packed(pictures.slice(0, half)), ...packed(pictures.slice(half))];
}
