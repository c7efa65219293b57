/*
 * Turns a share of time, from 0 to 1, into a share of the way. The table holds the "In" form of
 * each curve, and the rest is derived: "Out" mirrors it, and "InOut" joins both at half size, so
 * quadInOut at 0.25 gives 0.5² / 2 = 0.125. `easingOf` finds a curve by its name.
 */
import { bounceOut } from '../../../v2/src/presentation/easing';
export type Easing = (share: number) => number;

const inOf: Record<string, Easing> = {
  quad: (t) => t ** 2,
  cubic: (t) => t ** 3,
  quart: (t) => t ** 4,
  quint: (t) => t ** 5,
  sine: (t) => 1 - Math.cos((t * Math.PI) / 2),
  // Without the first case, 0 would give 2 ** -10 and the motion would start with a small jump.
  expo: (t) => (t === 0 ? 0 : 2 ** (10 * (t - 1))),
  circ: (t) => 1 - Math.sqrt(1 - t * t),
  // Dips below 0 before it rises: 0.5 gives about -0.088.
  back: (t) => t * t * (2.70158 * t - 1.70158),
  elastic: (t) => (t === 0 || t === 1 ? t : -(2 ** (10 * (t - 1))) * Math.sin(((t - 1.075) * 2 * Math.PI) / 0.3)),
  bounce: (t) => 1 - bounceOut(1 - t),
};

/** By name: "linear", and "quadIn", "quadOut", "quadInOut" for each of the ways above. */
export const easings: Readonly<Record<string, Easing>> = Object.fromEntries([
  ['linear', (t: number) => t] as const,
  ...Object.entries(inOf).flatMap(([name, ease]) => [
    [`${name}In`, ease] as const,
    [`${name}Out`, (t: number) => 1 - ease(1 - t)] as const,
    [`${name}InOut`, (t: number) => (t < 0.5 ? ease(t * 2) / 2 : 1 - ease(2 - t * 2) / 2)] as const,
  ]),
]);

export function easingOf(easing: string | Easing | undefined): Easing {
  if (typeof easing === 'function') return easing;
  // An unknown name eases linearly instead of failing.
  return easings[easing ?? 'linear'] ?? easings.linear!;
}
