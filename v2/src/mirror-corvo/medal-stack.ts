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
 * How far from their cannon a player's medals stand, the oldest first: none lies over another, as long as the plane has room
 * for them. `isBottom`: they are stacked upwards.
 */
export function corvoMedalStack(medals: readonly CorvoMedal[], isBottom: boolean): number[] {
  const [ahead, behind] = isBottom ? (['above', 'below'] as const) : (['below', 'above'] as const);
  let end = 0;
  return medals.map((medal, i) => {
    const reach = REACH[medal];
    const at = Math.min(i === 0 ? FIRST : end + reach[behind], FARTHEST - reach[ahead]);
    end = at + reach[ahead];
    return at;
  });
}
