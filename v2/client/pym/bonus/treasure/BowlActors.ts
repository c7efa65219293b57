/*
 * Makes the bowl's figures, plays their clips and writes amounts on them. Each clip starts at the
 * stage's beginning plus an offset, and its `Shake` events become cues on the same timeline. The
 * timeline must therefore belong to the stage that `startedAt` refers to.
 */
import type { SceneNode } from '../../../../../engine/index';
import type { ServerMs } from '../../../../src/records/authority';
import type { Point } from '../../../../src/records/geometry';
import type { PymDisplayRecord } from '../../../../src/records/pym-art';
import { dragonAnimationTimeline, dragonMoney, dragonSlotDisplay } from '../../art';
import type { Timeline } from '../../staging/Timeline';
import type { Cast } from '../stage/Cast';
import type { Figure } from '../stage/Figure';
import { centred } from '../stage/pictures';

export const SKELETON = 'Battle_Accumulate_Bonus';
const LOOPING: readonly string[] = ['Idle', 'Loop', 'IdleBig', 'IdleNormal', 'idle'];
/** A shake that comes later than this is left out. */
const SHAKE_LATE_MS = 500;

/** The bowl's figures. Some of their movements shake the sea behind. Times are milliseconds of the stage. */
export class BowlActors {
  /**
   * Numbers the plays, so that shakes of figures with the same armature and clip, such as several
   * `Coin_2` ingots, keep different keys.
   */
  private moves = 0;

  constructor(
    private readonly content: SceneNode,
    private readonly cast: Cast,
    private readonly timeline: Timeline,
    private readonly startedAt: () => ServerMs,
    private readonly shake: (key: string) => void,
  ) {}

  make(name: string, clip: string, { x, y }: Point, from = 0): Figure {
    const figure = this.cast.figure(this.content, SKELETON, name);
    figure.node.at(x, y);
    return this.play(figure, clip, from);
  }

  play(figure: Figure, clip: string, from: number): Figure {
    const armatureName = figure.armature.name;
    const row = { dragonBonesName: SKELETON, armatureName } as PymDisplayRecord;
    const move = (this.moves += 1);
    for (const { name, atMs } of dragonAnimationTimeline(row, clip).events) {
      if (name !== 'Shake') continue;
      const key = `${armatureName}:${clip}:${move}:${atMs}`;
      // Event times count from the start of the clip: an event at 300 ms in a clip from 2800
      // shakes at 3100.
      this.timeline.at(from + atMs, (late) => {
        if (late < SHAKE_LATE_MS) this.shake(key);
      });
    }
    // Clips listed as looping get 0 as their number of plays, which repeats them without end.
    return figure.play(clip, LOOPING.includes(clip) ? 0 : 1, this.startedAt() + from);
  }

  write({ armature }: Figure, amount: number, widest: number): void {
    dragonSlotDisplay(armature.getSlot('FNT'), centred(dragonMoney(amount, 'Battle_Credit_01_FNT'), { widest }));
  }
}
