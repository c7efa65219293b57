import { curve } from '../../../v2/src/packages/write';
import type { VoskChannel } from '../../../v2/src/packages';

/** A node's size by second, along both sides. It comes to rest at every key. */
export const grown = (sizes: Readonly<Record<number, number>>): VoskChannel[] => [
  curve('scale.x', sizes, 'smooth'),
  curve('scale.y', sizes, 'smooth'),
];
