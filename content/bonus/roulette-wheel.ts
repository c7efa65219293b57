import {
  apart,
  caption,
  CAPTIONS,
  darker,
  glow,
  lighter,
  picture,
  radial,
  type Canvas,
  type Colour,
  type Pen,
} from '../kit';
import { flip, trace } from '../creatures/curve';
import { lamp } from '../creatures/fish/fish-paint';
import { GOLD } from '../creatures/gold';
import { jewel } from '../creatures/animals/turtle';
import { glint, oval, volume } from '../creatures/volume';
import { around, cloud, headline, ringPiece } from './shapes';

/** The band of the amounts, and what lies around it. The client turns it under a fixed frame. */
const BAND = { inner: 178, outer: 288 } as const;
const SECTORS = 10;
const STEP = 360 / SECTORS;
/** One field lies at the top: the client turns the ring by whole steps. */
const FIELDS: readonly Colour[] = ['#c4161f', '#e08a12', '#0f8a52', '#1f5fc4', '#8a26b8'];

const square = (size: number, draw: (pen: Pen) => void): Canvas =>
  picture(size, size, (pen) => {
    pen.translate(size / 2, size / 2);
    draw(pen);
  });

export function paintRing(pen: Pen): void {
  for (let i = 0; i < SECTORS; i++) {
    const colour = FIELDS[i % FIELDS.length]!;
    const from = i * STEP - STEP / 2;
    ringPiece(pen, 60, BAND.outer + 14, from, from + STEP);
    pen.fillStyle = radial(pen, 0, 0, BAND.outer + 14, [
      [0.55, darker(colour, 0.5)],
      [0.72, colour],
      [0.9, lighter(colour, 0.22)],
      [1, darker(colour, 0.35)],
    ]);
    pen.fill();
  }
  // A light rim along the inside of each field, and gold between them.
  around(pen, SECTORS, 0, () => {
    ringPiece(pen, BAND.inner + 6, BAND.outer + 4, -STEP / 2 + 1.6, STEP / 2 - 1.6);
    pen.lineWidth = 2;
    pen.strokeStyle = '#ffffff38';
    pen.stroke();
  });
  around(
    pen,
    SECTORS,
    0,
    () => {
      volume(pen, trace('-3,-300 3,-300 2,-170 -2,-170'), GOLD, { hard: true, lineWidth: 1.6 });
      jewel(pen, 0, -186, 5.4, '#ff4a3a');
    },
    STEP / 2,
  );
  around(pen, SECTORS, 276, () => cloud(pen, 0, 0, 13, '#ffd36a'));
}

export const ring = () => square(1000, paintRing);

function paintRim(pen: Pen): void {
  const rim = (outer: number, inner: number, colour: Colour) => {
    pen.beginPath();
    pen.arc(0, 0, outer, 0, 2 * Math.PI);
    pen.moveTo(inner, 0);
    pen.arc(0, 0, inner, 0, 2 * Math.PI);
    pen.fillStyle = radial(pen, -outer * 0.3, -outer * 0.5, outer * 1.7, [
      lighter(colour, 0.7),
      [0.3, lighter(colour, 0.15)],
      [0.6, darker(colour, 0.35)],
      [1, darker(colour, 0.6)],
    ]);
    pen.fill('evenodd');
    pen.lineWidth = 2;
    pen.strokeStyle = '#4a1c00';
    pen.stroke();
  };
  rim(330, 284, '#d9241f');
  rim(332, 320, GOLD);
  rim(296, 284, GOLD);
  around(pen, 30, 308, (i) => lamp(pen, 0, 0, 6, i % 2 ? '#fff2a0' : '#ff9a3a'));
}

/** Disc and cap in the middle, on which the pointer turns. */
function paintHub(pen: Pen): void {
  volume(pen, oval(0, 0, 180, 180), GOLD, { gloss: 0.3 });
  pen.beginPath();
  pen.arc(0, 0, 166, 0, 7);
  pen.fillStyle = radial(pen, 0, -60, 190, ['#e8402a', [0.55, '#a3101c'], [1, '#4f0410']]);
  pen.fill();
  pen.lineWidth = 2;
  pen.strokeStyle = '#5a1c00';
  pen.stroke();
  around(pen, 20, 154, () => {
    volume(pen, trace('0,-6 5,0 0,6 -5,0'), '#ffd36a', { hard: true, lineWidth: 1.2 });
  });
  for (const angle of [-62, -31, 31, 62]) {
    apart(pen, () => {
      pen.rotate((angle * Math.PI) / 180);
      cloud(pen, 0, -118, 19, '#ff8a3a');
    });
  }
  volume(pen, oval(0, 0, 92, 92), GOLD, { gloss: 0.4 });
  pen.beginPath();
  pen.arc(0, 0, 82, 0, 7);
  pen.fillStyle = radial(pen, 0, -30, 96, ['#5a1020', [0.7, '#2a0410'], [1, '#12010a']]);
  pen.fill();
}

