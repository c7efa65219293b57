import { apart, caption, CAPTIONS, fade, lighter, picture, shadowed, type Canvas, type Colour, type Pen } from '../kit';
import { oval, volume } from '../creatures/volume';

/** Angles in degrees clockwise from the top. */
const radians = (degrees: number) => ((degrees - 90) * Math.PI) / 180;

/** A piece of a ring around the origin. */
export function ringPiece(pen: Pen, inner: number, outer: number, from: number, to: number): void {
  pen.beginPath();
  pen.arc(0, 0, outer, radians(from), radians(to));
  pen.arc(0, 0, inner, radians(to), radians(from), true);
  pen.closePath();
}

/** Runs `draw` for each of several places around the origin, which lies straight down from there. */
export function around(pen: Pen, count: number, radius: number, draw: (index: number) => void, from = 0): void {
  for (let i = 0; i < count; i++) {
    apart(pen, () => {
      pen.rotate(((from + (i * 360) / count) * Math.PI) / 180);
      pen.translate(0, -radius);
      draw(i);
    });
  }
}

/** A lucky cloud of three curls. */
export function cloud(pen: Pen, x: number, y: number, size: number, colour: Colour): void {
  const curl = (dx: number, dy: number, r: number) => {
    volume(pen, oval(x + dx * size, y + dy * size, r * size, r * size * 0.86), colour, { gloss: 0.5, lineWidth: 1.6 });
    pen.beginPath();
    pen.arc(x + dx * size, y + dy * size, r * size * 0.5, Math.PI * 0.9, Math.PI * 2.2);
    pen.lineWidth = r * size * 0.16;
    pen.strokeStyle = fade(lighter(colour, 0.7), 0.8);
    pen.stroke();
  };
  curl(-0.62, 0.18, 0.42);
  curl(0.62, 0.2, 0.4);
  curl(0, -0.12, 0.56);
}

/** Words for the head of a screen, with a glow of their own. */
export function headline(words: string, size: number, light: Colour = '#ff6a1a'): Canvas {
  const [w, h] = [words.length * size * 1.08 + size, size * 2];
  return picture(w, h, (pen) => {
    const style = { size, ...CAPTIONS.gold, outlineWidth: size * 0.09 };
    shadowed(pen, { colour: fade(light, 0.95), blur: size * 0.4 }, () => caption(pen, words, w / 2, h / 2, style));
    caption(pen, words, w / 2, h / 2, { ...style, shadow: { colour: '#000000b0', blur: size * 0.1, y: size * 0.05 } });
  });
}
