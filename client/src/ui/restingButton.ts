import { reaches, type Point, type SceneNode } from '../../../engine/index';
import { AccessibleButton } from './AccessibleButton';
import { visibleInTree } from './nodeChain';

/**
 * Whether a button that is switched off lies at a point of the stage. It lets presses through, but nobody means them for
 * what lies below. In a browser its page twin keeps them.
 */
export function hasRestingButton(root: SceneNode, at: Point): boolean {
  for (const node of root.walk()) {
    if (node.input === 'off' && node.script(AccessibleButton) && visibleInTree(node) && reaches(node, at)) return true;
  }
  return false;
}
