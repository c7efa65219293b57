/*
 * Chance that is the same on every client of a room: it depends on nothing but its seed.
 */

/** A whole number for each whole number, never 0. */
export function getSeed(value: number): number {
  let hash = Math.imul(value ^ 0x9e3779b9, 0x85ebca6b);
  hash = Math.imul(hash ^ (hash >>> 13), 0xc2b2ae35);
  return ((hash ^ (hash >>> 16)) >>> 1) + 1;
}

/** In place. */
export function shuffleArrayBySeed(list: unknown[], seed: number): void {
  let next = getSeed(seed);
  for (let last = list.length - 1; last > 0; last--) {
    next = getSeed(next);
    const other = next % (last + 1);
    [list[last], list[other]] = [list[other], list[last]];
  }
}
