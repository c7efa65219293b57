/** "#rgb", "#rrggbb", "#rrggbbaa", "rgb(r, g, b)" or "rgba(r, g, b, a)", a from 0 to 1. */
export type Color = string;

/** Blue, green and red in the lower three bytes, as the graphics card reads them. */
export type Rgb = number;

export const WHITE: Rgb = 0xffffff;

export interface Paint {
  readonly rgb: Rgb;
  /** 0 to 1. */
  readonly alpha: number;
}

const known = new Map<Color, Paint>();

/** A colour that can't be read is white: the picture stays visible and the fault shows. */
export function paintOf(color: Color): Paint {
  let paint = known.get(color);
  if (!paint) {
    // Colours that fade as text, frame by frame, would fill the table for ever.
    if (known.size >= 4096) known.clear();
    known.set(color, (paint = read(color.trim().toLowerCase())));
  }
  return paint;
}

function read(color: string): Paint {
  const hex = /^#([\da-f]+)$/.exec(color)?.[1];
  if (hex?.length === 3 || hex?.length === 4) return read(`#${hex.replace(/./g, '$&$&')}`);
  if (hex?.length === 6 || hex?.length === 8) {
    const [red = 0, green = 0, blue = 0, alpha = 255] = hex.match(/../g)!.map((byte) => parseInt(byte, 16));
    return { rgb: packRgb(red, green, blue), alpha: alpha / 255 };
  }
  const parts = /^rgba?\(([^)]*)\)$/.exec(color)?.[1]?.split(',').map(Number);
  if (!parts || parts.length < 3 || parts.some(Number.isNaN)) return { rgb: WHITE, alpha: 1 };
  const [red = 0, green = 0, blue = 0, alpha = 1] = parts;
  return { rgb: packRgb(red, green, blue), alpha: Math.min(Math.max(alpha, 0), 1) };
}

/** Each channel from 0 to 255. */
export function packRgb(red: number, green: number, blue: number): Rgb {
  const byte = (value: number) => Math.round(Math.min(Math.max(value, 0), 255));
  return (byte(blue) << 16) | (byte(green) << 8) | byte(red);
}

export function multiplyRgb(one: Rgb, other: Rgb): Rgb {
  if (one === WHITE) return other;
  if (other === WHITE) return one;
  const red = ((one & 0xff) * (other & 0xff) + 127) / 255;
  const green = (((one >> 8) & 0xff) * ((other >> 8) & 0xff) + 127) / 255;
  const blue = (((one >> 16) & 0xff) * ((other >> 16) & 0xff) + 127) / 255;
  return (blue << 16) | (green << 8) | red;
}

/** Each channel up to full. */
export function addRgb(one: Rgb, other: Rgb): Rgb {
  const red = (one & 0xff) + (other & 0xff);
  const green = ((one >> 8) & 0xff) + ((other >> 8) & 0xff);
  const blue = ((one >> 16) & 0xff) + ((other >> 16) & 0xff);
  return packRgb(red, green, blue);
}
