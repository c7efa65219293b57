/** When a pack was opened and a purse chosen, on the device's steady clock. */
export interface SecretClock {
  readonly openedAt: number;
  chosenAt: number | undefined;
  /** Cues that have been heard. */
  readonly played: Set<string>;
  /** When each purse begins to move, in ms after the opening: not all at once. */
  readonly startsAfter: readonly number[];
}

/** Milliseconds after the choice. */
export const AFTER_CHOICE = {
  othersGo: 2000,
  moves: 3000,
  isInMiddle: 3300,
  ends: 4000,
  cheers: 5150,
  counts: 5500,
  closes: 10_000,
} as const;

/** The player has so long to choose. */
export const CHOOSES_WITHIN_MS = 15_000;

/** The pack's clip rests while the player chooses, and goes on from here. */
const ENDING_MS = 6000;

export interface SecretMoment {
  /** Since the pack was opened. */
  readonly elapsed: number;
  /** Since the choice; -1 before it. */
  readonly sinceChoice: number;
  /** Where the pack's clip is. */
  readonly clipMs: number;
}

export function secretMoment({ openedAt, chosenAt }: SecretClock, now: number, holdMs: number): SecretMoment {
  const elapsed = Math.max(0, now - openedAt);
  const sinceChoice = chosenAt === undefined ? -1 : now - chosenAt;
  const isEnding = sinceChoice >= AFTER_CHOICE.ends;
  const clipMs = isEnding ? ENDING_MS + sinceChoice - AFTER_CHOICE.ends : Math.min(elapsed, holdMs);
  return { elapsed, sinceChoice, clipMs };
}
