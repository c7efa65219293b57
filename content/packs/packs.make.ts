import type { Output } from '../kit';
import { PACKS } from './index';
import { below, packFolder, packMeta } from './pack';

/** One job for each piece of each pack, so that they are drawn side by side. */
const JOBS = new Map(
  PACKS.flatMap((pack): [string, (output: Output) => void][] => [
    ...[...pack.pieces, ...pack.placed].map((piece): [string, (output: Output) => void] => [
      `${pack.id}/${piece.name}`,
      (output) => piece.draw(below(packFolder(pack.id), output)),
    ]),
    [`${pack.id}/meta`, (output) => output.json(`${packFolder(pack.id)}/meta.json`, packMeta(pack))],
  ]),
);

export const jobs = [...JOBS.keys()];

export const make = (output: Output, job: string): void => JOBS.get(job)!(output);
