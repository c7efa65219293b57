/*
 * Paints an explosion at one moment of its course, given as a share from 0 to 1. `blast` turns the
 * share into an age and layers ring, spears, three fires, flash and sparks from it. Fires and
 * sparks draw from one random sequence with a fixed seed, so a tongue or spark keeps its direction
 * from picture to picture. That holds as long as the number and order of draws don't depend on the
 * age.
 */
import { glint } from '../../creatures/volume';
import { apart, darker, fade, glow, lighter, radial, random, type Colour, type Pen, type Random } from '../../kit';
import type { Paint } from '../bundle/rows';
import { around, softRing } from './auras';

/**
 * Starts fast and settles: a share of 0.5 already gives 0.875.
 */
const out = (share: number) => 1 - (1 - share) ** 3;

/** A flash that throws out spears of light, a ball of fire, and sparks that fall. */
export const blast =
  (colour: Colour): ((share: number) => Paint) =>
  (share) =>
  (pen, { w, h }) => {
    const r = Math.min(w, h) / 2;
    // Starts at 0.06, so the first picture already shows some of the burst.
    const age = 0.06 + share * 0.94;
    const left = 1 - age;
    const chance = random('blast');
    pen.translate(w / 2, h / 2);
    softRing(pen, Math.max(1, r * 0.92 * out(age)), r * 0.2 * left + 2, lighter(colour, 0.35), left);
    spears(pen, r, age, colour);
    fire(pen, chance, r * 0.62, age, [darker(colour, 0.5), darker(colour, 0.1)], 0.3);
    // The inner fires age faster and burn out first: this one at an age of about 0.89, the next at
    // about 0.77.
    fire(pen, chance, r * 0.5, age * 1.12, [colour, lighter(colour, 0.35)], 0.24);
    fire(pen, chance, r * 0.36, age * 1.3, ['#ffd23a', '#fff6c0'], 0.2);
    if (age < 0.45) {
      const flash = 1 - age / 0.45;
      pen.fillStyle = radial(pen, 0, 0, r * 0.62, [
        fade('#ffffff', flash),
        [0.5, fade('#fff2b0', flash * 0.8)],
        '#fff2b000',
      ]);
      pen.fillRect(-r, -r, 2 * r, 2 * r);
    }
    for (let i = 0; i < 22; i++) {
      const angle = chance.between(0, 7);
      const far = r * chance.between(0.5, 0.97) * out(age);
      const size = r * chance.between(0.04, 0.11) * left ** 0.6;
      const [x, y] = [Math.cos(angle) * far, Math.sin(angle) * far + age * age * r * 0.12];
      glow(pen, x, y, size * 1.6, '#ffb02a', 0.6);
      glint(pen, x, y, size, i % 2 ? '#fff2a0' : '#ffffff');
    }
  };

/** Soft tongues that rise and thin out, each in two tones. */
function fire(
  pen: Pen,
  chance: Random,
  reach: number,
  age: number,
  [outer, inner]: readonly [Colour, Colour],
  size: number,
): void {
  // A faster fire passes an age of 1. Without the floor, the fractional powers below would give
  // NaN.
  const left = Math.max(0, 1 - age);
  for (let i = 0; i < 24; i++) {
    const angle = chance.between(0, 7);
    const far = reach * Math.sqrt(chance.next()) * out(Math.min(1, age));
    const radius = reach * size * chance.between(1, 2) * Math.min(1, age * 6) * left ** 0.45;
    // Skips after the three draws, never before them, or the later tongues and sparks would jump.
    if (radius < 1) continue;
    const [x, y] = [Math.cos(angle) * far, Math.sin(angle) * far - age * reach * 0.26];
    pen.fillStyle = radial(pen, x, y, radius, [
      fade(inner, 0.85 * left ** 0.5),
      [0.5, fade(outer, 0.6 * left ** 0.5)],
      fade(outer, 0),
    ]);
    pen.fillRect(x - radius, y - radius, radius * 2, radius * 2);
  }
}

function spears(pen: Pen, r: number, age: number, colour: Colour): void {
  const strength = Math.max(0, 1 - age * 1.7);
  if (strength <= 0) return;
  around(pen, 13, 0, (i) => {
    apart(pen, () => {
      // Multiplying by 5 modulo 7 scatters the lengths: 0.62, 0.87, 0.77, 0.67, 0.92 of the radius
      // and so on.
      const far = r * (0.62 + ((i * 5) % 7) * 0.05) * out(Math.min(1, age * 2.2));
      const light = pen.createLinearGradient(0, 0, 0, -far);
      light.addColorStop(0, fade('#fff6c0', strength));
      light.addColorStop(1, fade(colour, 0));
      pen.beginPath();
      pen.moveTo(-r * 0.06, 0);
      pen.lineTo(0, -far);
      pen.lineTo(r * 0.06, 0);
      pen.fillStyle = light;
      pen.fill();
    });
  });
}
