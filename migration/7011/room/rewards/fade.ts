import { LAYERS } from '../../../../v2/src/packages/layers';
import { opacityOf } from '../../page/engine/build';
import { cc } from '../../page/engine/cc';
import type { Node } from '../../page/engine/members';

/** Lets a piece go without a motion of its own: flat ones fade, others shrink. Gives what stops it. */
export function fadeMirror7011Art(node: Node | undefined, seconds = 0.28): (() => void) | undefined {
  if (!node?.activeInHierarchy) return undefined;
  cc.Tween.stopAllByTarget(node);
  const { x, y, z } = node.scale;
  const flat = node.layer === LAYERS.UI_2D;
  const opacity = flat ? opacityOf(node) : undefined;
  if (opacity) cc.Tween.stopAllByTarget(opacity);
  const fading = opacity
    ? cc.tween(opacity).to(seconds, { opacity: 0 })
    : cc.tween(node).to(seconds, { scale: { x: x * 0.65, y: y * 0.65, z: z * 0.65 } });
  fading.start();
  return () => void fading.stop();
}
