/*
 * Lists by game which fish numbers bring which feature, and looks them up as rows or for one kind.
 */
import type { VoskSourceId } from './products';

const REEF = {
  Money: [13, 15, 16],
  Secret: [27],
  FreeSpin: [27],
  Roulette: [27],
  Laser: [28],
  Bomb: [29],
  Lightning: [30],
  GrowUp: [31],
} as const;

/** The fish whose capture may bring each feature. */
export const VOSK_CARRIERS = {
  14003: REEF,
  38001: REEF,
  38002: { RedEnvelope: [18], BigThree: [19], BigFour: [20], WendWheel: [21], Boss: [22] },
  38003: { Boss: [21], Lightning: [22], Bomb: [23] },
} as const satisfies Readonly<Record<VoskSourceId, Readonly<Record<string, readonly number[]>>>>;

/**
 * Takes the games one at a time. A plain keyof of their union would keep just the kinds common to
 * all four, and there are none.
 */
type KindsOf<Game> = Game extends unknown ? keyof Game : never;
export type VoskFeatureKind = KindsOf<(typeof VOSK_CARRIERS)[VoskSourceId]>;

/** The carriers of a game as rows. */
export const carrierRows = (sourceId: VoskSourceId) =>
  Object.entries(VOSK_CARRIERS[sourceId]) as [kind: VoskFeatureKind, symbols: readonly number[]][];

/**
 * A kind that the game lacks gives an empty list, as Bomb does in 38002.
 */
export const carriersOf = (sourceId: VoskSourceId, kind: string): readonly number[] =>
  carrierRows(sourceId).find(([name]) => name === kind)?.[1] ?? [];
