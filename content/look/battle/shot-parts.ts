/*
 * Turns picture names into painters for shots, muzzle fire, beams, nets and hit marks. Small
 * factories take a colour and sometimes a kind, and return a painter that scales itself to the
 * width and height of the picture it is given. Painters of a series are shared by all its pictures
 * and read the number at the end of the frame's name to know which moment to draw. The exported
 * table joins the two, so its keys have to equal the frame names exactly.
 */
import { flip, trace } from '../../creatures/curve';
import { oval, stroke, volume } from '../../creatures/volume';
import { fade, glow, lighter, linear, type Colour } from '../../kit';
import { drawPosed } from '../../rig/posed';
import { coin } from '../icons';
import { paintCrystals, paintFlash } from '../../weapons/gun-paint';
import { net, shot, type NetLook, type ShotLook } from '../../weapons/rigs';
import type { Painter } from '../sprites';

/** The number at the end of a picture's name, from 0 to 1 over its series. */
const shareOf = (name: string, first: number, last: number): number =>
  (Number(/(\d+)$/.exec(name)![1]) - first) / (last - first);

/**
 * Poses the shot rig a fifth of the way into its idle clip, so the still picture shows it in
 * motion.
 */
const flying =
  (look: ShotLook): Painter =>
  (pen, { w, h }) => {
    const isBall = look.kind === 'ball';
    // A ball is fitted into 40 by 40 units, the other kinds into 40 by 74. A picture of 80 by 148
    // gives a scale of 2, and the smaller ratio wins so that nothing is stretched.
    const size = isBall ? Math.min(w, h) / 40 : Math.min(w / 40, h / 74);
    pen.translate(w / 2, h * (isBall ? 0.5 : 0.46));
    pen.scale(size, size);
    drawPosed(pen, shot('shot', look), 'idle', 0.2);
  };

const thrown =
  (colour: Colour, kind?: NetLook['kind']): Painter =>
  (pen, { w, h }) => {
    // Eight pixels stay free on the shorter side: 100 by 140 gives a radius of 42. A side of 16 or
    // less would leave no radius at all.
    const radius = Math.min(w, h) / 2 - 8;
    pen.translate(w / 2, h / 2);
    drawPosed(pen, net('net', { colour, radius, kind }), undefined);
  };

/** One moment of a burst. */
const burst =
  (colour: Colour, last: number, kind: NetLook['kind'] = 'burst'): Painter =>
  (pen, { w, h }, { name }) => {
    // The divisor leaves room for growth: a side of 270 gives a radius of 100, which touches the
    // edge only once it has grown to 1.35 times that.
    const radius = Math.min(w, h) / 2 / 1.35;
    pen.translate(w / 2, h / 2);
    // The pictures step through the Hit clip without its very start and end. With six of them,
    // number 1 is at 0.08, number 3 at 0.4 and number 6 at 0.88.
    drawPosed(pen, net('burst', { colour, radius, kind }), 'Hit', 0.08 + 0.8 * shareOf(name, 1, last));
  };

/** Fire that leaves the muzzle and fades. */
const fire =
  (colour: Colour, first: number, last: number): Painter =>
  (pen, { w, h }, { name }) => {
    const share = shareOf(name, first, last);
    // For the series 10014 to 10038, picture 10026 has a share of 0.5, so its alpha is 0.625 and
    // its flash measures 0.41 of the shorter side. The last one keeps a quarter of its strength.
    pen.globalAlpha = 1 - share * 0.75;
    pen.translate(w / 2, h * 0.72);
    paintFlash(pen, colour, Math.min(w, h) * (0.34 + share * 0.14));
  };

const beam =
  (colour: Colour): Painter =>
  (pen, { w, h }) => {
    // Broad and faint goes first, narrow and white last, so the core stays on top of its halo.
    for (const [width, tone] of [
      [1, fade(colour, 0.35)],
      [0.5, colour],
      [0.2, '#ffffff'],
    ] as const) {
      // The gradient spans only the layer's own width: at 40 pixels and 0.5 it runs from 10 to 30.
      // Beyond its ends a canvas gradient keeps the end colour, here transparent, so filling the
      // whole picture below adds nothing outside the layer.
      pen.fillStyle = linear(pen, (w * (1 - width)) / 2, 0, (w * (1 + width)) / 2, 0, [
        fade(tone, 0),
        tone,
        fade(tone, 0),
      ]);
      pen.fillRect(0, 0, w, h);
    }
  };

