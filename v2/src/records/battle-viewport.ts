import type { Point, Rect } from './geometry';

/** The 1280x720 battle world fitted into the safe area: a world point shows at `x + point.x * scale`, and so for y. */
export interface BattleViewport extends Point {
  /** Design units per world unit. */
  scale: number;
  safe: Rect;
}
