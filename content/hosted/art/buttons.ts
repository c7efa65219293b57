import { flip, trace } from '../../creatures/curve';
import { glint, stroke, volume } from '../../creatures/volume';
import {
  apart,
  button,
  fade,
  glow,
  inset,
  lighter,
  radial,
  SKINS,
  type ButtonState,
  type Pen,
  type Skin,
} from '../../kit';
import { ICONS, type IconName } from '../../interface/icons';
import type { Paint } from '../bundle/rows';
import { around, softRing } from './auras';
import type { Style } from './style';

interface Face {
  readonly skin: Skin;
  readonly state?: ButtonState;
  /** Part of the box that the sign fills, and how far above the middle it stands. */
  readonly size?: number;
  readonly up?: number;
}

/** A round button with a sign on it. */
const round =
  (style: Style, { skin, state = 'up' }: Face, sign: (pen: Pen) => void, lift = 0.1): Paint =>
  (pen, { w, h }) => {
    const r = Math.min(w, h) / 2 - 8;
    if (state === 'up') glow(pen, w / 2, h / 2, r + 8, style.light, 0.35);
    button(pen, { x: w / 2 - r, y: h / 2 - r, w: 2 * r, h: 2 * r }, { skin, radius: r, rim: r * 0.12, state });
    apart(pen, () => {
      pen.translate(w / 2, h / 2 - r * lift);
      pen.scale(r / 38, r / 38);
      if (state === 'down') pen.scale(0.93, 0.93);
      sign(pen);
    });
  };

/** With a word below the sign, which the game writes. */
export const modeButton = (style: Style, icon: IconName, state: ButtonState = 'up'): Paint =>
  round(
    style,
    { skin: style.panel, state },
    (pen) => {
      pen.scale(0.82, 0.82);
      ICONS[icon](pen);
    },
    0.12,
  );

/** A button with a picture of its own, about 76 units wide. */
export const signButton = (style: Style, sign: (pen: Pen) => void, state: ButtonState = 'up'): Paint =>
  round(style, { skin: style.panel, state }, sign, 0);

/** Lies around a button that is switched on. Some games put it over the button, whose sign and words stay clear. */
export const modeLight: Paint = (pen, { w, h }) => {
  const r = Math.min(w, h) / 2;
  pen.translate(w / 2, h / 2);
  const gold = (strength: number) => fade('#ffc83a', strength);
  pen.fillStyle = radial(pen, 0, 0, r, [gold(0), [0.62, gold(0)], [0.86, gold(0.8)], gold(0)]);
  pen.fillRect(-r, -r, 2 * r, 2 * r);
  softRing(pen, r - 9, 12, '#ffe27a');
  around(pen, 6, r - 9, (i) => glint(pen, 0, 0, i % 2 ? 6 : 10, '#fffbe0'));
};

/** Entries of the menu: lighter, and without a word of their own. */
export const menuButton = (style: Style, icon: IconName, state: ButtonState = 'up'): Paint =>
  round(
    style,
    { skin: icon === 'home' ? SKINS.red : style.panel, state },
    (pen) => {
      pen.scale(0.8, 0.8);
      ICONS[icon](pen);
    },
    0.16,
  );

/** A smaller or a larger cannon. */
export const stepButton = (style: Style, sign: '-' | '+', state: ButtonState = 'up'): Paint =>
  round(
    style,
    { skin: style.panel, state },
    (pen) => {
      const bar = trace('-17,-5.4 17,-5.4 17,5.4 -17,5.4');
      for (const upright of sign === '+' ? [true, false] : [false]) {
        apart(pen, () => {
          if (upright) pen.rotate(Math.PI / 2);
          volume(pen, bar, '#ffc83a', { hard: true, gloss: 1, lineWidth: 4, line: '#4a2000' });
        });
      }
      if (sign === '+') {
        pen.fillStyle = lighter('#ffc83a', 0.15);
        pen.fillRect(-5, -5, 10, 10);
      }
    },
    0,
  );

/** How fast the cannon fires; the game writes the factor on it. */
export const speedButton = (style: Style, state: ButtonState = 'up'): Paint =>
  round(
    style,
    { skin: state === 'off' ? SKINS.grey : style.panel, state },
    (pen) => {
      pen.globalAlpha *= 0.45;
      for (const x of [-11, 5]) stroke(pen, trace(`${x - 5},-17 ${x + 9},0 ${x - 5},17`), 7, '#ffd24a');
    },
    0,
  );

/**
 * The tab at the left edge that opens the menu and, with its arrow turned round, closes it. A game that mirrors the whole
 * tab for that needs it round at both ends.
 */
export const arrowTab =
  (style: Style, { isOpen = false, isRound = false } = {}): Paint =>
  (pen, { w, h }) => {
    const face = isRound ? { x: 2, y: 4, w: w - 4, h: h - 8 } : { x: -w * 0.5, y: 4, w: w * 1.44, h: h - 8 };
    button(pen, face, { skin: style.panel, radius: w * 0.42, rim: 5 });
    pen.translate(w * 0.5, h / 2);
    if (isOpen) pen.scale(-1, 1);
    volume(pen, flip(1, '-9,-24 13,0 -9,24 -15,18 0,0 -15,-18'), '#ffd24a', { hard: true, gloss: 1, lineWidth: 4 });
  };

export const closeButton =
  (state: ButtonState = 'up'): Paint =>
  (pen, box) => {
    button(pen, inset(box, 5), { skin: SKINS.red, radius: box.w / 2, rim: box.w * 0.07, state });
    pen.translate(box.w / 2, box.h / 2);
    const r = box.w * 0.17;
    for (const [width, colour] of [
      [r * 0.95, '#5a0a10'],
      [r * 0.56, '#ffffff'],
    ] as const)
      for (const side of [-1, 1])
        stroke(
          pen,
          [
            [-side * r, -r],
            [side * r, r],
          ],
          width,
          colour,
        );
  };
