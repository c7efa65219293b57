/** A target that could be aimed at next. */
export interface Candidate {
  /** Its kind. */
  readonly id: number;
  readonly distance: number;
}

/** One of the kind that is wished for first, then of the next; after them all others. Of several the nearest. */
export function nextTarget<Each extends Candidate>(
  candidates: readonly Each[],
  wishes: readonly number[],
): Each | undefined {
  const rank = ({ id }: Candidate) => (wishes.includes(id) ? wishes.indexOf(id) : wishes.length);
  return candidates.slice().sort((one, other) => rank(one) - rank(other) || one.distance - other.distance)[0];
}
