/*
 * Draws light as art centred on 0, 0 in a square box that reaches `size` to every side. Nothing
 * here uses dice, so the same arguments give the same picture; callers choose size, colour and
 * count, and enlarge or turn the part themselves.
 */
import { fade, glow, radial, type Colour, type Pen } from '../kit';
import { glint } from '../creatures/volume';
import { art, type Art } from '../rig/rig';

/** Rays of light around a middle, to be turned slowly. Drawn small: its part enlarges it. */
export const rays = (size: number, colour: Colour, count = 14, strength = 0.24): Art =>
  art(-size, -size, size * 2, size * 2, (pen) => {
    for (let i = 0; i < count; i++) {
      const from = (i / count) * 2 * Math.PI;
      // A ray fills 42% of its slot: with 14 rays, about 10.8 of 25.7 degrees.
      ray(pen, size, from, from + (0.42 * 2 * Math.PI) / count, colour, strength);
    }
    glow(pen, 0, 0, size * 0.95, colour, 0.6);
  });

function ray(pen: Pen, size: number, from: number, to: number, colour: Colour, strength: number): void {
  pen.beginPath();
  pen.moveTo(0, 0);
  pen.arc(0, 0, size, from, to);
  pen.closePath();
  // Fades out just inside the arc, so that no hard edge shows.
  pen.fillStyle = radial(pen, 0, 0, size * 0.97, [fade(colour, strength), fade(colour, 0)]);
  pen.fill();
}

export const halo = (size: number, colour: Colour, strength = 0.8): Art =>
  art(-size, -size, size * 2, size * 2, (pen) => glow(pen, 0, 0, size, colour, strength));

/** Stars of light scattered around a middle. */
export const sparkles = (size: number, colour: Colour, count = 12): Art =>
  art(-size, -size, size * 2, size * 2, (pen) => {
    for (let i = 0; i < count; i++) {
      // Steps of 2.4 radians, about 137.5 degrees, keep successive stars from lining up.
      const angle = i * 2.4;
      // Distances run from 0.5 to 0.9 of the size and the reach is at most 0.1, so together they
      // stay within the box.
      const far = size * (0.5 + ((i * 7) % 5) * 0.1);
      const reach = size * (0.05 + (i % 3) * 0.025);
      glint(pen, Math.cos(angle) * far, Math.sin(angle) * far, reach, i % 2 ? '#ffffff' : colour);
    }
  });
