/*
 * Paints a cannon that points up, towards negative y, around a pivot at the origin. The barrel,
 * the house and the flash are separate painters, so that a rig can move each by itself. They take
 * their colours and shapes from one look, and fall back on defaults where it leaves something out.
 * Within a painter the order of the calls is the order of depth: what is painted later covers the
 * ends of what came before. The special heads are looked up by name and stand in for the open
 * muzzles.
 */
import { darker, glow, lighter, type Colour, type Pen } from '../kit';
import { flip, type Spot, trace } from '../creatures/curve';
import { paintEye } from '../creatures/fish/fish-paint';
import { glint, oval, stroke, volume } from '../creatures/volume';
import { band, barrel, dome, muzzle } from './metal';
import type { GunLook } from './gun-look';

/**
 * The height that the tubes are measured from. The rig also places its flash by it, so both move
 * together when it changes.
 */
export const MUZZLE = -50;

/** The part that kicks back: tubes, bands and whatever sits at their end. */
export function paintBarrel(pen: Pen, look: GunLook): void {
  const { metal, trim, light, barrels = 1, width = 20, head = 'muzzle' } = look;
  const gap = width * 0.78;
  // Tubes that share a barrel are as wide as the gap between their middles, so they stand side by
  // side without a space.
  const one = barrels === 1 ? width : width * 0.78;
  // The places are spread evenly about 0. With a width of 20 the gap is 15.6: two tubes stand at
  // -7.8 and 7.8, three at -15.6, 0 and 15.6.
  const places = Array.from({ length: barrels }, (_, i) => (i - (barrels - 1) / 2) * gap);
  // The middle tube lies in front.
  for (const x of places.toSorted((a, b) => Math.abs(b) - Math.abs(a))) {
    // Outer tubes are shorter. The middle one of three ends at -46, one at 15.6 from the middle
    // about 4.4 lower.
    const top = MUZZLE + 4 + Math.abs(x) * 0.28;
    barrel(pen, x, top, 4, one * 0.8, one, metal);
    for (let i = 0; i < 3; i++)
      stroke(
        pen,
        [
          [x - one * 0.2, -12 - i * 5],
          [x + one * 0.2, -12 - i * 5],
        ],
        1.6,
        darker(metal, 0.75),
      );
    band(pen, x, -32, one * 0.98, 5.5, trim);
    if (head === 'muzzle') {
      band(pen, x, top + 3, one * 1.12, 8, trim);
      muzzle(pen, x, top - 1, one * 1.06, trim, light);
    }
  }
  // A special head is painted once, at the middle and over all the tubes, however many there are.
  if (head !== 'muzzle') HEADS[head](pen, look);
  // The band grows with the row of tubes: at a width of 20 it is 24 wide for one and about 55 for
  // three.
  band(pen, 0, -7, width * 0.6 + gap * (barrels - 1) + 12, 8, trim);
}

/**
 * The type demands a painter for every head except the open muzzle, so a new head in the look does
 * not compile until it has one here.
 */
