/*
 * Measures what a subtree draws by walking it with a matrix that leads into the target space and
 * growing a PixiJS `Bounds`. A clipped node first gathers its part in a box of its own, cuts it,
 * and then hands it on.
 */
import { Bounds } from 'pixi.js';
import { compose, identity, invert, type Matrix, type Rect } from '../geometry';
import type { SceneNode } from './node';

/** Bounds of all that a subtree shows, in the space of another node. */
export function subtreeBounds(node: SceneNode, space: SceneNode): Rect {
  const box = new Bounds();
  const toSpace = node === space ? identity() : compose(invert(space.stageMatrix), node.stageMatrix);
  addSubtree(box, node, toSpace);
  return rectOf(box);
}

function addSubtree(box: Bounds, node: SceneNode, matrix: Matrix): void {
  const { clip } = node;
  const within = clip ? new Bounds() : box;
  addRect(within, node.drawingBounds(), matrix);
  for (const child of node.children) if (child.visible) addSubtree(within, child, compose(matrix, child.matrix));
  if (!clip || !within.isValid) return;
  const limit = new Bounds();
  addRect(limit, clip, matrix);
  within.addBoundsMask(limit);
  // A clip that misses the content leaves a box of negative size, which must not stretch the
  // result.
  if (within.isPositive) box.addBounds(within);
}

function addRect(box: Bounds, { x, y, width, height }: Rect, matrix: Matrix): void {
  // An empty rectangle would still pull the box out to its corner.
  if (width <= 0 || height <= 0) return;
  box.addFrame(x, y, x + width, y + height, matrix as Parameters<Bounds['addFrame']>[4]);
}

export function rectOf(box: Bounds): Rect {
  return box.isValid
    ? { x: box.minX, y: box.minY, width: box.width, height: box.height }
    : { x: 0, y: 0, width: 0, height: 0 };
}
