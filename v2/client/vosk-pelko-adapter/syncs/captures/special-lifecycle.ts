import { withMember } from '../../../vosk-page/replace';
import type { EffectView } from '../../hosted/effects';

export interface Hook {
  dispose(): void;
}

/** Lets each special capture end once, and shows no money and digits for the fish in it that pay nothing. */
export function installPelkoSpecialLifecycle(effects: EffectView, payoffType: number | undefined): Hook {
  const end = effects.afterSpEffect;
  const ended = new WeakSet<object>();
  let isOver = false;
  if (typeof end === 'function') {
    effects.afterSpEffect = (captureId) => {
      const capture = effects._afterAniDataMap?.get(captureId);
      if (isOver || typeof capture !== 'object' || ended.has(capture)) return undefined;
      ended.add(capture);
      const show = effects.executeAnimation;
      if (payoffType === undefined || !show) return end.call(effects, captureId);
      const showPaid: typeof show = (animation, ...rest) => {
        const isEmpty = animation.aniEffectTypeId === payoffType && animation.other?.digits?.showNumber === 0;
        return isEmpty ? undefined : show.call(effects, animation, ...rest);
      };
      return withMember(effects, 'executeAnimation', showPaid, () => end.call(effects, captureId));
    };
  }
  return {
    // What still plays then has nothing to play on.
    dispose() {
      isOver = true;
    },
  };
}