const HEADS: Record<Exclude<NonNullable<GunLook['head']>, 'muzzle'>, (pen: Pen, look: GunLook) => void> = {
  drill: (pen, { trim, metal }) => paintDrill(pen, 0, -26, 34, 44, metal, trim),
  rocket: (pen, { trim, light }) => {
    for (const side of [-1, 1]) volume(pen, flip(side, '9,-34 19,-24 18,-16 8,-22'), trim);
    volume(pen, trace('-11,-20 -12,-42 -6,-58 0,-66 6,-58 12,-42 11,-20'), light);
    band(pen, 0, -38, 25, 6, trim);
    for (let i = 0; i < 3; i++)
      stroke(
        pen,
        [
          [-9 + i * 3, -24 - i],
          [6 + i * 2, -31 - i],
        ],
        2,
        '#ffffff90',
      );
  },
  crystal: (pen, { light, trim }) => {
    paintCrystals(pen, light);
    band(pen, 0, -26, 30, 8, trim);
  },
  // The ears come before the face and the band last, so that the face hides the roots of the ears
  // and the band closes the lower edge.
  tiger: (pen, { metal, trim }) => {
    for (const side of [-1, 1]) volume(pen, flip(side, '8,-52 15,-62 18,-50 14,-44'), metal);
    volume(pen, trace('-18,-38 -16,-52 0,-58 16,-52 18,-38 11,-26 0,-22 -11,-26'), metal);
    for (const side of [-1, 1]) {
      for (let i = 0; i < 3; i++)
        stroke(
          pen,
          [
            [side * 17, -46 + i * 6],
            [side * (10 - i), -44 + i * 5],
          ],
          2.4,
          '#1c1430',
        );
      paintEye(pen, { at: [side * 7, -42], size: 3.6, iris: '#37d0ff', angry: false }, { line: '#1c1430' });
    }
    stroke(pen, trace('0,-56 0,-49'), 2.4, '#1c1430');
    volume(pen, oval(0, -33, 8, 6), '#ffffff');
    volume(pen, oval(0, -36, 3, 2.2), '#ff8aa0', { lineWidth: 1.4 });
    volume(pen, oval(0, -29, 4.4, 3.2), '#6a0d1a', { lineWidth: 1.4 });
    band(pen, 0, -20, 24, 7, trim);
  },
  dragon: (pen, { metal, trim, light }) => {
    for (const side of [-1, 1]) {
      volume(pen, flip(side, '7,-44 15,-38 22,-22 26,-14 17,-22 16,-14 9,-26'), trim);
      volume(pen, flip(side, '7,-40 13,-36 21,-30 24,-20 16,-27'), '#fff2c4');
      // The same line twice, dark and wide, then thin in the trim colour, which gives the horn an
      // outline.
      stroke(pen, flip(side, '5,-62 15,-60 20,-68'), 2.4, darker(trim, 0.5));
      stroke(pen, flip(side, '5,-62 15,-60 20,-68'), 1.2, trim);
    }
    // The head is painted over the inner ends of the frills and horns; the eyes, nostrils and
    // teeth have to come after it.
    volume(pen, trace('-12,-28 -13,-42 -7,-50 -8,-62 -4,-69 4,-69 8,-62 7,-50 13,-42 12,-28 0,-22'), metal);
    volume(pen, trace('-3,-66 -2.4,-46 0,-30 2.4,-46 3,-66 0,-68'), lighter(metal, 0.35), { lineWidth: 1.2 });
    for (const side of [-1, 1]) {
      volume(pen, flip(side, '3,-42 11,-46 10,-40 4,-38'), '#fff04a', { lineWidth: 1.8 });
      stroke(pen, flip(side, '6.4,-45 7,-39.6'), 2, '#1a0a06');
      volume(pen, oval(side * 4.6, -63, 2.2, 1.6), light, { lineWidth: 1.4 });
      for (let i = 0; i < 2; i++)
        volume(
          pen,
          [
            [side * 7.4, -58 + i * 5],
            [side * 10.4, -56 + i * 5],
            [side * 7, -54 + i * 5],
          ],
          '#ffffff',
          { lineWidth: 1.2, hard: true },
        );
    }
    band(pen, 0, -22, 24, 7, trim);
  },
};

/** A cluster of ice that grows from y -26. */
export function paintCrystals(pen: Pen, light: Colour): void {
  // The lean shifts the tip in full and the shoulders by 0.6 of it. The left spike has its foot
  // around -9 and leans by -6: its tip is at -15, and its shoulders are at about -16.6 and -8.6, 8
  // below the tip.
  const spike = (x: number, foot: number, tip: number, lean: number, w: number) => {
    const outline: Spot[] = [
      [x - w, foot],
      [x - w * 0.8 + lean * 0.6, tip + w * 1.6],
      [x + lean, tip],
      [x + w * 0.8 + lean * 0.6, tip + w * 1.6],
      [x + w, foot],
    ];
    volume(pen, outline, light, { hard: true, gloss: 0.95, lineWidth: 2.2, line: darker(light, 0.7) });
    stroke(
      pen,
      [
        [x + lean * 0.9, tip + 3],
        [x, foot - 1],
      ],
      1.4,
      '#ffffffc0',
    );
  };
  glow(pen, 0, -44, 34, light, 0.6);
  spike(-9, -26, -48, -6, 5);
  spike(9, -26, -48, 6, 5);
  // The tall spike comes last and stands in front of the two that lean away.
  spike(0, -26, -64, 0, 7.5);
}

