/*
 * Finds a record's armature and animation in the skeleton's JSON and turns frame counts into
 * milliseconds at the record's speed.
 */
import type { PymDisplayRecord } from '../../../src/records/pym-art';
import { resourceJson } from './active-pack';
import type { PymAnimationTimeline } from './actors';
import { skeletonOf } from './armature';

interface SkeletonFile {
  readonly frameRate?: number;
  readonly armature?: readonly {
    readonly name: string;
    readonly frameRate?: number;
    readonly animation?: readonly {
      readonly name: string;
      readonly duration?: number;
      readonly frame?: readonly {
        readonly duration?: number;
        readonly events?: readonly { name?: unknown; event?: unknown }[];
      }[];
    }[];
  }[];
}

const FRAME_RATE = 30;

/** An animation's length and the times of its events, as its skeleton file has them. */
export function dragonAnimationTimeline(record: PymDisplayRecord, label: string): PymAnimationTimeline {
  const file = resourceJson<SkeletonFile>(`${skeletonOf(record)}_ske_json`);
  const armature = file?.armature?.find(({ name }) => name === record.armatureName);
  const animation = armature?.animation?.find(({ name }) => name === label);
  if (!animation) return { durationMs: 0, events: [] };
  // Milliseconds for one frame. `||` also passes over a 0, which would divide by zero. At 24
  // frames a second and a time scale of 2, a step is about 20.8 ms.
  const step = 1000 / (armature?.frameRate || file?.frameRate || FRAME_RATE) / (record.timeScale || 1);
  const events: { atMs: number; name: string }[] = [];
  let frame = 0;
  for (const { duration = 1, events: raised = [] } of animation.frame ?? []) {
    for (const { name, event } of raised) {
      if (typeof name === 'string' && typeof event === 'string') events.push({ atMs: frame * step, name });
    }
    // Added after the events, so these fall at the start of their frame: with two frames of 12 at
    // 24 a second, an event on the second comes at 500 ms.
    frame += duration;
  }
  return { durationMs: (animation.duration ?? 0) * step, events };
}
