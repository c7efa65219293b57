/*
 * Wraps a self-playing armature as a fish's body: the manner picks the animation, and frost
 * changes its speed. At death the manner ends first, then the label plays once at the usual pace
 * if the armature has it.
 */
import type { SourcePackSymbol } from '../../../src/records/source-pack';
import type { PymArmatureActor } from '../art/actors';
import { namesAnimation, type FishBody, type FishManner } from './fish-body';

/** An armature that plays by itself; its kind's manner picks what. */
export function armatureBody(
  actor: PymArmatureActor,
  { art, sourceSymbol }: SourcePackSymbol,
  manner: FishManner,
): FishBody {
  const { animation } = actor.armature;
  const pace = (art.type === 'dragonbones' && art.config.timeScale) || 1;
  // The speed is written only when frost begins or ends, so the armature has to arrive at its
  // usual one.
  let slowed = false;
  return {
    draw(moment, frozen) {
      manner.draw(moment);
      if (frozen === slowed) return;
      slowed = frozen;
      animation.timeScale = frozen ? sourceSymbol.frzPlaySpeed : pace;
    },
    die(label) {
      manner.end?.();
      const exact = namesAnimation(label) && animation.hasAnimation(label);
      animation.timeScale = pace;
      if (exact) actor.play(label, 1);
      return { exact };
    },
    dispose() {
      manner.end?.();
      actor.dispose();
    },
  };
}
