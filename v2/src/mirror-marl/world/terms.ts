import type { MarlSourceId } from '../sources';

interface WorldTerms {
  readonly paths: number;
  readonly lockExitPadding: number;
  /** Its paths tell their whole length, leads included. */
  readonly tellsTotals: boolean;
}

/** What tells one game's world from another's. */
export const WORLD_TERMS: Readonly<Record<MarlSourceId, WorldTerms>> = {
  5001: { paths: 261, lockExitPadding: 50, tellsTotals: true },
  5004: { paths: 261, lockExitPadding: 70, tellsTotals: true },
  5005: { paths: 269, lockExitPadding: 70, tellsTotals: true },
  5009: { paths: 248, lockExitPadding: 50, tellsTotals: false },
};

/** From a cannon's base to the end of its barrel. */
export const MUZZLE_LENGTH = 76;

/** Length of a curve is measured over so many straight pieces. */
export const SAMPLING_SEGMENTS = 256;
