import type { SceneNode } from '../../../../engine/index';
import { dragonSourceArmature, type PymArmatureActor } from '../art';
import { enlarge } from './enlarge';
import { labelLength } from './label-length';
import { PYM_NATIVE_WORLD_SCALE, pymNativeCannonSpec, type PymCannonState } from './PymNativeCannonRules';

/** A net. Its owner places it, shows it after its delay and disposes of it when its time is over. */
export interface PymNet {
  readonly node: SceneNode;
  readonly delayMs: number;
  /** At least 1. */
  readonly durationMs: number;
  /** Plays it, once: a net with a delay waits for this. */
  begin(): void;
  dispose(): void;
}

/** The nets that an ordinary cannon casts where its shot hits. */
export const pymNativeNets = (pack: number, state: PymCannonState, scale = PYM_NATIVE_WORLD_SCALE): PymNet[] =>
  pymNativeCannonSpec(pack, state).net.map(({ db, fx, delayMs }) => {
    const actor = dragonSourceArmature(db, fx.animationName);
    enlarge(actor.node, scale * fx.scale);
    return netOf(actor, delayMs);
  });

function netOf(actor: PymArmatureActor, delayMs: number): PymNet {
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
