import type { ContentModule, Output } from '../kit/output';
import { below, packFolder, packMeta, type Pack, type Sizes } from './pack';

/** Draws a pack's pieces side by side, then writes its manifest. Each pack is a module of its own: most changes are one's. */
export function packModule(pack: Pack): Required<ContentModule> {
  const pieces = new Map([...pack.pieces, ...pack.placed].map((piece) => [piece.name, piece]));
  return {
    games: [pack.id],
    jobs: [...pieces.keys()],
    /** Gives back the sizes of the pictures. */
    make(output: Output, job: string): Sizes {
      const sizes: Record<string, [number, number]> = {};
      const files = below(packFolder(pack.id), output);
      pieces.get(job)!.draw({
        ...files,
        image(file, canvas) {
          sizes[file] = [canvas.width, canvas.height];
          files.image(file, canvas);
        },
      });
      return sizes;
    },
    finish(output, made) {
      const sizes = pack.pieces.map(({ name }) => made.get(name) as Sizes);
      output.json(`${packFolder(pack.id)}/meta.json`, packMeta(pack, Object.assign({}, ...sizes)));
    },
  };
}
