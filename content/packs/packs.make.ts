import type { Output } from '../kit';
import { PACKS } from './index';
import { below, packFolder, packMeta, type Pack, type Sizes } from './pack';
import type { Piece } from './piece';

/** One job for each piece of each pack, so that they are drawn side by side. */
const JOBS: ReadonlyMap<string, { pack: Pack; piece: Piece }> = new Map(
  PACKS.flatMap((pack) =>
    [...pack.pieces, ...pack.placed].map((piece) => [`${pack.id}/${piece.name}`, { pack, piece }] as const),
  ),
);

export const jobs = [...JOBS.keys()];

/** Gives back the sizes of the pictures. */
export function make(output: Output, job: string): Sizes {
  const { pack, piece } = JOBS.get(job)!;
  const sizes: Record<string, [number, number]> = {};
  const files = below(packFolder(pack.id), output);
  piece.draw({
    ...files,
    image(file, canvas) {
      sizes[file] = [canvas.width, canvas.height];
      files.image(file, canvas);
    },
  });
  return sizes;
}

export function finish(output: Output, made: ReadonlyMap<string, unknown>): void {
  for (const pack of PACKS) {
    const sizes = pack.pieces.map(({ name }) => made.get(`${pack.id}/${name}`) as Sizes);
    output.json(`${packFolder(pack.id)}/meta.json`, packMeta(pack, Object.assign({}, ...sizes)));
  }
}