/** Three claws have been here. */
const cut: Painter = (pen, { w, h }) => {
  for (const [x, reach] of [
    [0.3, 0.84],
    [0.5, 1],
    [0.7, 0.88],
  ] as const) {
    // Reach is the share of the height a claw covers. At a height of 200, 0.84 starts at 36 and 1
    // starts at 4, while all three end four pixels above the foot.
    const top = h * (1 - reach) + 4;
    const half = w * 0.055;
    for (const [width, colour] of [
      [2.6, '#5f8fff60'],
      [1.5, '#bfe0ff'],
      [0.7, '#ffffff'],
    ] as const) {
      pen.beginPath();
      // Two curves, down one side and back up the other, make a leaf with pointed ends. A
      // quadratic curve goes only half way to its control point, so at a width of 100 the outer
      // layer bulges about 7 pixels to each side, and claws 20 apart don't touch.
      pen.moveTo(w * x, top);
      pen.quadraticCurveTo(w * x + half * width, h * 0.5, w * x, h - 4);
      pen.quadraticCurveTo(w * x - half * width, h * 0.5, w * x, top);
      pen.fillStyle = colour;
      pen.fill();
    }
  }
};

/**
 * Shared by the first two tongue pictures, so that their main colour stays the same.
 */
const TONGUE: Colour = '#ff6a8a';

const bubble: Painter = (pen, { w, h }) => {
  glow(pen, w / 2, h / 2, w / 2, '#ff9ad0', 0.5);
  volume(pen, oval(w / 2, h / 2, w * 0.44, h * 0.44), '#ff8fc8', { gloss: 1 });
  volume(pen, oval(w * 0.36, h * 0.3, w * 0.12, h * 0.09, -0.5), '#ffffff', { lineWidth: 0.1 });
};

const blade: Painter = (pen, { w, h }) => {
  pen.translate(w / 2, h / 2);
  glow(pen, 0, 0, w / 2, '#ff7a2c', 0.7);
  // The quarter turns add up. After four arms the pen is back where it began, and the hub then
  // covers the inner ends.
  for (let arm = 0; arm < 4; arm++) {
    volume(pen, trace('0,-6 10,-16 6,-42 -6,-20'), '#5a5266', { hard: true });
    pen.rotate(Math.PI / 2);
  }
  volume(pen, oval(0, 0, 11, 11), '#ff8a3c');
};

const rocket: Painter = (pen, { w, h }) => {
  pen.translate(w / 2, h * 0.5);
  // Width and height scale separately, so the 60 by 130 units of the drawing fill a picture of any
  // proportions.
  pen.scale(w / 60, h / 130);
  // The fins come before the hull, which overlaps their inner edges.
  for (const side of [-1, 1]) volume(pen, flip(side, '10,10 27,44 26,54 10,46'), '#8fa6b8');
  volume(pen, trace('-13,52 -16,-10 -8,-44 0,-60 8,-44 16,-10 13,52'), '#46525e', { gloss: 1 });
  volume(pen, oval(0, -14, 6, 13), '#9fffd0', { lineWidth: 1.6 });
  stroke(pen, trace('-13,36 13,36'), 5, '#ffb52a');
};

const flame: Painter = (pen, { w, h }) => {
  for (const [size, colour] of [
    [1, '#ff6a1c'],
    [0.66, '#ffb52a'],
    [0.36, '#ffffff'],
  ] as const) {
    const half = w * 0.42 * size;
    // All three layers start at the same height and differ in length: they end at 0.96, about 0.67
    // and about 0.42 of the height, so the hot core sits near the top.
    const foot = h * (0.12 + 0.84 * size);
    pen.beginPath();
    pen.moveTo(w / 2 - half * 0.6, h * 0.08);
    pen.quadraticCurveTo(w / 2 - half * 1.5, h * 0.4, w / 2, foot);
    pen.quadraticCurveTo(w / 2 + half * 1.5, h * 0.4, w / 2 + half * 0.6, h * 0.08);
    pen.fillStyle = fade(colour, 0.85);
    pen.fill();
  }
};

const series = (names: readonly string[], painter: Painter) => Object.fromEntries(names.map((name) => [name, painter]));
/**
 * Numbers start at 1 and have at least two digits, as in emokaipao_01 to emokaipao_09.
 */
