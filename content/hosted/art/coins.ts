/*
 * Paints one moment of a coin's half turn on a canvas with 6 pixels to spare around its radius.
 * The share sets two measures that work against each other: the face narrows as the rim thickens.
 * The rim is laid down first, then the face with its mark, and last a flash of light. Shares 0 and
 * 1 look alike, so a loop needs just one of them.
 */
import { glint, oval, volume } from '../../creatures/volume';
import { apart, darker, fade, lighter, linear, picture, type Canvas, type Colour, type Pen } from '../../kit';

export const COIN_FRAMES = 12;

/** A coin that turns about its upright axis. Half a turn is all: both faces look the same. */
export function turningCoin(size: number, metal: Colour): (share: number) => Canvas {
  return (share) =>
    picture(size * 2 + 12, size * 2 + 12, (pen) => {
      pen.translate(size + 6, size + 6);
      paintCoin(pen, size, metal, share);
    });
}

function paintCoin(pen: Pen, size: number, metal: Colour, share: number): void {
  const turn = share * Math.PI;
  // At share 0.5 the cosine is 0; the floor of 0.05 keeps a sliver of the face, so that the scale
  // below never becomes zero.
  const face = Math.max(0.05, Math.abs(Math.cos(turn)));
  const thick = size * 0.28 * Math.sin(turn);
  const dark = darker(metal, 0.6);
  pen.beginPath();
  pen.ellipse(-thick / 2, 0, size * face, size, 0, 0, 7);
  pen.ellipse(thick / 2, 0, size * face, size, 0, 0, 7);
  pen.rect(-thick / 2, -size, thick, size * 2);
  pen.lineWidth = size * 0.14;
  pen.strokeStyle = darker(metal, 0.8);
  // Stroked before the fill, which then hides the lines inside the joined shapes and leaves the
  // outer half of the stroke as an edge.
  pen.stroke();
  pen.fillStyle = linear(pen, 0, -size, 0, size, [lighter(metal, 0.5), [0.35, dark], [0.6, lighter(metal, 0.2)], dark]);
  pen.fill();
  apart(pen, () => {
    pen.translate(thick / 2, 0);
    pen.scale(face, 1);
    volume(pen, oval(0, 0, size, size), metal, { lineWidth: size * 0.06, line: dark, gloss: 0.95 });
    pen.beginPath();
    pen.arc(0, 0, size * 0.72, 0, 7);
    pen.lineWidth = size * 0.08;
    pen.strokeStyle = dark;
    pen.stroke();
    wave(pen, size * 0.42, dark, lighter(metal, 0.5));
  });
  // Above zero within 1/7 of share 0.22, so from about 0.08 to 0.36: share 0.25 gives 0.79.
  const flash = Math.max(0, 1 - Math.abs(share - 0.22) * 7);
  if (flash > 0) glint(pen, size * 0.3, -size * 0.5, size * (0.2 + 0.5 * flash), fade('#ffffff', flash));
}

/** The mark on the coin: a fish of two strokes, which a mirror may turn round. */
function wave(pen: Pen, size: number, dark: Colour, bright: Colour): void {
  for (const [shift, colour] of [
    [0.08, dark],
    [0, bright],
  ] as const) {
    pen.beginPath();
    pen.moveTo(-size, shift * size);
    pen.quadraticCurveTo(0, -size * 0.95 + shift * size, size * 0.62, shift * size);
    pen.quadraticCurveTo(0, size * 0.95 + shift * size, -size, shift * size);
    pen.moveTo(size * 0.5, shift * size);
    pen.lineTo(size, (shift - 0.5) * size);
    pen.lineTo(size, (shift + 0.5) * size);
    pen.closePath();
    pen.fillStyle = colour;
    pen.fill();
  }
}
