import { apart, caption, CAPTIONS, darker, glow, lighter, linear, radial, type Colour, type Pen } from '../kit';
import { both, breathe, drift, keys, spin, swing } from '../rig/motion';
import { at, scaledArt, type Creature } from './creature';
import type { Spot } from './curve';
import { lamp, paintEye } from './fish-paint';
import { jewel } from './turtle';
import { glint, oval, stroke, tube, volume } from './volume';

const GOLD: Colour = '#ffbe2b';

export function coin(pen: Pen, x: number, y: number, size: number, tilt = 1): void {
  apart(pen, () => {
    pen.translate(x, y);
    pen.scale(tilt, 1);
    volume(pen, oval(0, 0, size, size), GOLD, { lineWidth: 2, line: '#7a3d00', gloss: 0.9 });
    pen.beginPath();
    pen.arc(0, 0, size * 0.68, 0, 7);
    pen.lineWidth = size * 0.12;
    pen.strokeStyle = '#b86a00';
    pen.stroke();
    caption(pen, '福', 0, 0, { size: size * 0.86, weight: 900, fill: ['#8f4a00'] });
  });
}

/** A ship's gold piled up, its foot at y 0. */
export function gold(pen: Pen, width: number, height: number): void {
  volume(pen, [[-width / 2, 0], [-width * 0.36, -height * 0.55], [-width * 0.1, -height], [width * 0.16, -height * 0.92], [width * 0.38, -height * 0.5], [width / 2, 0]], GOLD);
  for (const [x, y, tilt] of [[-0.3, 0.22, 0.8], [-0.12, 0.52, 1], [0.1, 0.34, 0.7], [0.24, 0.6, 0.9], [0.02, 0.78, 1], [0.34, 0.2, 0.8], [-0.22, 0.72, 0.6]] as const) {
    coin(pen, x * width, -y * height, Math.min(width, height) * 0.17, tilt);
  }
  glint(pen, width * 0.1, -height * 0.85, height * 0.2);
}

/** A giant clam whose pearl hatches a dragon's glow. */
export function clam(width: number): Creature {
  const scale = width / 130;
  const draw = scaledArt(scale);
  const half = (up: number) => (pen: Pen) => {
    const rim: Spot[] = Array.from({ length: 11 }, (_, i) => [-58 + i * 11.6, i % 2 ? 6 * up : -3 * up]);
    const back: Spot[] = [[57, -17 * up], [38, -35 * up], [0, -43 * up], [-38, -35 * up], [-57, -17 * up]];
    volume(pen, [...rim, ...back], '#7b5bd6', {
      marks: (inner) => {
        for (let i = 0; i < 9; i++) {
          const x = -52 + i * 13;
          stroke(inner, [[0, -64 * up], [x * 0.7, -34 * up], [x, 6 * up]], 3, i % 2 ? '#c9b6ff90' : '#3f2a8fb0');
        }
      },
    });
  };
  const open: (lean: number) => ReturnType<typeof keys> = (lean) =>
    keys([0, {}], [0.3, { turn: lean, y: -8 * scale }], [0.7, { turn: lean, y: -8 * scale }], [1, {}]);
  return {
    parts: [
      { name: 'Lower', at: at(scale, 0, 19), art: draw(-66, -14, 132, 80, half(-1)) },
      {
        name: 'Flesh',
        at: at(scale, 0, 17),
        art: draw(-54, -14, 108, 28, (pen) => volume(pen, [[-50, 0], [-30, -9], [0, -7], [30, -9], [50, 0], [30, 9], [0, 11], [-30, 9]], '#ff9db8')),
      },
      {
        name: 'Glow',
        at: at(scale, 0, -4),
        add: true,
        art: draw(-62, -62, 124, 124, (pen) => glow(pen, 0, 0, 60, '#5fe0ff', 0.8)),
      },
      {
        name: 'Pearl',
        at: at(scale, 0, -4),
        art: draw(-28, -28, 56, 56, (pen) => {
          volume(pen, oval(0, 0, 24, 24), '#d9f4ff', { gloss: 1, line: '#234a7a' });
          tube(pen, [[-13, 6], [-8, -9], [5, -11], [9, -1], [0, 4], [-3, 11], [9, 13]], 4.6, '#2fa8e0');
          paintEye(pen, { at: [5, -12], size: 2, iris: '#ff3a2a' }, { line: '#0c3a5a' });
          glint(pen, -9, -12, 8);
        }),
      },
      { name: 'Upper', at: at(scale, 0, -22), art: draw(-66, -66, 132, 80, half(1)) },
    ],
    swim: { Upper: open(-9), Glow: breathe(0.18), Pearl: both(breathe(0.03, { times: 2 }), drift(0, 1.5 * scale)), Flesh: breathe(0.04) },
  };
}

const SECTORS: readonly Colour[] = ['#e8303a', '#ffb31f', '#1fa85a', '#2a78e8', '#a43ae0', '#ff7a1f', '#18b3c8', '#e83a90'];

