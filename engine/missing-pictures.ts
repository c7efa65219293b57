import { inside, invert, transform, type Point } from './geometry';
import type { SceneNode } from './node/node';

/** Whether something is drawn at a point of the tree's own space whose picture is still to come, so that nobody sees it. */
export function lacksPicture(tree: SceneNode, point: Point): boolean {
  if (!tree.visible) return false;
  if (tree.draw.lacksPicture && inside(tree.drawingBounds(), point)) return true;
  return tree.children.some((child) => lacksPicture(child, transform(invert(child.matrix), point)));
}
