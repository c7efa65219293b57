import { ColorMatrixFilter, type SceneNode } from '../../../../engine/index';

/** Rows of red, green, blue, alpha and an offset. */
// prettier-ignore
export const DRAGON_HIT_MATRIX: readonly number[] = [
  0.4, 0, 0, 0, 153,
  0, 0.4, 0, 0, 0,
  0, 0, 0.4, 0, 0,
  0, 0, 0, 1, 0,
];
// prettier-ignore
const FROST_MATRIX: readonly number[] = [
  0.55, 0, 0, 0, 20,
  0, 0.85, 0, 0, 35,
  0, 0, 1, 0, 60,
  0, 0, 0, 1, 0,
];

const FILTERS = {
  none: [],
  hit: [new ColorMatrixFilter(DRAGON_HIT_MATRIX)],
  frost: [new ColorMatrixFilter(FROST_MATRIX)],
} as const;

export type FishTint = keyof typeof FILTERS;

/** Colours a fish by what has befallen it. All fish share the filters. */
export function tintFish(parent: SceneNode, tint: FishTint): void {
  parent.filters = FILTERS[tint];
}
