/*
 * Builds two treasures as creatures: a wheel of fortune and a junk loaded with gold. Each scales a
 * fixed drawing to the wanted width, paints its parts around their own origins and then names the
 * motions that move those parts. The keys in swim must match the part names. On the ship, sails,
 * gold and hull hang from one bare joint, so that rocking it carries them all, while the glow
 * stays outside.
 */
import { apart, caption, CAPTIONS, darker, glow, lighter, linear, radial, type Colour, type Pen } from '../kit';
import { both, breathe, drift, spin, swing } from '../rig/motion';
import { at, scaledArt, type Creature } from './creature';
import { trace } from './curve';
import { lamp } from './fish/fish-paint';
import { gold, GOLD } from './gold';
import { jewel } from './animals/turtle';
import { oval, stroke, tube, volume } from './volume';

const SECTORS: readonly Colour[] = [
  '#e8303a',
  '#ffb31f',
  '#1fa85a',
  '#2a78e8',
  '#a43ae0',
  '#ff7a1f',
  '#18b3c8',
  '#e83a90',
];

/** A wheel of fortune that turns under a fixed pointer, with prizes or, without any, with jewels on its fields. */
export function wheel(width: number, prizes: readonly string[] = []): Creature {
  // The drawing is laid out about 130 units wide, so a width of 260 gives a scale of 2.
  const scale = width / 130;
  const draw = scaledArt(scale);
  return {
    parts: [
      { name: 'Glow', add: true, art: draw(-80, -80, 160, 160, (pen) => glow(pen, 0, 0, 78, '#ffd24a', 0.7)) },
      {
        name: 'Wheel',
        art: draw(-66, -66, 132, 132, (pen) => {
          volume(pen, oval(0, 0, 62, 62), GOLD);
          // Without prizes there are eight empty fields, and an empty text leads to the jewel
          // further down.
          const fields = prizes.length > 0 ? prizes : SECTORS.map(() => '');
          fields.forEach((prize, i) => {
            // Starts at the top and steps back half a field, so that the first field is centred
            // under the pointer. With eight fields it spans -112.5 to -67.5 degrees.
            const [from, to] = [i, i + 1].map(
              (step) => (step / fields.length) * 2 * Math.PI - Math.PI / 2 - Math.PI / fields.length,
            ) as [number, number];
            // A ninth field takes the first colour again.
            const colour = SECTORS[i % SECTORS.length]!;
            pen.beginPath();
            pen.moveTo(0, 0);
            pen.arc(0, 0, 52, from, to);
            pen.closePath();
            pen.fillStyle = radial(pen, 0, 0, 54, [lighter(colour, 0.5), [0.5, colour], [1, darker(colour, 0.3)]]);
            pen.fill();
            pen.lineWidth = 1.6;
            pen.strokeStyle = '#fff0b0';
            pen.stroke();
            apart(pen, () => {
              // Turns the middle of the field to the top, so one fixed spot above the hub serves
              // all fields and the text has its feet towards the centre. The first field needs no
              // turn. The turn must end with this block, or the angles would add up.
              pen.rotate((from + to) / 2 + Math.PI / 2);
              if (prize) caption(pen, prize, 0, -37, { size: 14, ...CAPTIONS.white, weight: 900 });
              else jewel(pen, 0, -36, 6.5, lighter(colour, 0.45));
            });
          });
        }),
      },
      {
        name: 'Lamps',
        art: draw(-66, -66, 132, 132, (pen) => {
          // Sixteen lamps in two alternating colours sit at radius 57, between the fields' edge at
          // 52 and the rim at 62. The ring looks the same again after two lamps, an eighth of a
          // turn.
          for (let i = 0; i < 16; i++) {
            const angle = (i / 16) * 2 * Math.PI;
            lamp(pen, Math.cos(angle) * 57, Math.sin(angle) * 57, 2.8, i % 2 ? '#ff5a3a' : '#fff29a');
          }
          // Covers the point where the fields meet.
          jewel(pen, 0, 0, 14, '#ff3a4a');
        }),
      },
      {
        name: 'Pointer',
        at: at(scale, 0, -60),
        art: draw(-14, -14, 28, 34, (pen) =>
          volume(pen, trace('-11,-10 0,-12 11,-10 8,2 0,16 -8,2'), '#ff3a3a', { line: '#5a0a00' }),
        ),
      },
    ],
    swim: { Wheel: spin(), Lamps: spin(1 / 8), Glow: breathe(0.1, { times: 2 }), Pointer: swing(5, { times: 8 }) },
  };
}

