/*
 * Paints the arcade's sign in layers: a blue band that fades out to the right, the round wave
 * emblem, four large letters, then the Latin name on the band between two stars. Measures are
 * multiplied by one unit taken from the box's height, so the sign scales evenly; the box's width
 * is not looked at.
 */
import { apart, bevel, caption, downwards, linear, radial, shadowed, type Box, type Pen } from '../kit';
import { star } from './icons';

/** A breaking wave in a round gold frame. */
function emblem(pen: Pen, x: number, y: number, radius: number): void {
  const frame = { x: x - radius, y: y - radius, w: radius * 2, h: radius * 2 };
  const disc = (by: number) => {
    pen.beginPath();
    pen.arc(x, y, radius * by, 0, Math.PI * 2);
  };
  shadowed(pen, { colour: '#00163ac0', blur: radius * 0.2, y: radius * 0.08 }, () => {
    disc(0.98);
    pen.fillStyle = radial(pen, x + radius * 0.3, y - radius * 0.4, radius * 1.5, [
      '#fff3c4',
      [0.4, '#ffb65c'],
      '#e8573c',
    ]);
    pen.fill();
  });
  apart(pen, () => {
    disc(0.96);
    pen.clip();
    // Leaves a closed path for the caller to fill. Points are in shares of the radius and run past
    // the disc, from -1.3 to 1.4, so the clip cuts the wave off at the rim.
    const crest = (shift: number, size: number) => {
      const at = (dx: number, dy: number) => [x + dx * radius * size + shift * radius, y + dy * radius * size] as const;
      pen.beginPath();
      pen.moveTo(...at(-1.3, 1.3));
      pen.lineTo(...at(-1.2, 0.3));
      pen.bezierCurveTo(...at(-0.75, -0.75), ...at(0.35, -0.95), ...at(0.62, -0.12));
      pen.bezierCurveTo(...at(0.68, 0.14), ...at(0.46, 0.28), ...at(0.3, 0.14));
      pen.bezierCurveTo(...at(0.36, -0.12), ...at(0.02, -0.26), ...at(-0.16, 0));
      pen.bezierCurveTo(...at(-0.38, 0.36), ...at(0.1, 0.72), ...at(1.4, 0.5));
      pen.lineTo(...at(1.4, 1.4));
      pen.closePath();
    };
    // The pale wave is a little larger and further right and goes first, so the blue one leaves a
    // strip of it showing as foam.
    crest(0.08, 1.06);
    pen.fillStyle = downwards(pen, { y: y - radius, h: radius * 2 }, ['#ffffff', [0.4, '#c8f4ff'], '#7fdcff']);
    pen.fill();
    crest(0, 1);
    pen.fillStyle = downwards(pen, { y: y - radius * 0.8, h: radius * 1.8 }, ['#8fe8ff', [0.3, '#2aa4f0'], '#0a3f9a']);
    pen.fill();
  });
  bevel(pen, frame, radius, radius * 0.13, '#f4b93e');
}

/** The arcade's name beside its emblem, made for a space of 275 x 120. */
export function logo(pen: Pen, { h }: Box): void {
  // A height of 240 gives a unit of 2, so the band starts at 168 and is 364 wide.
  const unit = h / 120;
  const band = { x: 84 * unit, y: 82 * unit, w: 182 * unit, h: 24 * unit };
  pen.beginPath();
  pen.roundRect(band.x, band.y, band.w, band.h, band.h / 2);
  pen.fillStyle = linear(pen, band.x, 0, band.x + band.w, 0, ['#0b4796', [0.75, '#0b4796'], '#0b479600']);
  pen.fill();
  emblem(pen, 48 * unit, 60 * unit, 44 * unit);
  // Letters stand 43 units apart, at 114, 157, 200 and 243, the outer two 4 units lower than the
  // inner ones. The list of offsets has four entries, so a longer name needs more of them or its
  // height becomes NaN.
  [...'潮汐渔港'].forEach((letter, index) => {
    caption(pen, letter, (114 + index * 43) * unit, (50 + [2, -2, -2, 2][index]!) * unit, {
      size: 43 * unit,
      weight: 900,
      fill: ['#fffde6', '#ffe680', '#f7a520', '#ffdf7c'],
      outline: '#43190a',
      outlineWidth: 3 * unit,
      shadow: { colour: '#001030b0', blur: 5 * unit, y: 3 * unit },
    });
  });
  caption(pen, 'TIDEWYN', band.x + 92 * unit, band.y + band.h / 2, {
    size: 15 * unit,
    weight: 900,
    fill: ['#ffffff', '#a8e2ff'],
    spacing: 4 * unit,
  });
  // The name is centred at 84 + 92 = 176 units, so each star stands 66 units from its middle.
  for (const x of [110, 242]) {
    star(pen, x * unit, band.y + band.h / 2, 5 * unit);
    pen.fillStyle = '#ffd65c';
    pen.fill();
  }
}
