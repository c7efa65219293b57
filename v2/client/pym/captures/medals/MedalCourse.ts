/*
 * Plays a medal's phases one after another, driven only by the age passed to `tick`. The
 * constructor measures the art's labels and lays the phases end to end; `tick` then finds the
 * phase for an age, starts its animation on entry and sets the node's visibility and alpha. The
 * caller stops once `tick` answers false.
 */
import type { PymArmatureActor } from '../../art';
import { clamped } from '../../../../src/presentation/easing';
import { keepInStep } from '../../staging/keep-in-step';
import { labelLength } from '../../staging/label-length';

type Phase = 'Start' | 'Loop' | 'Travel' | 'End';

/** How long a phase takes that the medal's art lacks. It fades in or out then. */
const PLAIN_MS = { Start: 150, Loop: 400, End: 250 } as const;

interface Stretch {
  readonly phase: Phase;
  readonly from: number;
  readonly length: number;
  readonly animated: boolean;
  readonly loops: number;
}

export interface CourseOptions {
  /** Rounds of its middle phase. */
  readonly loops?: number;
  /** Milliseconds that it rests, and may move, before its end. */
  readonly travelMs?: number;
  readonly alpha?: number;
}

/** A medal's life by its age: it comes, stays, and goes. */
export class MedalCourse {
  readonly durationMs: number;
  private readonly stretches: readonly Stretch[];
  private readonly alpha: number;
  private shown: Stretch | undefined;

  constructor(
    readonly actor: PymArmatureActor,
    { loops = 1, travelMs = 0, alpha = 1 }: CourseOptions = {},
  ) {
    this.alpha = alpha;
    let from = 0;
    const stretch = (phase: Phase, rounds = 1): Stretch => {
      const length = phase === 'Travel' ? 0 : labelLength(actor.armature, phase) * rounds;
      // A plain length isn't multiplied by the rounds. With no labels, `loops` 2 and `travelMs`
      // 300, the phases begin at 0, 150, 550 and 850, and the medal is gone at 1100.
      const plain = phase === 'Travel' ? travelMs : PLAIN_MS[phase];
      const made = { phase, from, length: length || plain, animated: length > 0, loops: rounds };
      from += made.length;
      return made;
    };
    // The order matters: each call begins where the one before it ended.
    this.stretches = [stretch('Start'), stretch('Loop', loops), stretch('Travel'), stretch('End')];
    this.durationMs = from;
  }

  /** When a phase begins. */
  startOf(phase: Phase): number {
    return this.stretches.find((stretch) => stretch.phase === phase)!.from;
  }

  /** False once it has gone. */
  tick(ms: number): boolean {
    const { node } = this.actor;
    node.visible = ms >= 0 && ms < this.durationMs;
    // Before its start the medal is hidden but not gone, so a negative age still answers true.
    if (!node.visible) return ms < 0;
    // The last match wins, so a `Travel` of no length is passed over for the `End` that begins at
    // the same time.
    const stretch = this.stretches.findLast(({ from }) => ms >= from)!;
    if (stretch !== this.shown) this.enter(stretch, ms - stretch.from);
    else if (stretch.loops === 1) keepInStep(this.actor, ms - stretch.from);
    node.alpha = this.alpha * strength(stretch, ms);
    return true;
  }

  private enter(stretch: Stretch, ms: number): void {
    const { animation } = this.actor.armature;
    this.shown = stretch;
    // An animation entered late starts further in: 500 ms at a `timeScale` of 2 is 1 second into
    // the label.
    if (!stretch.animated) animation.stop();
    else animation.gotoAndPlayByTime(stretch.phase, (ms / 1000) * animation.timeScale, stretch.loops);
  }
}

/**
 * Only phases without art fade: 75 ms into a plain `Start` of 150 gives 0.5.
 */
function strength({ phase, animated, from, length }: Stretch, ms: number): number {
  const share = clamped((ms - from) / length);
  if (animated || phase === 'Loop' || phase === 'Travel') return 1;
  return phase === 'Start' ? share : 1 - share;
}
