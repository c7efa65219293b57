import type { SceneNode } from '../../../../engine/index';
import { lastKeyAt } from '../../../src/packages';
import type { VoskClip, VoskClock, VoskTrack } from './clip-art';
import { drawVoskArt, type VoskPose } from './frame-art';

/** Where a clip is after so many ms, in its own seconds. Without a loop it rests at its end. */
export function clipSeconds({ duration, speed }: Omit<VoskClock, 'loop'>, ms: number, loop = false): number {
  const seconds = (Math.max(0, ms) * speed) / 1000;
  return loop && duration > 0 ? seconds % duration : Math.min(seconds, duration);
}

/** Which of its frames a track shows, or -1. A track that loops by itself goes on by the continuous time. */
export function shownFrame(
  clip: VoskClip,
  { clock, frames }: VoskTrack,
  elapsedMs: number,
  loop = false,
  continuousMs = elapsedMs,
): number {
  const seconds = clock
    ? clipSeconds(clock, clock.loop ? continuousMs : elapsedMs, clock.loop)
    : clipSeconds(clip, elapsedMs, loop);
  return lastKeyAt(frames, seconds);
}

/** Adds what a track shows at an age to the node's drawing, and gives the pose that it has there. */
export function drawTrack(
  node: SceneNode,
  clip: VoskClip,
  track: VoskTrack,
  elapsedMs: number,
  loop?: boolean,
  continuousMs?: number,
): VoskPose | undefined {
  const pose = track.pose?.(elapsedMs, continuousMs);
  const art = track.frames[shownFrame(clip, track, elapsedMs, loop, continuousMs)]?.art;
  if (art && (!pose || pose.alpha > 0)) drawVoskArt(node, art, 0, 0, 1, pose);
  return pose;
}

/** Makes the node show a clip at an age, and nothing else. */
export function drawVoskClip(node: SceneNode, clip: VoskClip, elapsedMs: number, loop?: boolean): void {
  node.draw.clear();
  for (const track of clip.tracks) drawTrack(node, clip, track, elapsedMs, loop);
}
