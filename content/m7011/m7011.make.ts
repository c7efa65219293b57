import { MIRROR7011_ROOM_ART } from '../../v2/src/mirror7011/art';
import { makePiece, piecesOf, type Made } from '../hosted/bundle/pieces';
import type { Output } from '../kit';
import { writeBundles } from './build/package';
import { BUNDLES } from './plan';
import { ROOM_ART } from './room-art';

export const games = [7011];

const PIECES = piecesOf(BUNDLES);

/** One for each sheet of pictures, each sound and each skeleton, which are made side by side. */
export const jobs = [...PIECES.keys()];

export const make = (output: Output, job: string): Made => makePiece(output, PIECES.get(job)!, 'turnedLow');

export function finish(output: Output, made: ReadonlyMap<string, Made>): void {
  writeBundles(output, BUNDLES, made);
  output.json(`games/7011/${MIRROR7011_ROOM_ART}`, ROOM_ART);
}
