import type { FishIdentity } from '../../../src/vosk/page/fish-key';
import type { VoskBridgeInit } from '../../../src/vosk/records';

const USUAL_INTERVAL_MS = 250;

interface Pending {
  readonly sequence: number;
  /** The last shot that the authority was known to have taken before. */
  readonly after: number;
  readonly target?: FishIdentity;
}

/** The player's shots: one asked for at a time, and those that he pays for no faster than his cannon allows. */
export class Fire {
  private pending: Pending | undefined;
  private lastPaidAt = -Infinity;
  private taken = 0;

  constructor(
    private readonly init: VoskBridgeInit,
    private readonly now: () => number,
  ) {}

  isReady(weaponLevel: number): boolean {
    const { intervalMs = USUAL_INTERVAL_MS } = this.init.settings.weapons[weaponLevel]!;
    const passed = this.now() - this.lastPaidAt;
    // The page's clock may have been set back.
    return !this.pending && (passed >= intervalMs || passed < 0);
  }

  ask(sequence: number, target: FishIdentity | undefined): void {
    this.pending = { sequence, after: this.taken, ...(target && { target }) };
  }

  /** The shot flies. */
  launched(isFree: boolean): void {
    this.pending = undefined;
    if (!isFree) this.lastPaidAt = this.now();
  }

  /** The authority has taken all shots up to this one. The news of its launch may be lost. */
  prove(shotSeq: number): void {
    this.taken = Math.max(this.taken, shotSeq);
    if (this.pending && shotSeq > this.pending.after) this.launched(false);
  }

  /** Whether a refusal is about what is pending; those without a number are. */
  isAbout(requestSequence: unknown): boolean {
    return requestSequence === undefined || requestSequence === this.pending?.sequence;
  }

  /** Nothing comes of what was asked for. Gives the fish that it was locked on. */
  drop(): FishIdentity | undefined {
    const { target } = this.pending ?? {};
    this.pending = undefined;
    return target;
  }
}
