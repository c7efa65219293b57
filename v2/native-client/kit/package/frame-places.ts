import type { PackageArt } from './PackageArt';
import type { FrameArt } from '../picture/frame-art';

/** A path in the game's own bundle, or one in a bundle beside it. */
export type FramePlace = string | readonly [bundle: string, path: string];

export const readFrame = (source: PackageArt, place: FramePlace): Promise<FrameArt> => {
  if (typeof place === 'string') return source.frame(place);
  const [bundle, path] = place;
  return Promise.resolve().then(() => source.frameUuid(source.namedAsset({ bundle, path }, 'cc.SpriteFrame')));
};

/** Reads a table of pictures, all at once. */
export async function readFrames<Key extends string>(
  source: PackageArt,
  places: Readonly<Record<Key, FramePlace>>,
): Promise<Record<Key, FrameArt>> {
  const rows = Object.entries<FramePlace>(places).map(async ([key, place]) => [key, await readFrame(source, place)]);
  return Object.fromEntries(await Promise.all(rows)) as Record<Key, FrameArt>;
}

/** The paths of pictures that lie in one folder, by their names there. */
export const inFolder = <Key extends string>(
  folder: string,
  names: Readonly<Record<Key, string>>,
  bundle?: string,
): Record<Key, FramePlace> =>
  Object.fromEntries(
    Object.entries<string>(names).map(([key, name]) => [key, bundle ? [bundle, folder + name] : folder + name]),
  ) as Record<Key, FramePlace>;
