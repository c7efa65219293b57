/*
 * Shows a critical chain's multiple and total as one figure. The constructor only puts the
 * course's times on a timeline; a tick that reaches `showAt` makes the figure, and before that a
 * tick moves nothing. From then on each tick works out the animation phase and the place from the
 * chain's time, so skipped frames do not add up to a delay.
 */
import { backIn, backOut, between, clamped } from '../../../src/presentation/easing';
import type { Point } from '../../../src/records/geometry';
import { dragonSlotImage, type PymArmatureActor } from '../art';
import { showAmount } from '../captures/amounts';
import type { CriticalRank } from '../captures/critical';
import { timesFont, timesPicture } from '../captures/ombrel/times-blast';
import { Timeline } from '../staging/Timeline';
import type { ChainStage } from './ChainStage';
import { BLAST, type CriticalCourse, type CriticalPhase } from './ombrelChainCriticalPlan';

const RISE_MS = 850;
const FLIGHT_MS = 250;
const OTHERS_ALPHA = 0.6;

/** A critical chain's multiple: it rises from the middle, gathers the amounts, and flies into the cannon. */
export class ChainMultiplier {
  private readonly timeline = new Timeline();
  private actor: PymArmatureActor | undefined;
  /**
   * The phase that `play` started last, compared by identity: without it the animation would start
   * again in every frame.
   */
  private shown: CriticalPhase | undefined;

  constructor(
    private readonly stage: ChainStage,
    private readonly course: CriticalCourse,
    private readonly rank: CriticalRank,
    /** From the middle to where the amounts come together. */
    private readonly way: readonly [middle: Point, gathering: Point],
    shakeEffect: number,
    shows: () => void,
  ) {
    this.timeline.at(course.showAt, () => {
      this.actor = this.appear();
      shows();
    });
    for (const [i, { at, sound }] of course.cues.entries()) {
      this.timeline.at(at, () => (sound ? stage.sound(sound) : stage.shake(shakeEffect, `critical:${i}`, at)));
    }
  }

  private appear(): PymArmatureActor {
    const { stage, rank } = this;
    const actor = stage.actor(BLAST.skeleton, BLAST.figure, 'In', this.way[0]);
    actor.node.alpha = stage.own ? 1 : OTHERS_ALPHA;
    showAmount(actor, 'FNT', stage.plan.total, timesFont(rank.index));
    dragonSlotImage(actor.armature, 'MSG', timesPicture(rank.multiple));
    return actor;
  }

  tick(ms: number): void {
    this.timeline.run(ms);
    if (!this.actor) return;
    this.play(this.actor, ms);
    const { x, y } = this.place(ms);
    this.actor.node.at(x, y);
  }

  private play({ armature }: PymArmatureActor, ms: number): void {
    // The last phase whose time has come wins, so `phases` must be in order of time: with starts
    // at 0, 500 and 900, a tick at 600 finds the second.
    const phase = this.course.phases.findLast(({ at }) => at <= ms);
    if (!phase || phase === this.shown) return;
    this.shown = phase;
    // The offset is in seconds: a frame that comes 100 ms into the phase enters at 0.1, and the
    // animation keeps to the chain's time.
    armature.animation.gotoAndPlayByTime(phase.label, (ms - phase.at) / 1000, phase.loops);
  }

  private place(ms: number): Point {
    const { showAt, flyAt } = this.course;
    const [middle, gathering] = this.way;
    if (ms < flyAt) {
      const risen = (ms - showAt) / RISE_MS;
      return between(middle, gathering, clamped(risen), backOut(risen));
    }
    const { cannon } = this.stage;
    const flown = clamped((ms - flyAt) / FLIGHT_MS);
    // The linear and the eased share change places with the longer distance. At 125 ms after
    // `flyAt`, `flown` is 0.5.
    const isWide = Math.abs(cannon.x - gathering.x) > Math.abs(cannon.y - gathering.y);
    return isWide ? between(gathering, cannon, flown, backIn(flown)) : between(gathering, cannon, backIn(flown), flown);
  }
}
