import { keys } from '../../rig/motion';
import type { Clip, Motion, Pose } from '../../rig/rig';

export const RATE = 30;

export const size = (scale: number, more: Pose = {}): Pose => ({ scaleX: scale, scaleY: scale, ...more });

/** Springs open out of nothing, and is there. */
export const pop = keys([0, size(0.02)], [0.5, size(1.18)], [0.75, size(0.94)], [1, {}]);
/** Swells once more, and is gone. */
export const vanish = keys([0, {}], [0.3, size(1.12)], [1, size(0.02, { alpha: 0 })]);

/** Holds what a motion gives before its time and after it, and runs it between two shares of the clip. */
export const within =
  (from: number, to: number, motion: Motion): Motion =>
  (share) =>
    motion(Math.min(1, Math.max(0, (share - from) / (to - from))));

/** Wears one of its pictures, and moves besides. */
export const wearing =
  (show: string, motion?: Motion): Motion =>
  (share) => ({ ...motion?.(share), show });

export const clip = (
  seconds: number,
  moves: Readonly<Record<string, Motion>> = {},
  events: Readonly<Record<number, string>> = {},
): Clip => ({
  frames: Math.max(1, Math.round(seconds * RATE)),
  moves,
  events: Object.fromEntries(Object.entries(events).map(([at, name]) => [Math.round(Number(at) * RATE), name])),
});

/** The same for several names. */
export const each = <Value>(
  names: readonly string[],
  make: (name: string, index: number) => Value,
): Record<string, Value> => Object.fromEntries(names.map((name, i) => [name, make(name, i)]));
