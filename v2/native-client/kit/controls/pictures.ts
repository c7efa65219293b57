import { SceneNode, type Rect } from '../../../../engine/index';
import { cornersOf, type FrameArt } from '../picture/frame-art';

export type Spot = readonly [x: number, y: number];
export type Size = readonly [width: number, height: number];
/** Left, top, right, bottom: the borders of a picture that keep their width. */
export type Insets = readonly [left: number, top: number, right: number, bottom: number];

/** Adds a picture to the node's drawing, stretched to a size. Its middle comes to x and y. */
export function drawFitted(node: SceneNode, art: FrameArt, [width, height]: Size, x = 0, y = 0): void {
  const { offsetX, offsetY, uv, blend } = art;
  const across = width / art.originalWidth;
  const down = height / art.originalHeight;
  const left = x + (offsetX - art.width / 2) * across;
  const top = y + (offsetY - art.height / 2) * down;
  node.draw.image(art.atlas, left, top, art.width * across, art.height * down, { uvs: uv, blend });
}

/** A node with a picture of its own. */
export function picture(parent: SceneNode, art: FrameArt, size: Size, x = 0, y = 0): SceneNode {
  const node = parent.add(new SceneNode()).at(x, y);
  drawFitted(node, art, size);
  return node;
}

export const around = ([width, height]: Size): Rect => ({ x: -width / 2, y: -height / 2, width, height });

/** Adds a picture whose borders keep their width, and whose middle fills what is left of the box. */
export function drawSliced(node: SceneNode, art: FrameArt, insets: Insets, box: Rect, tint?: string): void {
  const [left, top, right, bottom] = insets;
  const columns = stretches(art.width, left, right, box.x, box.width);
  const rows = stretches(art.height, top, bottom, box.y, box.height);
  for (const row of rows) {
    for (const column of columns) {
      const uvs = cornersOf(art, column.from, row.from, column.until, row.until);
      node.draw.image(art.atlas, column.at, row.at, column.size, row.size, { uvs, tint });
    }
  }
}

/** The parts of one side: where in the picture each begins and ends, as shares, and where it comes to lie. */
function stretches(side: number, before: number, after: number, start: number, length: number) {
  // Borders that don't fit beside each other shrink together.
  const scale = Math.min(1, length / (before + after || 1));
  const from = [0, before / side, 1 - after / side, 1];
  const to = [start, start + before * scale, start + length - after * scale, start + length];
  return [0, 1, 2]
    .map((i) => ({ from: from[i]!, until: from[i + 1]!, at: to[i]!, size: to[i + 1]! - to[i]! }))
    .filter(({ size }) => size > 0);
}
