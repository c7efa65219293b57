/*
 * Turns skeletons, pictures and fonts into pieces, each in two steps: the first draws and encodes,
 * the second enters the result in a bundle. The second step runs twice, once with the bytes to
 * write the large files and once without them for the rest of the bundle. So it has to come to the
 * same paths and ids both times, and may not read anything out of the bytes.
 */
import type { CorvoAssetName } from '../../../v2/src/mirror-corvo/art';
import type { FrameOptions } from '../../../v2/src/packages/write';
import { drawLetters, type LetterStyle } from '../../hosted/bundle/fonts';
import { drawSheet, encoded, type SheetImage } from '../../hosted/bundle/sheets';
import { drawnSkeleton } from '../../hosted/bundle/skeletons';
import type { Canvas } from '../../kit';
import type { Rig } from '../../rig/rig';
import { piece, type Piece } from './pieces';

/** Assets that are known by an id have a path all the same; nobody asks for it. */
const placeOf = (name: CorvoAssetName, own: string): { path: string; id?: string } => {
  // A path of its own wins, and `own` is then ignored. For assets known by an id `own` makes the
  // path, so it has to be unique among them.
  if ('path' in name) return { path: name.path };
  return 'id' in name ? { path: `known/${own}`, id: name.id } : { path: `${name.prefab}/skeleton` };
};

/** A skeleton by the name that the client finds it by. Prefabs that have one become theirs. */
export const skeletonPiece = (own: string, name: CorvoAssetName, figure: () => Rig): Piece =>
  piece(
    `skeleton ${own}`,
    () => drawnSkeleton(figure()),
    (writer, { atlas, page, files }) => {
      const { path, id } = placeOf(name, own);
      // The image comes first because the skeleton links to it. Its bytes are undefined on the
      // second run.
      const image = writer.bundle.native(`${path}/${page}`, 'cc.ImageAsset', { suffix: '.webp', bytes: files?.image });
      const skeleton = writer.skeleton(path, image, { atlas, page, bin: files?.bin }, id);
      if ('prefab' in name) writer.needs(name.prefab, [skeleton]);
    },
  );

export interface Picture {
  readonly name: CorvoAssetName;
  readonly draw: () => Canvas;
}

/** Pictures that share an image. */
export const picturesPiece = (own: string, pictures: readonly Picture[]): Piece =>
  piece(
    `pictures ${own}`,
    () =>
      drawSheet(pictures.map(({ name, draw }, i) => ({ path: placeOf(name, `${own}${i}`).path, sheet: own, draw }))),
    (writer, images: readonly SheetImage[]) => {
      // Frames come back from the sheet under their paths alone, so this finds their ids again.
      // The names have to be built just as in the drawing step: the third picture of `menu` that
      // is known by an id is `known/menu2` in both. Pictures without an id get undefined.
      const ids = new Map(
        pictures.map(({ name }, i) => {
          const { path, id } = placeOf(name, `${own}${i}`);
          return [path, id];
        }),
      );
      // One piece may come back as several images, and each is entered before the frames that are
      // cut from it.
      for (const { path: place, extension, bytes, frames } of images) {
        const image = writer.bundle.native(place, 'cc.ImageAsset', { suffix: `.${extension}`, bytes });
        for (const [path, options] of Object.entries(frames))
          writer.frame(path, image, { ...options, id: ids.get(path) } as FrameOptions);
      }
    },
  );

/** Amounts stand in the middle of a line of this height, however large their letters are. */
const LINE = 18;

export const fontPiece = (own: string, name: CorvoAssetName, style: LetterStyle): Piece =>
  piece(
    `font ${own}`,
    () => {
      const { image, lineHeight, glyphs } = drawLetters(style);
      // Negative for letters taller than the line: a height of 30 gives -6, which goes onto the
      // offset of every glyph so that the middle stays where it was.
      const lift = (LINE - lineHeight) / 2;
      const centred = Object.fromEntries(
        Object.entries(glyphs).map(([letter, glyph]) => [letter, { ...glyph, yOffset: glyph.yOffset + lift }]),
      );
      // Width and height are kept beside the bytes because the frame below needs them on the run
      // that has no bytes.
      return { bytes: encoded(image), width: image.width, height: image.height, glyphs: centred };
    },
    (writer, { bytes, width, height, glyphs }) => {
      const { path, id } = placeOf(name, own);
      const image = writer.bundle.native(`${path}/letters`, 'cc.ImageAsset', { suffix: '.webp', bytes });
      const frame = writer.frame(`${path}/letters`, image, { rect: { x: 0, y: 0, width, height } });
      // The font states `LINE` as its height, not the letters' own, since the offsets have already
      // been shifted to fit it.
      writer.font(path, frame, { fontSize: style.size, lineHeight: LINE, glyphs }, id);
    },
  );