/** Drawn for a stage corner: the wheel's middle lies at (334, 356). */
export const frame = () =>
  picture(668, 690, (pen) => {
    pen.translate(334, 356);
    paintRim(pen);
    paintHub(pen);
    // A crown over the middle field.
    for (const side of [-1, 1])
      volume(pen, flip(side, '10,-352 40,-346 74,-322 50,-314 22,-322'), GOLD, { gloss: 0.9 });
    volume(pen, trace('-22,-326 -14,-350 0,-356 14,-350 22,-326 0,-314'), GOLD, { gloss: 0.95 });
    jewel(pen, 0, -335, 11, '#ff3a3a');
    glint(pen, -120, -292, 13);
    glint(pen, 196, -250, 10);
  });

/** All but the field at the top lies in the dark. */
export const mask = () =>
  square(1000, (pen) => {
    ringPiece(pen, BAND.inner + 2, BAND.outer - 4, STEP / 2, 360 - STEP / 2);
    pen.fillStyle = '#05020fc0';
    pen.fill();
  });

/** The right half of a light around the rim; the client mirrors it. */
export const halo = () =>
  picture(352, 430, (pen) => {
    pen.translate(0, 399);
    pen.beginPath();
    pen.rect(0, -400, 352, 431);
    pen.clip();
    pen.filter = 'blur(10px)';
    pen.beginPath();
    pen.arc(0, 0, 322, 0, 7);
    pen.lineWidth = 22;
    pen.strokeStyle = '#ffd24ad0';
    pen.stroke();
    pen.filter = 'blur(3px)';
    pen.lineWidth = 5;
    pen.strokeStyle = '#fffbe0';
    pen.stroke();
  });

export const pointer = () =>
  picture(102, 120, (pen) => {
    pen.translate(51, 60);
    glow(pen, 0, 0, 50, '#ffb52a', 0.5);
    for (const side of [-1, 1]) volume(pen, flip(side, '6,30 30,38 42,22 26,8 8,10'), GOLD, { gloss: 0.9 });
    volume(pen, trace('0,-58 15,-24 22,8 14,34 0,42 -14,34 -22,8 -15,-24'), GOLD, { gloss: 0.95 });
    volume(pen, trace('0,-44 9,-18 13,8 0,24 -13,8 -9,-18'), '#ff2a2a', { gloss: 0.9, line: '#5a0a00' });
    glint(pen, -5, -14, 8);
  });

/** The band's field as seen from its own middle, which lies on a radius of 226. */
function field(pen: Pen, grow: number): void {
  apart(pen, () => {
    pen.translate(0, 226);
    ringPiece(pen, BAND.inner + 4 - grow, BAND.outer - 4 + grow, -STEP / 2 + 1, STEP / 2 - 1);
  });
}

/** Lights up the field that the pointer means. */
export const pointerLight = () =>
  picture(247, 198, (pen) => {
    pen.translate(123.5, 99);
    for (const [blur, width, colour] of [
      [12, 16, '#ffb52a'],
      [5, 9, '#ffe27a'],
      [1, 4, '#ffffff'],
    ] as const) {
      pen.filter = `blur(${blur}px)`;
      field(pen, 0);
      pen.lineWidth = width;
      pen.strokeStyle = colour;
      pen.stroke();
    }
    pen.filter = 'none';
    field(pen, 0);
    pen.fillStyle = '#fff6c02c';
    pen.fill();
  });

export const winnerLight = () =>
  picture(607, 326, (pen) => {
    pen.translate(303.5, 163);
    pen.scale(1, 0.54);
    glow(pen, 0, 0, 300, '#fff0a0');
    glow(pen, 0, 0, 180, '#ffffff');
  });

export const title = () =>
  picture(620, 104, (pen) => {
    pen.drawImage(headline('请选择幸运区域', 50), 310 - 7 * 27 - 25, 2);
    for (const side of [-1, 1]) cloud(pen, 310 + side * 262, 54, 26, GOLD);
  });

/** The wheel in one piece, for moments in which it only flies by. */
export function paintWholeWheel(pen: Pen): void {
  paintRing(pen);
  paintRim(pen);
  paintHub(pen);
  caption(pen, '财运', 0, -18, { size: 48, ...CAPTIONS.gold, outlineWidth: 4 });
  caption(pen, '转轮', 0, 32, { size: 48, ...CAPTIONS.gold, outlineWidth: 4 });
}
