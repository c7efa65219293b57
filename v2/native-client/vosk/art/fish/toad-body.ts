import { fail } from '../../../../src/primitives';
import type { VoskSourceArt } from '../package/VoskSourceArt';
import { withPose } from '../../../kit/picture/changed-pose';
import type { ClipArt, ClipTrack } from '../../../kit/picture/clip-art';
import { PoseLayer } from '../../../kit/prefab/PoseLayer';

/** The toad's own clips hold its body, where its prefab has none. */
export interface ToadBody {
  /** The node that stands for the body in the prefab. */
  readonly layer: string;
  /** Shown where the clip only colours the body. */
  readonly still: string;
  /** A toad that only stands still while it swims is left to its plain clips. */
  readonly hasToSwim: boolean;
  /** The light around it takes the colours of its clip too. */
  readonly glows: boolean;
}

export async function addToadBody(
  source: VoskSourceArt,
  visual: ClipArt,
  motion: string,
  isHit: boolean,
  { layer, still, hasToSwim, glows }: ToadBody,
): Promise<ClipArt> {
  if (visual.tracks.some((track) => track.layer === layer)) return visual;
  const clip = await source.clip(`animation/fish/${motion}`);
  const body = clip.tracks.find((track) => track.layer === 'fish');
  if (body) return { ...visual, tracks: [...visual.tracks, { ...body, layer }] };
  if (hasToSwim && !isHit) return fail('missing original toad body frames');
  const frames = [{ at: 0, art: await source.frame(still) }];
  const light = glows && colorOf(clip, 'MagicLight');
  const tracks = visual.tracks.map((track) => (light && track.layer === 'MagicLight' ? dyed(track, light) : track));
  return { ...visual, tracks: [...tracks, dyed({ layer, frames }, colorOf(clip, 'fish'))] };
}

/** A node that does nothing but take the colours that a clip gives to its own of that path. */
function colorOf({ duration, speed, channels }: ClipArt, path: string): PoseLayer {
  const rest = { x: 0, y: 0, angle: 0, scaleX: 1, scaleY: 1, opacity: 255, color: [255, 255, 255, 255] } as const;
  const layer = new PoseLayer(undefined, rest);
  const colors = channels?.get(path)?.filter(({ property }) => property === 'color') ?? [];
  layer.drive({ duration, speed, loop: false }, colors);
  return layer;
}

function dyed(track: ClipTrack, color: PoseLayer): ClipTrack {
  const changed = withPose(track, (pose, elapsedMs) => {
    const { alpha, tint } = color.at(elapsedMs, elapsedMs);
    pose.alpha *= alpha;
    pose.tint = tint;
  });
  return { ...changed, animatedPose: true };
}
