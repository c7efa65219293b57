import { mirror7011CoinArc } from '../../../../v2/src/mirror7011/reward-effects';
import { cc } from '../../page/engine/cc';
import type { Node, Place, Tween, TweenLook } from '../../page/engine/members';

export const BOUNCE = { seconds: 0.4, height: 50 };

/** Flings a coin in an arc to its landing, where it hops once. More steps may follow; nothing moves before `start`. */
export function fling(coin: Node, from: Place, landing: Place, height: number, seconds: number): Tween {
  const way = { share: 0 };
  const along = (start: Place, top: number): TweenLook => ({
    onUpdate: () => coin.isValid && coin.setWorldPosition(mirror7011CoinArc(start, landing, top, way.share)),
  });
  return cc
    .tween(way)
    .to(seconds, { share: 1 }, along(from, height))
    .call(() => (way.share = 0))
    .to(BOUNCE.seconds, { share: 1 }, { easing: 'sineInOut', ...along(landing, BOUNCE.height) });
}
