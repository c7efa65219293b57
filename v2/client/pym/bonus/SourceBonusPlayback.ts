import { requireValue } from '../../../src/primitives';
import { stepRules } from '../../../src/pym/bonus/step-rules';
import type { ServerMs } from '../../../src/records/authority';
import type { SourceBonusState } from '../../../src/records/pym-bonus';

/** Keeps an own step behind the authority's earliest moment for it. */
const MARGIN_MS = 50;

/**
 * The showing of one bonus. It begins with the intro and follows the authority step by step, however far ahead that is:
 * each step has its time on the screen.
 */
export class SourceBonusPlayback {
  readonly id: string;
  /** What the player sees. Its revision and time are the showing's own. */
  visual: SourceBonusState;

  constructor(
    public authority: SourceBonusState,
    now: ServerMs,
  ) {
    this.id = authority.id;
    this.visual = { ...authority, choice: undefined, choices: [], stage: -1, revision: 1, at: now, done: false };
  }

  /** The player may act: he has seen all that the authority has decided so far, and there is more to come. */
  get interactive(): boolean {
    return !this.authority.done && this.visual.stage >= this.authority.stage;
  }

  receive(state: SourceBonusState): void {
    const { id, revision, stage } = this.authority;
    if (state.id === id && state.revision > revision && state.stage >= stage) this.authority = state;
  }

  /** The least time before a stage, in milliseconds from the stage before it. */
  delay(stage: number): number {
    return stepRules(this.authority).delay(stage);
  }

  /** The showing is behind, and its present stage has had its time. */
  ready(now: ServerMs): boolean {
    const { stage, at } = this.visual;
    return stage < this.authority.stage && now >= at + this.delay(stage + 1) + MARGIN_MS;
  }

  /** Shows the next stage, which the authority has confirmed. */
  advance(stage: number, now: ServerMs): SourceBonusState {
    const { authority, visual } = this;
    if (stage <= visual.stage) return visual;
    requireValue(stage === visual.stage + 1 && stage <= authority.stage, 'SOURCE_PRESENTATION_STAGE');
    this.visual = {
      ...authority,
      ...picksUpTo(authority, stage),
      stage,
      revision: visual.revision + 1,
      at: now,
      done: authority.done && stage === authority.stage,
    };
    return this.visual;
  }
}

/** In a game of several picks, those that the player has seen by this stage. */
function picksUpTo({ torvane, luckyDraw, choices = [] }: SourceBonusState, stage: number): Partial<SourceBonusState> {
  if (!torvane && !luckyDraw) return {};
  const shown = torvane ? torvane.steps.slice(0, stage + 1).filter((step) => step === 'pick').length : stage + 1;
  const picks = choices.slice(0, shown);
  return { choices: picks, choice: picks.at(-1) };
}
