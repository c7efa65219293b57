/*
 * Paints the parts of cannons in code, each picked by the name of its picture. Small factories
 * take colours, or the look of a whole gun, and return a painter, which gets a pen and the box of
 * one picture and fits its shapes to that box. The table of painters ties picture names to these
 * factories, to shared painters or to drawings written in place. Many painters move and scale the
 * pen and leave it so, which means a caller has to give each picture a pen state of its own.
 */
import { flip, trace } from '../../creatures/curve';
import { oval, stroke, volume } from '../../creatures/volume';
import { caption, CAPTIONS, downwards, fade, glow, lighter, random, type Colour, type Pen } from '../../kit';
import type { GunLook } from '../../weapons/gun-look';
import { paintBarrel, paintHouse } from '../../weapons/gun-paint';
import { band, barrel, dome, muzzle } from '../../weapons/metal';
import type { Painter } from '../sprites';

/** Highest point of a gun above its pivot: heads stand higher than an open muzzle. */
const gunTop = ({ head }: GunLook) => (head ? 73 : 60);

/** A whole gun as large as the box allows, its foot at the lower edge. */
export const whole =
  (look: GunLook): Painter =>
  (pen, { w, h }) => {
    const house = look.house ?? 21;
    const below = 8 + house * 0.86;
    const across = look.wings || look.head ? 74 : 2 * house + 6;
    // The tighter direction sets the size, so the gun keeps its proportions. With the default
    // house of 21 and neither wings nor head, the gun is 60 + 26.06 high and 48 wide; in a box of
    // 96 x 200 the width decides, as 96 / 48 = 2 is less than 200 / 86.06 = 2.32.
    const size = Math.min(h / (gunTop(look) + below), w / across);
    // The pivot becomes the origin, `below` gun units over the lower edge: y = 200 - 52.12 in that
    // example. Room left over in a tall box stays above the gun.
    pen.translate(w / 2, h - below * size);
    pen.scale(size, size);
    paintBarrel(pen, look);
    paintHouse(pen, look);
  };

/** A soft light that comes and goes over the body. */
const light =
  (colour: Colour, strength = 0.9): Painter =>
  (pen, { w, h }) => {
    pen.translate(w / 2, h / 2);
    // The glow has one radius, so the pen is stretched to make its circle an ellipse: in a box of
    // 200 x 100 the radius of 50 becomes 100 sideways.
    pen.scale(w / h, 1);
    glow(pen, 0, 0, h / 2, colour, strength);
  };

/**
 * The shorter side sets the radius, so the stone stays inside a long box: 100 x 60 gives 20.4.
 */
const gem =
  (colour: Colour, rim: Colour): Painter =>
  (pen, { w, h }) =>
    dome(pen, w / 2, h / 2, Math.min(w, h) * 0.34, colour, rim);

/** A plate of metal with rivets. */
const plate =
  (metal: Colour, trim: Colour): Painter =>
  (pen, { w, h }) => {
    const edge = Math.min(w, h) * 0.16;
    volume(pen, oval(w / 2, h / 2, w / 2 - 3, h / 2 - 3), metal);
    for (const y of [edge * 1.6, h - edge * 1.6]) band(pen, w / 2, y, w * 0.6, edge, trim);
  };

const tube =
  (metal: Colour, trim: Colour, glowing: Colour): Painter =>
  (pen, { w, h }) => {
    barrel(pen, w / 2, 4, h - 2, w * 0.7, w * 0.9, metal);
    band(pen, w / 2, h * 0.22, w * 0.92, Math.max(3, h * 0.04), trim);
    muzzle(pen, w / 2, w * 0.26, w * 0.94, trim, glowing);
  };

/** A wing that spreads to the right from the middle of its left edge. */
const wing =
  (colour: Colour, bone: Colour): Painter =>
  (pen, { w, h }) => {
    pen.translate(0, h / 2);
    pen.scale(w / 100, h / 60);
    volume(pen, trace('0,-4 30,-22 62,-27 97,-22 84,-8 88,6 70,4 64,18 46,12 34,25 20,12 2,8'), colour);
    for (const tip of ['64,-26', '86,-8', '66,15']) stroke(pen, trace(`2,0 ${tip}`), 3, bone);
  };

