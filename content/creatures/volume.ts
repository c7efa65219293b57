import { apart, darker, fade, lighter, radial, type Colour, type Pen } from '../kit';
import { blob, through, type Spot } from './curve';

export interface VolumeStyle {
  line?: Colour;
  lineWidth?: number;
  /** Strength of the bright upper edge: 0 for cloth, 1 for metal and wet skin. */
  gloss?: number;
  /** Corners stay sharp. */
  hard?: boolean;
  /** Drawn on the surface, below its light. */
  marks?: (pen: Pen) => void;
}

/** A rounded body in one colour: dark line, light from above, shade and a glimmer of the sea from below. */
export function volume(pen: Pen, outline: readonly Spot[], colour: Colour, style: VolumeStyle = {}): void {
  const { line = darker(colour, 0.78), lineWidth = 3, gloss = 0.7, hard, marks } = style;
  const path = () => {
    if (!hard) return blob(pen, outline);
    pen.beginPath();
    for (const spot of outline) pen.lineTo(...spot);
    pen.closePath();
  };
  const xs = outline.map(([x]) => x);
  const ys = outline.map(([, y]) => y);
  const [left, top] = [Math.min(...xs), Math.min(...ys)];
  const [w, h] = [Math.max(...xs) - left, Math.max(...ys) - top];
  const size = Math.min(w, h);

  path();
  pen.lineWidth = lineWidth;
  pen.strokeStyle = line;
  pen.stroke();
  apart(pen, () => {
    path();
    pen.fillStyle = radial(pen, left + w * 0.38, top + h * 0.25, Math.max(w, h) * 0.85, [
      lighter(colour, 0.4),
      [0.35, colour],
      [1, darker(colour, 0.45)],
    ]);
    pen.fill();
    pen.clip();
    marks?.(pen);
    pen.filter = `blur(${size * 0.06}px)`;
    pen.translate(0, -size * 0.05);
    path();
    pen.lineWidth = size * 0.14;
    pen.strokeStyle = fade(darker(colour, 0.75), 0.5);
    pen.stroke();
    pen.translate(0, size * 0.12);
    pen.filter = `blur(${size * 0.03}px)`;
    path();
    pen.lineWidth = size * 0.06;
    pen.strokeStyle = fade('#ffffff', gloss);
    pen.stroke();
  });
}

/** An oval as an outline for `volume`. */
export const oval = (x: number, y: number, rx: number, ry: number, turn = 0): Spot[] =>
  Array.from({ length: 12 }, (_, i) => {
    const angle = (i / 12) * 2 * Math.PI;
    const [dx, dy] = [Math.cos(angle) * rx, Math.sin(angle) * ry];
    return [x + dx * Math.cos(turn) - dy * Math.sin(turn), y + dx * Math.sin(turn) + dy * Math.cos(turn)];
  });

/** A smooth open line. */
export function stroke(pen: Pen, points: readonly Spot[], width: number, colour: Colour): void {
  pen.beginPath();
  pen.moveTo(...points[0]!);
  through(pen, points);
  pen.lineWidth = width;
  pen.strokeStyle = colour;
  pen.stroke();
}

/** A limb or rope: a thick line with its own dark edge and shine. */
export function tube(
  pen: Pen,
  points: readonly Spot[],
  width: number,
  colour: Colour,
  line = darker(colour, 0.78),
): void {
  stroke(pen, points, width + 2.6, line);
  stroke(pen, points, width, darker(colour, 0.2));
  apart(pen, () => {
    pen.translate(-width * 0.08, -width * 0.14);
    stroke(pen, points, width * 0.62, colour);
    pen.translate(-width * 0.05, -width * 0.1);
    stroke(pen, points, width * 0.2, fade(lighter(colour, 0.8), 0.8));
  });
}

/** A star of light, for glints on gold and glass. */
export function glint(pen: Pen, x: number, y: number, size: number, colour: Colour = '#ffffff'): void {
  pen.beginPath();
  for (let i = 0; i < 8; i++) {
    const reach = i % 2 ? size * 0.16 : size;
    pen.lineTo(x + Math.cos((i * Math.PI) / 4) * reach, y + Math.sin((i * Math.PI) / 4) * reach);
  }
  pen.closePath();
  pen.fillStyle = colour;
  pen.fill();
}
