/*
 * Plays the chains of two swimmers, which share one course: the figure swims to the middle, works
 * on the copies of the caught fish, turns them into money and bows. The constructor plans acts,
 * shakes and effects on one timeline, and `pay` is the turning point that hides the copies and
 * creates the scores. A critical chain differs in its bow, in when and where its scores fly, and
 * in having a multiplier that shows the total. Positions and sizes come from the time in each
 * tick, not from the frame before.
 */
import { between, clamped, cubicInOut } from '../../../src/presentation/easing';
import { fnv1a } from '../../../src/projection/hash';
import type { Point } from '../../../src/records/geometry';
import { SOURCE_SCALE } from '../../../src/records/source-pack';
import type { PymArmatureActor } from '../art';
import { criticalRank } from '../captures/critical';
import { clipTimeline } from '../staging/clip-timeline';
import { Timeline } from '../staging/Timeline';
import type { ChainCounts, ChainScene } from './chain-scene';
import { ChainMultiplier } from './ChainMultiplier';
import type { ChainStage } from './ChainStage';
import { MovingScores } from './MovingScores';
import { ombrelChainCriticalPlan } from './ombrelChainCriticalPlan';
import { FRAME, SWIMMERS, type Act, type Swimmer } from './swimmers';
import type { TargetCopy } from './TargetCopies';

const AFTER_BOW = 1400;
const STRIKE_AT = 172 * FRAME;
const STRIKES = 3;
const DRAWN_IN_MS = 2000;
const ALL_DRAWN_MS = 1500;

/** The lightning fish strikes its fish from the middle of the sea, the bubble fish draws them into it. */
export class SwimmerChain implements ChainScene {
  readonly end: number;
  private readonly swimmer: Swimmer;
  private readonly timeline = new Timeline();
  private readonly middle: Point;
  private readonly figure: PymArmatureActor;
  private readonly backdrop: PymArmatureActor;
  private readonly hash: number;
  private readonly scores: MovingScores;
  private readonly multiplier: ChainMultiplier | undefined;
  private readonly scoresTo: Point;
  /**
   * Empty until `reachAt`; kept because the strike and `pay` change the animation of the same
   * rings.
   */
  private rings: readonly PymArmatureActor[] = [];

  constructor(
    private readonly stage: ChainStage,
    private readonly kind: 106 | 107,
    counts: ChainCounts,
  ) {
    const swimmer = SWIMMERS[kind];
    const { skeleton, figure, backdrop, acts, bow, plainBow } = swimmer;
    this.swimmer = swimmer;
    this.hash = fnv1a(stage.key);
    this.middle = stage.at(640, 360);
    this.figure = stage.actor(skeleton, figure, 'Move', stage.origin);
    this.backdrop = stage.actor(skeleton, backdrop, 'animation', this.middle);
    this.backdrop.node.visible = false;
    stage.sound(swimmer.startSound);

    const rank = criticalRank(stage.plan.source);
    const course = ombrelChainCriticalPlan(kind, rank?.multiple);
    // A rank without a course is counted, and the chain then plays as a plain one.
    if (rank && !course) counts.criticalUnsupported += 1;
    const gathering = this.gathering();
    if (rank && course) {
      const way = [this.middle, gathering] as const;
      // The callback counts the critical when its figure appears, so a chain cleared before that
      // adds nothing.
      this.multiplier = new ChainMultiplier(stage, course, rank, way, swimmer.shakeEffect, () => {
        counts.criticals += 1;
      });
    }
    this.scoresTo = course ? gathering : stage.cannon;
    this.scores = new MovingScores(stage, course ? swimmer.collectAt : swimmer.plainCollectAt);
    // `perform` answers with the sum of the acts' lengths; the chain stays 1400 ms longer.
    this.end = this.perform([...acts, course ? bow : plainBow]) + AFTER_BOW;
    this.schedule();
  }

  /** Where the amounts of a critical chain come together: the key decides. */
  private gathering(): Point {
    const { hash, stage } = this;
    if (this.kind === 106) {
      // One of six spots, three across and two down. A hash of 10 gives column 1 and row 1, which
      // is (480, 345) before scaling.
      const [column, row] = [hash % 3, Math.floor(hash / 3) % 2];
      return stage.at((280 + column * 200) * SOURCE_SCALE, (195 + row * 150) * SOURCE_SCALE);
    }
    // 250 to 350 to one side and up to 150 up or down, before scaling, with the two lowest bits as
    // signs. A hash of 205 gives 253 to the right and 2 up.
    const aside = (250 + (hash % 101)) * SOURCE_SCALE * (hash & 1 ? 1 : -1);
    const along = (Math.floor(hash / 101) % 151) * SOURCE_SCALE * (hash & 2 ? 1 : -1);
    return stage.at(640 + aside, 360 + along);
  }