/** The same with feathers, from the middle of its right edge to the left. */
const feathers =
  (colour: Colour, tip: Colour): Painter =>
  (pen, { w, h }) => {
    pen.translate(w, h / 2);
    // The negative scale turns the x axis round: the points are written as if the wing grew to the
    // right, yet it grows to the left from the right edge.
    pen.scale(-w / 100, h / 80);
    // Long feathers come first and shorter ones overlap them: the reach falls from 96 to 31 while
    // y goes down from -26 to 29.
    for (let row = 0; row < 6; row++) {
      const reach = 96 - row * 13;
      const y = -26 + row * 11;
      volume(pen, trace(`0,${y * 0.3} ${reach * 0.6},${y - 8} ${reach},${y - 2} ${reach * 0.7},${y + 9} 0,8`), colour, {
        marks: (inner) => stroke(inner, trace(`${reach * 0.75},${y} ${reach},${y - 2}`), 12, tip),
      });
    }
  };

/** A flickering bolt from the foot to the top. */
function bolts(pen: Pen, w: number, h: number, seed: string, colour: Colour): void {
  const dice = random(seed);
  for (const side of [-1, 1]) {
    const points = Array.from({ length: 7 }, (_, i) => {
      // Each bolt keeps to its own half, 0.12 to 0.38 of the width from the middle, so the space
      // between them stays free. The seven points climb from 0.95 to 0.05 of the height.
      return [w / 2 + side * w * (0.12 + dice.between(0, 0.26)), h * (0.95 - i * 0.15)] as const;
    });
    // Appending 70 adds an alpha of 112 / 255, which needs a colour written as six hex digits. The
    // wide tinted stroke must go under the thin white one to show as its halo.
    stroke(pen, points, 7, `${colour}70` as Colour);
    stroke(pen, points, 2.6, '#ffffff');
  }
}

/** Flames that lick up beside the barrel, a little different in each picture. */
const flames: Painter = (pen, { w, h }, { name }) => {
  // The name is the seed because the pictures 12body_01 to 12body_12 share this painter.
  const dice = random(name);
  for (const place of [0.2, 0.29, 0.37, 0.63, 0.71, 0.8]) {
    const x = w * place;
    // The last factor makes flames tallest about 0.2 of the width from the middle: at 0.29 it is
    // 0.98, at the outer 0.2 only 0.8.
    const tall = h * (0.3 + dice.between(0, 0.34)) * (1 - Math.abs(Math.abs(place - 0.5) - 0.2) * 2);
    const lean = dice.between(-10, 10);
    // Three flames lie inside one another and must go from large to small, or the red one would
    // cover the rest. `tall` and `lean` are drawn before this loop, so the layers share one foot
    // and bend the same way.
    for (const [reach, colour] of [
      [1, '#ff5a1c'],
      [0.7, '#ff9a2c'],
      [0.42, '#ffe9a0'],
    ] as const) {
      const half = w * 0.055 * reach;
      const top = h * 0.94 - tall * reach;
      pen.beginPath();
      pen.moveTo(x - half, h * 0.94);
      pen.quadraticCurveTo(x - half * 1.8, (h * 0.94 + top) / 2, x + lean * reach, top);
      pen.quadraticCurveTo(x + half * 1.8, (h * 0.94 + top) / 2, x + half, h * 0.94);
      pen.fillStyle = fade(colour, 0.8);
      pen.fill();
    }
  }
};

const GOLD: Colour = '#f0ac2c';

/** The left half of a golden toad, which the body mirrors. */
const toadHalf: Painter = (pen, { w, h }) => {
  // The origin is the lower right corner and the box counts as 50 wide, so x = 0 is the line of
  // the mirror. The shapes run on past it, as far as 44, so that no outline closes along the seam.
  pen.translate(w, h);
  pen.scale(w / 50, h / 100);
  volume(pen, trace('0,-84 -14,-88 -26,-80 -40,-60 -45,-38 -42,-16 -28,-4 0,-1 30,-4 44,-38 26,-80 14,-88'), GOLD);
  volume(pen, trace('0,-60 -22,-54 -30,-34 -24,-14 0,-8 24,-14 30,-34 22,-54'), '#fff0b0', { lineWidth: 1.4 });
  for (const [x, y] of [
    [-34, -52],
    [-37, -30],
    [-28, -66],
  ] as const) {
    volume(pen, oval(x, y, 3.4, 3), '#c9780f', { lineWidth: 1 });
  }
  muzzle(pen, 0, -84, 34, '#d98a14', '#ff5a4a');
};

