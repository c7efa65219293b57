import type { SceneNode } from '../../../../engine/index';
import type { PymArmatureActor } from '../art';
import { labelLength } from './label-length';

/** Art that plays once. Its owner places it, shows it after its delay and disposes of it when its time is over. */
export interface TimedArt {
  readonly node: SceneNode;
  readonly delayMs: number;
  /** At least 1. */
  readonly durationMs: number;
  /** Plays it, once: art with a delay waits for this. */
  begin(): void;
  dispose(): void;
}

/** Plays what the figure was started with, else its first animation. */
export function timedArt(actor: PymArmatureActor, delayMs: number): TimedArt {
  const { node, armature } = actor;
  const { animation } = armature;
  const label = animation.lastAnimationName || animation.animationNames[0] || '';
  let begun = false;
  const begin = () => {
    if (begun) return;
    begun = true;
    actor.play(label, 1);
  };
  if (delayMs > 0) animation.stop();
  else begin();
  return { node, delayMs, durationMs: labelLength(armature, label) || 1, begin, dispose: () => actor.dispose() };
}
