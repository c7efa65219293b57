import { fail } from '../primitives';
import type { Point } from '../records/geometry';
import { CORVO_PLANE } from './geometry';

/** How the game's plane lies in a view: all of it is seen, and wider or taller views show more around it. */
export interface CorvoPlaneFit {
  /** Of the view, in its pixels. */
  readonly width: number;
  readonly height: number;
  /** View pixels for each unit of the plane. */
  readonly scale: number;
  readonly scaleX: number;
  readonly scaleY: number;
  /** What is seen of the plane, and how much of that lies beyond each of its edges. */
  readonly planeWidth: number;
  readonly planeHeight: number;
  readonly offsetX: number;
  readonly offsetY: number;
  /** Where the plane's upper left corner comes to lie, in view pixels. */
  readonly left: number;
  readonly top: number;
  readonly portrait: boolean;
}

export interface CorvoSides {
  readonly left: number;
  readonly right: number;
  readonly top: number;
  readonly bottom: number;
}

/** Where the game has its own controls; y runs up. */
export const CORVO_SOURCE_UI_ANCHORS = {
  AutoPlayBtn: { x: 419.696, y: 50 },
  LockFishBtn: { x: 533.04, y: 50 },
  SwitchSystemGroupBtn: { x: 47.531, y: 270 },
  LightningCannonBtn: { x: 47.653, y: 350 },
  ExtraBetLevel1Btn: { x: 913.523, y: 355 },
  ExtraBetLevel2Btn: { x: 913.523, y: 270 },
  ExtraBetLevel3Btn: { x: 913.523, y: 185 },
} as const satisfies Readonly<Record<string, Point>>;

export function mirrorCorvoFit(width: number, height: number): CorvoPlaneFit {
  if (!(width > 0 && height > 0 && Number.isFinite(width + height))) return fail('MIRROR_CORVO_VIEWPORT');
  const scale = Math.min(width / CORVO_PLANE.width, height / CORVO_PLANE.height);
  const [planeWidth, planeHeight] = [width / scale, height / scale];
  const offsetX = (planeWidth - CORVO_PLANE.width) / 2;
  const offsetY = (planeHeight - CORVO_PLANE.height) / 2;
  return {
    width,
    height,
    scale,
    scaleX: scale,
    scaleY: scale,
    planeWidth,
    planeHeight,
    offsetX,
    offsetY,
    left: offsetX * scale,
    top: offsetY * scale,
    portrait: height > width,
  };
}

/** From the plane, whose y runs up, to the view. */
export function mirrorCorvoCanonicalToCss({ x, y }: Point, width: number, height: number): Point {
  const { left, top, scale } = mirrorCorvoFit(width, height);
  return { x: left + x * scale, y: top + (CORVO_PLANE.height - y) * scale };
}

export function mirrorCorvoCssToCanonical({ x, y }: Point, width: number, height: number): Point {
  const { left, top, scale } = mirrorCorvoFit(width, height);
  return { x: (x - left) / scale, y: CORVO_PLANE.height - (y - top) / scale };
}

/**
 * Where controls may lie, in units of the plane with y upwards: all that is seen, without what the device covers and a margin.
 * `plane` says how far is seen beyond the plane; insets and margin are view pixels.
 */
export function mirrorCorvoUiBounds(plane: Point, scale: number, insets: CorvoSides, margin = 8): CorvoSides {
  const unit = scale > 0 ? 1 / scale : 1;
  return {
    left: -plane.x + (insets.left + margin) * unit,
    right: CORVO_PLANE.width + plane.x - (insets.right + margin) * unit,
    bottom: -plane.y + (insets.bottom + margin) * unit,
    top: CORVO_PLANE.height + plane.y - (insets.top + margin) * unit,
  };
}
