import { requireValue } from '../../../../src/primitives';
import type { PymWheelView } from '../../../../src/records/pym';
import { FinishTries } from '../../staging/FinishTries';

/** What a wheel asks of the authority. Each may be asked again after any failure. */
export interface WheelAuthority {
  action(state: PymWheelView, stage: number): Promise<{ state: PymWheelView }>;
  finish(state: PymWheelView): Promise<{ state: PymWheelView }>;
  /** The player leaves a wheel that the authority couldn't end. */
  abandon(state: PymWheelView): void;
  fail(error: unknown): void;
}

interface Wheel {
  readonly state: PymWheelView;
  /** Neither its total shows nor has it closed: what comes later changes nothing. */
  readonly isPlaying: boolean;
  receive(state: PymWheelView): void;
  showTotal(): void;
}

const RETRY_MS = 1000;

/** Asks for a wheel's next stage, one request at a time, and for its end. */
export class WheelRequests {
  finishing = false;
  /** The last request for the first stage has failed. */
  startFailed = false;
  private pending: Promise<void> | undefined;
  private askAgainAt = 0;
  private readonly tries: FinishTries;

  constructor(
    private readonly wheel: Wheel,
    private readonly authority: WheelAuthority,
    openAt: number,
  ) {
    this.tries = new FinishTries(openAt);
  }

  get asking(): boolean {
    return this.pending !== undefined;
  }

  mayFinish(now: number): boolean {
    return !this.finishing && now >= this.tries.readyAt;
  }

  /** May be called every frame: what has failed is asked again after a second. */
  next(now: number): void {
    if (this.pending || this.finishing || now < this.askAgainAt) return;
    const { wheel, authority } = this;
    this.askAgainAt = now + RETRY_MS;
    this.pending = authority
      .action(wheel.state, wheel.state.stage + 1)
      .then(({ state }) => {
        if (wheel.isPlaying) wheel.receive(state);
      })
      .catch((error: unknown) => {
        if (wheel.isPlaying) this.refused(error);
      })
      .finally(() => {
        this.pending = undefined;
      });
  }

  private refused(error: unknown): void {
    if (this.wheel.state.stage < 0) {
      // The player asks himself, whenever he likes.
      this.startFailed = true;
      this.askAgainAt = 0;
    }
    this.authority.fail(error);
  }

  async finish(now: number): Promise<void> {
    if (!this.mayFinish(now)) return;
    const { wheel, authority, tries } = this;
    this.finishing = true;
    try {
      await this.pending;
      if (wheel.isPlaying && !wheel.state.done) {
        const { state } = await authority.finish(wheel.state);
        if (!wheel.isPlaying) return;
        requireValue(endsWheel(state, wheel.state), '7001_FINISH_RECEIPT_INVALID');
        wheel.receive(state);
      }
    } catch (error) {
      if (!wheel.isPlaying) return;
      this.finishing = false;
      authority.fail(tries.refused(error, performance.now()));
      if (!tries.isOver) return;
      authority.abandon(wheel.state);
    }
    wheel.showTotal();
  }
}

const endsWheel = (ended: PymWheelView, { id, sessionId, revision }: PymWheelView): boolean =>
  ended.id === id &&
  ended.sessionId === sessionId &&
  ended.done &&
  ended.presentationFinished === true &&
  ended.revision >= revision;
