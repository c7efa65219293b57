import type { ClipArt, ClipClock, ClipFrame, ClipTrack } from '../picture/clip-art';
import { stretchedArt, type FrameArt } from '../picture/frame-art';
import type { VisualNode, VisualSprite } from './VisualReader';

/** The pictures that a clip shows in a node, in its own time. */
export interface Film {
  readonly frames: readonly ClipFrame[];
  readonly clock?: ClipClock;
}

/** What a node of a prefab shows; nothing where it has no picture at any time. */
export function trackOf(
  { path, layer, sprite }: VisualNode,
  film: Film | undefined,
  fish?: Film,
): ClipTrack | undefined {
  if (!sprite) return undefined;
  const { frames, clock } = fish ?? film ?? { frames: sprite.art ? [{ at: 0, art: sprite.art }] : [] };
  if (!frames.length) return undefined;
  const fixed = layer.moves ? undefined : layer.at(0, 0);
  return {
    layer: path,
    frames: frames.map(({ at, art }) => ({ at, art: art && fitted(art, sprite, !fish) })),
    ...(clock && { clock }),
    animatedPose: layer.moves,
    pose: fixed ? () => fixed : (elapsedMs, continuousMs = elapsedMs) => layer.at(elapsedMs, continuousMs),
  };
}

const FISH = /\/(fish|shadow)$/;

/** What a fish shows in a prefab's node that stands for its body or shadow. */
export function fishFilm(path: string, fish: ClipArt | undefined, loop = true): Film | undefined {
  const part = FISH.exec(path)?.[1];
  if (!fish || !part) return undefined;
  const { tracks, duration, speed } = fish;
  const track = tracks.find(({ layer }) => layer.slice(layer.lastIndexOf('/') + 1) === part) ?? tracks[0];
  return track && { frames: track.frames, clock: { duration, speed, loop } };
}

/** The picture as its node has it: stretched, and hung up at its anchor. */
function fitted(art: FrameArt, { size, anchor, glows }: VisualSprite, stretches: boolean): FrameArt {
  const { originalWidth, originalHeight } = art;
  const [width = 0, height = 0] = stretches ? size : [];
  const [anchorX = 0.5, anchorY = 0.5] = anchor;
  const hung: FrameArt = {
    ...art,
    offsetX: art.offsetX + (0.5 - anchorX) * originalWidth,
    offsetY: art.offsetY + (anchorY - 0.5) * originalHeight,
    blend: glows ? 'add' : undefined,
  };
  return stretchedArt(hung, width ? width / originalWidth : 1, height ? height / originalHeight : 1);
}
