import { FileError } from './file-fate';
import { SharedReadings } from './shared-readings';

/** The player's stay at a game, from its press until he is back in the hall. Before his first one nothing is over. */
let life = new AbortController();
const readings = new SharedReadings<unknown>();

export const stay = (): AbortSignal => life.signal;

export function beginStay(): void {
  endStay();
  life = new AbortController();
}

export const endStay = (): void => life.abort();

/**
 * Reads a file of the game that the player is at. What hasn't come when he leaves it counts as lost, and so does all that is
 * asked for afterwards: he can have it at his next visit.
 */
export async function readInStay<File>(
  address: string,
  read: (life: AbortSignal) => Promise<File>,
  signal?: AbortSignal,
): Promise<File> {
  const here = stay();
  try {
    return (await readings.join(address, read, here, signal)) as File;
  } catch (error) {
    throw here.aborted ? new FileError('FILE_LOST', address, error) : error;
  }
}
