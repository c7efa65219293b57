import type { Skeleton } from '../Skeleton';
import { followBone, type FollowSettings } from './follow';
import { lineUp, type PathSettings } from './path';
import { reach, type ReachSettings } from './reach';

export interface SettingsOf {
  readonly ik: ReachSettings;
  readonly transform: FollowSettings;
  readonly path: PathSettings;
}
export const CONSTRAINT_KINDS = ['ik', 'transform', 'path'] as const;
export type ConstraintKind = (typeof CONSTRAINT_KINDS)[number];

/** Moves bones after their animation, by what another bone or a path does. */
export type Constraint = {
  readonly [Kind in ConstraintKind]: {
    readonly kind: Kind;
    readonly name: string;
    /** It works only while the worn skin lists it. */
    readonly isOfSkin: boolean;
    readonly bones: readonly number[];
    /** A bone; for a path the slot that shows it. */
    readonly target: number;
    /** Animations change some of them. */
    readonly settings: SettingsOf[Kind];
  };
}[ConstraintKind];

/** What files leave out. */
export const USUAL_SETTINGS: { readonly [Kind in ConstraintKind]: Readonly<SettingsOf[Kind]> } = {
  ik: { mix: 1, softness: 0, bendPositive: true, compress: false, stretch: false, uniform: false },
  transform: {
    rotation: 0,
    x: 0,
    y: 0,
    scaleX: 0,
    scaleY: 0,
    shearY: 0,
    rotateMix: 1,
    translateMix: 1,
    scaleMix: 1,
    shearMix: 1,
    local: false,
    relative: false,
  },
  path: {
    positionMode: 'percent',
    spacingMode: 'length',
    rotateMode: 'tangent',
    rotation: 0,
    position: 0,
    spacing: 0,
    rotateMix: 1,
    translateMix: 1,
  },
};

/** What the keys of constraints change, with the values of those that leave it out. */
export const USUAL_KEYS = {
  ik: { mix: 1, softness: 0, bendPositive: true, compress: false, stretch: false },
  transform: { rotateMix: 1, translateMix: 1, scaleMix: 1, shearMix: 1 },
  position: { position: 0 },
  spacing: { spacing: 0 },
  mix: { rotateMix: 1, translateMix: 1 },
} as const;

export function applyConstraint(skeleton: Skeleton, { kind, bones: indices, target, settings }: Constraint): void {
  const bones = indices.map((index) => skeleton.bones[index]!);
  if (kind === 'ik') reach(bones, skeleton.bones[target]!, settings);
  else if (kind === 'transform') followBone(bones, skeleton.bones[target]!, settings);
  else lineUp(skeleton, bones, skeleton.slots[target]!, settings);
}
