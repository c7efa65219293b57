import { glint } from '../../creatures/volume';
import { apart, fade, glow, lighter, radial, type Colour, type Pen } from '../../kit';
import type { Paint } from '../bundle/rows';

/** Runs `draw` at places around the origin, each turned outwards. */
export function around(pen: Pen, count: number, far: number, draw: (index: number) => void, from = 0): void {
  for (let i = 0; i < count; i++) {
    apart(pen, () => {
      pen.rotate(from + (i / count) * 2 * Math.PI);
      pen.translate(0, -far);
      draw(i);
    });
  }
}

/** A ring of soft light. */
export function softRing(pen: Pen, radius: number, width: number, colour: Colour, strength = 1): void {
  for (const [thick, alpha] of [
    [1, 0.2],
    [0.5, 0.45],
    [0.18, 1],
  ] as const) {
    pen.beginPath();
    pen.arc(0, 0, radius, 0, 7);
    pen.lineWidth = width * thick;
    pen.strokeStyle = fade(thick < 0.2 ? lighter(colour, 0.6) : colour, alpha * strength);
    pen.stroke();
  }
}

/** Light that turns behind a precious fish: rays, a ring of signs and sparks. Small fish behind it stay in sight. */
export const aura =
  (colour: Colour, warm: Colour, size = 1): Paint =>
  (pen, { w, h }) => {
    const r = (Math.min(w, h) / 2) * size;
    pen.translate(w / 2, h / 2);
    pen.fillStyle = radial(pen, 0, 0, r, [fade(colour, 0.3), [0.5, fade(colour, 0.14)], fade(colour, 0)]);
    pen.fillRect(-r, -r, 2 * r, 2 * r);
    around(pen, 16, 0, (i) => {
      const far = r * (i % 2 ? 0.78 : 0.98);
      const light = pen.createLinearGradient(0, -r * 0.2, 0, -far);
      light.addColorStop(0, fade(warm, 0.3));
      light.addColorStop(1, fade(warm, 0));
      pen.beginPath();
      pen.moveTo(-r * 0.03, -r * 0.2);
      pen.lineTo(-r * 0.09, -far);
      pen.lineTo(r * 0.09, -far);
      pen.lineTo(r * 0.03, -r * 0.2);
      pen.fillStyle = light;
      pen.fill();
    });
    softRing(pen, r * 0.7, r * 0.09, warm, 0.9);
    softRing(pen, r * 0.56, r * 0.03, colour, 0.8);
    around(pen, 8, r * 0.7, (i) => {
      glow(pen, 0, 0, r * 0.12, warm, 0.8);
      glint(pen, 0, 0, r * (i % 2 ? 0.06 : 0.1), '#fffbe0');
    });
    around(pen, 24, r * 0.63, () => {
      pen.beginPath();
      pen.arc(0, 0, r * 0.012, 0, 7);
      pen.fillStyle = lighter(warm, 0.5);
      pen.fill();
    });
  };

/** A burst of light that opens, for one picture at a share of its way. */
export const flareRing =
  (colour: Colour): Paint =>
  (pen, { w, h }) => {
    const r = Math.min(w, h) / 2;
    pen.translate(w / 2, h / 2);
    glow(pen, 0, 0, r * 0.9, colour, 0.5);
    softRing(pen, r * 0.8, r * 0.2, colour);
    around(pen, 14, r * 0.8, (i) => glint(pen, 0, 0, r * (i % 2 ? 0.07 : 0.13), '#ffffff'));
  };
