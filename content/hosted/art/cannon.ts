/*
 * Paints a cannon as three separate pictures, barrel, cap and base, from one `CannonLook`. The
 * look gives the metals, the light and a rank, and parts are added as the rank passes certain
 * steps. Cap and base are drawn in fixed units and scaled to their box, while the barrel is worked
 * out from its box. Within a picture the order of drawing matters, because later pieces hide the
 * roots of earlier ones.
 */
import { flip, trace } from '../../creatures/curve';
import { glint, oval, volume } from '../../creatures/volume';
import { apart, darker, fade, glow, lighter, linear, type Colour, type Pen } from '../../kit';
import { band, barrel, dome, muzzle } from '../../weapons/metal';
import type { Paint } from '../bundle/rows';
import { around } from './auras';

/** What a cannon of one level is made of. */
export interface CannonLook {
  readonly metal: Colour;
  readonly trim: Colour;
  readonly light: Colour;
  readonly barrels?: 1 | 2 | 3;
  /** How richly it is dressed: 0 to 5. */
  readonly rank: number;
}

/** The tubes, from the joint at the lower edge to the muzzle at the upper one. */
export const cannonBarrel =
  ({ metal, trim, light, barrels = 1, rank }: CannonLook): Paint =>
  (pen, { w, h }) => {
    // Several tubes overlap a little. With w = 254 and three barrels a tube is 100 wide, and they
    // stand at -78, 0 and 78 from the middle.
    const each = (w - 8) / (barrels === 1 ? 1 : barrels * 0.82);
    const places = Array.from({ length: barrels }, (_, i) => (i - (barrels - 1) / 2) * each * 0.78);
    // Outer tubes come first so that the middle one lies over them. Their muzzles also sit lower,
    // by 0.16 of their distance.
    for (const x of places.toSorted((a, b) => Math.abs(b) - Math.abs(a))) {
      const middle = w / 2 + x;
      const top = each * 0.2 + 5 + Math.abs(x) * 0.16;
      barrel(pen, middle, top, h - 2, each * 0.66, each * 0.86, metal);
      // A height of 100 gives three rings, at 92, 66 and 40, which narrow upwards along with the
      // tube.
      for (let ring = 0; ring < 1 + Math.floor(h / 40); ring++) {
        const y = h * 0.92 - ring * h * 0.26;
        band(pen, middle, y, each * (0.88 - ring * 0.06), Math.max(6, h * 0.07), trim);
      }
      glow(pen, middle, top, each * 0.6, light, 0.5);
      muzzle(pen, middle, top, each * 0.92, trim, light);
    }
    if (rank >= 4) {
      for (const side of [-1, 1])
        volume(
          pen,
          trace('0,0 9,-26 4,-44 16,-24 15,2 6,10').map(([x, y]) => [w / 2 + side * (w * 0.33 + x * 0.8), h * 0.5 + y]),
          trim,
          { gloss: 0.95, lineWidth: 2.2 },
        );
    }
  };

/** The house that turns with the barrel and covers its foot. */
export const cannonCap =
  ({ metal, trim, light, rank }: CannonLook): Paint =>
  (pen, { w, h }) => {
    pen.translate(w / 2, h / 2);
    pen.scale(w / 136, h / 110);
    if (rank >= 1) for (const side of [-1, 1]) volume(pen, flip(side, '34,-12 58,-34 65,-8 60,22 36,30'), trim);
    if (rank >= 3)
      for (const side of [-1, 1]) volume(pen, flip(side, '38,-8 56,-50 60,-50 62,-14 54,4'), lighter(metal, 0.1));
    volume(pen, oval(0, 4, 46, 42), metal, { gloss: 0.9 });
    // The studs circle the origin at 35, not the house's centre at y = 4. They still fit its ring:
    // the top one lies between -38 and -24, the bottom one between 32 and 46.
    around(pen, 10, 0, () => {
      pen.beginPath();
      pen.arc(0, -35, 2.8, 0, 7);
      pen.fillStyle = lighter(trim, 0.5);
      pen.fill();
    });
    volume(pen, oval(0, 4, 31, 28), trim, { gloss: 0.95 });
    glow(pen, 0, 4, 40, light, 0.6);
    dome(pen, 0, 4, 17, light, trim);
    if (rank >= 2) volume(pen, trace('-14,-32 0,-49 14,-32 0,-26'), trim, { gloss: 1 });
    glint(pen, -26, -18, 7);
  };

/** A shell of metal on the sea bed, on which the cannon turns. */
export const cannonBase =
  ({ metal, trim, light, rank }: CannonLook): Paint =>
  (pen, { w, h }) => {
    pen.translate(w / 2, h / 2);
    pen.scale(w / 282, h / 180);
    glow(pen, 0, 12, 78, light, 0.5);
    for (const side of [-1, 1]) {
      volume(pen, flip(side, '52,10 96,-26 130,-6 138,38 122,80 60,80'), darker(metal, 0.12));
      volume(pen, flip(side, '84,-14 112,-44 132,-30 128,2 102,8'), trim, { gloss: 0.9 });
      if (rank >= 2)
        volume(pen, flip(side, '70,-16 86,-62 98,-66 100,-30 88,-4'), lighter(metal, 0.12), { gloss: 0.9 });
      dome(pen, side * 108, 30, 12, light, trim);
    }
    volume(pen, trace('-92,82 -84,12 -52,-32 0,-46 52,-32 84,12 92,82'), metal, {
      marks: (inner) => ribs(inner, trim),
    });
    volume(pen, oval(0, 20, 62, 52), darker(metal, 0.45), { gloss: 0.35 });
    apart(pen, () => {
      pen.beginPath();
      pen.ellipse(0, 20, 62, 52, 0, 0, 7);
      pen.lineWidth = 8;
      // The gradient runs from -32 to 72, exactly the height of the ellipse, so the rim is light
      // above and dark below.
      pen.strokeStyle = linear(pen, 0, -32, 0, 72, [lighter(trim, 0.6), trim, darker(trim, 0.45)]);
      pen.stroke();
    });
    // Follows the sides and the shell so that it covers their lower edges at 80 and 82.
    band(pen, 0, 76, 262, 18, trim);
    if (rank >= 4) for (const x of [-60, -30, 0, 30, 60]) dome(pen, x, 76, 5, light, trim);
  };

function ribs(pen: Pen, trim: Colour): void {
  for (let i = -4; i <= 4; i++) {
    pen.beginPath();
    pen.moveTo(i * 9, -50);
    pen.lineTo(i * 24, 90);
    pen.lineWidth = 3;
    // For a negative odd `i` the remainder is -1, which also counts as true, so dark and light
    // ribs alternate on both sides of the middle.
    pen.strokeStyle = i % 2 ? fade('#000814', 0.35) : fade(lighter(trim, 0.3), 0.5);
    pen.stroke();
  }
}
