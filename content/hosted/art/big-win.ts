/*
 * Draws the layers of a big prize: rays, a medal, a ribbon and the words over them. Each factory
 * takes its colours or words and returns a `Paint` that fits itself to the box it gets. The medal
 * and the ribbon are laid out in fixed units, 400 by 400 and 640 by 150, and then scaled, so a box
 * of other proportions stretches them.
 */
import { flip, trace } from '../../creatures/curve';
import { glint, oval, volume } from '../../creatures/volume';
import { apart, caption, CAPTIONS, fade, radial, type Colour } from '../../kit';
import { lucky } from './ribbon';
import type { Paint } from '../bundle/rows';
import { around } from './auras';

/** Spears of light that turn behind a prize. */
export const sunburst =
  (colour: Colour, warm: Colour): Paint =>
  (pen, { w, h }) => {
    const r = Math.min(w, h) / 2;
    pen.translate(w / 2, h / 2);
    around(pen, 20, 0, (i) => {
      // Even spears reach the full radius and odd ones 0.74 of it, 18 degrees apart. An odd count
      // would put two long ones side by side.
      const far = r * (i % 2 ? 0.74 : 1);
      const half = r * (i % 2 ? 0.05 : 0.085);
      const light = pen.createLinearGradient(0, 0, 0, -far);
      light.addColorStop(0, fade(colour, 0.95));
      light.addColorStop(0.55, fade(warm, 0.5));
      light.addColorStop(1, fade(warm, 0));
      pen.beginPath();
      pen.moveTo(0, 0);
      pen.lineTo(-half, -far);
      pen.lineTo(half, -far);
      pen.fillStyle = light;
      pen.fill();
    });
    pen.fillStyle = radial(pen, 0, 0, r * 0.8, [fade(colour, 0.9), [0.4, fade(warm, 0.4)], fade(warm, 0)]);
    pen.fillRect(-r, -r, 2 * r, 2 * r);
  };

/** The great medal of a large prize. */
export const medal =
  (metal: Colour, heart: Colour): Paint =>
  (pen, { w, h }) => {
    pen.translate(w / 2, h / 2);
    pen.scale(w / 400, h / 400);
    // The teeth run from 156 to 196 units out and come first, so that the disc of 172 hides their
    // inner part.
    around(pen, 24, 176, (i) => volume(pen, oval(0, 0, i % 2 ? 12 : 18, 20), metal, { gloss: 1, lineWidth: 2.6 }));
    volume(pen, oval(0, 0, 172, 172), metal, { gloss: 1, lineWidth: 4 });
    volume(pen, oval(0, 0, 140, 140), heart, { gloss: 0.6, lineWidth: 4 });
    around(pen, 32, 155, (i) => {
      pen.beginPath();
      pen.arc(0, 0, 6, 0, 7);
      pen.fillStyle = i % 2 ? '#fff6c8' : '#ff8a3a';
      pen.fill();
    });
    apart(pen, () => {
      pen.translate(0, -52);
      pen.scale(1.5, 1.5);
      lucky(pen);
    });
    for (const [x, y, size] of [
      [-118, -126, 34],
      [132, -96, 26],
      [112, 132, 22],
    ] as const)
      glint(pen, x, y, size);
  };

/** A ribbon across a medal, on which an amount stands. */
export const ribbon =
  (colour: Colour): Paint =>
  (pen, { w, h }) => {
    pen.translate(w / 2, h / 2);
    pen.scale(w / 640, h / 150);
    // The tails start at 226, inside the band's ends at 252, so the band has to be drawn after
    // them.
    for (const side of [-1, 1]) {
      volume(pen, flip(side, '228,-18 312,-12 292,24 314,62 226,54'), colour, { hard: true, gloss: 0.4 });
      volume(pen, flip(side, '226,54 250,30 226,30'), '#3a0410', { hard: true, gloss: 0 });
    }
    volume(pen, trace('-252,-42 -120,-56 0,-60 120,-56 252,-42 252,32 120,18 0,14 -120,18 -252,32'), colour, {
      gloss: 0.8,
      marks: (inner) => {
        inner.lineWidth = 4;
        inner.strokeStyle = '#ffd98a';
        for (const y of [-46, 8]) {
          inner.beginPath();
          inner.moveTo(-260, y + 14);
          inner.quadraticCurveTo(0, y - 12, 260, y + 14);
          inner.stroke();
        }
      },
    });
  };

/** Words over a great moment. */
export const headline =
  (words: string, light: Colour = '#ff7a1a'): Paint =>
  (pen, { w, h }) => {
    // Leaves room for the light around the words.
    const size = h * 0.64;
    const style = { size, ...CAPTIONS.gold, outlineWidth: size * 0.085, maxWidth: w - h * 0.34, spacing: size * 0.04 };
    // Two passes, as a style carries one shadow: first wide coloured light, then a tight dark
    // shadow. With h = 100 the letters are 64 high, the light's blur is about 18, and 17 units
    // stay free on both sides.
    caption(pen, words, w / 2, h / 2, { ...style, shadow: { colour: fade(light, 0.95), blur: size * 0.28 } });
    caption(pen, words, w / 2, h / 2, { ...style, shadow: { colour: '#000000b0', blur: 6, y: 4 } });
    glint(pen, w * 0.14, h * 0.26, size * 0.2);
    glint(pen, w * 0.86, h * 0.7, size * 0.16);
  };
