export interface Point {
  x: number;
  y: number;
}

export interface Rect extends Point {
  width: number;
  height: number;
}

/** x' = a·x + c·y + tx, y' = b·x + d·y + ty. */
export interface Matrix {
  a: number;
  b: number;
  c: number;
  d: number;
  tx: number;
  ty: number;
}

export const identity = (): Matrix => ({ a: 1, b: 0, c: 0, d: 1, tx: 0, ty: 0 });

export function transform(matrix: Matrix, { x, y }: Point): Point {
  return { x: matrix.a * x + matrix.c * y + matrix.tx, y: matrix.b * x + matrix.d * y + matrix.ty };
}

/** The matrix that runs `inner` first and `outer` after it. */
export function compose(outer: Matrix, inner: Matrix): Matrix {
  return {
    a: outer.a * inner.a + outer.c * inner.b,
    b: outer.b * inner.a + outer.d * inner.b,
    c: outer.a * inner.c + outer.c * inner.d,
    d: outer.b * inner.c + outer.d * inner.d,
    tx: outer.a * inner.tx + outer.c * inner.ty + outer.tx,
    ty: outer.b * inner.tx + outer.d * inner.ty + outer.ty,
  };
}

/** Runs another matrix after this one, which takes the result: nothing new is made. */
export function follow(matrix: Matrix, outer: Readonly<Matrix>): void {
  const { a, b, c, d, tx, ty } = matrix;
  matrix.a = outer.a * a + outer.c * b;
  matrix.b = outer.b * a + outer.d * b;
  matrix.c = outer.a * c + outer.c * d;
  matrix.d = outer.b * c + outer.d * d;
  matrix.tx = outer.a * tx + outer.c * ty + outer.tx;
  matrix.ty = outer.b * tx + outer.d * ty + outer.ty;
}

/** The way back. A matrix that flattens everything has none: all points then come from the origin. */
export function invert({ a, b, c, d, tx, ty }: Matrix): Matrix {
  const determinant = a * d - b * c;
  if (determinant === 0) return { a: 0, b: 0, c: 0, d: 0, tx: 0, ty: 0 };
  return {
    a: d / determinant,
    b: -b / determinant,
    c: -c / determinant,
    d: a / determinant,
    tx: (c * ty - d * tx) / determinant,
    ty: (b * tx - a * ty) / determinant,
  };
}

/** The upright rectangle around a rectangle that the matrix moves. */
export function around({ a, b, c, d, tx, ty }: Matrix, { x, y, width, height }: Rect): Rect {
  // Each side lies as far out as the moved rectangle leans that way.
  return {
    x: a * x + c * y + tx + Math.min(0, a * width) + Math.min(0, c * height),
    y: b * x + d * y + ty + Math.min(0, b * width) + Math.min(0, d * height),
    width: Math.abs(a * width) + Math.abs(c * height),
    height: Math.abs(b * width) + Math.abs(d * height),
  };
}

/** What `setMatrix` takes over: the matrix as a scale, a rotation and a skew. Angles in radians. */
export interface Pose {
  scaleX: number;
  scaleY: number;
  rotation: number;
  /** How much further the second axis is turned than the first. */
  skew: number;
}

export function poseOf({ a, b, c, d }: Matrix): Pose {
  // Both signs stay readable where nothing is turned.
  if (b === 0 && c === 0) return { scaleX: a, scaleY: d, rotation: 0, skew: 0 };
  const mirrored = a * d < b * c ? -1 : 1;
  const rotation = Math.atan2(b, a);
  const second = Math.atan2(-c * mirrored, d * mirrored);
  return { scaleX: Math.hypot(a, b), scaleY: mirrored * Math.hypot(c, d), rotation, skew: second - rotation };
}

export function inside({ x, y, width, height }: Rect, point: Point): boolean {
  return width > 0 && height > 0 && point.x >= x && point.y >= y && point.x <= x + width && point.y <= y + height;
}
