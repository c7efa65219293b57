import { FileError } from './file-fate';
import { SharedReadings } from './shared-readings';

/** The player's stay at a game, from its press until he is back in the hall. Before his first one nothing is over. */
let life = new AbortController();
const readings = new SharedReadings<unknown>();
/** The game that he has chosen last. */
let chosen: number | undefined;
/** What frees its art. */
const kept = new Set<() => void>();

export const stay = (): AbortSignal => life.signal;

export function beginStay(game: number): void {
  endStay();
  life = new AbortController();
  if (game === chosen) return;
  chosen = game;
  for (const free of kept) free();
  kept.clear();
}

/**
 * Art of the game that the player is at. It stays in memory while he is in the hall, for he may come back at once, and leaves
 * it when he chooses another game. `free` runs once, however often it is named.
 */
export const keepArt = (free: () => void): void => void kept.add(free);

/** Whether he has chosen another game since: whoever still wants this one's art comes too late. */
export const isLeft = (game: number): boolean => chosen !== undefined && chosen !== game;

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
