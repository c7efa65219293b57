import type { Rect, SceneNode } from '../../../engine/index';

/**
 * The box of a node's own drawing, or with its children, that is never empty: where nothing is drawn yet the fallback
 * stands in. Lays out art that may come late.
 */
export function safeBounds(node: SceneNode, withChildren = false, fallback: Partial<Rect> = {}): Rect {
  const { x, y, width, height } = measure(node, withChildren) ?? {};
  if (isExtent(width) && isExtent(height)) return { x: x || 0, y: y || 0, width, height };
  return { x: 0, y: 0, width: 1, height: 1, ...fallback };
}

const isExtent = (value: number | undefined): value is number => Number.isFinite(value) && value! > 1;

function measure(node: SceneNode, withChildren: boolean): Partial<Rect> | undefined {
  try {
    return withChildren ? node.bounds() : node.drawingBounds();
  } catch {
    return undefined;
  }
}