const leg: Painter = (pen, { w, h }) => {
  pen.scale(w / 100, h / 100);
  volume(pen, trace('98,96 60,98 26,86 6,60 8,34 24,28 36,44 48,20 60,26 62,52 88,66'), GOLD);
};

const eye: Painter = (pen, { w, h }) => {
  volume(pen, oval(w / 2, h / 2, w * 0.44, h * 0.44), '#ffffff');
  volume(pen, oval(w * 0.48, h * 0.46, w * 0.2, h * 0.24), '#1c1208', { lineWidth: 1 });
  volume(pen, oval(w * 0.42, h * 0.36, w * 0.07, h * 0.07), '#ffffff', { lineWidth: 0.1 });
};

/** A jar with sweets in it. */
const sweets =
  (glass: Colour): Painter =>
  (pen, { w, h }, { name }) => {
    const dice = random(name);
    volume(pen, oval(w / 2, h / 2, w / 2 - 3, h / 2 - 3), glass, {
      marks: (inner) => {
        for (let i = 0; i < 14; i++) {
          const colour = (['#ff5a9a', '#ffd83c', '#5fd8ff', '#8fe85a'] as const)[i % 4]!;
          const [x, y] = [dice.between(w * 0.16, w * 0.84), dice.between(h * 0.4, h * 0.9)];
          volume(inner, oval(x, y, w * 0.09, w * 0.09), colour, { lineWidth: 1 });
        }
      },
    });
  };

/** Rises from blue to red. */
const heat: Painter = (pen, { w, h }) => {
  pen.fillStyle = downwards(pen, { y: 0, h }, ['#fff0a0', [0.4, '#ff7a2c'], '#e0201c']);
  pen.fillRect(0, 0, w, h);
};

const STEEL: Colour = '#5c6a78';
const BRASS: Colour = '#e8b23c';

