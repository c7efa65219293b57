import type { SceneNode } from '../../../../../engine/index';
import { drawVoskArt, shownFrame, type VoskClip, type VoskPose, type VoskTrack } from '../../art';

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
  clip: VoskClip;
  age: number;
  loop: boolean;
  readonly frames: Int16Array;
  readonly isAnimated: boolean;
}

const PLAIN: ClipLook = {};
const SHADOW = 'shadow';
const NOT_YET = -2;

const shownBy = new WeakMap<SceneNode, Shown>();
const pose = { matrix: { a: 1, b: 0, c: 0, d: 1, tx: 0, ty: 0 }, alpha: 1, tint: '#ffffff' };

/**
 * Makes the node show a clip at an age in ms, and nothing else. Cheap for every frame: the node draws anew only when
 * something has changed.
 */
export function drawClip(node: SceneNode, clip: VoskClip, elapsedMs: number, loop = false, look = PLAIN): void {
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
  for (let i = 0; i < clip.tracks.length; i++) drawTrack(node, clip.tracks[i]!, shown.frames[i]!, shown);
}

const looksLike = (one: ClipLook, other: ClipLook) =>
  one.tint === other.tint && one.shadowX === other.shadowX && one.shadowY === other.shadowY;

function begin(node: SceneNode, clip: VoskClip): Shown {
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

function drawTrack(node: SceneNode, track: VoskTrack, frame: number, shown: Shown): void {
  const art = track.frames[frame]?.art;
  if (!art) return;
  const own = track.pose?.(shown.age, shown.continuous);
  if (own && own.alpha <= 0) return;
  drawVoskArt(node, art, 0, 0, 1, changed(own, track, shown));
}

function changed(own: VoskPose | undefined, { layer }: VoskTrack, look: ClipLook): VoskPose | undefined {
  const isMoved = layer === SHADOW && look.shadowX !== undefined;
  if (!isMoved && look.tint === undefined) return own;
  const { matrix } = pose;
  matrix.a = own?.matrix.a ?? 1;
  matrix.b = own?.matrix.b ?? 0;
  matrix.c = own?.matrix.c ?? 0;
  matrix.d = own?.matrix.d ?? 1;
  matrix.tx = isMoved ? look.shadowX! : (own?.matrix.tx ?? 0);
  matrix.ty = isMoved ? (look.shadowY ?? 0) : (own?.matrix.ty ?? 0);
  pose.alpha = own?.alpha ?? 1;
  pose.tint = look.tint ?? own?.tint ?? '#ffffff';
  return pose;
}
