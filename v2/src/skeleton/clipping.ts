const turn = (ax: number, ay: number, bx: number, by: number, cx: number, cy: number) =>
  (bx - ax) * (cy - ay) - (by - ay) * (cx - ax);

/** x and y of each corner, anticlockwise and without dents. */
type Convex = readonly number[];

/** Each corner of what is cut has four numbers, x and y first. */
const WIDTH = 4;

/** Cuts triangles with a polygon, which may have dents but doesn't cross itself. */
export class TriangleClipper {
  private pieces: readonly Convex[] = [];
  /** What is left: x, y, u and v of each corner, and three corners for each triangle. */
  readonly corners: number[] = [];
  readonly triangles: number[] = [];
  /** The shape that is being cut, with so many corners, and what an edge leaves of it. */
  private shape: number[] = [];
  private count = 0;
  private within: number[] = [];
  /** On which side of the edge each corner lies, and how far from it. */
  private readonly sides: number[] = [];

  /** x and y of the polygon's corners. */
  setPolygon(points: ArrayLike<number>, count: number): void {
    this.pieces = convexPieces(points, count).map((piece) =>
      piece.flatMap((corner) => [points[corner * 2]!, points[corner * 2 + 1]!]),
    );
  }

  clip(points: ArrayLike<number>, uvs: ArrayLike<number>, triangles: ArrayLike<number>): void {
    this.corners.length = this.triangles.length = 0;
    for (const piece of this.pieces) {
      for (let i = 0; i < triangles.length; i += 3) {
        this.count = 3;
        for (let corner = 0; corner < 3; corner++) {
          const from = triangles[i + corner]! * 2;
          const to = corner * WIDTH;
          this.shape[to] = points[from]!;
          this.shape[to + 1] = points[from + 1]!;
          this.shape[to + 2] = uvs[from]!;
          this.shape[to + 3] = uvs[from + 1]!;
        }
        this.cut(piece);
        this.addShape();
      }
    }
  }

  /** Leaves of the shape what lies within a piece. */
  private cut(piece: Convex): void {
    const { sides } = this;
    for (let edge = 0; edge < piece.length && this.count; edge += 2) {
      const next = (edge + 2) % piece.length;
      let inside = 0;
      for (let i = 0; i < this.count; i++) {
        const [x, y] = [this.shape[i * WIDTH]!, this.shape[i * WIDTH + 1]!];
        sides[i] = turn(piece[edge]!, piece[edge + 1]!, piece[next]!, piece[next + 1]!, x, y);
        if (sides[i]! >= 0) inside++;
      }
      if (inside === 0) this.count = 0;
      else if (inside < this.count) this.cutEdge();
    }
  }

  private cutEdge(): void {
    const { shape, within, sides, count } = this;
    let kept = 0;
    for (let i = 0; i < count; i++) {
      const j = (i + 1) % count;
      const [from, to] = [sides[i]!, sides[j]!];
      if (from >= 0) {
        for (let k = 0; k < WIDTH; k++) within[kept * WIDTH + k] = shape[i * WIDTH + k]!;
        kept++;
      }
      if (from < 0 !== to < 0) {
        const share = from / (from - to);
        for (let k = 0; k < WIDTH; k++) {
          const start = shape[i * WIDTH + k]!;
          within[kept * WIDTH + k] = start + (shape[j * WIDTH + k]! - start) * share;
        }
        kept++;
      }
    }
    [this.shape, this.within, this.count] = [within, shape, kept];
  }

  private addShape(): void {
    const { shape, count, corners, triangles } = this;
    if (count < 3) return;
    const first = corners.length / WIDTH;
    for (let i = 0; i < count * WIDTH; i++) corners.push(shape[i]!);
    for (let corner = 2; corner < count; corner++) triangles.push(first, first + corner - 1, first + corner);
  }
}

/** Cuts a polygon into pieces without dents, each a list of its corners, anticlockwise. */
function convexPieces(points: ArrayLike<number>, count: number): readonly (readonly number[])[] {
  const bend = (a: number, b: number, c: number) =>
    turn(points[a * 2]!, points[a * 2 + 1]!, points[b * 2]!, points[b * 2 + 1]!, points[c * 2]!, points[c * 2 + 1]!);
  const left = Array.from({ length: count }, (_, corner) => corner);
  if (left.reduce((area, corner) => area + bend(0, corner, (corner + 1) % count), 0) < 0) left.reverse();
  const around = (i: number) => [left.at(i - 1)!, left[i]!, left[(i + 1) % left.length]!] as const;
  if (left.every((_, i) => bend(...around(i)) >= 0)) return [left];

  // Takes away one ear after the other: a corner that sticks out and has no other corner in it.
  const isEar = (_: number, i: number) => {
    const [a, b, c] = around(i);
    const holds = (other: number) => bend(a, b, other) >= 0 && bend(b, c, other) >= 0 && bend(c, a, other) >= 0;
    return bend(a, b, c) > 0 && !left.some((other) => other !== a && other !== b && other !== c && holds(other));
  };
  const pieces: number[][] = [];
  /** An ear joins the piece beside it if that makes no dent. */
  const join = (ear: readonly [number, number, number]) => {
    for (const piece of pieces) {
      for (let i = 0; i < 3; i++) {
        const [from, to, tip] = [ear[i]!, ear[(i + 1) % 3]!, ear[(i + 2) % 3]!];
        const at = piece.indexOf(to);
        if (at < 0 || piece[(at + 1) % piece.length] !== from) continue;
        const [before, after] = [piece.at(at - 1)!, piece[(at + 2) % piece.length]!];
        if (bend(before, to, tip) >= 0 && bend(tip, from, after) >= 0) return piece.splice(at + 1, 0, tip);
      }
    }
    return pieces.push([...ear]);
  };
  while (left.length >= 3) {
    const ear = left.findIndex(isEar);
    if (ear >= 0) join(around(ear));
    left.splice(Math.max(ear, 0), 1);
  }
  return pieces;
}
