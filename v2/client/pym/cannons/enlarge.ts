import type { SceneNode } from '../../../../engine/index';

/** Enlarges art about its parent's origin, in which its own place and size are given. */
export function enlarge(node: SceneNode, scale: number): void {
  node.scale(node.scaleX * scale, node.scaleY * scale).at(node.x * scale, node.y * scale);
}
