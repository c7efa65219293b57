/*
 * Turns the time since a tide began into the values a sweep is drawn with, and finds where a
 * rectangle lies in another coordinate space. Both functions are pure and keep no state, so the
 * caller's clock and mapping alone decide the result.
 */
import { elasticOut } from '../../../../src/presentation/easing';
import { TIDE_MS } from '../../../../src/pym/path-delay';
import type { Point, Rect } from '../../../../src/records/geometry';

const TITLE_IN_MS = 1000;
const TITLE_OUT_MS = 500;

/** How far a tide has come, and how its title stands. */
export interface TransitionFrame {
  readonly elapsedMs: number;
  /** 0 to 1. */
  readonly progress: number;
  readonly titleScale: number;
  readonly titleAlpha: number;
}

export function pymTransitionFrame(elapsedMs: number): TransitionFrame {
  // Held within the tide, so progress stays between 0 and 1 for a time before its start or after
  // its end.
  const elapsed = Math.min(TIDE_MS, Math.max(0, elapsedMs));
  return {
    elapsedMs: elapsed,
    progress: elapsed / TIDE_MS,
    titleScale: elasticOut(elapsed / TITLE_IN_MS),
    titleAlpha: Math.min(1, (TIDE_MS - elapsed) / TITLE_OUT_MS),
  };
}

/** The smallest upright rectangle around a mapped one. */
export function pymTransitionBounds({ x, y, width, height }: Rect, map: (point: Point) => Point): Rect {
  // A mapping may flip: if y becomes 720 - y, the top corners land at the bottom. Hence four
  // corners are mapped and sorted out by minimum and maximum.
  const corners = [x, x + width].flatMap((cx) => [map({ x: cx, y }), map({ x: cx, y: y + height })]);
  const [xs, ys] = [corners.map((corner) => corner.x), corners.map((corner) => corner.y)];
  const [left, top] = [Math.min(...xs), Math.min(...ys)];
  return { x: left, y: top, width: Math.max(...xs) - left, height: Math.max(...ys) - top };
}
