import type { Point, Rect } from '../../../../engine/index';

/** Rooms count on a stage of this size with y upwards. What is drawn has it downwards. */
export const STAGE = { width: 1920, height: 1080 };
/** Screens show at most so much more at each side: their margin, which the sea and bars along the edges fill too. */
export const STAGE_MARGIN = 40;
/** All that a screen can show of a room. */
export const STAGE_AND_MARGIN: Rect = {
  x: -STAGE_MARGIN,
  y: -STAGE_MARGIN,
  width: STAGE.width + 2 * STAGE_MARGIN,
  height: STAGE.height + 2 * STAGE_MARGIN,
};

export const clamp = (value: number, low: number, high: number): number => Math.min(Math.max(value, low), high);

/** The nearest point within these borders. */
export const pointWithin = (
  { x, y }: Point,
  [left, right]: readonly [number, number],
  [bottom, top]: readonly [number, number],
): Point => ({ x: clamp(x, left, right), y: clamp(y, bottom, top) });

export const isTop = ({ y }: Point): boolean => y > STAGE.height / 2;
export const isRight = ({ x }: Point): boolean => x > STAGE.width / 2;
