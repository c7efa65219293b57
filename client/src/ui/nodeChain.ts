import type { SceneNode } from '../../../engine/index';

/** The node itself or its nearest ancestor that passes the test. */
export function closest(node: SceneNode, test: (node: SceneNode) => boolean): SceneNode | undefined {
  let each: SceneNode | undefined = node;
  while (each && !test(each)) each = each.parent;
  return each;
}

/** Whether a player sees anything of the node: all but transparent counts as hidden. */
export function visibleInTree(node: SceneNode): boolean {
  if (!node.displayed) return false;
  let alpha = 1;
  for (let each: SceneNode | undefined = node; each; each = each.parent) {
    if (!each.visible || !each.active) return false;
    alpha *= each.alpha;
  }
  return alpha > 0.01;
}

/** Whether the node takes the pointer itself and nothing above it keeps the pointer off. */
export function mouseAllowed(node: SceneNode): boolean {
  for (let each: SceneNode | undefined = node; each; each = each.parent) if (each.input === 'off') return false;
  return node.input === 'box';
}

/** Sorts nodes of one tree by when they are painted, the topmost last. */
export function paintOrder(a: SceneNode, b: SceneNode): number {
  const [one, other] = [pathTo(a), pathTo(b)];
  let level = 0;
  while (one[level] && one[level] === other[level]) level++;
  const [left, right] = [one[level], other[level]];
  // One lies in the other and is painted over it.
  if (!left || !right) return one.length - other.length;
  const siblings = one[level - 1]?.children ?? [];
  return left.z - right.z || siblings.indexOf(left) - siblings.indexOf(right);
}

const pathTo = (node: SceneNode): SceneNode[] => (node.parent ? [...pathTo(node.parent), node] : [node]);
