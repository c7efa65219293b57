import { CORVO_PLANE } from './geometry';

/** How far each medal reaches above and below its place, in units of the plane. */
const REACH = {
  medalA: { above: 90, below: 88 },
  medalB: { above: 86, below: 89 },
  medalC: { above: 90, below: 88 },
  medalD: { above: 58, below: 46 },
  medalE: { above: 91, below: 105 },
} as const;

export type CorvoMedal = keyof typeof REACH;

/** Of the first medal from its cannon, and from the cannon to the far edge of the plane. */
const FIRST = 80;
const FARTHEST = 478;
/**
 * All but the first stand so much nearer to the middle: the controls at the plane's edges would cover what they say. At the
 * top the first does, too, for its chain would hang over the player's balance.
 */
const ASIDE = 90;

export interface CorvoMedalPlace {
  readonly x: number;
  /** From the cannon. */
  readonly distance: number;
}

/**
 * Where a player's medals stand, the oldest first. None lies over another as long as the plane has room for them; then all
 * come closer. `isBottom`: they are stacked upwards; `x`: their cannon's.
 */
export function corvoMedalStack(medals: readonly CorvoMedal[], isBottom: boolean, x: number): CorvoMedalPlace[] {
  const [ahead, behind] = isBottom ? (['above', 'below'] as const) : (['below', 'above'] as const);
  let place = FIRST;
  const free = medals.map((medal, i) => (place += i === 0 ? 0 : REACH[medals[i - 1]!][ahead] + REACH[medal][behind]));
  const room = medals.length > 0 ? FARTHEST - REACH[medals.at(-1)!][ahead] - FIRST : 0;
  const closeness = Math.min(1, room / (place - FIRST));
  const aside = x < CORVO_PLANE.width / 2 ? ASIDE : -ASIDE;
  return free.map((at, i) => ({ x: x + (i > 0 || !isBottom ? aside : 0), distance: FIRST + (at - FIRST) * closeness }));
}
