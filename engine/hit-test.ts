import { around, inside, invert, transform, type Point, type Rect } from './geometry';
import type { SceneNode } from './node/node';

/**
 * The innermost node that takes the pointer at a point of the tree's own space. A hit area limits its node alone, so
 * children outside of it are still found; a clip hides its whole subtree, from the pointer too.
 */
export function hitTest(tree: SceneNode, point: Point): SceneNode | undefined {
  if (!tree.visible || tree.input === 'off' || (tree.clip && !inside(tree.clip, point))) return undefined;
  const children = tree.painted;
  for (let index = children.length - 1; index >= 0; index--) {
    const child = children[index];
    if (!child || isEmpty(child)) continue;
    const hit = hitTest(child, transform(invert(child.matrix), point));
    if (hit) return hit;
  }
  return tree.input === 'box' && takes(tree, point) ? tree : undefined;
}

/** Nothing below it can be hit: it lets the pointer through to no child, or is scaled to nothing. */
function isEmpty(node: SceneNode): boolean {
  if (node.input === 'through' && node.children.length === 0) return true;
  const { a, b, c, d } = node.matrix;
  return a * d === b * c;
}

function takes({ hitArea, width, height }: SceneNode, point: Point): boolean {
  if (typeof hitArea === 'function') return hitArea(point.x, point.y);
  return inside(hitArea ?? { x: 0, y: 0, width, height }, point);
}

// ── Small controls ───────────────────────────────────────────────────────────────────────────────────────────────────

/** What a finger is sure to hit, in pixels of the page. */
const THUMB = 48;
/** Nobody sees a control that is smaller: it is about to come, or to go. */
const SPECK = 4;

/**
 * The node that a press at a point of the stage is meant for. Controls that are smaller than a thumb take the presses
 * around them too, and what lies between two of them belongs to the nearer one.
 */
export function touched(root: SceneNode, point: Point): SceneNode | undefined {
  const met = hitTest(root, point);
  let [meant, least] = [met, Infinity];
  for (const node of takers(root)) {
    const box = shownBox(node, root);
    if (!isSmall(box) || !isInReach(box, point, root)) continue;
    const gap = distance(point, nearestIn(box, point));
    if (gap >= least || !isSeen(node, box, root) || (met && !isMissed(node, box, point, met, root))) continue;
    [meant, least] = [node, gap];
  }
  return meant;
}

function isSeen(node: SceneNode, box: Rect, root: SceneNode): boolean {
  const top = hitTest(root, middleOf(box));
  return !!top && node.contains(top);
}

/** Whether a press that met something else may have been meant for the small control: not if that is its neighbour. */
function isMissed(node: SceneNode, box: Rect, point: Point, met: SceneNode, root: SceneNode): boolean {
  if (node.contains(met)) return false;
  const middle = middleOf(box);
  const ground = shownBox(met, root);
  // A control that carries a smaller one keeps the presses on its own middle.
  const isControl = shortSide(ground) < 2 * THUMB;
  if (isControl && distance(middle, point) >= distance(middleOf(ground), point)) return false;
  // What fills much of the stage is no control, and others may stand at its shore.
  const isSea = ground.width * ground.height > (root.width * root.height) / 3;
  return isSea || met.contains(node) || takes(met, met.fromStage(middle));
}

/** Whether a point of the stage lies where the node takes presses, covered or not. */
export function reaches(node: SceneNode, point: Point): boolean {
  if (takes(node, node.fromStage(point))) return true;
  let root = node;
  while (root.parent) root = root.parent;
  const box = shownBox(node, root);
  return isSmall(box) && isInReach(box, point, root);
}

/** All that takes the pointer itself. */
function takers(tree: SceneNode, found: SceneNode[] = []): SceneNode[] {
  if (!tree.visible || tree.input === 'off') return found;
  if (tree.input === 'box') found.push(tree);
  for (const child of tree.children) takers(child, found);
  return found;
}

/** What the stage shows of the node's box. */
function shownBox(node: SceneNode, root: SceneNode): Rect {
  const { hitArea, width, height } = node;
  const box = around(node.stageMatrix, typeof hitArea === 'object' ? hitArea : { x: 0, y: 0, width, height });
  const [x, y] = [Math.max(0, box.x), Math.max(0, box.y)];
  const [right, bottom] = [Math.min(root.width, box.x + box.width), Math.min(root.height, box.y + box.height)];
  return { x, y, width: right - x, height: bottom - y };
}

const shortSide = ({ width, height }: Rect): number => Math.min(width, height);
const isSmall = (box: Rect): boolean => shortSide(box) >= SPECK && shortSide(box) < THUMB;

function isInReach({ x, y, width, height }: Rect, point: Point, root: SceneNode): boolean {
  return isNear(point.x, x, width, root.width) && isNear(point.y, y, height, root.height);
}

/** At an edge of the stage the reach goes further inwards, where the finger can be. */
function isNear(at: number, start: number, length: number, end: number): boolean {
  const reach = Math.max(length, THUMB);
  const from = Math.max(0, Math.min(start - (reach - length) / 2, end - reach));
  return at >= from && at <= from + reach;
}

const middleOf = ({ x, y, width, height }: Rect): Point => ({ x: x + width / 2, y: y + height / 2 });
const nearestIn = ({ x, y, width, height }: Rect, point: Point): Point => ({
  x: Math.min(Math.max(point.x, x), x + width),
  y: Math.min(Math.max(point.y, y), y + height),
});
const distance = (one: Point, other: Point): number => Math.hypot(one.x - other.x, one.y - other.y);
