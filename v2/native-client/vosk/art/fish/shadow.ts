import { fail } from '../../../../src/primitives';
import type { ClipArt } from '../../../kit/picture/clip-art';
import type { Pose } from '../../../kit/picture/frame-art';

const SHADE: Pose = { matrix: { a: 1, b: 0, c: 0, d: 1, tx: 0, ty: 0 }, alpha: 150 / 255, tint: '#000000' };

/** A plain fish of game 38001: its body above its shadow, which the room shifts. */
export function brannNormalFishClip(clip: ClipArt): ClipArt {
  const track = (name: string) => clip.tracks.find(({ layer }) => layer === name);
  const body = track('fish') ?? fail('VOSK_BRANN_FISH_BODY_TRACK');
  const shadow = { ...(track('shadow') ?? body), layer: 'shadow', animatedPose: false, pose: () => SHADE };
  return { ...clip, tracks: [shadow, body] };
}
