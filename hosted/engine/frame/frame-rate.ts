/** Seconds by which a screen's frames may come early. */
const EARLY = 0.001;

/** Leaves out frames of a screen that is faster than the game is to be. */
export class FrameRate {
  /** Frames a second. */
  most = Infinity;
  private waited = 0;
  private owed = 0;

  /** Seconds since the last frame that was made, where another one is due. */
  next(passed: number): number | undefined {
    this.waited += passed;
    this.owed += passed;
    const usual = 1 / this.most;
    if (this.owed < usual - EARLY) return undefined;
    this.owed = Math.min(usual, Math.max(0, this.owed - usual));
    const { waited } = this;
    this.waited = 0;
    return waited;
  }
}
