import { isInteger, type Fields } from '../../../src/primitives';
import type { FishIdentity } from '../../../src/vosk/page/fish-key';
import type { VoskBridgeInit } from '../../../src/vosk/records';

const USUAL_INTERVAL_MS = 250;

interface Pending {
  readonly sequence: number;
  /** The number that it has in its session. */
  readonly shotSeq: number;
  readonly target?: FishIdentity;
}

/** The player's shots: one asked for at a time, and those that he pays for no faster than his cannon allows. */
export class Fire {
  private pending: Pending | undefined;
  private lastPaidAt = -Infinity;
  /** The player's own, and the last of its shots that the authority is known to have taken. */
  private session: unknown;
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
    this.pending = { sequence, shotSeq: this.taken + 1, ...(target && { target }) };
  }

  /** The shot flies. */
  launched(isFree: boolean): void {
    this.pending = undefined;
    if (!isFree) this.lastPaidAt = this.now();
  }

  /** Learns from the player's session which shots the authority has taken: the news of a launch may come late, or never. */
  follow({ sessionId, lastShotSeq }: Fields): void {
    // Nothing will come of a shot of an earlier session, and each counts its own.
    if (sessionId !== this.session) Object.assign(this, { session: sessionId, taken: 0, pending: undefined });
    if (isInteger(lastShotSeq)) this.taken = Math.max(this.taken, lastShotSeq);
    if (this.pending && this.taken >= this.pending.shotSeq) this.launched(false);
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
