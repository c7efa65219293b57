/** Corners as x, y, x, y …, anticlockwise and without dents. */
type Convex = readonly number[];

const turn = (ax: number, ay: number, bx: number, by: number, cx: number, cy: number) =>
  (bx - ax) * (cy - ay) - (by - ay) * (cx - ax);

/** Cuts triangles with a polygon, which may have dents but doesn't cross itself. */
export class TriangleClipper {
  private pieces: readonly Convex[] = [];
  /** What is left: x, y, u and v of each corner, and three corners for each triangle. */
  readonly corners: number[] = [];
  readonly triangles: number[] = [];

  /** x and y of the polygon's corners. */
  setPolygon(points: ArrayLike<number>, count: number): void {
    this.pieces = convexPieces(Array.from({ length: count * 2 }, (_, i) => points[i]!));
  }

  clip(points: ArrayLike<number>, uvs: ArrayLike<number>, triangles: ArrayLike<number>): void {
    this.corners.length = this.triangles.length = 0;
    for (let i = 0; i < triangles.length; i += 3) {
      const triangle = [0, 1, 2].flatMap((corner) => {
        const at = triangles[i + corner]! * 2;
        return [points[at]!, points[at + 1]!, uvs[at]!, uvs[at + 1]!];
      });
      for (const piece of this.pieces) this.add(cut(triangle, piece));
    }
  }

  private add(left: readonly number[]): void {
    const first = this.corners.length / 4;
    if (left.length < 12) return;
    for (const number of left) this.corners.push(number);
    for (let corner = 2; corner < left.length / 4; corner++)
      this.triangles.push(first, first + corner - 1, first + corner);
  }
}

/** What of a shape lies within a piece. Each corner has four numbers, x and y first. */
function cut(shape: readonly number[], piece: Convex): readonly number[] {
  for (let edge = 0; edge < piece.length && shape.length; edge += 2) {
    const next = (edge + 2) % piece.length;
    const [ax, ay, bx, by] = [piece[edge]!, piece[edge + 1]!, piece[next]!, piece[next + 1]!];
    const within: number[] = [];
    for (let i = 0; i < shape.length; i += 4) {
      const j = (i + 4) % shape.length;
      const from = turn(ax, ay, bx, by, shape[i]!, shape[i + 1]!);
      const to = turn(ax, ay, bx, by, shape[j]!, shape[j + 1]!);
      if (from >= 0) within.push(shape[i]!, shape[i + 1]!, shape[i + 2]!, shape[i + 3]!);
      if (from < 0 !== to < 0) {
        const share = from / (from - to);
        for (let k = 0; k < 4; k++) within.push(shape[i + k]! + (shape[j + k]! - shape[i + k]!) * share);
      }
    }
    shape = within;
  }
  return shape;
}

function convexPieces(polygon: readonly number[]): readonly Convex[] {
  const corners = Array.from({ length: polygon.length / 2 }, (_, i) => [polygon[i * 2]!, polygon[i * 2 + 1]!] as const);
  const area = corners.reduce((sum, [x, y], i) => {
    const [nextX, nextY] = corners[(i + 1) % corners.length]!;
    return sum + x * nextY - nextX * y;
  }, 0);
  if (area < 0) corners.reverse();
  const bend = (i: number) => {
    const [before, here, after] = [-1, 0, 1].map((by) => corners[(i + by + corners.length) % corners.length]!);
    return turn(...before!, ...here!, ...after!);
  };
  if (corners.every((_, i) => bend(i) >= 0)) return [corners.flat()];
  // Takes away one ear after the other: a corner that sticks out and has no other corner in it.
  const pieces: Convex[] = [];
  while (corners.length > 3) {
    const ear = corners.findIndex((here, i) => {
      const before = corners.at(i - 1)!;
      const after = corners[(i + 1) % corners.length]!;
      const holds = ([x, y]: readonly [number, number]) =>
        turn(...before, ...here, x, y) >= 0 &&
        turn(...here, ...after, x, y) >= 0 &&
        turn(...after, ...before, x, y) >= 0;
      return (
        bend(i) > 0 && !corners.some((other) => other !== before && other !== here && other !== after && holds(other))
      );
    });
    const i = Math.max(ear, 0);
    if (ear >= 0) pieces.push([...corners.at(i - 1)!, ...corners[i]!, ...corners[(i + 1) % corners.length]!]);
    corners.splice(i, 1);
  }
  return [...pieces, corners.flat()];
}
