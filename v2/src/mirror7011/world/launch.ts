import type { Mirror7011Point } from '../records';

type Place = Readonly<Mirror7011Point>;

const LEAVES_MS = 500;

/**
 * Where a shot is drawn. While the camera flies with the boss, the cannons fly along: the shot leaves its barrel and then comes
 * to its way through the sea. `carried` is its place there if it flew along as well.
 */
export function mirror7011ShotPlace(place: Place, carried: Place, ageMs: number): Place {
  const rest = Math.max(0, 1 - ageMs / LEAVES_MS);
  const at = (axis: keyof Place) => place[axis] + (carried[axis] - place[axis]) * rest;
  return { x: at('x'), y: at('y'), z: at('z') };
}
