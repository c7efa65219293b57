import type { SceneNode } from '../../../../engine/index';
import { lastKeyAt } from '../../../src/packages';
import { copyPose, ownPose } from './changed-pose';
import type { ClipArt, ClipClock, ClipTrack } from './clip-art';
import { drawArt, type FrameArt, type Pose } from './frame-art';

/** Where a clip is after so many ms, in its own seconds. Without a loop it rests at its end. */
export function clipSeconds({ duration, speed }: Omit<ClipClock, 'loop'>, ms: number, loop = false): number {
  const seconds = (Math.max(0, ms) * speed) / 1000;
  return loop && duration > 0 ? seconds % duration : Math.min(seconds, duration);
}

/** Which of its frames a track shows, or -1. A track that loops by itself goes on by the continuous time. */
function shownFrame(
  clip: ClipArt,
  { clock, frames }: ClipTrack,
  elapsedMs: number,
  loop = false,
  continuousMs = elapsedMs,
): number {
  const seconds = clock
    ? clipSeconds(clock, clock.loop ? continuousMs : elapsedMs, clock.loop)
    : clipSeconds(clip, elapsedMs, loop);
  return lastKeyAt(frames, seconds);
}

/** How a node shows a clip otherwise than it is. The caller keeps it and may rewrite it for every frame. */
export interface ClipLook {
  tint?: string | undefined;
  /** Milliseconds; what loops by itself goes on by them. The clip's own age if not given. */
  continuous?: number | undefined;
  /** Where the layer "shadow" lies. */
  shadowX?: number | undefined;
  shadowY?: number | undefined;
}

interface Shown extends ClipLook {
  clip: ClipArt;
  age: number;
  loop: boolean;
  readonly frames: Int16Array;
  readonly isAnimated: boolean;
}

const PLAIN: ClipLook = {};
const SHADOW = 'shadow';
const NOT_YET = -2;

const shownBy = new WeakMap<SceneNode, Shown>();

/**
 * Makes the node show a clip at an age in ms, and nothing else: whatever else is drawn needs a node of its own. Cheap for
 * every frame, since the node draws anew only when something has changed.
 */
export function drawClip(node: SceneNode, clip: ClipArt, elapsedMs: number, loop = false, look = PLAIN): void {
  const age = Math.max(0, elapsedMs);
  const continuous = Math.max(0, look.continuous ?? age);
  const last = shownBy.get(node);
  const isSame = last?.clip === clip && last.loop === loop && looksLike(last, look);
  if (isSame && last.age === age && last.continuous === continuous) return;

  const shown = last?.clip === clip ? last : begin(node, clip);
  shown.age = age;
  shown.loop = loop;
  shown.continuous = continuous;
  shown.tint = look.tint;
  shown.shadowX = look.shadowX;
  shown.shadowY = look.shadowY;
  const hasTurned = turnPages(shown);
  if (isSame && !hasTurned && !shown.isAnimated) return;
  node.draw.clear();
  for (let i = 0; i < clip.tracks.length; i++) {
    const track = clip.tracks[i]!;
    const art = track.frames[shown.frames[i]!]?.art;
    if (art) drawPosed(node, art, track, track.pose?.(age, continuous), shown);
  }
}

/** Adds what a track shows at an age to the node's drawing, and gives the pose that it has there. */
export function drawTrack(
  node: SceneNode,
  clip: ClipArt,
  track: ClipTrack,
  elapsedMs: number,
  loop?: boolean,
  continuousMs?: number,
): Pose | undefined {
  const pose = track.pose?.(elapsedMs, continuousMs);
  const art = track.frames[shownFrame(clip, track, elapsedMs, loop, continuousMs)]?.art;
  if (art) drawPosed(node, art, track, pose, PLAIN);
  return pose;
}

const looksLike = (one: ClipLook, other: ClipLook) =>
  one.tint === other.tint && one.shadowX === other.shadowX && one.shadowY === other.shadowY;

function begin(node: SceneNode, clip: ClipArt): Shown {
  const { tracks } = clip;
  const shown: Shown = {
    clip,
    age: -1,
    loop: false,
    frames: new Int16Array(tracks.length).fill(NOT_YET),
    isAnimated: tracks.some((track) => track.pose && track.animatedPose !== false),
  };
  shownBy.set(node, shown);
  return shown;
}

/** Whether any track shows another frame now. */
function turnPages({ clip, frames, age, loop, continuous }: Shown): boolean {
  let hasTurned = false;
  for (let i = 0; i < frames.length; i++) {
    const frame = shownFrame(clip, clip.tracks[i]!, age, loop, continuous);
    if (frame === frames[i]) continue;
    frames[i] = frame;
    hasTurned = true;
  }
  return hasTurned;
}

function drawPosed(node: SceneNode, art: FrameArt, track: ClipTrack, pose: Pose | undefined, look: ClipLook): void {
  if (!pose || pose.alpha > 0) drawArt(node, art, 0, 0, 1, changed(pose, track, look));
}

const changedPose = ownPose();

function changed(pose: Pose | undefined, { layer }: ClipTrack, look: ClipLook): Pose | undefined {
  const isMoved = layer === SHADOW && look.shadowX !== undefined;
  if (!isMoved && look.tint === undefined) return pose;
  copyPose(changedPose, pose);
  if (isMoved) {
    changedPose.matrix.tx = look.shadowX!;
    changedPose.matrix.ty = look.shadowY ?? 0;
  }
  if (look.tint !== undefined) changedPose.tint = look.tint;
  return changedPose;
}
