/*
 * Draws the help window's pictures as plain shapes, looked up by frame name in PLAIN_PICTURES.
 * Each shape is worked out from the width and height it is given; a name not in the table yields
 * undefined.
 */
import type { SceneNode } from '../../../../engine/index';

type Draw = (draw: SceneNode['draw'], width: number, height: number) => void;

const LINE = { line: '#7fb6d8', lineWidth: 2 } as const;

/**
 * The inset of 1 is half the line's width, which keeps the outline within the picture.
 */
const box =
  (fill: string, radius: number): Draw =>
  (draw, width, height) =>
    void draw.roundRect(1, 1, width - 2, height - 2, radius, { fill, ...LINE });

/**
 * At 30 by 30 the radius is 7.5.
 */
const dot =
  (fill: string): Draw =>
  (draw, width, height) =>
    void draw.circle(width / 2, height / 2, Math.min(width, height) / 4, { fill });

const cross: Draw = (draw, width, height) => {
  const [x, y] = [width * 0.3, height * 0.3];
  draw.circle(width / 2, height / 2, Math.min(width, height) / 2 - 1, { fill: '#7a2418', ...LINE });
  draw.line(x, y, width - x, height - y, '#ffffff', 4).line(width - x, y, x, height - y, '#ffffff', 4);
};

/**
 * Points to the right; drawNavigation turns it by half for the way back.
 */
const arrow: Draw = (draw, width, height) => {
  const [left, right, top, bottom] = [width * 0.5, width * 0.9, height * 0.3, height * 0.7];
  draw.polygon([left, top, right, height / 2, left, bottom], { fill: '#ffe45e' });
};

/** What the help's window is made of where the pack calls its own pictures otherwise. */
export const PLAIN_PICTURES: Readonly<Record<string, Draw | undefined>> = {
  Battle_Help_Board_png: box('#0b3350', 24),
  Battle_Help_BTN01_png: cross,
  Battle_Help_Menu_BTN01_png: box('#14466a', 12),
  Battle_Help_Menu_BTN02_png: box('#b0661c', 12),
  Battle_Help_BTN_png: arrow,
  Battle_Help_Item01_png: dot('#ffe45e'),
  Battle_Help_Item_png: dot('#7fb6d8'),
};
