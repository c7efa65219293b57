import { codeOf } from '../../../../src/primitives';
import type { ServerMs } from '../../../../src/records/authority';
import type { SourceBonusState } from '../../../../src/records/pym-bonus';
import type { BonusRoom } from './BonusView';

const RETRY_MS = 1000;

interface Asker {
  readonly state: SourceBonusState;
  readonly complete: boolean;
  /** The bonus is the player's own. */
  readonly blocking: boolean;
  sync(state: SourceBonusState): void;
}

/** Asks for the steps of a bonus, one at a time. */
export class StepRequests {
  count = 0;
  private pending = false;
  private attempt: { readonly stage: number; readonly choice: number | undefined } | undefined;
  private retryAt: ServerMs = 0;

  constructor(
    private readonly view: Asker,
    private readonly room: Pick<BonusRoom, 'action' | 'clock' | 'fail' | 'interactive'>,
    /**
     * A step that fails is asked for again, with the same choice, until the authority has taken it: it may have done so
     * already, and only its answer was lost. Otherwise the player chooses anew.
     */
    private readonly insists: boolean,
  ) {}

  /** A step can be asked for. */
  get free(): boolean {
    const { view, room, pending } = this;
    return !pending && view.blocking && !view.state.done && room.interactive();
  }

  ask(stage: number, choice?: number): void {
    const { attempt, room, view } = this;
    if (!this.free || room.clock() < this.retryAt) return;
    if (attempt && (attempt.stage !== stage || attempt.choice !== choice)) return;
    const asked = { stage, choice };
    this.attempt = asked;
    this.pending = true;
    this.count += 1;
    room.action(view.state, stage, choice).then(
      ({ state }) => {
        view.sync(state);
        // The view may have had the state already.
        if (this.attempt === asked) this.settle();
      },
      (error: unknown) => {
        if (this.attempt === asked && !view.complete) this.refused(error);
      },
    );
  }

  private refused(error: unknown): void {
    const { room, insists } = this;
    this.pending = false;
    if (insists) this.retryAt = room.clock() + RETRY_MS;
    else this.attempt = undefined;
    // The player has done nothing wrong, and the step follows by itself.
    if (!insists || !codeOf(error)?.includes('TOO_EARLY')) room.fail(error);
  }

  /** True while a failed step waits for its next attempt: the stage stands still. */
  repeat(): boolean {
    if (!this.attempt || this.pending) return false;
    this.ask(this.attempt.stage, this.attempt.choice);
    return true;
  }

  /** Another stage has come. */
  settle(): void {
    this.pending = false;
    this.attempt = undefined;
  }
}
