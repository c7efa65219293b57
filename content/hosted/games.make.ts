import type { Output } from '../kit';
import { realPackage } from '../real-packages';
import { bundlesOf, writePackage } from './bundle/package';
import { makePiece, piecesOf, type Made } from './bundle/pieces';
import { QUILLVANE } from './packages/14003';
import { BRANNOCK } from './packages/38001';
import { WENDLOW } from './packages/38002';
import { PELKO } from './packages/38003';

const ALL = [QUILLVANE, BRANNOCK, WENDLOW, PELKO];
const GAMES = ALL.filter(({ gameId }) => !realPackage(gameId));
const PIECES = piecesOf(GAMES.flatMap(bundlesOf));

export const games = ALL.map(({ gameId }) => gameId);

/** One for each sheet of pictures, each sound and each skeleton, which are made side by side, and once for all games that have them. */
export const jobs = [...PIECES.keys()];

export const make = (output: Output, job: string): Made => makePiece(output, PIECES.get(job)!);

export function finish(output: Output, made: ReadonlyMap<string, Made>): void {
  for (const game of GAMES) writePackage(output, game, made);
}
