import type { SceneNode, Texture } from '../../../../engine/index';
import { fail } from '../../../src/primitives';
import { drawSliced, type Insets } from '../../kit/controls/pictures';
import type { FrameArt } from '../../kit/picture/frame-art';
import type { MarlSpriteFrame } from '../package/MarlSourceAssets';

/** A picture of an atlas, ready to be drawn. */
export type MarlArtFrame = FrameArt;

export function artFrame(
  { image, rect, offset, originalSize, rotated, capInsets }: MarlSpriteFrame,
  atlas: Texture,
): MarlArtFrame {
  const [x, y, width, height] = rect;
  // A turned picture lies on its side in the atlas.
  const [across, down] = rotated ? [height, width] : [width, height];
  const fits = width > 0 && height > 0 && x >= 0 && y >= 0 && x + across <= atlas.width && y + down <= atlas.height;
  if (!fits) fail(`MARL_NATIVE_TEXTURE_RECT: ${image}`);
  const corners = atlas.corners({ x, y, width: across, height: down });
  return {
    atlas,
    width,
    height,
    uv: rotated ? [...corners.slice(2), ...corners.slice(0, 2)] : corners,
    offsetX: offset[0],
    offsetY: -offset[1],
    originalWidth: originalSize[0],
    originalHeight: originalSize[1],
    capInsets,
  };
}

export function drawMarlFrame(
  node: SceneNode,
  frame: MarlArtFrame,
  x: number,
  y: number,
  width = frame.width,
  height = frame.height,
  tint?: string,
): void {
  node.draw.image(frame.atlas, x, y, width, height, { uvs: frame.uv, tint });
}

/** The picture's borders keep their width. */
export function drawSlicedFrame(
  node: SceneNode,
  frame: MarlArtFrame,
  x: number,
  y: number,
  width: number,
  height: number,
): void {
  drawSliced(node, frame, frame.capInsets as Insets, { x, y, width, height });
}

export const hasInsets = ({ capInsets }: MarlArtFrame): boolean => !!capInsets?.some((inset) => inset > 0);

/** The box that a sprite fills. Its anchor is a share of each side, from the left and from below. */
export interface SpriteBox {
  readonly width: number;
  readonly height: number;
  readonly anchorX: number;
  readonly anchorY: number;
  /** Borders keep their width, where the picture has any. */
  readonly sliced: boolean;
  /** The picture fills the box without its clear borders; else the box is the whole picture's. */
  readonly trim: boolean;
}

/** Adds a picture as a sprite of the builds lays it into its box. */
export function layFrame(node: SceneNode, frame: MarlArtFrame, box: SpriteBox): void {
  const { width, height, anchorX, anchorY, sliced, trim } = box;
  const left = -width * anchorX;
  const top = -height * (1 - anchorY);
  if (sliced && hasInsets(frame)) return drawSlicedFrame(node, frame, left, top, width, height);
  if (trim) return drawMarlFrame(node, frame, left, top, width, height);
  const { originalWidth, originalHeight, offsetX, offsetY } = frame;
  const across = width / originalWidth;
  const down = height / originalHeight;
  const x = left + ((originalWidth - frame.width) / 2 + offsetX) * across;
  const y = top + ((originalHeight - frame.height) / 2 + offsetY) * down;
  drawMarlFrame(node, frame, x, y, frame.width * across, frame.height * down);
}

/** Shows the picture in place of what the node has drawn. */
export function paintFrame(node: SceneNode, frame: MarlArtFrame | undefined, box: SpriteBox): void {
  node.draw.clear();
  if (frame) layFrame(node, frame, box);
}
