import type { VoskSourceArt } from '../package/VoskSourceArt';
import { channelValue, type ClipArt, type ClipTrack } from '../../../kit/picture/clip-art';
import { withPose } from '../../../kit/picture/changed-pose';
import { stretchedArt, type FrameArt } from '../../../kit/picture/frame-art';
import { STAGE_AND_MARGIN } from '../stage';

const BAR = { width: 1080, height: 135 };
/** Where the bar stands when the clip doesn't move it: below the stage. */
const BAR_LOW = 700;

/** A panel from two loose pictures, which fade and move as the clip says: a dark veil, and a bar for the words. */
export async function plainSecretPack(
  source: VoskSourceArt,
  clip: ClipArt,
  [background, bar]: readonly [string, string],
): Promise<ClipArt> {
  const [veilArt, barArt] = await Promise.all([source.frame(background), source.frame(bar)]);
  const opacity = (path: string, elapsedMs: number, otherwise: number) =>
    channelValue(clip.channels?.get(path), 'opacity', 0, (elapsedMs * clip.speed) / 1000, otherwise) / 255;

  const veil = withPose(track('BG', veilArt, STAGE_AND_MARGIN), (pose, elapsedMs) => {
    pose.tint = '#000000';
    pose.alpha = opacity('BG', elapsedMs, 0);
  });
  const info = withPose(track('NODE_2/INFO_BG', barArt, BAR), (pose, elapsedMs) => {
    const seconds = (elapsedMs * clip.speed) / 1000;
    pose.matrix.ty = -channelValue(clip.channels?.get('NODE_2/INFO_BG'), 'position', 1, seconds, BAR_LOW);
    pose.alpha = opacity('NODE_2', elapsedMs, 0) * opacity('NODE_2/INFO_BG', elapsedMs, 255);
  });
  return { ...clip, tracks: [veil, info].map((each) => ({ ...each, animatedPose: true })) };
}

const track = (layer: string, art: FrameArt, size: { width: number; height: number }): ClipTrack => ({
  layer,
  frames: [{ at: 0, art: stretchedArt(art, size.width / art.originalWidth, size.height / art.originalHeight) }],
});
