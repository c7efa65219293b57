import type { Output } from '../kit';
import { makePiece, piecesOf, writePackage, type Made } from './build/package';
import { GAMES } from './plan';

const PIECES = piecesOf(GAMES);

/** One for each sheet of pictures, each sound and each skeleton, which are made side by side. */
export const jobs = [...PIECES.keys()];

export const make = (output: Output, job: string): Made => makePiece(output, PIECES.get(job)!);

export function finish(output: Output, made: ReadonlyMap<string, Made>): void {
  for (const game of GAMES) writePackage(output, game, made);
}
