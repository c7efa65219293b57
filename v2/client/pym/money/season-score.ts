/*
 * Builds the animated figure that carries a season win: it looks up the figure's row, puts the
 * formatted amount into a slot of the rig and starts the clip. The caller gets the running actor
 * with its scale and life, and has to dispose it.
 */
import { packRow } from '../../../src/pym/capture/dispatch';
import { pymSeasonalRig } from '../../../src/pym/capture/seasonal';
import type { PymDisplayRecord } from '../../../src/records/pym-art';
import { SOURCE_SCALE } from '../../../src/records/source-pack';
import { dragonBitmapLabel, dragonData, dragonSlotDisplay, dragonSourceArmature, type PymArmatureActor } from '../art';
import { formatPymCredits } from '../PymCurrency';
import type { PymScorePlan } from './score-plans';

const CLIP = 'newAnimation';

export interface SeasonScore {
  readonly actor: PymArmatureActor;
  readonly scale: number;
  /** Milliseconds. */
  readonly life: number;
}

/** The figure that carries the score of a season's guest; nothing where the pack lacks it. */
export function seasonScore({ score, label, notice, capture }: PymScorePlan): SeasonScore | undefined {
  const [figure] = (score.dragonBonesIDArray ?? []) as readonly number[];
  const row = packRow(dragonData(), 'DragonBones', figure) as unknown as PymDisplayRecord | undefined;
  if (!row) return undefined;
  const digits = dragonBitmapLabel(formatPymCredits(notice.amount), label);
  const actor = dragonSourceArmature(pymSeasonalRig(row, capture.species), CLIP);
  const { animation } = actor.armature;
  if (!animation.hasAnimation(CLIP)) {
    // The actor isn't handed out in this case, so it must be released here.
    actor.dispose();
    return undefined;
  }
  actor.play(CLIP, 1);
  dragonSlotDisplay(actor.armature.getSlot(String(score.slotName)), digits);
  const { scale = 1, timeScale = 1 }: Partial<PymDisplayRecord> = row;
  // Read after play, which creates the animation state. A clip of 2 seconds at time scale 2 lives
  // 1000 ms, and a time scale of 0 counts as 1.
  const life = (animation.lastAnimationState!.totalTime * 1000) / (timeScale || 1);
  return { actor, scale: scale * SOURCE_SCALE, life };
}
