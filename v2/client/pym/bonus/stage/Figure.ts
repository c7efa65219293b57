import type { SceneNode } from '../../../../../engine/index';
import type { ServerMs } from '../../../../src/records/authority';
import { dragonArmature, type Armature } from '../../art';

const WITHIN = 0.001;
/** A start that lies less behind doesn't show. */
const UNSEEN_MS = 50;

/**
 * A skeletal figure that keeps the time of its stage. The pack's clock alone would fall behind while the page is hidden or
 * frames are slow.
 */
export class Figure {
  private readonly actor: ReturnType<typeof dragonArmature>;
  private clip = '';
  private loops = 1;
  private since: ServerMs = 0;
  private fresh = false;

  constructor(skeleton: string, name: string) {
    this.actor = dragonArmature(skeleton, name);
    this.node.input = 'off';
  }

  get node(): SceneNode {
    return this.actor.node;
  }

  get armature(): Armature {
    return this.actor.armature;
  }

  /** `loops` 0 is endless. An animation that began at `since` is joined on its way with the next frame. */
  play(clip: string, loops: number, since: ServerMs): this {
    Object.assign(this, { clip, loops, since, fresh: true });
    this.actor.play(clip, loops);
    return this;
  }

  /** Every frame; `late` when the pack's clock has not gone along since the last one. */
  follow(now: ServerMs, late: boolean): void {
    const missed = late || (this.fresh && now - this.since > UNSEEN_MS);
    this.fresh = false;
    const { animation } = this.armature;
    const { lastAnimationState: playing } = animation;
    if (!missed || this.node.destroyed || !playing?.isPlaying || playing.name !== this.clip) return;
    const length = playing.totalTime;
    const seconds = ((now - this.since) / 1000) * animation.timeScale;
    const time = this.loops === 0 ? seconds % length : Math.min(seconds, this.loops * length - WITHIN);
    if (length > 0 && time > 0) animation.gotoAndPlayByTime(this.clip, time, this.loops);
  }

  dispose(): void {
    this.actor.dispose();
  }
}
