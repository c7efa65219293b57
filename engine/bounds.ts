/*
 * Measures what nodes show as upright rectangles. A walk down the tree carries the matrix from
 * each node to the target space and gathers frames in one box, which ends as a plain rectangle.
 */
import { Bounds } from 'pixi.js';
import { compose, identity, invert, type Matrix, type Rect } from './geometry';
import type { SceneNode } from './node';

/** Bounds of a node's own drawing, private objects included. */
export function drawingBounds(node: SceneNode): Rect {
  const box = new Bounds();
  addDrawing(box, node, identity());
  return rectOf(box);
}

/** Bounds of all that a subtree shows, in the space of another node. */
export function subtreeBounds(node: SceneNode, space: SceneNode): Rect {
  const box = new Bounds();
  const toSpace = node === space ? identity() : compose(invert(space.stageMatrix), node.stageMatrix);
  addSubtree(box, node, toSpace);
  return rectOf(box);
}

function addSubtree(box: Bounds, node: SceneNode, matrix: Matrix): void {
  const { clip } = node;
  // A clipped node gathers in a box of its own, so that its clip can't cut what others have
  // already added.
  const within = clip ? new Bounds() : box;
  addDrawing(within, node, matrix);
  for (const child of node.children) if (child.visible) addSubtree(within, child, compose(matrix, child.matrix));
  if (!clip || !within.isValid) return;
  const limit = new Bounds();
  addFrame(limit, clip.x, clip.y, clip.x + clip.width, clip.y + clip.height, matrix);
  // Keeps only the overlap: content from 0 to 100 under a clip from 40 to 60 leaves 40 to 60.
  // Without overlap the box isn't positive and adds nothing.
  within.addBoundsMask(limit);
  if (within.isPositive) box.addBounds(within);
}

function addDrawing(box: Bounds, { view }: SceneNode, matrix: Matrix): void {
  for (const bounds of [view.bounds, view.inner?.getLocalBounds()]) {
    if (bounds?.isPositive) addFrame(box, bounds.minX, bounds.minY, bounds.maxX, bounds.maxY, matrix);
  }
}

function addFrame(box: Bounds, left: number, top: number, right: number, bottom: number, matrix: Matrix): void {
  box.addFrame(left, top, right, bottom, matrix as Parameters<Bounds['addFrame']>[4]);
}

function rectOf(box: Bounds): Rect {
  // An untouched box has infinite edges, so nothing drawn gives zeros.
  return box.isValid
    ? { x: box.minX, y: box.minY, width: box.width, height: box.height }
    : { x: 0, y: 0, width: 0, height: 0 };
}
