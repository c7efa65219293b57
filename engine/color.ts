/** "#rgb", "#rrggbb", "#rrggbbaa", "rgb(r, g, b)" or "rgba(r, g, b, a)", a from 0 to 1. */
export type Color = string;

/** One number for the graphics card: alpha in the top byte, then blue, green and red. */
export type PackedColor = number;

export const WHITE: PackedColor = 0xffffffff;

const known = new Map<Color, PackedColor>();

/** A colour that can't be read is white: the picture stays visible and the fault shows. */
export function packColor(color: Color): PackedColor {
  let packed = known.get(color);
  if (packed === undefined) {
    // Fading colours written out frame by frame would fill the table for ever.
    if (known.size >= 4096) known.clear();
    known.set(color, (packed = read(color.trim().toLowerCase())));
  }
  return packed;
}

/** The colour with its alpha multiplied. */
export function fade(color: PackedColor, alpha: number): PackedColor {
  if (alpha >= 1) return color;
  const share = alpha > 0 ? (color >>> 24) * alpha + 0.5 : 0;
  return ((share << 24) | (color & 0xffffff)) >>> 0;
}

function read(color: string): PackedColor {
  const hex = /^#([\da-f]+)$/.exec(color)?.[1];
  if (hex?.length === 3 || hex?.length === 4) return read(`#${hex.replace(/./g, '$&$&')}`);
  if (hex?.length === 6 || hex?.length === 8) {
    const [red = 0, green = 0, blue = 0, alpha = 255] = hex.match(/../g)!.map((byte) => parseInt(byte, 16));
    return packChannels(red, green, blue, alpha);
  }
  const parts = /^rgba?\(([^)]*)\)$/.exec(color)?.[1]?.split(',').map(Number);
  if (!parts || parts.length < 3 || parts.some(Number.isNaN)) return WHITE;
  const [red = 0, green = 0, blue = 0, alpha = 1] = parts;
  return packChannels(red, green, blue, alpha * 255);
}

/** Each from 0 to 255. */
export function packChannels(...channels: [red: number, green: number, blue: number, alpha: number]): PackedColor {
  const [red, green, blue, alpha] = channels.map((value) => Math.round(Math.min(Math.max(value, 0), 255)));
  return ((alpha! << 24) | (blue! << 16) | (green! << 8) | red!) >>> 0;
}

/** Channel by channel; `by` may leave its alpha out and give it apart. */
export function multiplyColors(color: PackedColor, by: PackedColor, alpha = 1): PackedColor {
  const red = ((color & 0xff) * (by & 0xff) + 127) / 255;
  const green = (((color >>> 8) & 0xff) * ((by >>> 8) & 0xff) + 127) / 255;
  const blue = (((color >>> 16) & 0xff) * ((by >>> 16) & 0xff) + 127) / 255;
  return ((((color >>> 24) * alpha + 0.5) << 24) | (blue << 16) | (green << 8) | red) >>> 0;
}

/** Red, green and blue, each up to full. */
export function addColors(one: PackedColor, other: PackedColor): PackedColor {
  let sum = 0;
  for (let shift = 0; shift < 24; shift += 8) {
    sum |= Math.min(((one >>> shift) & 0xff) + ((other >>> shift) & 0xff), 0xff) << shift;
  }
  return sum;
}
