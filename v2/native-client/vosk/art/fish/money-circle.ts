import { withPose } from '../../../kit/picture/changed-pose';
import type { ClipArt } from '../../../kit/picture/clip-art';
import type { VoskFishClips } from './fish-clips';

/** How large the circle is around each kind of fish, from the first on. */
// prettier-ignore
const SCALES: readonly number[] = [
  0.5, 0.5, 0.5, 0.5, 0.5,  0.6, 0.6, 0.6, 0.6, 0.7,
  0.7, 0.8, 0.9, 0.9, 1,    1.1, 0.5, 0.5, 0.5, 0.5,
  0.5, 1.2, 1.3, 1.3, 1.3,  1.3, 1,   1,   1,   1,
];

/** How a fish looks that carries a bonus: with a circle of coins beneath it. */
export function layerVoskBrannMoneyAura(base: VoskFishClips, circle: VoskFishClips, fishType: number): VoskFishClips {
  const scale = SCALES[fishType - 1];
  if (scale === undefined) return base;
  return {
    ...base,
    swim: above(circle.swim, base.swim, scale, true),
    hit: base.hit && above(circle.hit ?? circle.swim, base.hit, scale, false),
  };
}

function above({ tracks, duration, speed }: ClipArt, fish: ClipArt, scale: number, loop: boolean): ClipArt {
  const circle = tracks.map((track) => {
    const scaled = withPose(track, ({ matrix }) => {
      matrix.a *= scale;
      matrix.b *= scale;
      matrix.c *= scale;
      matrix.d *= scale;
      matrix.tx *= scale;
      matrix.ty *= scale;
    });
    // The circle turns in its own time, however long the fish's clip is.
    return { ...scaled, clock: track.clock ?? { duration, speed, loop } };
  });
  return { ...fish, tracks: [...circle, ...fish.tracks] };
}
