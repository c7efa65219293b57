/*
 * Adds growth to a lantern's bubble: the constructor fixes when it grows, and `tickArt` then
 * changes its animation and sounds by the time. It doesn't move the bubble; the inherited `tick`
 * does that from the same clock, so both have to be called.
 */
import { dragonAnimationTimeline, type PymAnimationTimeline } from '../../art';
import { showAmount } from '../amounts';
import { isUpgraded, type BubblePlan } from './lantern-contract';
import { LanternBubble, SPREAD_MS } from './LanternBubble';
import type { LanternStage } from './LanternStage';

/** So that they don't all grow at once. */
const SPREAD_STEP = 137;
const SOUNDS = { grow: 1710, change: 1711 } as const;

/** A bubble that may grow before the player's eyes. */
export class PurpleBubble extends LanternBubble {
  private readonly upgrade: PymAnimationTimeline;
  /**
   * Infinity for a bubble that doesn't grow.
   */
  private readonly growsAt: number;
  private label = 'In';
  private changeAt: number;

  constructor(
    private readonly stage: LanternStage,
    plan: BubblePlan,
    course: ConstructorParameters<typeof LanternBubble>[2],
    { upgradeAt, index }: { upgradeAt: number; index: number },
  ) {
    // The actor has to exist before `super`, which takes it, so everything up to there works
    // without `this`.
    const { config } = stage;
    const golden = plan.beginOdds >= config.yellowOdds;
    const figure = golden ? config.yellowBallDB : config.blueBallDB;
    const actor = stage.arm(figure, 'In');
    super(actor, plan, course);
    actor.play('In', 1);
    const slot = golden ? 'Yellow_FNT' : 'Blue_FNT';
    showAmount(actor, slot, plan.beginWin, stage.row('BitmapLabelData', config.labelID));
    // The final amount is written from the start, in its own slot, so growing only changes the
    // animation.
    showAmount(actor, 'Purple_FNT', plan.finalWin, stage.row('BitmapLabelData', config.upgradeLabelID));
    const [from, to] = config.upgradeRandomTime;
    this.upgrade = dragonAnimationTimeline(stage.row('DragonBones', figure), 'Upgrade');
    // With `upgradeAt` 3000 and a range of 100 to 600, index 0 grows at 3100 and index 4 at 3148,
    // since 548 leaves 48 over 500. The lower bound of 1 avoids a remainder by 0 when both ends
    // are equal.
    this.growsAt = isUpgraded(plan) ? upgradeAt + from + ((index * SPREAD_STEP) % Math.max(1, to - from)) : Infinity;
    this.changeAt = this.growsAt + (this.upgrade.events.find(({ name }) => name === 'scoreChange')?.atMs ?? Infinity);
  }

  /** True at the moment when it begins to grow. */
  tickArt(ms: number): boolean {
    if (ms >= this.changeAt) {
      // Makes the sound play only once.
      this.changeAt = Infinity;
      this.stage.sound(SOUNDS.change);
    }
    const label = this.labelAt(ms);
    // Playing the same label again at every tick would keep starting it anew.
    if (label === this.label) return false;
    this.label = label;
    this.actor.play(label, label === 'Upgrade' ? 1 : 0);
    if (label === 'Upgrade') this.stage.sound(SOUNDS.grow);
    return label === 'Upgrade';
  }

  private labelAt(ms: number): string {
    // Growing goes before springing out, whatever the bubble's age.
    if (ms >= this.growsAt) return ms < this.growsAt + this.upgrade.durationMs ? 'Upgrade' : 'Upgrade_Loop';
    return this.ageAt(ms) >= SPREAD_MS ? 'Loop' : 'In';
  }
}
