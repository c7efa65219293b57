import type { RecoveredMotionLibrary } from './records/motion';

export interface ModeActorLibrary extends RecoveredMotionLibrary {
  /** Which clip draws a fish, by the fish's key. */
  readonly fish: Readonly<Record<string, { readonly effect: string }>>;
}

/** Recorded fish: none yet. A fish without a clip is drawn from its catalogue's frames. */
export const FISHING_MODE_ACTORS: ModeActorLibrary = { schema: 1, fish: {}, effects: {}, sprites: {} };
