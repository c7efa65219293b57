import { shortTurn } from '../angles';
import type { Bone, Stance } from '../Bone';

/** How bones take over what another one does. */
export interface FollowSettings {
  /** Added to the other bone's own. */
  readonly rotation: number;
  readonly x: number;
  readonly y: number;
  readonly scaleX: number;
  readonly scaleY: number;
  readonly shearY: number;
  /** 0 leaves the bones as they are, 1 takes them all the way. */
  rotateMix: number;
  translateMix: number;
  scaleMix: number;
  shearMix: number;
  /** What counts is how bones stand to their parents, not in the skeleton. */
  readonly local: boolean;
  /** The bones add what the other one does to what they do themselves. */
  readonly relative: boolean;
}

const STILL = { x: 0, y: 0, rotation: 0, shearY: 0 };

export function followBone(bones: readonly Bone[], target: Bone, settings: Readonly<FollowSettings>): void {
  const { rotateMix, translateMix, scaleMix, shearMix, local, relative } = settings;
  if (!rotateMix && !translateMix && !scaleMix && !shearMix) return;
  const lead = leadOf(target, settings);
  for (const bone of bones) {
    const stance = local ? bone.stance() : bone.stanceInSkeleton();
    const from = relative ? STILL : stance;
    stance.x += (lead.x - from.x) * translateMix;
    stance.y += (lead.y - from.y) * translateMix;
    stance.rotation += shortTurn(lead.rotation - from.rotation) * rotateMix;
    stance.shearY += shortTurn(lead.shearY - from.shearY) * shearMix;
    for (const scale of ['scaleX', 'scaleY'] as const)
      stance[scale] = relative
        ? stance[scale] * (1 + (lead[scale] - 1) * scaleMix)
        : stance[scale] + (lead[scale] - stance[scale]) * scaleMix;
    if (local) bone.place(stance);
    else bone.placeInSkeleton(stance);
  }
}

function leadOf(target: Bone, settings: Readonly<FollowSettings>): Stance {
  const { local, rotation, x, y, scaleX, scaleY, shearY } = settings;
  const lead = local ? target.stance() : target.stanceInSkeleton();
  const { a, b, c, d } = target;
  // In the skeleton the offset turns and grows with the bone, and a mirrored one turns it the other way.
  const side = !local && a * d - b * c < 0 ? -1 : 1;
  lead.x += local ? x : a * x + b * y;
  lead.y += local ? y : c * x + d * y;
  lead.rotation += rotation * side;
  lead.scaleX += scaleX;
  lead.scaleY += scaleY;
  lead.shearY += shearY * side;
  return lead;
}
