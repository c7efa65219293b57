/**
 * Keeps one shared set of running players and moves each on by the same seconds; an error from one
 * is reported and doesn't stop the others.
 */
export interface Player {
  advance(seconds: number): void;
}

const players = new Set<Player>();

export const startPlaying = (player: Player): void => void players.add(player);
export const stopPlaying = (player: Player): void => void players.delete(player);

/** One frame of all animations. */
export function playAll(seconds: number): void {
  for (const player of players) {
    try {
      player.advance(seconds);
    } catch (error) {
      reportError(error);
    }
  }
}