const numbered = (stem: string, last: number) =>
  Array.from({ length: last }, (_, i) => `${stem}_${String(i + 1).padStart(2, '0')}`);

/** Shots, the fire that drives them and what they do where they hit, by the names of their pictures. */
export const SHOT_PAINTERS: Readonly<Record<string, Painter>> = {
  zidanyellow: flying({ colour: '#ffc23c' }),
  zidanemo: flying({ colour: '#ff5a3c' }),
  tianshizidan: flying({ colour: '#8fdcff' }),
  zidanjixie: flying({ colour: '#4fb8ff', kind: 'shell' }),
  zidanshuipao: flying({ colour: '#5fe0ff', kind: 'ball' }),
  zidanzj: beam('#6fd0ff'),
  jiatelinzidan: beam('#ffc25c'),
  xuanbingzidan: flying({ colour: '#a8f0ff', kind: 'ice' }),
  yinyizidan: flying({ colour: '#7fe8c0', kind: 'rocket' }),

  ...series(['10014', '10020', '10026', '10032', '10038'], fire('#ffc23c', 10014, 10038)),
  ...series(numbered('emokaipao', 9), fire('#ff5a3c', 1, 9)),
  ...series(numbered('tianshikaihuo', 9), fire('#6fd0ff', 1, 9)),
  ...series(numbered('hongpaokaipao', 9), fire('#5fe0ff', 1, 9)),
  ...series(numbered('jinchankaipao', 5), fire('#ffd24a', 1, 5)),
  ...series(numbered('zhanjiankaipao', 6), fire('#8fd8ff', 1, 6)),
  ...series(numbered('paopaotangkaipao', 7), fire('#ff8fc8', 1, 7)),
  ...series(numbered('11dwkaipao', 8), fire('#ffb02c', 1, 8)),

  putongyuwangyuwang: thrown('#ffd24a'),
  emowang: thrown('#ff6a4c'),
  wangjixie: thrown('#5fb8ff'),
  wangshui: thrown('#5fe0ff', 'frost'),
  zhanjianwang: thrown('#a8d8ff'),
  ...series(numbered('yuwangbaozha', 6), burst('#ffd24a', 6)),
  ...series(numbered('jinshanmingzhong', 6), burst('#ffb82c', 6)),
  ...series(numbered('paopaotangmingzhong', 6), burst('#ff8fc8', 6)),

  '10guangshu': beam('#7fb0ff'),
  '10huahen': cut,

  jinchan_shetou_01: (pen, { w, h }) => volume(pen, oval(w / 2, h / 2, w * 0.42, h * 0.44), TONGUE),
  jinchan_shetou_02: (pen, { w, h }) => {
    pen.fillStyle = linear(pen, 0, 0, w, 0, [
      '#a82a4a',
      [0.2, TONGUE],
      [0.45, lighter(TONGUE, 0.5)],
      [0.8, TONGUE],
      '#a82a4a',
    ]);
    // The shading runs only across, so copies laid end to end meet without a visible joint.
    pen.fillRect(1, 0, w - 2, h);
  },
  jinchan_shetou_03: (pen, { w, h }) => volume(pen, oval(w / 2, h / 2, w * 0.46, h * 0.42), '#d9405f'),
  zidanppt: bubble,
  dwzidan_01: flying({ colour: '#ffd24a', kind: 'ball' }),
  '12zidan': blade,
  '13zidan': (pen, { w, h }) => {
    glow(pen, w / 2, h / 2, w / 2, '#8fa8ff', 0.9);
    pen.scale(w / 62, h / 125);
    volume(pen, trace('36,4 10,64 28,62 18,120 54,48 34,50 48,8'), '#ffe86a', { hard: true });
  },
  bingkuai: (pen, { w, h }) => {
    // The origin lies below the picture's lower edge, by 3.6 pixels at a height of 60.
    pen.translate(w / 2, h * 1.06);
    pen.scale(w / 46, h / 60);
    paintCrystals(pen, '#a8ecff');
  },
  jineng_jiansu_02: thrown('#b58aff', 'frost'),
  jiangjinicon_4: (pen, box) => coin(pen, box),

  '15feidan': rocket,
  '15zidan': rocket,
  '15huoyan': flame,
  '15fenlie': thrown('#ffb52a', 'burst'),
};
