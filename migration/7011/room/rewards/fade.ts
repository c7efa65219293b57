import { Layers, tween, Tween, UIOpacity, type Node } from '../../../../hosted/engine';

/** Lets a piece go without a motion of its own: flat ones fade, others shrink. Gives what stops it. */
export function fadeMirror7011Art(node: Node | undefined, seconds = 0.28): (() => void) | undefined {
  if (!node?.activeInHierarchy) return undefined;
  Tween.stopAllByTarget(node);
  const { x, y, z } = node.scale;
  const flat = node.layer === Layers.UI_2D;
  const opacity = flat ? (node.getComponent(UIOpacity) ?? node.addComponent(UIOpacity)) : undefined;
  if (opacity) Tween.stopAllByTarget(opacity);
  const fading = opacity
    ? tween(opacity).to(seconds, { opacity: 0 })
    : tween(node).to(seconds, { scale: { x: x * 0.65, y: y * 0.65, z: z * 0.65 } });
  fading.start();
  return () => void fading.stop();
}
