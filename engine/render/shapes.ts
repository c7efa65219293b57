import { earcut } from 'pixi.js';

/** Corners as x, y, x, y … */
export type Outline = ArrayLike<number>;

export type Corners = [x0: number, y0: number, x1: number, y1: number, x2: number, y2: number, x3: number, y3: number];

/** Takes the four corners of a quad; triangles come with their last corner doubled. */
export type QuadSink = (...corners: Corners) => void;

export const rectOutline = (x: number, y: number, width: number, height: number): Outline => [
  x,
  y,
  x + width,
  y,
  x + width,
  y + height,
  x,
  y + height,
];

export function circleOutline(x: number, y: number, radius: number): Outline {
  const outline: number[] = [];
  arc(outline, x, y, radius, 0, 1);
  return outline.slice(0, -2);
}

export function roundRectOutline(x: number, y: number, width: number, height: number, radius: number): Outline {
  const round = Math.min(Math.max(radius, 0), width / 2, height / 2);
  if (round === 0) return rectOutline(x, y, width, height);
  const [left, top, right, bottom] = [x + round, y + round, x + width - round, y + height - round];
  const outline: number[] = [];
  arc(outline, right, bottom, round, 0, 0.25);
  arc(outline, left, bottom, round, 0.25, 0.5);
  arc(outline, left, top, round, 0.5, 0.75);
  arc(outline, right, top, round, 0.75, 1);
  return outline;
}

/** From one share of a full turn to another, both ends included. */
function arc(outline: number[], x: number, y: number, radius: number, from: number, to: number): void {
  // So many steps that the chords stay within a tenth of a unit of the circle.
  const steps = Math.ceil((to - from) * Math.min(Math.max(7 * Math.sqrt(radius), 12), 240));
  for (let step = 0; step <= steps; step++) {
    const angle = (from + ((to - from) * step) / steps) * 2 * Math.PI;
    outline.push(x + radius * Math.cos(angle), y + radius * Math.sin(angle));
  }
}

/** The inside of a convex outline. */
export function fillConvex(outline: Outline, sink: QuadSink): void {
  const [x = 0, y = 0] = [outline[0], outline[1]];
  for (let i = 2; i + 3 < outline.length; i += 4) {
    const last = Math.min(i + 4, outline.length - 2);
    sink(x, y, outline[i]!, outline[i + 1]!, outline[i + 2]!, outline[i + 3]!, outline[last]!, outline[last + 1]!);
  }
}

/** The inside of any outline that doesn't cross itself. */
export function fillPolygon(outline: Outline, sink: QuadSink): void {
  const corners = earcut(Array.from(outline));
  for (let i = 0; i < corners.length; i += 3) {
    const [a, b, c] = [corners[i]! * 2, corners[i + 1]! * 2, corners[i + 2]! * 2];
    const [x, y] = [outline[c]!, outline[c + 1]!];
    sink(outline[a]!, outline[a + 1]!, outline[b]!, outline[b + 1]!, x, y, x, y);
  }
}

/** A line of the given width along a closed outline, half of it on either side. */
export function strokeClosed(corners: Outline, width: number, sink: QuadSink): void {
  const outline = withoutRepeats(corners);
  const size = outline.length;
  const inner: number[] = [];
  const outer: number[] = [];
  for (let i = 0; i < size; i += 2) {
    const before = normal(outline, (i + size - 2) % size, i);
    const after = normal(outline, i, (i + 2) % size);
    // The corner lies where the shifted edges meet; a spike ends at four half widths.
    const [x, y] = [before.x + after.x, before.y + after.y];
    const length = Math.hypot(x, y);
    const reach = length && width / Math.max(length * length, length / 2);
    outer.push(outline[i]! + x * reach, outline[i + 1]! + y * reach);
    inner.push(outline[i]! - x * reach, outline[i + 1]! - y * reach);
  }
  for (let i = 0; i < size; i += 2) {
    const next = (i + 2) % size;
    sink(
      outer[i]!,
      outer[i + 1]!,
      outer[next]!,
      outer[next + 1]!,
      inner[next]!,
      inner[next + 1]!,
      inner[i]!,
      inner[i + 1]!,
    );
  }
}

export function strokeLine(
  fromX: number,
  fromY: number,
  toX: number,
  toY: number,
  width: number,
  sink: QuadSink,
): void {
  const { x, y } = normal([fromX, fromY, toX, toY], 0, 2);
  const [aside, down] = [(x * width) / 2, (y * width) / 2];
  sink(fromX + aside, fromY + down, toX + aside, toY + down, toX - aside, toY - down, fromX - aside, fromY - down);
}

/** Of length 1, to the left of the way from one corner to the other. */
function normal(outline: Outline, from: number, to: number): { x: number; y: number } {
  const [x, y] = [outline[to]! - outline[from]!, outline[to + 1]! - outline[from + 1]!];
  const length = Math.hypot(x, y) || 1;
  return { x: y / length, y: -x / length };
}

function withoutRepeats(outline: Outline): number[] {
  const kept: number[] = [];
  const size = outline.length;
  for (let i = 0; i + 1 < size; i += 2) {
    const next = (i + 2) % size;
    if (outline[i] !== outline[next] || outline[i + 1] !== outline[next + 1]) kept.push(outline[i]!, outline[i + 1]!);
  }
  return kept;
}
