import { sampleVoskChannel } from '../../curve';
import type { VoskChannel } from '../../clip';
import { applyAll, type M7011Transform } from '../space/transform';
import { fromEuler } from '../space/vector';
import { SAMPLE_RATE } from './clip';

/** How a part without a skin moves: its node goes along keyed curves, in a loop. */
export interface PelkoNodeMotion {
  frame(ms: number): number;
  /** Three numbers for each point. Kept and shared. */
  points(frame: number): Float32Array;
  /** Red, green, blue and alpha from 0 to 1, where the clip changes the colour. */
  color(frame: number): readonly number[] | undefined;
}

const AXES = ['x', 'y', 'z'] as const;

/** The first of the transforms is the node's own, which the channels change. */
export function pelkoNodeMotion(
  local: Float32Array,
  [own, ...above]: readonly M7011Transform[],
  channels: readonly VoskChannel[],
  duration: number,
): PelkoNodeMotion {
  const frames = Math.max(1, Math.round(duration * SAMPLE_RATE));
  const known = new Map<number, Float32Array>();
  const tints = channels.filter(({ property }) => property === 'mainColor');

  /** The values that the channels of a property have at a frame, in place of the given ones. */
  const changed = (property: string, frame: number, values: { x: number; y: number; z: number }) => {
    for (const each of channels) {
      const axis = each.property === property ? AXES[each.component] : undefined;
      if (axis) values[axis] = sampleVoskChannel(each.keys, frame / SAMPLE_RATE);
    }
    return values;
  };
  const isTurned = channels.some(({ property, component }) => property === 'eulerAngles' && AXES[component]);

  return {
    frame: (ms) => Math.floor((Math.max(0, ms) * SAMPLE_RATE) / 1000) % frames,
    points(frame) {
      let points = known.get(frame);
      if (!points) {
        const posed: M7011Transform = {
          p: changed('position', frame, { ...own!.p }),
          q: isTurned ? fromEuler(changed('eulerAngles', frame, { x: 0, y: 0, z: 0 })) : own!.q,
          s: changed('scale', frame, { ...own!.s }),
        };
        known.set(frame, (points = applyAll(local, [posed, ...above])));
      }
      return points;
    },
    color(frame) {
      if (!tints.length) return undefined;
      const color = [1, 1, 1, 1];
      for (const { component, keys } of tints) color[component] = sampleVoskChannel(keys, frame / SAMPLE_RATE) / 255;
      return color;
    },
  };
}
