import type { Point } from '../records/geometry';
import type { ExtraBetMode } from './extra-bets';
import { CORVO_PLANE } from './geometry';

/** Heard by the player who has caught it; the higher a fish's coin level, the greater. */
export const corvoCatchSound = (coinLevel: number): number => 48 + coinLevel;

/** The cries with which a lion, a bear and a whale begin to take others with them. */
export const CORVO_CRIES: Readonly<Record<number, number>> = { 200: 36, 201: 37, 202: 38 };

/** The bang with which a fish goes. */
export const corvoBlowout = (symbolId: number): { readonly clip: string; readonly scale: number } => ({
  clip: symbolId >= 15 ? 'big_blowout' : 'small_blowout',
  scale: symbolId < 10 ? 0.7 : 1,
});

const LADDERS = { low: [2, 3, 4, 5], high: [3, 5, 8, 10] } as const;

/** The multiples that an evolving boss climbs, up to what it pays; none where it can't come there. */
export function corvoEvolutionSteps(mode: ExtraBetMode, evolution: number): readonly number[] {
  const ladder: readonly number[] = mode === 1 && evolution < 8 ? LADDERS.low : LADDERS.high;
  return ladder.slice(0, ladder.indexOf(evolution) + 1);
}

/** Heard when the boss has come to such a multiple. */
export const corvoEvolutionSound = (multiple: number): number => (multiple === 2 ? 66 : multiple === 3 ? 67 : 68);

/**
 * Where an amount can be read beside those that are shown already: above them, since a blast may take a whole shoal. `up` is
 * the way up on the caller's plane.
 */
export function clearOfAmounts(
  { x, y }: Point,
  shown: readonly Point[],
  size: { readonly width: number; readonly height: number },
  up: 1 | -1,
): Point {
  const isTaken = shown.some((other) => Math.abs(other.x - x) < size.width && Math.abs(other.y - y) < size.height);
  const above = y + up * size.height;
  const hasRoom = above > 0 && above < CORVO_PLANE.height;
  return isTaken && hasRoom ? clearOfAmounts({ x, y: above }, shown, size, up) : { x, y };
}
