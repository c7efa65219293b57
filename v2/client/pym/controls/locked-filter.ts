import { ColorMatrixFilter } from '../../../../engine/index';

/** Grey by red and green alone: blue art turns dark. */
const GREY = [0.3, 0.6, 0, 0, 0] as const;
const lockedAttackButtonMatrix = [...GREY, ...GREY, ...GREY, 0, 0, 0, 1, 0] as const;

/** The look of an attack button that the weapon in use doesn't allow. */
export const pymLockedAttackButtonFilters = (): ColorMatrixFilter[] => [
  new ColorMatrixFilter(lockedAttackButtonMatrix),
];
