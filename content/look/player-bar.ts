/*
 * Supplies the painters for the player's bar, by the names of the pictures in TOP. Portrait and
 * ring are drawn here from simple shapes, while plates, icons and sign buttons come from shared
 * drawings with their settings filled in. The table's type ties its keys to TOP, so a picture
 * added there does not compile until it has a painter here. Portrait and ring expect a square box
 * that starts at 0, 0.
 */
import type { TOP } from '../../client/src/shared/hall/pictures';
import { fish } from '../creatures/fish/fish';
import { SMALL_FISH } from '../creatures/fish/small-fish';
import { apart, bevel, downwards, glow, inset, lighter, radial, shadowed, type Box, type Pen } from '../kit';
import { drawCreature } from './creature';
import { coin, diamond, heart, signButton } from './icons';
import { glassPlate } from './skins';
import type { Painter } from './sprites';

/**
 * Leaves a circular path for a fill or a clip. Both directions use the width, and `by` is how far
 * the circle stays inside the box.
 */
const disc = (pen: Pen, { x, y, w }: Box, by = 0) => {
  pen.beginPath();
  pen.arc(x + w / 2, y + w / 2, w / 2 - by, 0, Math.PI * 2);
};

/** The player's picture until they have one of their own: a clownfish in a captain's cap. */
function portrait(pen: Pen, box: Box): void {
  disc(pen, box, 1);
  pen.fillStyle = downwards(pen, box, ['#7fe3ff', [0.5, '#1f8fd8'], '#0a3f86']);
  pen.fill();
  apart(pen, () => {
    // The clip keeps the shine, the fish and the cap within the round picture.
    disc(pen, box, 1);
    pen.clip();
    glow(pen, box.w * 0.3, box.h * 0.15, box.w * 0.6, '#ffffff', 0.5);
    drawCreature(pen, fish(SMALL_FISH['小丑鱼']!, box.w * 0.88), { x: box.w * 0.53, y: box.h * 0.6, turn: 6 });
    cap(pen, box.w * 0.36, box.h * 0.37, box.w * 0.44);
  });
}

/**
 * Drawn around the middle of the cap's lower edge, which `x` and `y` give, and tilted about 11
 * degrees to the left. `width` is halved into `w`, the unit for the shapes below.
 */
function cap(pen: Pen, x: number, y: number, width: number): void {
  apart(pen, () => {
    pen.translate(x, y);
    pen.rotate(-0.2);
    const w = width / 2;
    // Only the crown is painted in here, so band, peak and badge are drawn without this shadow.
    shadowed(pen, { colour: '#00204a80', blur: 6, y: 3 }, () => {
      pen.beginPath();
      pen.moveTo(-w * 0.8, 0);
      pen.bezierCurveTo(-w * 1.25, -w * 0.7, -w * 0.5, -w * 0.95, 0, -w * 0.9);
      pen.bezierCurveTo(w * 0.5, -w * 0.95, w * 1.25, -w * 0.7, w * 0.8, 0);
      pen.closePath();
      pen.fillStyle = downwards(pen, { y: -w, h: w }, ['#ffffff', '#cfe2f3']);
      pen.fill();
    });
    // The band reaches from 0.22 above the crown's lower edge to 0.08 below it and so covers that
    // edge; the peak then overlaps the band.
    pen.beginPath();
    pen.roundRect(-w * 0.84, -w * 0.22, w * 1.68, w * 0.3, w * 0.1);
    pen.fillStyle = '#123a78';
    pen.fill();
    pen.beginPath();
    pen.ellipse(-w * 0.3, w * 0.14, w * 0.72, w * 0.15, 0.08, 0, Math.PI * 2);
    pen.fillStyle = '#0b2350';
    pen.fill();
    pen.beginPath();
    pen.arc(0, -w * 0.42, w * 0.17, 0, Math.PI * 2);
    pen.fillStyle = radial(pen, -w * 0.05, -w * 0.47, w * 0.2, ['#fff7c8', '#f0a020']);
    pen.fill();
  });
}

/** A gold ring with four studs around the portrait. */
function ring(pen: Pen, box: Box): void {
  bevel(pen, inset(box, 1), box.w / 2, box.w * 0.1, '#f4b93e');
  for (const angle of [45, 135, 225, 315]) {
    // Studs sit on the diagonals. In a box of 100 the first is at 50 + 0.707 * 44.5, about 81.5,
    // both across and down.
    const reach = box.w * 0.445;
    const [x, y] = [Math.cos((angle * Math.PI) / 180), Math.sin((angle * Math.PI) / 180)];
    const [cx, cy] = [box.w / 2 + x * reach, box.h / 2 + y * reach];
    pen.beginPath();
    pen.arc(cx, cy, box.w * 0.036, 0, Math.PI * 2);
    // The centre of the gradient lies one pixel up and left of the stud, which makes it look lit
    // from there.
    pen.fillStyle = radial(pen, cx - 1, cy - 1, box.w * 0.04, [lighter('#2fb9ff', 0.7), '#1673d6', '#06306e']);
    pen.fill();
  }
}

export const PLAYER_BAR: Readonly<Record<keyof typeof TOP, Painter>> = {
  name_plate: (pen, box) => glassPlate(pen, box, 4),
  purse: (pen, box) => glassPlate(pen, box, 4),
  head: portrait,
  head_frame: ring,
  coin,
  // The wrapper hands on just the pen and the box, whatever else a painter is called with.
  diamond: (pen, box) => diamond(pen, box),
  charm: heart,
  add: (pen, box) => signButton(pen, box, 'plus', ['#8bf06a', '#1d8a2f']),
  help: (pen, box) => signButton(pen, box, 'question', ['#6cc6ff', '#1459ac']),
};
