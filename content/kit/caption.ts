import { darker, type Colour } from './colour';
import { linear, shadowed, type Shadow, type Stops } from './fill';
import { FONT } from './font';
import { apart, type Pen } from './picture';

export interface CaptionStyle {
  size: number;
  weight?: 500 | 700 | 900;
  /** One colour, or several for a run from the letters' top to their foot. */
  fill?: Stops;
  outline?: Colour;
  /** Width of the visible outline in pixels. */
  outlineWidth?: number;
  align?: 'left' | 'center' | 'right';
  shadow?: Shadow;
  spacing?: number;
  /** A wider text is made smaller until it fits. */
  maxWidth?: number;
}

const GOLD: Stops = ['#fffbe0', '#ffe27a', '#f5a623', '#ffd76a'];

/** Ready looks for the common captions. */
export const CAPTIONS = {
  gold: { weight: 900, fill: GOLD, outline: '#5a2600', outlineWidth: 3 },
  white: { weight: 700, fill: ['#ffffff', '#d9f1ff'], outline: '#06264d', outlineWidth: 2.5 },
  plain: { weight: 500, fill: ['#e8f6ff'] },
} as const satisfies Record<string, Omit<CaptionStyle, 'size'>>;

/** One line of text whose letters' middle lies at `y`. Returns its width. */
export function caption(pen: Pen, text: string, x: number, y: number, style: CaptionStyle): number {
  const { weight = 700, fill = ['#ffffff'], align = 'center', outlineWidth = 0, spacing = 0 } = style;
  let size = style.size;
  let width = 0;
  apart(pen, () => {
    const measure = () => {
      pen.font = `${weight} ${size}px "${FONT}"`;
      pen.letterSpacing = `${spacing}px`;
      return pen.measureText(text).width + outlineWidth * 2;
    };
    width = measure();
    if (style.maxWidth && width > style.maxWidth) {
      size *= style.maxWidth / width;
      width = measure();
    }
    pen.textAlign = align;
    // The middle of capitals and of Chinese characters, which a font's own "middle" misses.
    const foot = y + size * 0.37;
    const letters = () => {
      if (outlineWidth > 0) {
        pen.strokeStyle = style.outline ?? darker('#0a3a70', 0.5);
        pen.lineWidth = outlineWidth * 2;
        pen.strokeText(text, x, foot);
      } else {
        pen.fillText(text, x, foot);
      }
    };
    pen.fillStyle = fill.length > 1 ? linear(pen, 0, foot - size * 0.85, 0, foot + size * 0.08, fill) : colourOf(fill);
    if (style.shadow) shadowed(pen, style.shadow, letters);
    else if (outlineWidth > 0) letters();
    pen.fillText(text, x, foot);
  });
  return width;
}

function colourOf(fill: Stops): Colour {
  const only = fill[0] ?? '#ffffff';
  return typeof only === 'string' ? only : only[1];
}