export interface ShipLook {
  hull: Colour;
  trim: Colour;
  sail: Colour;
  /**
   * A skull sign is drawn as a shape, any other text as a caption, and an empty one leaves the
   * sail blank.
   */
  sign: string;
  light: Colour;
}

export const SHIPS: Record<string, ShipLook> = {
  幽灵宝船: { hull: '#3f6a62', trim: '#7fd8b0', sail: '#a8e6cf', sign: '☠', light: '#3affb0' },
  八仙仙舟: { hull: '#b3362a', trim: '#ffc83a', sail: '#ffe9b8', sign: '八', light: '#ffd24a' },
};

/** A junk under full sail with its hold full of gold, heading left. */
export function ship(look: ShipLook, width: number): Creature {
  const scale = width / 170;
  const draw = scaledArt(scale);
  // The origin is near the foot of the mast, and the sail rises from it into negative y. The
  // margins leave space for the mast, which runs from 8 below to 6 above the sail's height.
  const sail = (w: number, h: number, sign = '') =>
    draw(-w / 2 - 12, -h - 10, w + 24, h + 20, (pen) => {
      // The mast goes first so that the sail hangs in front of it.
      tube(
        pen,
        [
          [0, 8],
          [0, -h - 6],
        ],
        4,
        '#7a4a22',
      );
      volume(
        pen,
        [
          [-w * 0.46, -4],
          [-w * 0.62, -h * 0.5],
          [-w * 0.36, -h],
          [w * 0.36, -h * 0.92],
          [w * 0.5, -h * 0.45],
          [w * 0.42, -2],
        ],
        look.sail,
        {
          gloss: 0.3,
          marks: (inner) => {
            // Four battens divide the height into fifths. They are drawn wider than the sail, and
            // the clip that volume sets before it calls marks trims them to the cloth.
            for (let i = 1; i < 5; i++)
              stroke(
                inner,
                [
                  [-w * 0.7, (-h * i) / 5],
                  [0, (-h * i) / 5 + 3],
                  [w * 0.6, (-h * i) / 5 + 1],
                ],
                1.8,
                darker(look.sail, 0.45),
              );
          },
        },
      );
      if (sign === '☠') skull(pen, -w * 0.06, -h * 0.52, w * 0.2);
      else if (sign) caption(pen, sign, -w * 0.06, -h * 0.5, { size: w * 0.5, weight: 900, fill: ['#c8281a'] });
    });
  return {
    parts: [
      {
        name: 'Glow',
        add: true,
        art: draw(-100, -80, 200, 160, (pen) => {
          // Flattens the round glow into an oval about 196 wide and 141 high; its centre moves
          // from y 20 to 14.4 with it.
          pen.scale(1, 0.72);
          glow(pen, 0, 20, 98, look.light, 0.5);
        }),
      },
      { name: 'Ship', bare: true },
      { name: 'BackSail', parent: 'Ship', at: at(scale, 46, 14), art: sail(40, 62) },
      { name: 'MainSail', parent: 'Ship', at: at(scale, 4, 14), art: sail(62, 86, look.sign) },
      { name: 'FrontSail', parent: 'Ship', at: at(scale, -42, 16), art: sail(40, 58) },
      { name: 'Gold', parent: 'Ship', at: at(scale, 2, 24), art: draw(-50, -30, 100, 36, (pen) => gold(pen, 88, 22)) },
      {
        name: 'Hull',
        parent: 'Ship',
        at: at(scale, 0, 20),
        art: draw(-98, -46, 192, 100, (pen) => {
          volume(pen, trace('-86,-14 -60,2 40,2 56,-8 76,-26 84,-24 76,10 56,34 -44,38 -70,20'), look.hull, {
            marks: (inner) => {
              // The planks also overrun the hull and are trimmed by the same kind of clip. Their
              // spacing narrows from 9 at the ends to 7 amidships, which gives them their sweep.
              for (let i = 0; i < 4; i++)
                stroke(
                  inner,
                  [
                    [-90, -4 + i * 9],
                    [-40, 10 + i * 8],
                    [50, 10 + i * 7],
                    [86, -10 + i * 9],
                  ],
                  1.6,
                  darker(look.hull, 0.5),
                );
              // Five portholes at x -42, -23, -4, 15 and 34, each a raised ring with a lit disc
              // inside. Being marks, they lie beneath the hull's own shade and shine.
              for (let i = 0; i < 5; i++) {
                const x = -42 + i * 19;
                volume(inner, oval(x, 19, 5, 5), look.trim, { lineWidth: 1.6 });
                inner.beginPath();
                inner.arc(x, 19, 2.6, 0, 7);
                inner.fillStyle = radial(inner, x, 19, 3, ['#ffffff', look.light]);
                inner.fill();
              }
            },
          });
          // The rail follows the hull's upper edge, so it is drawn after the volume, where no clip
          // cuts it. The broad dark line under the narrow one leaves an edge of 1.1 on both sides.
          stroke(pen, trace('-84,-13 -58,3 40,3 57,-7 79,-25'), 5.4, darker(look.trim, 0.65));
          stroke(pen, trace('-84,-13 -58,3 40,3 57,-7 79,-25'), 3.2, look.trim);
          volume(pen, trace('-92,-20 -82,-24 -72,-10 -80,-4'), look.trim);
          lamp(pen, 80, -30, 4, look.light);
        }),
      },
    ],
    swim: {
      Ship: both(swing(3), drift(0, 3 * scale, { late: 0.25 })),
      MainSail: breathe(0.04, { alongY: 0, times: 2 }),
      FrontSail: both(breathe(0.05, { alongY: 0, times: 2, late: 0.2 }), swing(1.6)),
      BackSail: breathe(0.05, { alongY: 0, times: 2, late: 0.4 }),
      Glow: breathe(0.08, { times: 2 }),
    },
  };
}

