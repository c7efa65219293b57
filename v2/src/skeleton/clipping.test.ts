/*
 * Cuts a square of 40 by 40 with smaller polygons that lie wholly inside it, so the area left must
 * equal the polygon's own. Each polygon is tried in both directions.
 */
import { expect, test } from 'vitest';
import { TriangleClipper } from './clipping';

test.each([
  { why: 'without dents', polygon: [0, 0, 10, 0, 10, 10, 0, 10], area: 100 },
  { why: 'like an arrow', polygon: [0, 0, 10, 5, 0, 10, 5, 5], area: 25 },
  { why: 'like a comb', polygon: [0, 0, 10, 0, 10, 10, 8, 10, 8, 2, 6, 2, 6, 10, 4, 10, 4, 2, 0, 2], area: 52 },
])('a hole $why leaves just as much of a picture, whichever way it is drawn', ({ polygon, area }) => {
  const corners = Array.from({ length: polygon.length / 2 }, (_, i) => polygon.slice(i * 2, i * 2 + 2));
  for (const way of [corners, corners.toReversed()]) {
    const clipper = new TriangleClipper();
    clipper.setPolygon(way.flat(), way.length);
    clipper.clip([-20, -20, 20, -20, 20, 20, -20, 20], [0, 0, 1, 0, 1, 1, 0, 1], [0, 1, 2, 2, 3, 0]);
    const { corners: left, triangles } = clipper;
    let sum = 0;
    for (let i = 0; i < triangles.length; i += 3) {
      // Each corner left has four numbers, x, y, u and v, hence the 4.
      const [a, b, c] = [0, 1, 2].map((corner) => triangles[i + corner]! * 4) as [number, number, number];
      const [abX, abY] = [left[b]! - left[a]!, left[b + 1]! - left[a + 1]!];
      // The area is signed: overlapping pieces would count twice and a triangle turned over would
      // be subtracted, so either spoils the sum.
      sum += (abX * (left[c + 1]! - left[a + 1]!) - abY * (left[c]! - left[a]!)) / 2;
    }
    expect(sum).toBeCloseTo(area);
  }
});
