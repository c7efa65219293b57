import { DomainError } from '../../src/primitives';

/** A failure as a page names it: by a code, or in words for the player. */
export const pageError = (code: unknown, fallback: string): DomainError =>
  new DomainError(typeof code === 'string' && code ? code : fallback);

/** Keeps the newest entries of a list for a look behind the scenes. */
export function remember<Entry>(list: Entry[], entry: Entry, most: number): void {
  list.push(entry);
  if (list.length > most) list.shift();
}
