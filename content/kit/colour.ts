/** Colours are "#rrggbb" or "#rrggbbaa" throughout. */
export type Colour = `#${string}`;

type Channels = [red: number, green: number, blue: number, alpha: number];

/**
 * Reads fixed positions after the "#", and a missing alpha counts as 255. Short forms do not work:
 * "#fff" leaves nothing to read for blue, which becomes NaN.
 */
function channels(colour: Colour): Channels {
  const at = (index: number) => Number.parseInt(colour.slice(index, index + 2), 16);
  return [at(1), at(3), at(5), colour.length > 7 ? at(7) : 255];
}

function colourOf(values: readonly number[]): Colour {
  // Clamps before writing, so callers may overshoot: 300 becomes "ff" and -5 becomes "00". The
  // padding keeps two digits for each channel.
  const hex = (value: number) =>
    Math.round(Math.min(255, Math.max(0, value)))
      .toString(16)
      .padStart(2, '0');
  return `#${values.map(hex).join('')}`;
}

/** `share` 0 is the first colour, 1 the second. */
export function mix(first: Colour, second: Colour, share: number): Colour {
  const other = channels(second);
  return colourOf(channels(first).map((value, index) => value + (other[index]! - value) * share));
}

export const lighter = (colour: Colour, share: number): Colour => mix(colour, sameAlpha('#ffffff', colour), share);
export const darker = (colour: Colour, share: number): Colour => mix(colour, sameAlpha('#000814', colour), share);

/**
 * Gives the target the colour's own alpha, so that mixing leaves opacity alone. Otherwise
 * lightening "#00000080" by half would also raise its alpha from 128 to 192.
 */
const sameAlpha = (colour: Colour, like: Colour): Colour => fade(colour, channels(like)[3] / 255);

/** The colour with its opacity set to `alpha`, 0 to 1. */
export function fade(colour: Colour, alpha: number): Colour {
  const [red, green, blue] = channels(colour);
  return colourOf([red, green, blue, alpha * 255]);
}

/** Turns the hue by degrees and scales the saturation; lightness stays. */
export function tinted(colour: Colour, hueTurn: number, saturation = 1): Colour {
  const [red, green, blue, alpha] = channels(colour);
  const cos = Math.cos((hueTurn * Math.PI) / 180);
  const sin = Math.sin((hueTurn * Math.PI) / 180);
  // Splits the colour into brightness `y` and two colour axes, and turns only those. For a grey
  // both axes are 0, so it comes out unchanged at any angle. Results outside 0 to 255 are clamped,
  // which can shift the brightness of strong colours.
  const y = 0.299 * red + 0.587 * green + 0.114 * blue;
  const i = (0.596 * red - 0.274 * green - 0.322 * blue) * saturation;
  const q = (0.211 * red - 0.523 * green + 0.312 * blue) * saturation;
  const [turnedI, turnedQ] = [i * cos - q * sin, i * sin + q * cos];
  return colourOf([
    y + 0.956 * turnedI + 0.621 * turnedQ,
    y - 0.272 * turnedI - 0.647 * turnedQ,
    y - 1.106 * turnedI + 1.703 * turnedQ,
    alpha,
  ]);
}
