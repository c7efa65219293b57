import { requireValue } from '../../../src/primitives';
import type { ServerMs } from '../../../src/records/authority';
import type { SourceBonusState } from '../../../src/records/pym-bonus';
import type { SourceBonusPlayback } from './SourceBonusPlayback';
import type { SourceBonusQueue } from './SourceBonusQueue';

export type BonusReply = Promise<{ state: SourceBonusState }>;
/** May be asked again after any failure: a step is taken once. */
export type StepAction = (state: SourceBonusState, stage: number, choice: number | undefined) => BonusReply;

/** Takes the steps that a view asks for: the authority is asked only for those that it hasn't taken yet. */
export class StepRelay {
  /** The step on its way; never fails. */
  inFlight: Promise<unknown> | undefined;

  constructor(
    private readonly queue: SourceBonusQueue,
    private readonly action: StepAction,
    private readonly clock: () => ServerMs,
    /** The game is being ended: it takes no further step. */
    private readonly closing: () => boolean,
  ) {}

  presentAction(stage: number, choice?: number): BonusReply {
    const step = this.step(stage, choice);
    const settled = step.then(
      () => {},
      () => {},
    );
    this.inFlight = settled;
    void settled.then(() => {
      if (this.inFlight === settled) this.inFlight = undefined;
    });
    return step;
  }

  private async step(stage: number, choice: number | undefined): BonusReply {
    const { current } = this.queue;
    requireValue(current && !this.closing(), 'SOURCE_PRESENTATION_CLOSED');
    if (stage > current.authority.stage) await this.ask(current, stage, choice);
    return { state: current.advance(stage, this.clock()) };
  }

  private async ask(current: SourceBonusPlayback, stage: number, choice: number | undefined): Promise<void> {
    const { state } = await this.action(current.authority, stage, choice);
    requireValue(this.queue.current === current, 'SOURCE_PRESENTATION_CLOSED');
    current.receive(state);
  }
}