/** A wheel of fortune whose prizes turn under a fixed pointer. */
export function wheel(width: number, prizes: readonly string[]): Creature {
  const scale = width / 130;
  const draw = scaledArt(scale);
  return {
    parts: [
      { name: 'Glow', add: true, art: draw(-80, -80, 160, 160, (pen) => glow(pen, 0, 0, 78, '#ffd24a', 0.7)) },
      {
        name: 'Wheel',
        art: draw(-66, -66, 132, 132, (pen) => {
          volume(pen, oval(0, 0, 62, 62), GOLD);
          prizes.forEach((prize, i) => {
            const [from, to] = [i, i + 1].map((step) => (step / prizes.length) * 2 * Math.PI - Math.PI / 2 - Math.PI / prizes.length) as [number, number];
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
              pen.rotate((from + to) / 2 + Math.PI / 2);
              caption(pen, prize, 0, -37, { size: 14, ...CAPTIONS.white, weight: 900 });
            });
          });
        }),
      },
      {
        name: 'Lamps',
        art: draw(-66, -66, 132, 132, (pen) => {
          for (let i = 0; i < 16; i++) {
            const angle = (i / 16) * 2 * Math.PI;
            lamp(pen, Math.cos(angle) * 57, Math.sin(angle) * 57, 2.8, i % 2 ? '#ff5a3a' : '#fff29a');
          }
          jewel(pen, 0, 0, 14, '#ff3a4a');
        }),
      },
      {
        name: 'Pointer',
        at: at(scale, 0, -60),
        art: draw(-14, -14, 28, 34, (pen) => volume(pen, [[-11, -10], [0, -12], [11, -10], [8, 2], [0, 16], [-8, 2]], '#ff3a3a', { line: '#5a0a00' })),
      },
    ],
    swim: { Wheel: spin(), Lamps: spin(1 / 8), Glow: breathe(0.1, { times: 2 }), Pointer: swing(5, { times: 8 }) },
  };
}

/** The three-legged toad that brings money, a coin in its mouth. */
export function toad(width: number): Creature {
  const scale = width / 150;
  const draw = scaledArt(scale);
  const leg = (side: number) =>
    draw(-44, -34, 88, 68, (pen) => {
      volume(pen, [[side * 2, -22], [side * 26, -24], [side * 34, -4], [side * 22, 14], [side * 4, 12]], '#f2a51a');
      volume(pen, [[side * 8, 8], [side * 24, 10], [side * 40, 16], [side * 38, 25], [side * 22, 22], [side * 6, 24]], '#e08f0c');
    });
  return {
    parts: [
      { name: 'Gold', at: at(scale, 0, 62), art: draw(-76, -36, 152, 42, (pen) => gold(pen, 146, 30)) },
      { name: 'LeftLeg', at: at(scale, -30, 26), art: leg(-1) },
      { name: 'RightLeg', at: at(scale, 30, 26), art: leg(1) },
      {
        name: 'Body',
        at: at(scale, 0, 10),
        art: draw(-58, -34, 116, 82, (pen) =>
          volume(pen, [[-46, -6], [-30, -28], [30, -28], [46, -6], [50, 20], [34, 42], [-34, 42], [-50, 20]], '#f6ae22', {
            marks: (inner) => {
              volume(inner, [[-34, 6], [0, -6], [34, 6], [30, 44], [-30, 44]], '#fff0bd', { lineWidth: 1, gloss: 0.2 });
              for (const [x, y, size] of [[-42, 4, 4], [-38, 18, 5], [42, 4, 4], [38, 18, 5]] as const) volume(inner, oval(x, y, size, size), '#ffd768', { lineWidth: 1.4 });
            },
          }),
        ),
      },
      {
        name: 'Head',
        at: at(scale, 0, -12),
        art: draw(-62, -56, 124, 84, (pen) => {
          for (const side of [-1, 1]) volume(pen, oval(side * 30, -30, 17, 17), '#f6ae22');
          volume(pen, [[-54, -4], [-40, -28], [0, -34], [40, -28], [54, -4], [38, 16], [0, 22], [-38, 16]], '#f9b62c', {
            marks: (inner) => {
              for (const [x, y, size] of [[-12, -24, 4], [8, -25, 5], [-2, -16, 3], [-44, -6, 4], [44, -6, 4]] as const) volume(inner, oval(x, y, size, size * 0.8), '#ffdc7a', { lineWidth: 1.4 });
            },
          });
          for (const side of [-1, 1]) paintEye(pen, { at: [side * 30, -31], size: 11, iris: '#e8301a' }, { line: '#5a2a00' });
          stroke(pen, [[-46, -2], [-24, 9], [0, 11], [24, 9], [46, -2]], 3.4, '#5a2a00');
          coin(pen, 0, 14, 13);
          volume(pen, [[-9, -40], [0, -48], [9, -40], [0, -34]], '#ff3a4a', { line: '#5a0a10' });
        }),
      },
    ],
    swim: {
      Head: both(drift(0, 3 * scale), swing(2.4, { late: 0.25 })),
      Body: breathe(0.025, { late: 0.1 }),
      LeftLeg: swing(4, { late: 0.3 }),
      RightLeg: swing(-4, { late: 0.3 }),
    },
  };
}

