/** So many of the five envelopes are the player's. */
export const PICKS = 3;

/** How far the player is. Times are those of the room's frames, in ms. */
export interface VoskWendEnvelopeState {
  readonly openedAt: number;
  readonly closingAt?: number;
  /** Picked envelopes, 0 to 4, in the order in which they were picked. */
  readonly selected: readonly number[];
  /** When each was first seen to be picked. */
  readonly opened: ReadonlyMap<number, number>;
  /** What was in them, in the same order. */
  readonly scores: readonly string[];
  /** What is in the two that stay closed. */
  readonly unopened: readonly string[];
  /** Until the room picks by itself. */
  readonly seconds: number;
  readonly canChoose: boolean;
  /** From when on the other two show what they hold. */
  readonly revealAt?: number;
}
