/*
 * Paints the flat parts of the game's screen: plates behind numbers, a free seat, an arrow, bars
 * and boards. Factories take a `Style` and return a `Paint`, while the coin, the bar's filling and
 * its tip have fixed colours and are paints themselves. Some painters work in the box's own units
 * and others scale a fixed layout to it, so a change of numbers means different things in each.
 */
import { trace } from '../../creatures/curve';
import { coin } from '../../creatures/gold';
import { glint, volume } from '../../creatures/volume';
import { apart, bevel, downwards, fade, glow, inset, linear, panel, roundBox, type Pen } from '../../kit';
import type { Paint } from '../bundle/rows';
import type { Style } from './style';

/** Behind an amount: a long plate with an inset. */
export const plate =
  (style: Style): Paint =>
  (pen, box) => {
    panel(pen, inset(box, 1), { skin: style.deep, radius: box.h / 2, rim: 4 });
    shine(pen, inset(box, 6));
  };

/**
 * Covers the upper 42 percent of the box, but its gradient spans the full height. The light is
 * therefore still visible where the shape ends, which gives it a clear lower edge.
 */
const shine = (pen: Pen, box: { x: number; y: number; w: number; h: number }) => {
  roundBox(pen, { ...box, h: box.h * 0.42 }, box.h * 0.4);
  pen.fillStyle = downwards(pen, box, ['#ffffff38', '#ffffff00']);
  pen.fill();
};

/** Under a bet, before the cannon. */
export const betPlate =
  (style: Style): Paint =>
  (pen, { w, h }) => {
    pen.translate(w / 2, h / 2);
    pen.scale(w / 140, h / 60);
    volume(pen, trace('-62,-18 -40,-27 40,-27 62,-18 67,4 46,26 -46,26 -67,4'), style.panel.frame, { gloss: 0.95 });
    // Lies over the frame, and its smaller outline leaves a rim of 8 units at the sides and 6
    // above and below.
    volume(pen, trace('-55,-14 -38,-21 38,-21 55,-14 59,3 42,20 -42,20 -59,3'), style.deep.bottom, {
      gloss: 0.35,
      lineWidth: 1.6,
    });
  };

export const plateCoin: Paint = (pen, { w, h }) => {
  coin(pen, w / 2, h / 2, w / 2 - 4);
  glint(pen, w * 0.34, h * 0.28, w * 0.12);
};

/** A free place: a pane of light that waits for a word. */
export const freeSeat =
  (style: Style): Paint =>
  (pen, { w, h }) => {
    // The squeeze to 0.4 turns the round glow into a flat one. It is kept apart so that the pane
    // and its sparks are not squeezed too.
    apart(pen, () => {
      pen.translate(w / 2, h / 2);
      pen.scale(1, 0.4);
      glow(pen, 0, 0, w / 2, style.light, 0.5);
    });
    // The pane has a fixed size and does not follow the box, which has to be wider than 260 to
    // hold it and the sparks at its ends.
    const box = { x: w / 2 - 130, y: h / 2 - 38, w: 260, h: 76 };
    panel(pen, box, { skin: style.deep, radius: 38, rim: 4, clear: 0.25 });
    shine(pen, inset(box, 7));
    for (const side of [-1, 1]) glint(pen, w / 2 + side * 130, h / 2, 12, '#fff6d0');
  };

/** Points down at a player's own cannon. */
export const hereArrow =
  (style: Style): Paint =>
  (pen, { w, h }) => {
    pen.translate(w / 2, h / 2);
    pen.scale(w / 96, h / 96);
    glow(pen, 0, 0, 46, style.light, 0.7);
    volume(pen, trace('-13,-38 13,-38 13,-2 34,-2 0,40 -34,-2 -13,-2'), '#ffc22e', {
      hard: true,
      gloss: 1,
      lineWidth: 5,
    });
    glint(pen, -5, -22, 8);
  };

/** Along the screen's lower edge. */
export const bottomBar =
  (style: Style): Paint =>
  (pen, { w, h }) => {
    pen.fillStyle = downwards(pen, { y: 0, h }, [fade(style.deep.top, 0.86), fade(style.deep.bottom, 0.96)]);
    pen.fillRect(0, 3, w, h - 3);
    pen.fillStyle = linear(pen, 0, 0, w, 0, [
      fade(style.deep.frame, 0.5),
      [0.5, style.panel.frame],
      fade(style.deep.frame, 0.5),
    ]);
    pen.fillRect(0, 0, w, 3);
    pen.fillStyle = linear(pen, 0, 0, w, 0, ['#ffffff00', [0.5, fade(style.light, 0.24)], '#ffffff00']);
    pen.fillRect(0, 3, w, h * 0.4);
  };

/** How full something is. It is stretched to its length. */
export const barFill: Paint = (pen, box) => {
  roundBox(pen, inset(box, 1), box.h / 2);
  pen.fillStyle = downwards(pen, box, ['#fff6b0', [0.35, '#ffd23a'], [0.6, '#ff9a1f'], '#ffcf5a']);
  pen.fill();
  apart(pen, () => {
    // Clips to the rounded shape that was just filled, which is still the current path. A new path
    // before this line would change what the highlight is cut to.
    pen.clip();
    pen.fillStyle = '#ffffff70';
    pen.fillRect(0, box.h * 0.14, box.w, box.h * 0.22);
  });
};

export const barTip: Paint = (pen, { w, h }) => {
  glow(pen, w / 2, h / 2, w / 2, '#fff0a0');
  glint(pen, w / 2, h / 2, w * 0.42);
};

/** A board with a band for its title. */
export const titledBoard =
  (style: Style, band: number): Paint =>
  (pen, box) => {
    panel(pen, box, { skin: style.deep, radius: 24, rim: 6 });
    // With a band of 60 the head runs from 7 to 58 and the line below from 56 to 59, so the line
    // covers the seam.
    const head = { x: 7, y: 7, w: box.w - 14, h: band - 9 };
    roundBox(pen, head, 18);
    pen.fillStyle = downwards(pen, head, [style.panel.top, style.panel.bottom]);
    pen.fill();
    pen.fillStyle = fade(style.panel.frame, 0.9);
    pen.fillRect(7, band - 4, box.w - 14, 3);
  };

/** A board with a frame, for what lies over the whole game. */
export const board =
  (style: Style, radius = 34): Paint =>
  (pen, box) => {
    panel(pen, inset(box, 4), { skin: style.deep, radius, rim: 9, clear: 0.08 });
    // Lies 11 units further in than the panel, so its corners need a smaller radius to run
    // alongside. `radius` has to stay above 10.
    bevel(pen, inset(box, 15), radius - 10, 2.4, style.panel.frame);
  };
