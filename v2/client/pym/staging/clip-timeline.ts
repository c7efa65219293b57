import type { PymDisplayRecord } from '../../../src/records/pym-art';
import { dragonAnimationTimeline, type PymAnimationTimeline } from '../art';

/** Length and events of an animation at its own pace, by the names in the skeleton file. */
export const clipTimeline = (skeleton: string, armature: string, label: string): PymAnimationTimeline =>
  dragonAnimationTimeline(
    { dragonBonesName: skeleton, armatureName: armature, timeScale: 1 } as PymDisplayRecord,
    label,
  );