/**
 * Here size is half the width across the cheeks; the shape reaches from one size above y to 0.9
 * below, so callers place it by its middle.
 */
function skull(pen: Pen, x: number, y: number, size: number): void {
  volume(
    pen,
    [
      [x - size, y - size * 0.2],
      [x - size * 0.6, y - size],
      [x + size * 0.6, y - size],
      [x + size, y - size * 0.2],
      [x + size * 0.5, y + size * 0.9],
      [x - size * 0.5, y + size * 0.9],
    ],
    '#f2fff8',
    { lineWidth: 2 },
  );
  // Mirrors one eye socket to both sides. The gradient spans the whole face, dark at the top, so
  // both sockets share the same shading.
  for (const side of [-1, 1]) {
    pen.beginPath();
    pen.ellipse(x + side * size * 0.42, y - size * 0.05, size * 0.28, size * 0.34, 0, 0, 7);
    pen.fillStyle = linear(pen, 0, y - size, 0, y + size, ['#06211a', '#12a070']);
    pen.fill();
  }
  // Three short upright lines, at -0.26, 0 and 0.26 of the size, part the teeth and stop just
  // above the chin.
  for (let i = -1; i <= 1; i++)
    stroke(
      pen,
      [
        [x + i * size * 0.26, y + size * 0.52],
        [x + i * size * 0.26, y + size * 0.86],
      ],
      1.4,
      '#23483c',
    );
}
