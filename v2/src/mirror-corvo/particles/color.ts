/** Red, green, blue and alpha; 1 is full, and more than that shines. */
export type ParticleColor = readonly [r: number, g: number, b: number, a: number];

const hex = (share: number) =>
  Math.round(Math.min(1, share) * 255)
    .toString(16)
    .padStart(2, '0');

/** For those who can't draw more than full light. */
export const flatLight = ([r, g, b, a]: ParticleColor) => ({
  alpha: Math.min(1, a),
  tint: `#${hex(r)}${hex(g)}${hex(b)}`,
});
