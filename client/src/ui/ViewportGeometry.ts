import type { Rect } from '../../../engine/index';

/** Every screen is drawn for a frame of this size. */
export const DESIGN = { width: 1280, height: 720 } as const;

const LEAST_INSET = 8;

/** How much of each side of the stage is covered by the device, in stage pixels. */
export interface Insets {
  left?: number;
  right?: number;
  top?: number;
  bottom?: number;
}

/** How the design frame lies on the stage. */
export interface ViewportGeometry {
  /** Size of the stage in stage pixels. */
  width: number;
  height: number;
  /** Stage pixels for each design unit. */
  scale: number;
  /** Stage position of the design point (0, 0). */
  originX: number;
  originY: number;
  /** The whole stage, in design units. */
  full: Rect;
  /** The part that no notch or rounded corner covers, in design units. */
  safe: Rect;
}

/** Fits the design frame into the safe area, centred. */
export function viewportGeometry(stageWidth: number, stageHeight: number, insets: Insets = {}): ViewportGeometry {
  const width = stageWidth > 0 && Number.isFinite(stageWidth) ? stageWidth : DESIGN.width;
  const height = stageHeight > 0 && Number.isFinite(stageHeight) ? stageHeight : DESIGN.height;
  const left = inset(insets.left, width);
  const top = inset(insets.top, height);
  const safeWidth = width - left - inset(insets.right, width);
  const safeHeight = height - top - inset(insets.bottom, height);
  const scale = Math.min(safeWidth / DESIGN.width, safeHeight / DESIGN.height);
  const originX = left + (safeWidth - DESIGN.width * scale) / 2;
  const originY = top + (safeHeight - DESIGN.height * scale) / 2;
  return {
    width,
    height,
    scale,
    originX,
    originY,
    full: { x: -originX / scale, y: -originY / scale, width: width / scale, height: height / scale },
    safe: {
      x: (left - originX) / scale,
      y: (top - originY) / scale,
      width: safeWidth / scale,
      height: safeHeight / scale,
    },
  };
}

/** Never less than a small margin, never more than a quarter of the side. */
function inset(value: number | undefined, extent: number): number {
  return Math.min(extent / 4, Math.max(LEAST_INSET, Number.isFinite(value) ? value! : 0));
}

/** The source's size scaled until it covers the bounds, centred on them. */
export function coverRect(sourceWidth: number, sourceHeight: number, bounds: Rect): Rect {
  const scale = Math.max(bounds.width / sourceWidth, bounds.height / sourceHeight);
  const [width, height] = [sourceWidth * scale, sourceHeight * scale];
  return {
    x: bounds.x + (bounds.width - width) / 2,
    y: bounds.y + (bounds.height - height) / 2,
    width,
    height,
  };
}
