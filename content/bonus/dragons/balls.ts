/*
 * Paints the balls of the dragon bonus and sorts them into two records of pictures by client name.
 * Spheres are the common base: pearls add a curl, the ball for all dragons gathers small ones in a
 * ring, and multipliers add a disc with text. All are drawn around the origin, because they share
 * one square box that reaches 46 units each way. Glows are sized to end inside it.
 */
import { apart, caption, fade, glow, lighter, darker, radial, type Colour, type Pen } from '../../kit';
import { glint, oval, volume } from '../../creatures/volume';
import { art, type Art } from '../../rig/rig';

/**
 * The keys are also the names that the client asks for, and the lights at the end derive theirs by
 * dropping Ball. The order sets the places in the ring.
 */
const COLOURS: Readonly<Record<string, Colour>> = {
  WhiteBall: '#e8f4ff',
  BlueBall: '#2f8ff0',
  GreenBall: '#1fb86a',
  RedBall: '#f0303a',
  PurpleBall: '#a040f0',
};
const GOLD: Colour = '#ffb52a';

/**
 * The glow reaches 1.6 radii, so the largest sphere here, 27, needs 43.2 of the 46 units.
 */
function sphere(pen: Pen, colour: Colour, radius: number): void {
  glow(pen, 0, 0, radius * 1.6, colour, 0.8);
  pen.beginPath();
  // An end angle of 7 is more than a full turn, which the canvas draws as a whole circle.
  pen.arc(0, 0, radius, 0, 7);
  // The centre of the shading lies up and to the left, which puts the highlight there and the dark
  // rim opposite.
  pen.fillStyle = radial(pen, -radius * 0.3, -radius * 0.36, radius * 1.35, [
    lighter(colour, 0.85),
    [0.35, colour],
    [1, darker(colour, 0.55)],
  ]);
  pen.fill();
  pen.lineWidth = 2.4;
  pen.strokeStyle = darker(colour, 0.7);
  pen.stroke();
}

/** A dragon's own pearl, with a curl of cloud inside. */
const pearl = (colour: Colour) => (pen: Pen) => {
  sphere(pen, colour, 25);
  pen.lineWidth = 3.4;
  pen.strokeStyle = fade(lighter(colour, 0.7), 0.75);
  // Three arcs about a third of a turn apart. Each has its centre 8 from the middle and a radius
  // of 8, so they all curl around the middle.
  for (const turn of [0, 2.1, 4.2]) {
    pen.beginPath();
    pen.arc(Math.cos(turn) * 8, Math.sin(turn) * 8, 8, turn, turn + 3.4);
    pen.stroke();
  }
  glint(pen, -9, -11, 9);
};

/** Counts for every dragon: all colours in one ring. */
const forAll = (pen: Pen) => {
  glow(pen, 0, 0, 46, GOLD, 0.9);
  Object.values(COLOURS).forEach((colour, i) => {
    apart(pen, () => {
      // The divisor is the number of colours and has to change with them. The angle counts from
      // zero for each ball, so the pen must be back in place after the last one.
      pen.rotate((i * 2 * Math.PI) / 5);
      pen.translate(0, -18);
      sphere(pen, colour, 11);
    });
  });
  sphere(pen, GOLD, 12);
  glint(pen, -4, -5, 8);
};

const times = (text: string, gold: boolean) => (pen: Pen) => {
  if (gold) {
    // Twelve points, 30 degrees apart, reach out to 40; they are drawn before the sphere, which
    // covers their bases.
    for (let i = 0; i < 12; i++) {
      apart(pen, () => {
        pen.rotate((i * Math.PI) / 6);
        volume(
          pen,
          [
            [-5, -26],
            [0, -40],
            [5, -26],
          ],
          '#ffe27a',
          { lineWidth: 1.2 },
        );
      });
    }
  }
  sphere(pen, gold ? GOLD : '#3a6ad8', 27);
  volume(pen, oval(0, 0, 20, 20), gold ? '#c8241f' : '#142a78', { lineWidth: 2 });
  caption(pen, text, 0, 0, {
    size: 24,
    weight: 900,
    fill: ['#fffbe0', '#ffd24a'],
    outline: gold ? '#5a0a00' : '#06123a',
    outlineWidth: 2.6,
  });
  glint(pen, -14, -16, gold ? 10 : 7);
};

/**
 * Light without a body, to lie over a ball that is already there.
 */
const shine = (colour: Colour) => (pen: Pen) => {
  glow(pen, 0, 0, 46, colour, 0.55);
  glow(pen, 0, 0, 20, '#ffffff', 0.3);
};

const ball = (draw: (pen: Pen) => void): Art => art(-46, -46, 92, 92, draw);

/** Every ball by the name that the client asks for, and what lies over it: a light, or for multipliers the ball itself. */
export function balls(): { items: Record<string, Art>; shines: Record<string, Art> } {
  const named = (name: string) => `點擊效果/${name}`;
  const items: Record<string, Art> = { [named('Torvane_Ball')]: ball(forAll) };
  const shines: Record<string, Art> = { [named('Torvane_Ball_Shine')]: ball(shine(GOLD)) };
  for (const [name, colour] of Object.entries(COLOURS)) {
    items[named(name)] = ball(pearl(colour));
    shines[named(`${name}_Shine`)] = ball(shine(colour));
  }
  for (const text of ['2X', '3X', '4X', '5X']) {
    items[named(text)] = ball(times(text, false));
    // The very same picture under the same name in both records, so a multiplier's shine covers it
    // exactly.
    shines[named(text)] = items[named(text)]!;
    // There is no gold 2X, so three gold balls join the four plain ones.
    if (text === '2X') continue;
    items[named(`${text}_Gold`)] = ball(times(text, true));
    shines[named(`${text}_Gold`)] = items[named(`${text}_Gold`)]!;
  }
  return { items, shines };
}

/** The light that a dragon lends to a stone. */
export const LIGHTS = Object.entries(COLOURS).map(([name, colour]) => [name.replace('Ball', ''), colour] as const);
