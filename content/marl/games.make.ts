import type { Output } from '../kit';
import { realPackage } from '../real-packages';
import { makePiece, piecesOf, writePackage, type Made } from './build/package';
import { GAMES } from './plan';

const ALL = Object.values(GAMES);
const DRAWN = ALL.filter(({ sourceId }) => !realPackage(sourceId));
const PIECES = piecesOf(DRAWN);

export const games = ALL.map(({ sourceId }) => sourceId);

/** One for each sheet of pictures, each sound and each skeleton, which are made side by side. */
export const jobs = [...PIECES.keys()];

export const make = (output: Output, job: string): Made => makePiece(output, PIECES.get(job)!);

export function finish(output: Output, made: ReadonlyMap<string, Made>): void {
  for (const game of DRAWN) writePackage(output, game, made);
}