export interface ShipLook {
  hull: Colour;
  trim: Colour;
  sail: Colour;
  sign: string;
  light: Colour;
}

export const SHIPS: Record<string, ShipLook> = {
  幽灵宝船: { hull: '#3f6a62', trim: '#7fd8b0', sail: '#a8e6cf', sign: '☠', light: '#3affb0' },
  八仙仙舟: { hull: '#b3362a', trim: '#ffc83a', sail: '#ffe9b8', sign: '仙', light: '#ffd24a' },
};

/** A junk under full sail with its hold full of gold, heading left. */
export function ship(look: ShipLook, width: number): Creature {
  const scale = width / 170;
  const draw = scaledArt(scale);
  const sail = (w: number, h: number, sign = '') =>
    draw(-w / 2 - 12, -h - 10, w + 24, h + 20, (pen) => {
      tube(pen, [[0, 8], [0, -h - 6]], 4, '#7a4a22');
      volume(pen, [[-w * 0.46, -4], [-w * 0.62, -h * 0.5], [-w * 0.36, -h], [w * 0.36, -h * 0.92], [w * 0.5, -h * 0.45], [w * 0.42, -2]], look.sail, {
        gloss: 0.3,
        marks: (inner) => {
          for (let i = 1; i < 5; i++) stroke(inner, [[-w * 0.7, (-h * i) / 5], [0, (-h * i) / 5 + 3], [w * 0.6, (-h * i) / 5 + 1]], 1.8, darker(look.sail, 0.45));
        },
      });
      if (sign === '☠') skull(pen, -w * 0.06, -h * 0.52, w * 0.2);
      else if (sign) caption(pen, sign, -w * 0.06, -h * 0.5, { size: w * 0.5, weight: 900, fill: ['#c8281a'] });
    });
  return {
    parts: [
      { name: 'Glow', add: true, art: draw(-100, -80, 200, 160, (pen) => { pen.scale(1, 0.72); glow(pen, 0, 20, 98, look.light, 0.5); }) },
      { name: 'Ship', bare: true },
      { name: 'BackSail', parent: 'Ship', at: at(scale, 46, 14), art: sail(40, 62) },
      { name: 'MainSail', parent: 'Ship', at: at(scale, 4, 14), art: sail(62, 86, look.sign) },
      { name: 'FrontSail', parent: 'Ship', at: at(scale, -42, 16), art: sail(40, 58) },
      { name: 'Gold', parent: 'Ship', at: at(scale, 2, 24), art: draw(-50, -30, 100, 36, (pen) => gold(pen, 88, 22)) },
      {
        name: 'Hull',
        parent: 'Ship',
        at: at(scale, 0, 20),
        art: draw(-92, -34, 184, 88, (pen) => {
          volume(pen, [[-86, -14], [-60, 2], [40, 2], [56, -8], [76, -26], [84, -24], [76, 10], [56, 34], [-44, 38], [-70, 20]], look.hull, {
            marks: (inner) => {
              for (let i = 0; i < 4; i++) stroke(inner, [[-90, -4 + i * 9], [-40, 10 + i * 8], [50, 10 + i * 7], [86, -10 + i * 9]], 1.6, darker(look.hull, 0.5));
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
          stroke(pen, [[-84, -13], [-58, 3], [40, 3], [57, -7], [79, -25]], 5.4, darker(look.trim, 0.65));
          stroke(pen, [[-84, -13], [-58, 3], [40, 3], [57, -7], [79, -25]], 3.2, look.trim);
          volume(pen, [[-92, -20], [-82, -24], [-72, -10], [-80, -4]], look.trim);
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

function skull(pen: Pen, x: number, y: number, size: number): void {
  volume(pen, [[x - size, y - size * 0.2], [x - size * 0.6, y - size], [x + size * 0.6, y - size], [x + size, y - size * 0.2], [x + size * 0.5, y + size * 0.9], [x - size * 0.5, y + size * 0.9]], '#f2fff8', { lineWidth: 2 });
  for (const side of [-1, 1]) {
    pen.beginPath();
    pen.ellipse(x + side * size * 0.42, y - size * 0.05, size * 0.28, size * 0.34, 0, 0, 7);
    pen.fillStyle = linear(pen, 0, y - size, 0, y + size, ['#06211a', '#12a070']);
    pen.fill();
  }
  for (let i = -1; i <= 1; i++) stroke(pen, [[x + i * size * 0.26, y + size * 0.52], [x + i * size * 0.26, y + size * 0.86]], 1.4, '#23483c');
}
