/** Chooses among a group's voices. All are heard before one comes again. */
export class VoiceRounds {
  private readonly left = new Map<number, number[]>();

  constructor(private readonly random: () => number) {}

  next(group: number, voices: readonly number[]): number | undefined {
    let round = this.left.get(group);
    // `voices` is read only when the group's round is used up, so a changed list counts from the
    // next round on. An empty list gives undefined.
    if (!round?.length) this.left.set(group, (round = shuffled(voices, this.random)));
    return round.pop();
  }
}

/**
 * A Fisher-Yates shuffle of a copy. `random` has to stay below 1, or `other` could lie past
 * `last`.
 */
function shuffled(voices: readonly number[], random: () => number): number[] {
  const mixed = [...voices];
  for (let last = mixed.length - 1; last > 0; last--) {
    const other = Math.floor(random() * (last + 1));
    [mixed[last], mixed[other]] = [mixed[other]!, mixed[last]!];
  }
  return mixed;
}
