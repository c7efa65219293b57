import { createHash } from 'node:crypto';
import { BundleWriter } from '../../../v2/src/packages/write';
import { mp3, type Output } from '../../kit';
import type { BundlePlan } from './bundle';
import { soundFile, type AssetRow, type PictureRow } from './rows';
import { drawSheet, imageFile, sheetsOf, type SheetImage } from './sheets';
import { writeFile } from './write-file';

/** A bundle, and its folder from the assets' on. */
export type PlacedBundle = readonly [folder: string, plan: BundlePlan];

/** What takes long to make, in one of the bundles that hold it: a sheet of pictures or a sound. */
interface Place {
  readonly folder: string;
  readonly bundle: string;
  readonly sheet?: readonly PictureRow[];
  readonly sound?: AssetRow;
}

/** The same piece in all of its places. */
export type Piece = readonly Place[];

const numbers = new Map<() => unknown, number>();
const numberOf = (make: () => unknown): number => numbers.get(make) ?? numbers.set(make, numbers.size).size - 1;

/** Pieces that the same functions make are the same. */
export function keyOf(rows: readonly PictureRow[]): string {
  const drawn = rows.map(({ path, draw }) => `${path} ${numberOf(draw)}`).join();
  return `${rows[0]!.sheet} ${createHash('sha256').update(drawn).digest('hex').slice(0, 8)}`;
}

/** By their keys. */
export function piecesOf(bundles: readonly PlacedBundle[]): ReadonlyMap<string, Piece> {
  const pieces = new Map<string, Place[]>();
  const add = (key: string, place: Place) => pieces.set(key, [...(pieces.get(key) ?? []), place]);
  for (const [folder, { name: bundle, rows }] of bundles) {
    for (const sheet of sheetsOf(rows)) add(keyOf(sheet), { folder, bundle, sheet });
    for (const sound of rows) {
      if ('play' in sound && sound.play) add(`sound ${numberOf(sound.play)}`, { folder, bundle, sound });
    }
  }
  return pieces;
}

/** Makes a piece once and writes it to all of its places. Gives back where its pictures lie. */
export function makePiece(output: Output, places: Piece): SheetImage[] {
  const [{ sheet, sound: first }] = places as [Place];
  const images = sheet ? drawSheet(sheet) : [];
  const bytes = first && mp3(first.play!());
  for (const { folder, bundle, sound } of places) {
    // Its files are named as in the whole bundle.
    const writer = new BundleWriter(bundle);
    for (const image of images) imageFile(writer, image);
    if (sound) soundFile(writer, sound.path, sound.id, bytes);
    for (const [file, content] of writer.files()) {
      if (file.startsWith('native/')) writeFile(output, `${folder}/${file}`, content);
    }
  }
  return images.map(({ bytes: _written, ...image }) => image);
}

/** The bundle without its pieces, which are made by then. */
export const withoutPieces = (plan: BundlePlan): BundlePlan => ({
  ...plan,
  rows: plan.rows.map((row) =>
    'play' in row && row.play ? { ...row, write: (writer) => soundFile(writer, row.path, row.id) } : row,
  ),
});
