import { createHash } from 'node:crypto';
import { BundleWriter } from '../../../v2/src/packages/write';
import { mp3, type Level, type Output } from '../../kit';
import type { BundlePlan } from './bundle';
import type { Rig } from '../../rig/rig';
import { soundFile, type AssetRow, type PictureRow, type Row } from './rows';
import { drawSheet, imageFile, sheetsOf, type SheetImage } from './sheets';
import { drawnSkeleton, skeletonFile, type DrawnSkeleton } from './skeletons';
import { writeFile } from './write-file';

/** A bundle, and its folder from the assets' on. */
export type PlacedBundle = readonly [folder: string, plan: BundlePlan];

/** What takes long to make, in one of the bundles that hold it: a sheet of pictures, a sound or a skeleton. */
interface Place {
  readonly folder: string;
  readonly bundle: string;
  readonly sheet?: readonly PictureRow[];
  readonly sound?: AssetRow;
  readonly skeleton?: AssetRow;
}

/** What a bundle has to know of a piece whose files are written: where pictures lie, or a skeleton's atlas. */
export type Made = readonly SheetImage[] | DrawnSkeleton;

/** The same piece in all of its places. */
export type Piece = readonly Place[];

const numbers = new Map<() => unknown, number>();
/** Tells functions apart, alike in every process that has loaded the same modules. */
export const numberOf = (make: () => unknown): number => numbers.get(make) ?? numbers.set(make, numbers.size).size - 1;

/** Pieces that the same functions make are the same. */
export function keyOf(rows: readonly PictureRow[]): string {
  const drawn = rows.map(({ path, draw }) => `${path} ${numberOf(draw)}`).join();
  return `${rows[0]!.sheet} ${createHash('sha256').update(drawn).digest('hex').slice(0, 8)}`;
}

const keyOfFigure = (figure: () => Rig) => `skeleton ${numberOf(figure)}`;

/** By their keys. */
export function piecesOf(bundles: readonly PlacedBundle[]): ReadonlyMap<string, Piece> {
  const pieces = new Map<string, Place[]>();
  const add = (key: string, place: Place) => pieces.set(key, [...(pieces.get(key) ?? []), place]);
  for (const [folder, { name: bundle, rows }] of bundles) {
    for (const sheet of sheetsOf(rows)) add(keyOf(sheet), { folder, bundle, sheet });
    for (const row of rows) {
      if ('play' in row && row.play) add(`sound ${numberOf(row.play)}`, { folder, bundle, sound: row });
      if ('figure' in row && row.figure) add(keyOfFigure(row.figure), { folder, bundle, skeleton: row });
    }
  }
  return pieces;
}

/** Makes a piece once and writes it to all of its places. */
export function makePiece(output: Output, places: Piece, level?: Level): Made {
  const [{ sheet, sound: first, skeleton: figure }] = places as [Place];
  const images = sheet ? drawSheet(sheet) : [];
  const bytes = first && mp3(first.play!(), level);
  const drawn = figure && drawnSkeleton(figure.figure!(), figure.asText);
  for (const { folder, bundle, sound, skeleton } of places) {
    // Its files are named as in the whole bundle.
    const writer = new BundleWriter(bundle);
    for (const image of images) imageFile(writer, image);
    if (sound) soundFile(writer, sound.path, sound.id, bytes);
    if (skeleton) skeletonFile(writer, skeleton.path, drawn!);
    for (const [file, content] of writer.files()) {
      if (file.startsWith('native/')) writeFile(output, `${folder}/${file}`, content);
    }
  }
  if (drawn) return { atlas: drawn.atlas, page: drawn.page, text: drawn.text };
  return images.map(({ bytes: _written, ...image }) => image);
}

/** The bundle without its pieces, which are made by then. */
export const withoutPieces = (plan: BundlePlan, made: ReadonlyMap<string, Made>): BundlePlan => ({
  ...plan,
  rows: plan.rows.map((row): Row => {
    if ('play' in row && row.play) return { ...row, write: (writer) => soundFile(writer, row.path, row.id) };
    if (!('figure' in row) || !row.figure) return row;
    const drawn = made.get(keyOfFigure(row.figure)) as DrawnSkeleton;
    return { ...row, write: (writer) => skeletonFile(writer, row.path, drawn) };
  }),
});
