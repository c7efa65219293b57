import { CORVO_CONTRACT } from '../../v2/src/mirror-corvo/art';
import { mirrorCorvoWorld } from '../../v2/src/mirror-corvo/world/contract';
import type { Output } from '../kit';
import { makePiece, writeBundles } from './build/pieces';
import { HELP } from './pictures/help';
import { PIECES } from './plan';

export const games = [21008];

const pieces = new Map(PIECES.map((piece) => [piece.name, piece]));

/** Each skeleton, fish, sheet of pictures, font and sound is made beside the others, and each tab of the help. */
export const jobs = [...pieces.keys(), ...Object.keys(HELP)];

export const make = (output: Output, job: string): unknown =>
  Object.hasOwn(HELP, job) ? HELP[job]!(output) : makePiece(output, pieces.get(job)!);

export function finish(output: Output, made: ReadonlyMap<string, unknown>): void {
  writeBundles(output, PIECES, made);
  output.json(`games/21008/${CORVO_CONTRACT}`, mirrorCorvoWorld());
}
