import { darker, fade, lighter, mix, type Colour } from './colour';
import { downwards, glow, inset, linear, roundBox, shadowed } from './fill';
import { apart, type Box, type Pen } from './picture';

/** The colours of a framed surface. */
export interface Skin {
  /** The surface from its top to its bottom. */
  top: Colour;
  bottom: Colour;
  /** The bevelled frame's middle colour. */
  frame: Colour;
}

export const SKINS = {
  blue: { top: '#2f7fd6', bottom: '#0b2f6b', frame: '#f2b63a' },
  deep: { top: '#103f7c', bottom: '#051a3d', frame: '#d99a2b' },
  gold: { top: '#ffd95e', bottom: '#d9780f', frame: '#fff0a8' },
  green: { top: '#7be05a', bottom: '#1b7d32', frame: '#e9f7a4' },
  red: { top: '#ff7a5a', bottom: '#a51322', frame: '#ffd08a' },
  purple: { top: '#b26bff', bottom: '#43168f', frame: '#ffcf70' },
  grey: { top: '#8da0b3', bottom: '#3c4a59', frame: '#c9d3dc' },
} as const satisfies Record<string, Skin>;

/** A polished metal rim: light above, a dark waist, and a reflection below. */
export function bevel(pen: Pen, box: Box, radius: number, width: number, colour: Colour): void {
  const path = () => {
    pen.beginPath();
    pen.roundRect(box.x, box.y, box.w, box.h, radius);
    const inner = inset(box, width);
    pen.roundRect(inner.x, inner.y, inner.w, inner.h, Math.max(0, radius - width));
  };
  path();
  pen.fillStyle = downwards(pen, box, [
    lighter(colour, 0.75),
    [0.22, colour],
    [0.5, darker(colour, 0.45)],
    [0.72, lighter(colour, 0.25)],
    [1, darker(colour, 0.35)],
  ]);
  pen.fill('evenodd');
  apart(pen, () => {
    pen.lineWidth = 1;
    pen.strokeStyle = fade(darker(colour, 0.8), 0.85);
    roundBox(pen, inset(box, 0.5), radius - 0.5);
    pen.stroke();
    roundBox(pen, inset(box, width), radius - width);
    pen.stroke();
  });
}

export interface PanelStyle {
  skin?: Skin;
  radius?: number;
  /** Width of the frame; none leaves the bare surface. */
  rim?: number;
  /** How much of what lies behind shows through, 0 to 1. */
  clear?: number;
}

/** A framed board with an inner shade, for boxes and windows. Nothing is drawn outside the box. */
export function panel(pen: Pen, box: Box, style: PanelStyle = {}): void {
  const { skin = SKINS.blue, radius = 14, rim = 4, clear = 0 } = style;
  const inner = inset(box, rim * 0.5);
  apart(pen, () => {
    roundBox(pen, inner, radius - rim * 0.5);
    pen.globalAlpha *= 1 - clear;
    pen.fillStyle = downwards(pen, inner, [skin.top, [0.55, mix(skin.top, skin.bottom, 0.7)], skin.bottom]);
    pen.fill();
    pen.clip();
    // A shade along the inside of the frame lifts it off the surface.
    shadowed(pen, { colour: '#000a1ecc', blur: rim * 3 + 4, y: 2 }, () => {
      pen.lineWidth = 4;
      pen.strokeStyle = darker(skin.bottom, 0.5);
      roundBox(pen, inset(inner, -2), radius + 2);
      pen.stroke();
    });
    glow(pen, box.x + box.w / 2, box.y + rim, Math.max(box.w, box.h) * 0.45, lighter(skin.top, 0.3), 0.22);
  });
  if (rim > 0) bevel(pen, box, radius, rim, skin.frame);
}

export type ButtonState = 'up' | 'down' | 'off';

/** A raised, glossy button. Pressed it is darker and its gloss is gone; switched off it is grey. */
export function button(pen: Pen, box: Box, style: PanelStyle & { state?: ButtonState } = {}): void {
  const { radius = box.h / 2, rim = Math.max(2, box.h * 0.06), state = 'up' } = style;
  const skin = state === 'off' ? SKINS.grey : (style.skin ?? SKINS.blue);
  const face = inset(box, rim);
  const dim = state === 'down' ? 0.3 : 0;
  apart(pen, () => {
    roundBox(pen, inset(box, rim * 0.5), radius);
    pen.fillStyle = downwards(pen, face, [
      darker(lighter(skin.top, 0.18), dim),
      [0.48, darker(mix(skin.top, skin.bottom, 0.35), dim)],
      [0.52, darker(mix(skin.top, skin.bottom, 0.6), dim)],
      [0.9, darker(skin.bottom, dim)],
      [1, darker(lighter(skin.bottom, 0.25), dim)],
    ]);
    pen.fill();
    pen.clip();
    if (state !== 'down') {
      const gloss = { x: face.x + radius * 0.25, y: face.y + face.h * 0.05, w: face.w - radius * 0.5, h: face.h * 0.4 };
      pen.fillStyle = downwards(pen, gloss, ['#ffffffb0', '#ffffff18']);
      roundBox(pen, gloss, gloss.h * 0.8);
      pen.fill();
    }
    pen.fillStyle = linear(pen, box.x, 0, box.x + box.w, 0, ['#ffffff00', [0.5, '#ffffff30'], '#ffffff00']);
    pen.fillRect(face.x, face.y + face.h * 0.82, face.w, face.h * 0.18);
  });
  bevel(pen, box, radius, rim, skin.frame);
}
