/*
 * Draws the pieces of a sign, a coin with two sides above the middle of a board, and orders them
 * in a tree of parts that hang from 'Sign'. The pictures for the tree are each painted around
 * their own origin, so a part's place and scale come from its entry in the list and not from its
 * painter. Both sides of the coin lie at the same spot under 'Coin'. The rigs beside this code
 * pick parts out of the list by name, so a part that is renamed here must be renamed there as
 * well. The word with the multiple is a picture of its own, outside the tree.
 */
import {
  apart,
  caption,
  CAPTIONS,
  darker,
  fade,
  glow,
  lighter,
  panel,
  picture,
  radial,
  type Colour,
  type Pen,
} from '../kit';
import { flip } from '../creatures/curve';
import { glint, oval, volume } from '../creatures/volume';
import { halo, rays, sparkles } from '../specials/light';
import { art, type Part } from '../rig/rig';

const GOLD: Colour = '#ffbe2b';
const RADIUS = 66;

/**
 * Twenty beads stand 18 degrees apart. The count is even, so plain and lighter gold still
 * alternate where the circle closes.
 */
function rim(pen: Pen): void {
  for (let i = 0; i < 20; i++) {
    apart(pen, () => {
      pen.rotate((i / 20) * 2 * Math.PI);
      volume(pen, oval(0, -RADIUS - 3, 9.5, 7), i % 2 ? GOLD : lighter(GOLD, 0.4), { lineWidth: 1.8 });
    });
  }
  // The disc comes after the beads and hides their inner part: a bead reaches from 62 to 76, and
  // the disc covers it up to 66.
  volume(pen, oval(0, 0, RADIUS, RADIUS), GOLD, { gloss: 0.95, lineWidth: 2.4 });
}

function enamel(pen: Pen, [light, middle, dark]: readonly [Colour, Colour, Colour]): void {
  pen.beginPath();
  // An end angle of 7 is more than a whole turn of about 6.28, so the arc is a full circle.
  pen.arc(0, 0, RADIUS - 11, 0, 7);
  // The shading is centred 18 above the middle, which keeps the light colour high. The lower edge
  // at y 55 lies 73 from that centre, past the radius of 66, and so takes the darkest colour.
  pen.fillStyle = radial(pen, 0, -18, RADIUS, [light, [0.5, middle], [1, dark]]);
  pen.fill();
  pen.lineWidth = 2.4;
  pen.strokeStyle = '#6b2f00';
  pen.stroke();
}

/** An old coin: nobody knows yet what it is worth. */
const face = art(-84, -84, 168, 168, (pen) => {
  rim(pen);
  enamel(pen, ['#ff7a4a', '#d8241f', '#6e0a12']);
  for (let i = 0; i < 4; i++) {
    apart(pen, () => {
      // The clouds stand on the diagonals, in line with the corners of the square. A corner of the
      // outer square is about 27 from the middle and a cloud begins at 30.5, so a larger square
      // would run into them.
      pen.rotate((i * Math.PI) / 2 + Math.PI / 4);
      // A cloud in each quarter.
      volume(pen, oval(0, -37, 13, 6.5), GOLD, { lineWidth: 1.6 });
      volume(pen, oval(-7, -40, 6, 5.5), lighter(GOLD, 0.3), { lineWidth: 1.4 });
      volume(pen, oval(6, -41, 6.5, 6), lighter(GOLD, 0.3), { lineWidth: 1.4 });
    });
  }
  const square = (size: number) => flip(1, `${-size},${-size} ${size},${-size} ${size},${size} ${-size},${size}`);
  volume(pen, square(19), GOLD, { hard: true, gloss: 0.9, lineWidth: 2 });
  volume(pen, square(11), '#5a0810', { hard: true, gloss: 0, lineWidth: 1.6 });
  glint(pen, -34, -44, 9);
});

/** The side that bears the multiple. */
const reverse = art(-84, -84, 168, 168, (pen) => {
  rim(pen);
  enamel(pen, ['#ffe9a8', '#e8502a', '#7a0d18']);
  // The clip must end with this block: the glint that follows sits about 57 from the middle,
  // outside the clipped circle of 54.
  apart(pen, () => {
    pen.beginPath();
    pen.arc(0, 0, RADIUS - 12, 0, 7);
    pen.clip();
    for (let i = 0; i < 16; i++) {
      const from = (i / 16) * 2 * Math.PI;
      pen.beginPath();
      pen.moveTo(0, 0);
      // A ray is a sixteenth of half a turn wide, half the step between two rays, so rays and gaps
      // are equally wide. It is drawn out to 66 and the clip trims it.
      pen.arc(0, 0, RADIUS, from, from + Math.PI / 16);
      pen.fillStyle = '#ffe27a38';
      pen.fill();
    }
  });
  glint(pen, 40, -40, 10);
});

