/** x' = a x + c y + tx, y' = b x + d y + ty. */
export type Matrix = readonly [a: number, b: number, c: number, d: number, tx: number, ty: number];

export const IDENTITY: Matrix = [1, 0, 0, 1, 0, 0];

/** `turn` and `skew` in degrees: the x axis turns by the first, the y axis by both. */
export function transform(x: number, y: number, turn: number, scaleX = 1, scaleY = 1, skew = 0): Matrix {
  const angle = (turn * Math.PI) / 180;
  const upright = ((turn + skew) * Math.PI) / 180;
  return [
    Math.cos(angle) * scaleX,
    Math.sin(angle) * scaleX,
    -Math.sin(upright) * scaleY,
    Math.cos(upright) * scaleY,
    x,
    y,
  ];
}

/** First `inner`, then `outer`. */
export function within(outer: Matrix, inner: Matrix): Matrix {
  const [a, b, c, d, tx, ty] = outer;
  const [e, f, g, h, ux, uy] = inner;
  return [a * e + c * f, b * e + d * f, a * g + c * h, b * g + d * h, a * ux + c * uy + tx, b * ux + d * uy + ty];
}

export const apply = ([a, b, c, d, tx, ty]: Matrix, x: number, y: number): [number, number] => [
  a * x + c * y + tx,
  b * x + d * y + ty,
];
