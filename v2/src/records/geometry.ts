/**
 * Mutable plane shapes; a rectangle also passes wherever a point is expected.
 */
export interface Point {
  x: number;
  y: number;
}

export interface Rect extends Point {
  width: number;
  height: number;
}
