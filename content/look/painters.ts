/*
 * Offers drawings for small interface pictures; some are ready to use, others come from a function
 * that first takes a text, skin, colour or fish. A drawing receives a pen and a box and derives
 * its measures from the box's width and height, so one painter serves pictures of different sizes.
 * Centres are plain halves of width and height, which means the box has to start at 0, 0. Parts
 * are painted from back to front, so the order of calls within a drawing decides what covers what.
 */
import { BIG_FISH } from '../creatures/fish/big-fish';
import type { Creature } from '../creatures/creature';
import { fish } from '../creatures/fish/fish';
import { REEF_FISH } from '../creatures/fish/reef-fish';
import { SMALL_FISH } from '../creatures/fish/small-fish';
import {
  bevel,
  button,
  caption,
  CAPTIONS,
  downwards,
  inset,
  lighter,
  linear,
  panel,
  radial,
  roundBox,
  SKINS,
  type Colour,
} from '../kit';
import { drawCreature } from './creature';
import { halo } from './skins';
import type { Drawing } from './sprites';

/** Painters for the many small pictures of panels and menus. Each fits any box. */

type SkinName = keyof typeof SKINS;

/**
 * A name found in several tables takes its look from the last one spread here.
 */
const FISH = { ...SMALL_FISH, ...REEF_FISH, ...BIG_FISH };

/** A line of gold letters. */
export const words =
  (text: string): Drawing =>
  (pen, { w, h }) =>
    caption(pen, text, w / 2, h / 2, {
      size: h * 0.78,
      maxWidth: w - 4,
      ...CAPTIONS.gold,
      outlineWidth: Math.max(1, h * 0.05),
    });

/** A raised button with a word on it. */
export const badge =
  (text: string, skin: SkinName = 'blue'): Drawing =>
  (pen, box) => {
    button(pen, inset(box, 1), { skin: SKINS[skin], radius: Math.min(box.w, box.h) * 0.28 });
    // The size is half the height or a share of the width per letter, whichever is smaller. In a
    // box of 100 x 40, two letters get 20 and eight get 100 / 8 * 1.05, about 13. Counting at
    // least two letters stops a single one from growing too large and an empty text from dividing
    // by zero.
    caption(pen, text, box.w / 2, box.h / 2, {
      size: Math.min(box.h * 0.5, (box.w / Math.max(2, text.length)) * 1.05),
      maxWidth: box.w * 0.86,
      ...CAPTIONS.white,
      outlineWidth: 2,
    });
  };

/**
 * The radius is held to half of the shorter side, so a low box gets round ends instead of corners
 * that overlap.
 */
export const board =
  (skin: SkinName = 'deep', radius = 12): Drawing =>
  (pen, box) =>
    panel(pen, inset(box, 0.5), { skin: SKINS[skin], radius: Math.min(radius, box.h / 2, box.w / 2), rim: 2.5 });

/** A pale plate for dark text. */
export const pale: Drawing = (pen, box) => {
  const plate = inset(box, 1);
  roundBox(pen, plate, Math.min(12, box.h / 3));
  pen.fillStyle = downwards(pen, plate, ['#ffffff', '#cfeafa']);
  pen.fill();
  // Uses the same plate and corner radius as the fill, so the rim follows its edge.
  bevel(pen, plate, Math.min(12, box.h / 3), 2, '#8fc4e6');
};

/**
 * A rounded strip, pale at the top, in its pure colour 45 percent of the way down and slightly
 * paler again at the foot.
 */
export const bar =
  (colour: Colour): Drawing =>
  (pen, box) => {
    roundBox(pen, inset(box, 1), box.h / 2);
    pen.fillStyle = downwards(pen, box, [lighter(colour, 0.6), [0.45, colour], lighter(colour, 0.1)]);
    pen.fill();
  };

/** A fish that fills the box. */
export const animal =
  (name: keyof typeof FISH | Creature, right = false): Drawing =>
  (pen, box) => {
    // A finished creature keeps its own size; only a fish given by name is fitted. In a box of 200
    // x 60 its length is the smaller of 188 and 90, so 90.
    const creature = typeof name === 'object' ? name : fish(FISH[name]!, Math.min(box.w * 0.94, box.h * 1.5));
    drawCreature(pen, creature, { x: box.w / 2, y: box.h / 2, right });
  };

/**
 * Twelve wedges, 30 degrees apart and about 15 wide, leave gaps as broad as the rays.
 */
