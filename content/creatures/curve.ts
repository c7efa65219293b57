import type { Pen } from '../kit';

export type Spot = readonly [x: number, y: number];

const numbers = (text: string) => text.split(' ').map((group) => group.split(',').map(Number));

/** An outline written as "12,-4 20,8 3,15". */
export const trace = (points: string): Spot[] => numbers(points).map(([x, y]): Spot => [x!, y!]);

/** The same for the right side of a figure; `side` -1 gives its mirror image. */
export const flip = (side: number, points: string): Spot[] => trace(points).map(([x, y]): Spot => [side * x, y]);

/** Triples of a place with the two heights there: "0,-1,2 5,-6,5". */
export const profile = (triples: string) => numbers(triples).map(([x, up, down]) => [x!, up!, down!] as const);

/** Continues the path smoothly through the points, which the curve all touches. */
export function through(pen: Pen, points: readonly Spot[], tension = 0.5): void {
  for (let i = 0; i + 1 < points.length; i++) {
    const [before, from, to, after] = [
      points[i - 1] ?? points[i]!,
      points[i]!,
      points[i + 1]!,
      points[i + 2] ?? points[i + 1]!,
    ];
    const pull = tension / 3;
    pen.bezierCurveTo(
      from[0] + (to[0] - before[0]) * pull * 1.0,
      from[1] + (to[1] - before[1]) * pull,
      to[0] - (after[0] - from[0]) * pull,
      to[1] - (after[1] - from[1]) * pull,
      to[0],
      to[1],
    );
  }
}

/** A closed shape with round corners everywhere. */
export function blob(pen: Pen, points: readonly Spot[], tension = 1): void {
  const around = [...points, points[0]!];
  const at = (i: number) => points[(i + points.length) % points.length]!;
  pen.beginPath();
  pen.moveTo(...points[0]!);
  for (let i = 0; i + 1 < around.length; i++) {
    const [before, from, to, after] = [at(i - 1), at(i), at(i + 1), at(i + 2)];
    const pull = tension / 6;
    pen.bezierCurveTo(
      from[0] + (to[0] - before[0]) * pull,
      from[1] + (to[1] - before[1]) * pull,
      to[0] - (after[0] - from[0]) * pull,
      to[1] - (after[1] - from[1]) * pull,
      to[0],
      to[1],
    );
  }
  pen.closePath();
}

/** The value of a line through sorted points at x. */
export function heightAt(points: readonly Spot[], x: number): number {
  const next = points.findIndex(([at]) => at >= x);
  if (next <= 0) return points[next === 0 ? 0 : points.length - 1]![1];
  const [[x0, y0], [x1, y1]] = [points[next - 1]!, points[next]!];
  const share = (x - x0) / (x1 - x0);
  const smooth = share * share * (3 - 2 * share);
  return y0 + (y1 - y0) * (share * 0.5 + smooth * 0.5);
}
