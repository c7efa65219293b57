import type { Rect } from '../../../../../hosted/engine';
import type { Point } from '../../../../../v2/src/records/geometry';

export class ThreeDimensionalTool {
  /** Whether a point of the plane can be seen, or lies as near as the rectangle allows. */
  static onScreen(point: Point, rect: Rect): boolean {
    return rect.contains(point);
  }
}
