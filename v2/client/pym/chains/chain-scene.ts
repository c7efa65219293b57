/** What one kind of chain does on the common stage. Times are the chain's own, in milliseconds. */
export interface ChainScene {
  readonly end: number;
  tick(ms: number): void;
  dispose?(): void;
}

/** For diagnostics. */
export interface ChainCounts {
  shown: number;
  /** Waiting now. */
  queued: number;
  overflow: number;
  /** Copies of fish, and how many of them stand for fish of the world. */
  targets: number;
  liveTargets: number;
  /** All that chains have won. */
  total: number;
  explosions: number;
  criticals: number;
  criticalUnsupported: number;
  kinds: Record<number, number>;
}
