import { codeOf, requireValue } from '../../../../src/primitives';
import type { PymWheelView } from '../../../../src/records/pym';
import { SOURCE_FINISH_GUARD_MS } from '../../bonus/SourceBonusFinishButton';

/** What a wheel asks of the authority. Each attempt after a refusal that asks for it is a new operation. */
export interface WheelAuthority {
  action(state: PymWheelView, stage: number, attempt: number): Promise<{ state: PymWheelView }>;
  finish(state: PymWheelView, attempt: number): Promise<{ state: PymWheelView }>;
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

/** True when the authority has surely not taken the operation, and wants another one later. */
const isTooEarly = (error: unknown, code: string): boolean =>
  codeOf(error) === code && (error as { featureSequenceConfirmed?: unknown }).featureSequenceConfirmed === true;

/** Asks for a wheel's next stage, one request at a time, and for its end. */
export class WheelRequests {
  finishing = false;
  /** The last request for the first stage has failed. */
  startFailed = false;
  private pending: Promise<void> | undefined;
  private attempt = 0;
  private finishAttempt = 0;
  private askAgainAt = 0;

  constructor(
    private readonly wheel: Wheel,
    private readonly authority: WheelAuthority,
    private finishFrom: number,
  ) {}

  get asking(): boolean {
    return this.pending !== undefined;
  }

  mayFinish(now: number): boolean {
    return !this.finishing && now >= this.finishFrom;
  }

  /** May be called every frame: what has failed is asked again after a second. */
  next(now: number): void {
    if (this.pending || this.finishing || now < this.askAgainAt) return;
    const { wheel, authority } = this;
    this.askAgainAt = now + RETRY_MS;
    this.pending = authority
      .action(wheel.state, wheel.state.stage + 1, this.attempt)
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
    if (isTooEarly(error, 'PYM_VIEW_TOO_EARLY')) this.attempt += 1;
    if (this.wheel.state.stage < 0) {
      // The player asks himself, whenever he likes.
      this.startFailed = true;
      this.askAgainAt = 0;
    }
    this.authority.fail(error);
  }

  async finish(now: number): Promise<void> {
    if (!this.mayFinish(now)) return;
    const { wheel, authority } = this;
    this.finishing = true;
    try {
      await this.pending;
      if (wheel.isPlaying && !wheel.state.done) {
        const { state } = await authority.finish(wheel.state, this.finishAttempt);
        if (!wheel.isPlaying) return;
        requireValue(endsWheel(state, wheel.state), '7001_FINISH_RECEIPT_INVALID');
        wheel.receive(state);
      }
      wheel.showTotal();
    } catch (error) {
      if (!wheel.isPlaying) return;
      this.finishing = false;
      if (isTooEarly(error, 'PYM_VIEW_FINISH_TOO_EARLY')) {
        this.finishAttempt += 1;
        this.finishFrom = Date.now() + SOURCE_FINISH_GUARD_MS;
      }
      authority.fail(error);
    }
  }
}

const endsWheel = (ended: PymWheelView, { id, sessionId, revision }: PymWheelView): boolean =>
  ended.id === id &&
  ended.sessionId === sessionId &&
  ended.done &&
  ended.presentationFinished === true &&
  ended.revision >= revision;