/** A cone with a running thread, pointing up. */
export function paintDrill(
  pen: Pen,
  x: number,
  foot: number,
  width: number,
  height: number,
  colour: Colour,
  trim: Colour,
): void {
  // The sides bend inwards at 0.62 of the height. A width of 34 and a height of 44 on a foot at
  // -26 put the tip at -70 and the bend at about -53, where the cone is 13.6 wide.
  const outline: Spot[] = [
    [x - width / 2, foot],
    [x - width * 0.2, foot - height * 0.62],
    [x, foot - height],
    [x + width * 0.2, foot - height * 0.62],
    [x + width / 2, foot],
  ];
  volume(pen, outline, colour, { hard: true, gloss: 0.5 });
  // A clip can only be undone by restoring the state, so the save must come before it.
  pen.save();
  pen.beginPath();
  // The first lineTo on an empty path only sets the starting point, so no moveTo is needed.
  for (const spot of outline) pen.lineTo(...spot);
  pen.clip();
  // Seven turns, each 0.15 of the height above the last, so the highest starts at 0.9. They run
  // across the full width and the clip cuts them to the cone.
  for (let i = 0; i < 7; i++) {
    const y = foot - i * height * 0.15;
    stroke(
      pen,
      [
        [x - width / 2, y - height * 0.1],
        [x, y + 1],
        [x + width / 2, y - height * 0.02],
      ],
      3.2,
      darker(colour, 0.62),
    );
    stroke(
      pen,
      [
        [x - width / 2, y - height * 0.13],
        [x, y - 2],
        [x + width / 2, y - height * 0.05],
      ],
      1.4,
      lighter(colour, 0.8),
    );
  }
  pen.restore();
  // The band is a tenth wider than the cone and reaches below its foot, so it has to wait until
  // the clip is gone.
  band(pen, x, foot, width * 1.1, 7, trim);
}

/** The house that turns on the seat, in front of the barrel's foot. */
export function paintHouse(pen: Pen, look: GunLook): void {
  const { metal, trim, light, house = 21, wings } = look;
  // The wings are painted first, and the house then covers the ends where they join it.
  for (const side of [-1, 1]) {
    if (wings === 'fins') volume(pen, flip(side, '12,-4 27,-15 30,2 20,14'), trim);
    if (wings === 'blades') {
      volume(pen, flip(side, '12,4 26,-14 34,-30 35,-10 26,10 14,14'), trim);
      volume(pen, flip(side, '14,8 26,0 33,-8 30,8 18,16'), metal);
    }
    if (wings === 'horns') volume(pen, flip(side, '12,2 24,-4 33,-22 34,-34 40,-14 32,8 16,16'), trim);
  }
  volume(pen, oval(0, 6, house, house * 0.86), metal, { gloss: 0.9 });
  volume(pen, oval(0, 6, house * 0.72, house * 0.62), trim, { gloss: 0.9 });
  dome(pen, 0, 6, house * 0.38, light, trim);
  glint(pen, -house * 0.5, -house * 0.32, 4.5);
}

/** Fire at the muzzle: a star of flame that is seen for a moment. */
export function paintFlash(pen: Pen, colour: Colour, size: number): void {
  glow(pen, 0, -size * 0.4, size * 1.15, colour, 0.9);
  const flame = (reach: number, width: number, fill: string) => {
    pen.beginPath();
    // Eleven points run over the upper half circle from left to right. Even ones are tips that
    // grow longer towards the middle, odd ones are notches at 0.45. For a reach of 42 the first
    // tip is about 26 long, the fifth about 41, and the notch between the two longest 19.
    for (let i = 0; i <= 10; i++) {
      const angle = Math.PI + (i / 10) * Math.PI;
      const far = i % 2 ? reach * 0.45 : reach * (0.62 + 0.38 * Math.sin((i / 10) * Math.PI));
      pen.lineTo(Math.cos(angle) * far * width, Math.sin(angle) * far);
    }
    pen.closePath();
    pen.fillStyle = fill;
    pen.fill();
  };
  // From large to small, each flame lighter than the one before: a larger one painted later would
  // hide the others.
  flame(size, 0.72, colour);
  flame(size * 0.72, 0.66, lighter(colour, 0.6));
  flame(size * 0.42, 0.7, '#ffffff');
}
