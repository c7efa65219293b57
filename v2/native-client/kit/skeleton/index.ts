/** Skeleton animations on the app's stage. */
export { decodeVexaSpine38 } from './decode';
export type { DecodedSkeleton } from './decode';
export { VexaSpine38 } from './VexaSpine38';
export { skeletonBounds } from './skeleton-bounds';
