/*
 * How the effects of game 38003 move.
 */

const unit = (share: number): number => Math.min(1, Math.max(0, share));

export const easeOut = (share: number): number => 1 - (1 - unit(share)) ** 2;

export const between = (from: number, to: number, share: number): number => from + (to - from) * share;

/** Goes past its end a few times before it rests there. */
export function elastic(share: number): number {
  const at = unit(share);
  return at === 0 || at === 1 ? at : 2 ** (-10 * at) * Math.sin(((at - 0.075) * 2 * Math.PI) / 0.3) + 1;
}

const STEEPNESS = 7.5625;
const BOUNCES = [
  { until: 1 / 2.75, middle: 0, height: 0 },
  { until: 2 / 2.75, middle: 1.5 / 2.75, height: 0.75 },
  { until: 2.5 / 2.75, middle: 2.25 / 2.75, height: 0.9375 },
  { until: Infinity, middle: 2.625 / 2.75, height: 0.984375 },
];

/** Falls to its end and bounces there. */
export function bounceOut(share: number): number {
  const at = unit(share);
  let bounce = 0;
  while (at >= BOUNCES[bounce]!.until) bounce++;
  const { middle, height } = BOUNCES[bounce]!;
  return STEEPNESS * (at - middle) * (at - middle) + height;
}

/** A number from 0 to 1 that looks like chance, and is always the same for the same place. */
export function scattered(place: number): number {
  const value = Math.sin(127.1 * place + 311.7) * 43_758.5453;
  return value - Math.floor(value);
}