const board = art(-150, -48, 300, 96, (pen) => {
  apart(pen, () => {
    // The flattening turns a round glow of 148 into one about 47 high to each side, which fits the
    // 48 that the picture has above and below.
    pen.scale(1, 0.32);
    glow(pen, 0, 0, 148, '#ffb52a', 0.7);
  });
  // The ribbon ends are painted before the panel, which reaches out to 118 and covers their inner
  // edges at 104.
  for (const side of [-1, 1]) {
    volume(pen, flip(side, '104,-14 140,-20 128,2 140,24 104,18'), '#a5101f', { hard: true, gloss: 0.3 });
  }
  const skin = { top: '#c8241f', bottom: '#4a0614', frame: '#ffc53a' } as const;
  panel(pen, { x: -118, y: -33, w: 236, h: 66 }, { skin, radius: 26, rim: 6 });
});

const flash = art(-110, -110, 220, 220, (pen) => {
  glow(pen, 0, 0, 108, '#ff9a1a', 0.9);
  glow(pen, 0, 0, 50, '#ffe9a0', 0.7);
  glint(pen, 0, 0, 104, '#ffc83a');
  glint(pen, 0, 0, 72, '#ffe9a0');
  apart(pen, () => {
    pen.rotate(Math.PI / 4);
    glint(pen, 0, 0, 60, '#ffb52a');
  });
});

const ring = art(-100, -100, 200, 200, (pen) => {
  // The strokes share one circle and go from wide and faint to narrow and solid, so the light
  // gathers towards its middle. The widest ends at 95.5, inside the picture's 100.
  for (const [width, alpha] of [
    [15, 0.25],
    [8, 0.5],
    [3, 1],
  ] as const) {
    pen.beginPath();
    pen.arc(0, 0, 88, 0, 7);
    pen.lineWidth = width;
    pen.strokeStyle = fade('#ffe27a', alpha);
    pen.stroke();
  }
});

/** From the back to the front. The client writes the multiple into "MSG" and the amount into "FNT". */
export const SIGN_PARTS: readonly Part[] = [
  { name: 'Sign', bare: true },
  { name: 'Rays', parent: 'Sign', scale: 1.8, add: true, art: rays(84, '#ffb02a', 14) },
  { name: 'Halo', parent: 'Sign', scale: 1.5, add: true, art: halo(84, '#ff8a1a', 0.7) },
  { name: 'Coin', parent: 'Sign', bare: true },
  { name: 'Face', parent: 'Coin', art: face },
  { name: 'Reverse', parent: 'Coin', art: reverse },
  { name: 'MSG', parent: 'Coin', scale: 0.5 },
  { name: 'Board', parent: 'Sign', at: [0, 68], art: board },
  { name: 'FNT', parent: 'Board', at: [0, 1], scale: 0.68 },
  { name: 'Sparks', parent: 'Sign', scale: 1.25, add: true, art: sparkles(84, '#ffe27a', 16) },
  { name: 'Flash', parent: 'Sign', scale: 1.3, add: true, art: flash },
  { name: 'Ring', parent: 'Sign', add: true, art: ring },
];

const COLOURS: Readonly<Record<number, Colour>> = { 3: '#3fb4ff', 7: '#ffb52a', 10: '#d05aff' };

/** The multiple as it stands on the sign, at twice its size. */
export const timesWord = (multiple: 3 | 7 | 10) =>
  picture(232, 176, (pen) => {
    // The assertion holds because the parameter admits just the three numbers that have a colour.
    // A further multiple needs an entry in both places.
    const colour = COLOURS[multiple]!;
    apart(pen, () => {
      pen.translate(116, 88);
      // The glow of 88 becomes 110 wide to each side, which stays within the 116 between the
      // middle and the edge.
      pen.scale(1.25, 1);
      glow(pen, 0, 0, 88, colour, 0.7);
    });
    // The colours and the outline come after the gold style is spread in, so they win over
    // whatever it sets for them.
    const word = (text: string, x: number, size: number) =>
      caption(pen, text, x, 92, {
        size,
        ...CAPTIONS.gold,
        fill: ['#ffffff', lighter(colour, 0.55), colour, lighter(colour, 0.3)],
        outline: darker(colour, 0.82),
        outlineWidth: 9,
        shadow: { colour: '#000a1ec0', blur: 8, y: 4 },
      });
    // Two digits take more room, so 10 is written smaller, 116 instead of 136, and the sign after
    // it moves from 156 to 182.
    const wide = multiple === 10;
    word(`${multiple}`, wide ? 84 : 78, wide ? 116 : 136);
    word('倍', wide ? 182 : 156, 74);
  });
