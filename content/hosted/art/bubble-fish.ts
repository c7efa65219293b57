/*
 * Builds a creature that is a prize in a glass bubble, and draws prizes to put in one. `inBubble`
 * stacks light, belt, back, prize and glass, scaled from a layout 200 units wide, and sets three
 * of them in motion. The other exported functions draw around the origin, as its `inside` callback
 * has to. A prize gets 86 units in each direction, so its light has to end within that.
 */
import type { Creature } from '../../creatures/creature';
import { trace } from '../../creatures/curve';
import { glint, oval, stroke, volume } from '../../creatures/volume';
import { apart, fade, glow, lighter, radial, type Colour, type Pen } from '../../kit';
import { at, scaledArt } from '../../creatures/creature';
import { breathe, drift, spin } from '../../rig/motion';
import { around } from './auras';

/** A prize that drifts in a bubble of glass, 200 units wide. What it holds is drawn around the origin. */
export function inBubble(colour: Colour, width: number, inside: (pen: Pen) => void): Creature {
  // A width of 300 gives 1.5. The art, the prize's place and its drift all use this scale and so
  // stay in proportion.
  const scale = width / 200;
  const draw = scaledArt(scale);
  return {
    parts: [
      { name: 'Light', add: true, art: draw(-118, -118, 236, 236, (pen) => glow(pen, 0, 0, 116, colour, 0.7)) },
      {
        name: 'Belt',
        art: draw(-112, -112, 224, 224, (pen) => {
          around(pen, 10, 98, (i) => {
            glow(pen, 0, 0, 15, colour, 0.9);
            glint(pen, 0, 0, i % 2 ? 6 : 11, lighter(colour, 0.7));
          });
        }),
      },
      {
        name: 'Back',
        art: draw(-92, -92, 184, 184, (pen) => {
          pen.beginPath();
          pen.arc(0, 0, 86, 0, 7);
          pen.fillStyle = radial(pen, 0, 16, 90, [fade(colour, 0.25), [0.7, fade(colour, 0.42)], fade(colour, 0.85)]);
          pen.fill();
        }),
      },
      { name: 'Prize', at: at(scale, 0, 2), art: draw(-86, -86, 172, 172, inside) },
      { name: 'Glass', art: draw(-96, -96, 192, 192, (pen) => glass(pen, colour)) },
    ],
    swim: {
      Light: breathe(0.07, { times: 2 }),
      Belt: spin(0.1),
      // Both motions are merged into one result; if they set the same property, `breathe` wins.
      Prize: (share) => ({ ...drift(0, 3.4 * scale)(share), ...breathe(0.025, { late: 0.2 })(share) }),
    },
  };
}

function glass(pen: Pen, colour: Colour): void {
  pen.beginPath();
  pen.arc(0, 0, 86, 0, 7);
  pen.lineWidth = 7;
  pen.strokeStyle = fade(lighter(colour, 0.35), 0.9);
  pen.stroke();
  // Strokes the same circle again, so the thin white line runs along the middle of the tinted one.
  pen.lineWidth = 2.4;
  pen.strokeStyle = '#ffffffe0';
  pen.stroke();
  apart(pen, () => {
    // The blur is set inside `apart` so that it ends with the two reflections and the glint below
    // stays sharp.
    pen.filter = 'blur(2px)';
    pen.beginPath();
    pen.ellipse(-30, -54, 36, 13, -0.5, 0, 7);
    pen.fillStyle = '#ffffffb0';
    pen.fill();
    pen.beginPath();
    // Canvas angles grow clockwise from the right, so this arc lies at the lower right, opposite
    // the bright spot.
    pen.arc(0, 0, 74, 0.5, 1.5);
    pen.lineWidth = 7;
    pen.strokeStyle = '#ffffff70';
    pen.stroke();
  });
  glint(pen, 52, -50, 12);
}

/** A fat purse with a string, bursting with gold. */
export function purse(pen: Pen, colour: Colour = '#d8342a'): void {
  volume(pen, trace('-22,-30 -34,-46 -14,-42 0,-52 14,-42 34,-46 22,-30 0,-24'), colour);
  volume(pen, trace('-20,-26 20,-26 46,8 44,40 22,56 -22,56 -44,40 -46,8'), colour, {
    marks: (inner) => {
      for (const x of [-26, 0, 26])
        stroke(inner, trace(`${x * 0.4},-26 ${x},10 ${x * 0.8},56`), 3, fade('#3a0206', 0.3));
    },
  });
  // The dark string is 3 units wider than the gold one over it, which leaves an outline of 1.5 on
  // both sides.
  stroke(pen, trace('-22,-28 0,-22 22,-28'), 8, '#6a2c00');
  stroke(pen, trace('-22,-28 0,-22 22,-28'), 5, '#ffd24a');
  volume(pen, oval(0, 16, 21, 21), '#ffc22e', { gloss: 0.95, lineWidth: 2.4 });
  volume(pen, trace('-7,9 7,9 7,23 -7,23'), '#9a5200', { hard: true, gloss: 0, lineWidth: 1.4 });
}

/** A ray gun's crystal. */
export function laserCrystal(pen: Pen): void {
  glow(pen, 0, 0, 74, '#ff5ad0', 0.8);
  for (const side of [-1, 1]) {
    volume(
      pen,
      trace('30,-34 50,-12 50,22 30,42 38,4').map(([x, y]) => [x * side, y] as const),
      '#8fa2b8',
      { gloss: 0.95 },
    );
  }
  volume(pen, trace('0,-56 20,-28 24,20 0,52 -24,20 -20,-28'), '#ff4ac0', { hard: true, gloss: 1 });
  stroke(pen, trace('0,-54 -6,-16 0,50'), 2.4, '#ffffffd0');
  stroke(pen, trace('-20,-28 -6,-16 20,-28'), 2, '#ffffffa0');
  glint(pen, 7, -24, 13);
}

/** A round bomb with a burning fuse. */
export function bomb(pen: Pen): void {
  // The fuse comes before the body, which then covers its lower end. The spark further down sits
  // at its free end, near 42,-50.
  stroke(pen, trace('18,-36 28,-50 42,-50'), 8, '#5a3a14');
  stroke(pen, trace('18,-36 28,-50 42,-50'), 5, '#e8c27a');
  volume(pen, oval(0, 8, 46, 46), '#3c4a66', { gloss: 1, lineWidth: 3.4 });
  volume(pen, trace('2,-42 24,-34 18,-22 -2,-30'), '#9fb0c8', { hard: true, lineWidth: 2.4 });
  volume(pen, oval(0, 12, 19, 17), '#ff5a2a', { lineWidth: 2.4 });
  stroke(pen, trace('-8,12 8,12'), 4, '#fff0c0');
  stroke(pen, trace('0,4 0,20'), 4, '#fff0c0');
  glow(pen, 44, -52, 24, '#ffb03c', 1);
  glint(pen, 44, -52, 16, '#fff6c8');
}

export function thunderbolt(pen: Pen): void {
  // The glow's radius of 72 stays within the 86 units that `inBubble` leaves for a prize.
  glow(pen, 0, 0, 72, '#7ad8ff', 0.9);
  volume(pen, trace('12,-60 -34,8 -6,6 -16,58 36,-14 8,-12 26,-58'), '#ffe23a', {
    hard: true,
    gloss: 1,
    lineWidth: 5,
    line: '#7a4a00',
  });
  glint(pen, 4, -30, 12);
}