/** What the parts of the cannons look like, by the names of their pictures. */
export const CANNON_PAINTERS: Readonly<Record<string, Painter>> = {
  '01putongpao01': whole({ metal: '#7f95ab', trim: '#f0b43c', light: '#ffe08a', width: 24 }),
  '02emopao01': whole({ metal: '#5a2a6e', trim: '#ff5a3c', light: '#ff7a5c', width: 17, house: 15 }),
  '02emopao02': wing('#8a2a5c', '#ff8a5c'),
  '02emopao03': gem('#ff5a3c', '#f0b43c'),
  '02emopao04': light('#ff6a4c'),
  '03tianshi01': whole({ metal: '#dfeaf8', trim: '#f2c04a', light: '#a8ecff', width: 17, house: 15 }),
  '03tianshi02': feathers('#ffffff', '#bfe4ff'),
  '03tianshi03': light('#a8ecff', 0.5),
  '04jixiepao01': whole({ metal: '#6d7c8c', trim: '#3fa7e8', light: '#7fe8ff', barrels: 2, width: 21, house: 18 }),
  '04jixiepao02': light('#7fe8ff'),
  '04jixiepao03': light('#7fe8ff'),
  '04jixiepao04': plate(STEEL, '#3fa7e8'),
  '04jixiepao05': plate(STEEL, '#3fa7e8'),
  '04jixiepao06': tube('#6d7c8c', '#3fa7e8', '#7fe8ff'),
  '04jixiepao07': tube('#6d7c8c', '#3fa7e8', '#7fe8ff'),
  '04jixiepao08': light('#7fe8ff'),
  '05hongpao01': whole({ metal: '#c9303a', trim: '#7fd8ff', light: '#9fe8ff', width: 22, house: 17 }),
  '05hongpao02': (pen, { w, h }) => {
    volume(pen, oval(w / 2, h / 2, w * 0.36, h * 0.46), '#4fc8ff', { gloss: 1, line: '#0a3c6a' });
    for (const y of [0.16, 0.84]) band(pen, w / 2, h * y, w * 0.66, 9, '#e8f4ff');
  },
  '05hongpao03': light('#7fd8ff'),
  '05hongpao04': gem('#9fe8ff', '#e8f4ff'),
  jinchan: toadHalf,
  jinchan_qiantui: leg,
  jinchan_houtui: leg,
  // The order of the properties matters: the outline width stands after the spread and so wins
  // over one in CAPTIONS.gold, while a size in there would win over the one given here.
  jinchan_zi: (pen, { w, h }) => caption(pen, '金', w / 2, h / 2, { size: h * 0.8, ...CAPTIONS.gold, outlineWidth: 3 }),
  jinchan_yanjing: eye,
  paozj: whole({
    metal: '#4d6a86',
    trim: '#d9e6f0',
    light: '#8fd8ff',
    barrels: 3,
    width: 20,
    house: 22,
    wings: 'fins',
  }),
  guangxiao: light('#8fd8ff'),
  paopaotang01: sweets('#a8ecff'),
  paopaotang02: sweets('#ffb0dc'),
  paopaotang03: (pen, { w, h }) => {
    volume(pen, oval(w / 2, h * 0.5, w * 0.4, h * 0.36), '#ff7ab8');
    // The wrapper's two ends are written sideways, and swapping x and y stands them on end: on
    // side 1 the point 24,-22 becomes -15.4,32.4, below the sweet's middle.
    for (const side of [-1, 1]) {
      pen.save();
      pen.translate(w / 2, h / 2);
      volume(
        pen,
        flip(side, '10,0 24,-22 27,0 24,22').map(([x, y]) => [y * 0.7, x * 1.35] as const),
        '#ffd83c',
      );
      pen.restore();
    }
  },
  jtl_01: plate(STEEL, BRASS),
  jtl_02: heat,
  jtl_03: plate('#7d8b98', BRASS),
  jtl_04: (pen, { w, h }) => band(pen, w / 2, h / 2, w - 2, h * 0.5, BRASS),
  jtl_05: (pen, { w, h }) => {
    volume(pen, oval(w / 2, h / 2, w / 2 - 3, h / 2 - 3), STEEL, { gloss: 0.9 });
    dome(pen, w / 2, h * 0.52, w * 0.22, '#ffc25c', BRASS);
  },
  jtl_06: plate('#4a5662', BRASS),
  jtl_07: (pen, { w, h }) => barrel(pen, w / 2, 1, h - 1, w - 3, w - 3, '#8a98a6'),
  xjbody: whole({ metal: '#2f4a8c', trim: '#9fd0ff', light: '#7fb0ff', width: 22, house: 17 }),
  xjbody2: (pen, { w, h }) => {
    pen.translate(w / 2, h * 0.52);
    // The box counts as 102 x 116 from here on. The farthest points, 49 to the side and 56 up,
    // stay inside it, since it reaches 51 and about 60 from the origin.
    pen.scale(w / 102, h / 116);
    for (const side of [-1, 1]) {
      volume(pen, flip(side, '4,4 20,-12 38,-26 47,-56 49,-20 40,6 22,20 6,24'), '#3a5cb0', { gloss: 0.9 });
      volume(pen, flip(side, '8,20 26,18 38,10 33,26 16,32'), '#22386e');
      stroke(pen, flip(side, '14,4 34,-10 43,-36'), 3, '#9fd0ff');
    }
  },
  dwbody_01: whole({ metal: '#e8b02c', trim: '#b5202c', light: '#fff0b0', head: 'dragon', wings: 'blades' }),
  '12body': whole({ metal: '#3a3440', trim: '#ff6a2c', light: '#ff9a4c', width: 18, house: 16 }),
  '13body': whole({ metal: '#4a5ad8', trim: '#ffe04a', light: '#d8f0ff', house: 18 }),
  '13body_01': (pen, { w, h }) => bolts(pen, w, h, 'thunder', '#9fb8ff'),
  '14xuanbing': whole({ metal: '#8fd8f8', trim: '#ffffff', light: '#d8fbff', head: 'crystal', house: 19 }),
  qian20: whole({ metal: '#46525e', trim: '#8fa6b8', light: '#9fffd0', head: 'rocket', wings: 'blades' }),
  ...Object.fromEntries(Array.from({ length: 12 }, (_, i) => [`12body_${String(i + 1).padStart(2, '0')}`, flames])),
};

/** The stands' trimming. */
export const TRIMS: Readonly<Record<number, Colour>> = {
  1: '#f0b43c',
  2: '#ff5a3c',
  3: '#f2c04a',
  4: '#3fa7e8',
  5: '#7fd8ff',
  6: '#5fae3c',
  7: '#d9e6f0',
  8: '#8fe8ff',
  9: '#e8b23c',
  10: '#9fd0ff',
  11: '#b5202c',
  12: '#ff6a2c',
  13: '#ffe04a',
  14: '#ffffff',
  15: lighter('#8fa6b8', 0.1),
};
