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

  /** `loops` 0 is endless. An animation that began at `since` is joined on its way. */
  play(clip: string, loops: number, since: ServerMs, now = since): this {
    Object.assign(this, { clip, loops, since });
    this.actor.play(clip, loops);
    if (now - since > UNSEEN_MS) this.catchUp(now);
    return this;
  }

  catchUp(now: ServerMs): void {
    const { animation } = this.armature;
    const { lastAnimationState: playing } = animation;
    if (this.node.destroyed || !playing || playing.name !== this.clip) return;
    const length = playing.totalTime;
    const seconds = ((now - this.since) / 1000) * animation.timeScale;
    const time = this.loops === 0 ? seconds % length : Math.min(seconds, this.loops * length - WITHIN);
    if (length > 0) animation.gotoAndPlayByTime(this.clip, time, this.loops);
  }

  dispose(): void {
    this.actor.dispose();
  }
}