export const shine =
  (colour: Colour = '#ffe9a0'): Drawing =>
  (pen, box) => {
    const [x, y, reach] = [box.w / 2, box.h / 2, Math.min(box.w, box.h) / 2];
    for (let ray = 0; ray < 12; ray++) {
      const angle = (ray * Math.PI) / 6;
      pen.beginPath();
      pen.moveTo(x, y);
      for (const side of [-0.13, 0.13])
        pen.lineTo(x + Math.cos(angle + side) * reach, y + Math.sin(angle + side) * reach);
      pen.closePath();
      // Two digits of opacity are appended to the text of the colour, so it must be written as #
      // and six digits, without an opacity of its own.
      pen.fillStyle = radial(pen, x, y, reach, [`${colour}b0` as Colour, `${colour}00` as Colour]);
      pen.fill();
    }
    halo(pen, box, colour);
  };

/** The red dot on a button with news. */
export const newsDot: Drawing = (pen, box) => {
  // The pixel taken off leaves room for the outer half of the outline: a box of 24 gives a radius
  // of 11, and the outline adds 0.88.
  const radius = Math.min(box.w, box.h) / 2 - 1;
  pen.beginPath();
  pen.arc(box.w / 2, box.h / 2, radius, 0, Math.PI * 2);
  pen.fillStyle = radial(pen, box.w * 0.4, box.h * 0.35, radius * 1.3, ['#ffb3a0', [0.35, '#f5303a'], '#9c0a1c']);
  pen.fill();
  pen.lineWidth = radius * 0.16;
  pen.strokeStyle = '#fff2d8';
  pen.stroke();
  caption(pen, '!', box.w / 2, box.h / 2, { size: radius * 1.4, weight: 900 });
};

export const padlock: Drawing = (pen, box) => {
  const body = { x: box.w * 0.08, y: box.h * 0.42, w: box.w * 0.84, h: box.h * 0.54 };
  pen.beginPath();
  // The bow is the upper half of a circle with two legs. They end at half the height, below the
  // body's top edge at 0.42, so the body painted next hides their ends.
  pen.arc(box.w / 2, box.h * 0.4, box.w * 0.26, Math.PI, 0);
  pen.lineTo(box.w * 0.76, box.h * 0.5);
  pen.moveTo(box.w * 0.24, box.h * 0.4);
  pen.lineTo(box.w * 0.24, box.h * 0.5);
  pen.lineWidth = box.w * 0.13;
  pen.strokeStyle = linear(pen, 0, 0, box.w, 0, ['#e8f2fa', '#8fa3b5', '#dce8f2']);
  pen.stroke();
  panel(pen, body, { skin: SKINS.gold, radius: box.w * 0.12, rim: 2 });
  pen.beginPath();
  pen.arc(box.w / 2, body.y + body.h * 0.42, box.w * 0.09, 0, Math.PI * 2);
  // Circle and slot belong to one path and are filled together as a keyhole.
  pen.rect(box.w * 0.46, body.y + body.h * 0.42, box.w * 0.08, body.h * 0.3);
  pen.fillStyle = '#5a2a00';
  pen.fill();
};

export const arrow: Drawing = (pen, { w, h }) => {
  pen.beginPath();
  for (const [x, y] of [
    [0.05, 0.32],
    [0.5, 0.32],
    [0.5, 0.05],
    [0.97, 0.5],
    [0.5, 0.95],
    [0.5, 0.68],
    [0.05, 0.68],
  ] as const) {
    // On an empty path the first lineTo only sets the starting point, so no moveTo is needed.
    pen.lineTo(w * x, h * y);
  }
  pen.closePath();
  pen.fillStyle = downwards(pen, { y: 0, h }, ['#eaffb0', '#5cc83a']);
  pen.fill();
  pen.strokeStyle = '#1c6a1c';
  pen.lineWidth = h * 0.06;
  pen.stroke();
};

/** A ring that a progress fills. */
export const ring =
  (colour: Colour): Drawing =>
  (pen, box) => {
    pen.beginPath();
    // Half the line's width lies outside this radius, so the ring reaches 0.47 of the box's width
    // from the centre.
    pen.arc(box.w / 2, box.h / 2, box.w * 0.42, 0, Math.PI * 2);
    pen.lineWidth = box.w * 0.1;
    pen.strokeStyle = colour;
    pen.stroke();
  };