  /** Plans the figure's acts, with the shakes that they bring. Answers when the last one is over. */
  private perform(acts: readonly Act[]): number {
    const { swimmer, stage, timeline, figure } = this;
    let start = 0;
    for (const [label, frames] of acts) {
      const length = frames * FRAME;
      // Each act starts where the one before ends. A late frame enters the act at the time already
      // gone, so the figure keeps pace with the shakes and the money.
      timeline.at(start, (late) => {
        // An act that no frame fell into is over.
        if (late < length) figure.armature.animation.gotoAndPlayByTime(label, late / 1000, 1);
      });
      for (const { name, atMs } of clipTimeline(swimmer.skeleton, swimmer.figure, label).events) {
        if (name !== 'Shake') continue;
        const due = start + atMs;
        // The act's label and the event's time name the moment, which keeps several shakes of one
        // act apart.
        timeline.at(due, (late) => stage.shake(swimmer.shakeEffect, `${label}:${atMs}`, due + late));
      }
      start += length;
    }
    return start;
  }

  private schedule(): void {
    const { timeline, swimmer, stage, backdrop } = this;
    const { backdropAt, reachAt, moneyAt } = swimmer;
    timeline.at(backdropAt, (late) => {
      // A frame that jumps past `moneyAt` leaves the backdrop hidden, as `pay` is due by then.
      if (backdropAt + late >= moneyAt) return;
      backdrop.node.visible = true;
      backdrop.play('animation');
    });
    // Unlike the due time, the time of the actual frame lets bursts and scores run their full
    // length after a late frame.
    timeline.at(moneyAt, (late) => this.pay(moneyAt + late));
    // The rest is for the lightning fish; the bubble fish does its work in `take`.
    if (this.kind === 107) return;
    const { list } = stage.copies;
    const { skeleton } = swimmer;
    timeline.at(reachAt, () => {
      stage.sound(5022);
      this.rings = list.map(({ fish }) => stage.actor(skeleton, 'FX_LightningRing', 'In', fish));
    });
    timeline.at(STRIKE_AT, () => {
      stage.sound(4003);
      // The three hit animations take turns: the fourth fish gets `Hit_1` again.
      list.forEach(({ fish }, i) => stage.actor(skeleton, 'FX_LightningHit', `Hit_${(i % STRIKES) + 1}`, fish));
      for (const ring of this.rings) ring.play('Hit');
    });
  }

  private pay(ms: number): void {
    const { stage, swimmer, backdrop, rings, middle, hash, scores } = this;
    const { total } = stage.plan;
    backdrop.node.visible = false;
    for (const ring of rings) ring.play('Out', 1);
    for (const [i, { fish, node }] of stage.copies.list.entries()) {
      // Read from the copy, not from the fish: the bubble fish has moved it by now, and the coins
      // must burst where it is seen.
      const at = { x: node.x, y: node.y };
      node.visible = false;
      stage.burst(at, ms);
      // A fish without a reward still bursts, but shows no amount.
      if (fish.reward <= 0) continue;
      // Moves the amount by -9 to 9 steps each way, so that amounts from one spot spread out. A
      // hash of 100 and index 2 give 126 % 19 - 9 = 3 across and 114 % 19 - 9 = -9 up.
      const x = at.x + (((hash + 13 * i) % 19) - 9) * SOURCE_SCALE;
      const y = at.y + (((hash + 7 * i) % 19) - 9) * SOURCE_SCALE;
      scores.add(fish.reward, { x, y }, this.scoresTo, ms);
    }
    if (total > 0) stage.burst(middle, ms, 'TurnMoney');
    // The multiplier carries the total itself, so a second one would repeat it.
    if (!this.multiplier) stage.total(total, stage.at(640, 330));
    stage.sound(swimmer.moneySound);
  }

  tick(ms: number): void {
    const { stage, middle, figure, swimmer } = this;
    // Before the fish turn to money: that happens where they are.
    for (const [i, copy] of stage.copies.list.entries()) this.take(copy, i, ms);
    this.timeline.run(ms);
    const { x, y } = between(stage.origin, middle, cubicInOut(ms / swimmer.travel));
    figure.node.at(x, y);
    this.multiplier?.tick(ms);
    this.scores.tick(ms);
  }

  private take({ fish, node, scale }: TargetCopy, index: number, ms: number): void {
    if (this.kind === 106) {
      // Half the size within a second of the strike. It starts from the copy's first scale, so
      // repeated ticks do not shrink it further.
      node.scale(scale * (1 - 0.5 * clamped((ms - STRIKE_AT) / 1000)));
      return;
    }
    // Spreads the starts over 1500 ms: five fish leave 0, 300, 600, 900 and 1200 ms after
    // `reachAt`, and each needs 2000 ms to the middle.
    const late = (index * ALL_DRAWN_MS) / Math.max(1, this.stage.copies.list.length);
    const drawn = clamped((ms - this.swimmer.reachAt - late) / DRAWN_IN_MS);
    const { x, y } = between(fish, this.middle, drawn);
    // On arrival a copy has 15 percent of its size and is fully transparent.
    node.at(x, y).scale(scale * (1 - 0.85 * drawn));
    node.alpha = 1 - drawn;
  }
}
