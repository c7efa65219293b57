import type { ClipTrack } from './clip-art';
import type { Pose } from './frame-art';

type Mutable<Type> = { -readonly [Key in keyof Type]: Type[Key] };

/** A copy of a pose: free to be changed, and used again for the next one. */
export type OwnPose = Mutable<Omit<Pose, 'matrix'>> & { readonly matrix: Pose['matrix'] };

export const ownPose = (): OwnPose => ({
  matrix: { a: 1, b: 0, c: 0, d: 1, tx: 0, ty: 0 },
  alpha: 1,
  tint: '#ffffff',
});

const UNMOVED: Pose = ownPose();

export function copyPose(to: OwnPose, { matrix, alpha, tint }: Pose = UNMOVED): OwnPose {
  to.matrix.a = matrix.a;
  to.matrix.b = matrix.b;
  to.matrix.c = matrix.c;
  to.matrix.d = matrix.d;
  to.matrix.tx = matrix.tx;
  to.matrix.ty = matrix.ty;
  to.alpha = alpha;
  to.tint = tint;
  return to;
}

/** The track with its pose changed each time before it is drawn. */
export function withPose(track: ClipTrack, change: (pose: OwnPose, elapsedMs: number) => void): ClipTrack {
  const own = ownPose();
  return {
    ...track,
    pose(elapsedMs, continuousMs) {
      change(copyPose(own, track.pose?.(elapsedMs, continuousMs)), elapsedMs);
      return own;
    },
  };
}
